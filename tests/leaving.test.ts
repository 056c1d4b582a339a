/*
 * Checks what becomes of a member's place, input and session when a page is left: by the browser's
 * Back, by closing or reloading, by a detour to other pages, or by a return from the browser's
 * memory. The tests compare the screen with the requests that the demo server's application has
 * sent and with the balances. Answers that are held back keep a payment or an upload under way
 * meanwhile; the hold must stand before the request goes out.
 */
import type { CDPSession } from 'playwright-core';
import { expect, it } from 'vitest';
import { journey } from './journey';
import { balanceOf, confirmWithPassword, holdAnswer, typeAmount, typedAmount } from './journey/paying';

const { start } = journey();

/**
 * Kept as text because `Runtime.evaluate` takes an expression, not a function. It gives `HOME
 * popup` while a popup is open, and plain `HOME` otherwise, as `trim` removes the space that
 * `join` leaves.
 */
const WHERE = `[core.shell().navigation.getCurrentAnchor(), core.shell().popups.isShowing() ? 'popup' : ''].join(' ').trim()`;

/**
 * Presses the browser's own Back, by the mouse's button for it, and waits until the application stands there. Playwright
 * can't do either: `goBack` also reaches entries that Back passes over, and `evaluate` counts as a touch, which hides that.
 */
async function pressBack(session: CDPSession, expected: string): Promise<void> {
  const button = { type: 'mouseReleased', x: 200, y: 400, button: 'back', clickCount: 1 } as const;
  await session.send('Input.dispatchMouseEvent', button);
  const find = async () => (await session.send('Runtime.evaluate', { expression: WHERE })).result.value;
  await expect.poll(find).toBe(expected);
  // The application is ready for the next press only when its page has stopped switching and it
  // stands at position 2 of the browser's history again. A press before that would start from a
  // lower entry.
  const isSwitching = { expression: 'core.shell().navigation.switching || history.state?.position !== 2' };
  await expect
    .poll(async () => (await session.send('Runtime.evaluate', isSwitching)).result.value)
    .toBe(false);
}

it("goes back like a phone, however often the browser's Back is pressed, but holds no guest", async () => {
  const app = await start({ as: 'demo' });
  for (const anchor of ['ACCOUNTS', 'MESSAGES', 'DIRECTORY', 'CONTACT_SEARCH', 'MY_PROFILE'] as const) {
    await app.open(anchor);
  }
  await app.tap(/map/);
  await app.popup.waitFor();
  const session = await app.page.context().newCDPSession(app.page);
  // The first press only closes the popup, so `MY_PROFILE` comes first. Then the pages follow in
  // reverse, and from `HOME` on a press opens a popup and the next one closes it.
  for (const expected of [
    'MY_PROFILE',
    'CONTACT_SEARCH',
    'DIRECTORY',
    'MESSAGES',
    'ACCOUNTS',
    'HOME',
    'HOME popup',
    'HOME',
  ]) {
    await pressBack(session, expected);
  }

  // A slow browser may lose the returns after quick presses. The next taps make up for them.
  await app.page.evaluate(() => Object.assign(history, { go: () => {} }));
  // With `go` disabled the application can't return to position 2, so two presses take it down to
  // 1 and 0. `pressBack` is of no use here, since it waits for that return.
  for (let position = 1; position >= 0; position--) {
    await session.send('Input.dispatchMouseEvent', { type: 'mouseReleased', x: 200, y: 400, button: 'back' });
    await expect.poll(() => app.page.evaluate(() => history.state?.position ?? 0)).toBe(position);
  }
  // Removes the replacement from the object itself, and the browser's own `go` on the prototype
  // shows through again.
  await app.page.evaluate(() => Reflect.deleteProperty(history, 'go'));
  await app.open('ACCOUNTS');
  await app.page.locator('.topBarTitle').click();
  await app.page.locator('.topBarTitle').click();
  // Passes only if the application has climbed from position 0 back to 2 after the taps.
  await pressBack(session, 'HOME');

  // After a reload, the application still knows its place in the browser's history.
  await app.restart();
  await app.until('LOGIN');
  await session.send('Input.dispatchMouseEvent', { type: 'mouseReleased', x: 200, y: 400, button: 'back' });
  await expect.poll(() => app.page.url()).toBe('about:blank');
});

it('asks before a payment under way or a changed form is left, and goes on if the user stays', async () => {
  const app = await start({ as: 'demo' });
  const { page, server } = app;
  const { id } = server.bank.members.get('ben');
  let questions = 0;
  // Dismissing the question means that the user stays, so the page remains open for the next step.
  page.on('dialog', (dialog) => {
    questions++;
    return dialog.dismiss();
  });
  // With `runBeforeUnload`, `close` doesn't wait for the outcome, so the count is polled. Exactly
  // one more question must have come.
  const stay = async () => {
    const before = questions;
    await page.close({ runBeforeUnload: true });
    await expect.poll(() => questions).toBe(before + 1);
  };
  // The opposite of `stay`: a reload must raise no question once the input is saved or sent. The
  // member has to log in again for the next part.
  const leave = async () => {
    const before = questions;
    await app.restart();
    expect(questions).toBe(before);
    await app.logIn('demo');
  };

  await app.open('EDIT_MESSAGE', { userId: id });
  await app.fill('Subject', 'Boards');
  await stay();
  await app.content.locator('.editor').fill('Twelve are here.');
  await app.tap('Send');
  await app.seeNotice('The message was successfully sent');
  await leave();

  await app.open('GENERAL_SETTINGS');
  await app.content.getByRole('slider').fill('110');
  await stay();
  await app.tap('Save settings');
  await app.seeNotice(/saved/);
  await leave();

  // Words in a search are no work that could be lost, so leaving asks nothing even though the
  // field has changed.
  await app.open('USER_SEARCH');
  await app.content.getByRole('searchbox').or(app.content.getByRole('textbox')).first().fill('ben');
  await leave();

  const balance = balanceOf(app, 'demo');
  await app.open('MAKE_PAYMENT', { id });
  await typeAmount(app, '5');
  await stay();
  await app.tap('Make payment');
  const answer = await holdAnswer(app, '**/self/payments');
  await confirmWithPassword(app);
  // Waits until the request is on its way, so that the question below is due to the payment and no
  // longer to the open form.
  await expect.poll(() => app.sent('POST /self/payments').length).toBe(1);
  await stay();
  answer.deliver();
  await app.until('PAYMENT_DETAILS');
  // The payment went through once, although the user tried to leave in the middle of it.
  expect(balanceOf(app, 'demo')).toBe(balance - 5);
  await leave();
});

