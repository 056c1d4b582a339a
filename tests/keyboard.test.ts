/*
 * Plays the on-screen keyboard and the turning of a phone against the running application, and
 * measures on the page whether the field, the cursor or the map still stands in the visible part.
 * The keyboard belongs to a simulated Android shell and reaches the application as window events,
 * while the window itself is resized separately through the viewport. After such a change, a test
 * waits until the application is quiet or polls, as a box that is read too early may still have
 * its old place.
 */
import { expect, test } from 'vitest';
import { Mailboxes } from '../demo/server/features/messaging/Mailboxes';
import { type App, journey } from './journey';
import { productOf } from './journey/shopping';
import { Shell } from './shell/Shell';

const { start } = journey();

const WIDTH = 360;
const HEIGHT = 640;
const KEYBOARD = 320;

/**
 * The promise settles at the first event of that name. Call this ahead of the keyboard's change
 * within one `Promise.all`: an event that fires before the listener stands is lost, and the test
 * would hang until its timeout.
 */
const hears = (app: App, name: string) =>
  app.page.evaluate(
    (event) => new Promise<void>((done) => addEventListener(event, () => done(), { once: true })),
    name,
  );

type Step = 'shrink' | 'tell';

// The outcome must be the same in each row. In the last one the window keeps its 640 pixels, so
// only the event tells the application that the lower 320 are covered.
test.each<[shell: string, ...Step[]]>([
  ['shrinks the window first', 'shrink', 'tell'],
  ['shrinks the window afterwards', 'tell', 'shrink'],
  ['lays the keyboard over the window', 'tell'],
])('the password can be seen while it is typed, in a shell that %s', async (_shell, ...steps) => {
  const shell = new Shell('android');
  const app = await start({ shell, width: WIDTH });
  await app.page.setViewportSize({ width: WIDTH, height: HEIGHT });
  await app.restart();
  await app.openLogin();
  await app.untilQuiet();
  const box = app.page.locator('.loginForm .passwordWithEye');
  await box.focus();
  for (const step of steps) {
    if (step === 'tell') await Promise.all([hears(app, 'keyboardDidShow'), shell.keyboard.show(KEYBOARD)]);
    else await app.page.setViewportSize({ width: WIDTH, height: HEIGHT - KEYBOARD });
    await app.untilQuiet();
  }
  // A field without a box counts as 0, which fails against the height of the top bar. Otherwise
  // the field must lie between the bar and the keyboard's upper edge at 640 - 320 = 320, even
  // where the window has kept its full height.
  const { y = 0, height = 0 } = (await box.boundingBox()) ?? {};
  const topBar = await app.page.locator('#topBar').boundingBox();
  expect(y).toBeGreaterThanOrEqual(topBar?.height ?? 0);
  expect(y + height).toBeLessThanOrEqual(HEIGHT - KEYBOARD);
  await app.screenshot(`keyboard-${steps.join('-')}`);

  await Promise.all([hears(app, 'keyboardDidHide'), shell.keyboard.hide()]);
  await app.page.setViewportSize({ width: WIDTH, height: HEIGHT });
  await app.untilQuiet();
  expect(await app.page.locator('#keyboard').evaluate((spacer) => spacer.clientHeight)).toBe(0);
});

test('the password stays in sight when the phone is turned with its keyboard open', async () => {
  const shell = new Shell('android');
  const app = await start({ shell, width: WIDTH });
  await app.openLogin();
  await app.untilQuiet();
  const box = app.page.locator('.loginForm .passwordWithEye');
  await box.focus();
  // Upright, 320 of 640 pixels remain above the keyboard. Turned, the window is 640 wide and 360 -
  // 200 = 160 remain. No hide comes in between, so the second event has to replace a keyboard
  // height that is still in force.
  for (const [width, height, keyboard] of [
    [WIDTH, HEIGHT - KEYBOARD, KEYBOARD],
    [HEIGHT, WIDTH - 200, 200],
  ] as const) {
    await app.page.setViewportSize({ width, height });
    await Promise.all([hears(app, 'keyboardDidShow'), shell.keyboard.show(keyboard)]);
    await app.untilQuiet();
    const { y = 0 } = (await box.boundingBox()) ?? {};
    expect(y).toBeGreaterThan(0);
    expect(y).toBeLessThan(height);
  }
});