it('keeps what is half written during a look at the news, but no form for money', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank } = app.server;
  const [demo, ben] = [bank.members.get('demo'), bank.members.get('ben')];
  const received = bank.notifications.of(demo).find(({ entityType }) => entityType === 'transfer');
  const look = (news: RegExp) => app.tap(app.page.locator('#topBar').getByRole('button', { name: news }));
  const editor = app.content.locator('.editor');

  await app.open('MAKE_PAYMENT', { id: ben.id });
  await typeAmount(app, '90');
  await look(/^Notifications/);
  await app.back();
  await app.until('MAKE_PAYMENT');
  // Back does return to the payment, but the 90 typed before is gone.
  expect(await typedAmount(app)).toBe('');

  await app.open('EDIT_MESSAGE', { userId: ben.id });
  await editor.fill('Twelve are here.');
  await look(/^Notifications/);
  await app.tap('Payment received');
  await app.until('TRANSFER_DETAILS');
  await app.back();
  await look(/^Messages/);
  await app.tap(app.content.locator('.mailRow').first());
  await app.until('VIEW_MESSAGE');
  // The detour led from the message to the notifications, from there to the messages and on to one
  // of them. Back must retrace these steps one by one and end at the half-written text.
  for (const anchor of ['MESSAGES', 'NOTIFICATIONS', 'EDIT_MESSAGE'] as const) {
    await app.back();
    await app.until(anchor);
  }
  await app.fill('Subject', 'Boards');
  await app.tap('Send');
  await app.until('VIEW_MESSAGE');
  // The body was typed before the detour and the subject after it, so both must arrive in a single
  // message.
  expect(app.sent('POST /messages')).toMatchObject([{ subject: 'Boards', body: 'Twelve are here.' }]);
  // The form that was sent no longer counts as a step: Back passes over it to the payment opened
  // earlier.
  await app.back();
  await app.until('MAKE_PAYMENT');

  // A push message is tapped while a picture is on its way.
  await app.open('AD_DETAILS');
  await app.fill(/^Title/, 'Bird house');
  const answer = await holdAnswer(app, /\/images\/temp/);
  await app.addImage('house.png', await app.page.screenshot());
  await app.openLink(`tesmar://notifications?entityType=transfer&entityId=${received?.entityId}`);
  await app.until('TRANSFER_DETAILS');
  // The upload is answered while another page is on screen. The picture must still find its way
  // into the form, which the single entry in `images` proves further down.
  answer.deliver();
  await app.back();
  await app.back();
  await app.until('AD_DETAILS');
  await app.choose(/^Categories/, 'Garden');
  await app.field(/^Description/).fill('For wrens');
  await app.tap('Save');
  await app.seeNotice('created successfully');
  expect(app.sent('POST /self/marketplace')).toMatchObject([
    { name: 'Bird house', images: [expect.any(String)] },
  ]);

  await app.open('REFERENCE_DETAILS', { userId: ben.id });
  await app.fill('Comments', 'Came on time');
  await look(/^Messages/);
  await app.back();
  await app.until('REFERENCE_DETAILS');
  await app.onPhone((phone) => phone.receivePush({ customUrl: 'tesmar://documents' }));
  await app.until('DOCUMENTS');
  await app.back();
  await app.tap('Save');
  await app.seeNotice('Reference saved successfully');
  await app.open('REFERENCE_DETAILS', { userId: ben.id });
  await app.fill('Comments', 'Came late');
  await look(/^Messages/);
  // What is kept belongs to one member: the next one to log in must find the same form empty.
  await app.logIn('anna');
  await app.open('REFERENCE_DETAILS', { userId: ben.id });
  expect(await app.field('Comments').inputValue()).toBe('');
});

it("ends a member's session without a question when Back brings the page from the browser's memory", async () => {
  const app = await start();
  const { page } = app;
  let starts = 0;
  page.on('domcontentloaded', () => starts++);
  /** Returns what is seen until the page is loaded anew. */
  const bringBack = () =>
    page.evaluate(() => {
      // Imitates the browser's return to a page it has kept in memory. Handlers run within
      // `dispatchEvent`, so the text read afterwards is what a person would see before any reload.
      dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
      return document.body.textContent;
    });
  expect(await bringBack()).toContain('Continue to login');
  await app.logIn('demo');
  expect(starts).toBe(0);
  await app.open('SEND_INVITE');
  await app.content.locator('input').first().fill('ben');
  // An empty text shows that the member's page is wiped at once, not only when the reload is
  // through. The wait for the reload begins together with the event, or it could miss it.
  const [seen] = await Promise.all([bringBack(), page.waitForEvent('domcontentloaded')]);
  expect(seen).toBe('');
  await app.untilStarted();
  await app.until('LOGIN');
});