test('a map and a long text take the size of the window when the phone is turned', async () => {
  const app = await start({ as: 'demo', width: WIDTH });
  const { page, server } = app;
  const turn = (width: number, height: number) => page.setViewportSize({ width, height });
  await app.open('DIRECTORY');
  await app.button('Find near me').waitFor();
  const expectWholeMap = async (width: number, height: number) => {
    await turn(width, height);
    await expect
      .poll(async () => {
        // The lower edge of the map must meet that of the window exactly: a smaller sum leaves a
        // gap, a larger one cuts the map off.
        const { y = 0, height: own = 0 } = (await page.locator('#mapHolder').boundingBox()) ?? {};
        return y + own;
      })
      .toBe(height);
  };
  await expectWholeMap(HEIGHT, WIDTH);
  await expectWholeMap(WIDTH, HEIGHT);

  await turn(HEIGHT, WIDTH);
  await app.open('MAKE_PAYMENT', { id: server.bank.members.get('ben').id });
  const text = app.content.locator('textarea').first();
  await text.fill('Twelve boards for the new shelves, as agreed on Monday at the market. '.repeat(3));
  await turn(WIDTH, HEIGHT);
  // The text was typed at a width of 640 and wraps into more lines at 360. A difference of 0 means
  // that the box has grown with them and no line has to be scrolled to.
  await expect.poll(() => text.evaluate((box) => box.scrollHeight - box.clientHeight)).toBe(0);
});

test.each([
  ['shrinks the window', true],
  ['lays the keyboard over the window', false],
])('whoever writes in a long text sees the cursor, in a shell that %s', async (_shell, isShrunk) => {
  const shell = new Shell('android');
  const app = await start({ shell, as: 'demo', width: WIDTH });
  const { page, server } = app;
  const { height = 0 } = page.viewportSize() ?? {};
  const { bank } = server;
  const lines = Array.from({ length: 60 }, (_, index) => `Line ${index}`);
  const [author, demo] = [bank.members.get('ben'), bank.members.get('demo')];
  const body = lines.join('<br>');
  bank.use(Mailboxes).send({ author, destination: 'user', toUsers: [demo], subject: 'Long', body });
  const box = app.content.locator('textarea, [contenteditable]');

  // Estimates the cursor's height from its share of the text, with 20 pixels off at either end of
  // the box. A box of 1240 pixels at -560 with a share of 0.5 gives -560 + 20 + 600 = 60, just
  // inside the lower bound of 56.
  const seeCursor = async (share: number) => {
    await app.untilQuiet();
    const { y = 0, height: boxHeight = 0 } = (await box.boundingBox()) ?? {};
    const cursor = y + 20 + share * (boxHeight - 40);
    expect(cursor).toBeGreaterThan(56);
    expect(cursor).toBeLessThan(height - KEYBOARD);
  };
  const write = async () => {
    // Selecting everything and pressing an arrow drops the cursor at the start or the end of the
    // text. For the middle, 30 presses of ArrowDown lead from the first of the 60 lines to the
    // 31st.
    for (const [share, ...keys] of [
      [0, 'ControlOrMeta+A', 'ArrowLeft'],
      [0.5, 'ControlOrMeta+A', 'ArrowLeft', ...lines.slice(30).map(() => 'ArrowDown')],
      [1, 'ControlOrMeta+A', 'ArrowRight'],
    ] as const) {
      await box.focus();
      for (const key of keys) await page.keyboard.press(key);
      await Promise.all([hears(app, 'keyboardDidShow'), shell.keyboard.show(KEYBOARD)]);
      if (isShrunk) await page.setViewportSize({ width: WIDTH, height: height - KEYBOARD });
      await seeCursor(share);
      await app.screenshot(`cursor-${isShrunk}-${await app.title.innerText()}-${share}`);
      // Three more lines at the very end make the text longer while the keyboard is open, so the
      // page has to follow the cursor again without a new keyboard event.
      if (share === 1) {
        for (const key of ['Enter', 'a', 'Enter', 'b', 'Enter', 'c']) await page.keyboard.press(key);
        await seeCursor(share);
      }
      await Promise.all([hears(app, 'keyboardDidHide'), shell.keyboard.hide()]);
      await page.setViewportSize({ width: WIDTH, height });
      await app.untilQuiet();
    }
  };
  await app.open('MESSAGES');
  await app.tap('Long');
  await app.tap('Reply');
  await app.until('EDIT_MESSAGE');
  await write();
  await app.open('MAKE_PAYMENT', { id: author.id });
  await box.fill(lines.join('\n'));
  await write();
});

test('writing in a popup leaves the page behind it where it is', async () => {
  const shell = new Shell('android');
  const app = await start({ shell, as: 'demo', width: WIDTH });
  await app.open('VIEW_AD', { id: productOf(app, 'Vegetable box').id });
  await app.tap('Ask a question');
  const getPlace = () => app.page.locator('#mainContent').evaluate((content) => content.scrollTop);
  // Taken after the popup has opened but before its field has the focus, so that a shift by the
  // focus, the keyboard or the twenty new lines would show.
  const place = await getPlace();
  await app.popup.locator('textarea').focus();
  await Promise.all([hears(app, 'keyboardDidShow'), shell.keyboard.show(KEYBOARD)]);
  for (let line = 0; line < 20; line++) await app.page.keyboard.press('Enter');
  await app.untilQuiet();
  expect(await getPlace()).toBe(place);
});
