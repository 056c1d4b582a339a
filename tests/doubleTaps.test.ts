/*
 * Plays a first tap and a second one that follows too soon, and checks whether the app carries out
 * the second. `tapAgain` repeats the last tap after a number of milliseconds, if asked some pixels
 * aside, and tells what it hit; `isIgnored` then tells whether the app dropped that tap. The first
 * test wraps `app.tap`, so that whole errands run with doubled taps. The others place single taps
 * by hand, and also cover the opposite case: quick taps, keys and clicks of a screen reader that
 * must count.
 */
import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import { type App, journey } from './journey';
import { ERRANDS, type Errand, getSendButton } from './journey/errands';
import { holdAnswer, typeAmount } from './journey/paying';
import { untilAnswered } from './journey/quiet';
import { getPause, isIgnored, isOnTextBox, tapAgain } from './journey/taps';
import { visit } from './journey/tour';

declare const core: typeof Core;

const { start } = journey();

/** Pages that can act as soon as they open. */
const ACTING = /^(PAYMENTS|MAKE_PAYMENT|CONFIRM_|FINISH_|RUN_|NFC_|LOAD_)/;

/**
 * Makes the user tap everything twice. Returns the list to which each second tap is added that hits something new and
 * does more than to place the cursor, or to open a page, a list or the form for a credential.
 */
function tapTwice(app: App): string[] {
  // Filled while the errands run, so the caller may read it only after the last tap.
  const taken: string[] = [];
  // A list of users is empty until the user has typed a name.
  const options = app.popup.filter({ has: app.page.locator('.optionsItems') });
  // Both locators are looked up anew at each use, so they can be made before any popup or form
  // exists.
  const credential = app.content.locator('.authenticationForm');
  // Keeps the real method, bound to its app. Calling `app.tap` inside the replacement would call
  // the replacement again without end.
  const tapOnce = app.tap.bind(app);
  // The method is replaced on the object itself, so helpers that get this app, such as `visit`,
  // double their taps too.
  app.tap = async (target) => {
    await tapOnce(target);
    await untilAnswered(app.page);
    await app.until();
    // Noted before the second tap: a list or form that the first tap has opened must not pass as
    // the harmless result of the second. If the list was open already and the second tap picks an
    // entry, that is recorded.
    const hadOptions = await options.isVisible();
    const hadCredential = await credential.isVisible();
    let hit: string | null = null;
    // `hit` is set inside the callback, because the page that opens has to be watched while the
    // second tap happens.
    const opened = await app.destinationAfter(async () => {
      hit = await tapAgain(app.page, 700);
    });
    // The loading bar covers the page just to take such taps.
    const isHarmless = hit === null || `${hit}`.includes('progressBarContainer-modal');
    // A tap that hit nothing new, was dropped, or only placed the cursor ends here, before the
    // page it opened is looked at.
    if (isHarmless || (await isIgnored(app.page)) || (await isOnTextBox(app.page))) return;
    // The names are matched from their start: PAYMENT_DETAILS doesn't match and is let go, while
    // CONFIRM_PAYMENT matches and goes on to be recorded.
    if (opened && !ACTING.test(opened)) return;
    // What the second tap has opened is closed again, so that the errand finds the page as its
    // next step expects it.
    if (!hadOptions && (await options.isVisible())) await app.page.keyboard.press('Escape');
    else if (!hadCredential && (await credential.isVisible())) await app.back();
    else taken.push(`${target} → ${hit} ${opened}`);
  };
  return taken;
}

test.each(['demo', 'shop', 'admin', 'guest'] as const)(
  '%s taps everything twice, and only what was seen is done',
  { timeout: 240_000 },
  async (as) => {
    // A guest is started without a member to log in as.
    const app = await start({ as: as === 'guest' ? undefined : as });
    // Comes after the login, whose taps are therefore not doubled, and before the errands.
    const taken = tapTwice(app);
    if (as !== 'guest') {
      await app.open('HELP');
      await app.tap('Back to home');
    }
    for (const errand of ERRANDS[as]) {
      await visit(app, errand);
      // The button that sends the errand is doubled as well, which is where a second tap could do
      // the most.
      await app.tap(getSendButton(app, errand));
      await app.untilQuiet();
    }
    // Comparing the list rather than its length makes a failure name the tap, what it hit and the
    // page it opened.
    expect(taken).toEqual([]);
  },
);

test('a second tap between two buttons reaches neither, but a screen reader needs no pause', async () => {
  const app = await start({ as: 'demo' });
  const { page } = app;
  await app.open('USER_PROFILE', { id: app.server.bank.members.get('anna').id });
  const [left, right] = await Promise.all(
    ['Pay user', 'Send message'].map((name) => app.button(name).boundingBox()),
  );
  if (!left || !right) throw new Error('The buttons are missing');
  // The middle of the gap: if the left button ends at 180 and the right one begins at 190, this is
  // 185.
  const gap = (left.x + left.width + right.x) / 2;
  const y = right.y + right.height / 2;
  // The tap on a found contact opens the profile, so the finger then rests at `x` on a page whose
  // buttons have just appeared.
  const tapContact = async (x: number) => {
    await app.open('CONTACT_SEARCH');
    await page.waitForTimeout(1000);
    await page.touchscreen.tap(x, y);
    await app.until('USER_PROFILE');
  };
  // The first tap is shifted the opposite way, so the second lands in the gap in all three rounds:
  // with -25, the first is at gap + 25 and the second at gap + 25 - 25.
  for (const aside of [-25, 0, 25]) {
    await tapContact(gap - aside);
    // The browser gives the tap to one of the buttons.
    await tapAgain(page, 300, aside);
    expect(await isIgnored(page), `${aside} px aside`).toBe(true);
  }

  const middle = right.x + right.width / 2;
  await tapContact(middle);
  // Sends mouse events without any touch, as a screen reader does, at the very place of the first
  // tap and with no pause. Only the kind of event tells it from a second tap.
  await app.button('Send message').evaluate(
    (button, place) => {
      for (const type of ['mousedown', 'mouseup', 'click']) {
        button.dispatchEvent(new MouseEvent(type, { ...place, detail: 1, bubbles: true, cancelable: true }));
      }
    },
    { clientX: middle, clientY: y },
  );
  await app.until('EDIT_MESSAGE');
});

test('a second tap counts as such also if the browser has moved the first one into a button', async () => {
  const { page } = await start();
  await page.evaluate(() => {
    // Lies over the whole app, so that the taps can reach only the buttons made here.
    const cover = document.createElement('div');
    cover.style.cssText = 'position: fixed; inset: 0; z-index: 99';
    document.body.append(cover);
    const show = (name: string, left: number) => {
      const button = document.createElement('button');
      button.textContent = name;
      button.style.cssText = `position: absolute; top: 300px; left: ${left}px; width: 60px; height: 44px`;
      // Removes the former button as the next one appears, as a change of page would.
      cover.replaceChildren(button);
      return button;
    };
    // "Open" covers 100 to 160 px and "Act" 185 to 245 px, so the two don't overlap.
    show('Open', 100).onclick = () => show('Act', 185);
  });
  // The first finger is 5 px beside its button, and less than 30 px from the second one.
  await page.touchscreen.tap(165, 320);
  // 165 + 33 = 198, which is inside "Act". That it exists at all shows that the first tap has
  // reached "Open".
  expect(await tapAgain(page, 300, 33)).toBe('Act');
  expect(await isIgnored(page)).toBe(true);
});

test.each([false, true])(
  'a tap at the other end of the last button pays nothing unseen, also if the finger was down before: %s',
  async (isEarly) => {
    const app = await start({ as: 'shop' });
    const { page } = app;
    // `touchscreen.tap` puts the finger down and lifts it in one go. Holding it down while the
    // page changes takes raw touch events.
    const session = await page.context().newCDPSession(page);
    await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
    await typeAmount(app, '5');
    const { x = 0, y = 0, width = 0 } = (await app.button('Make payment').boundingBox()) ?? {};
    await page.touchscreen.tap(x + 40, y + 20);
    // The second finger is 40 px from the right end, the first 40 px from the left. With a width
    // of 300 they are at 40 and 260, so 220 apart, which is the `width - 80` below.
    const touchPoints = [{ x: x + width - 40, y: y + 20 }];
    // The finger goes down while the old button is still there, and is lifted only once the
    // summary is shown.
    if (isEarly) await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
    await app.see('Pay € 5.00 to:');
    if (isEarly) await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    else expect(await tapAgain(page, 300, width - 80)).toBe('Confirm');
    expect(await isIgnored(page)).toBe(true);
    // Gives a payment that was sent by mistake the time to show up in the list, and puts a pause
    // before the tap that is meant.
    await page.waitForTimeout(1000);
    expect(app.sent('POST /self/payments')).toEqual([]);
    await app.button('Confirm').tap();
    await app.until('PAYMENT_DETAILS');
  },
);

test('quick taps count if the user means them', async () => {
  const app = await start({ as: 'demo' });
  const { page } = app;
  // Taps and requires at once that the app has not dropped it, so a failure names the button.
  const tap = async (target: Locator) => {
    await target.tap();
    expect(await isIgnored(page), `${target}`).toBe(false);
  };

  await app.open('PIN_CONFIGURATION');
  // The doubled digits put two quick taps on the same key.
  for (const key of '2200') await tap(app.button(key));
  await tap(app.button('Next'));
  for (const key of '2200') await tap(app.button(key));

  await app.open('NOTIFICATION_SETTINGS');
  const switches = app.content.getByRole('checkbox');
  // Switches 0 and 2 are tapped twice in a row, on and off again at the same place.
  for (const index of [0, 0, 1, 2, 2, 3]) await tap(switches.nth(index));

  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '5');
  await tap(app.button('Make payment'));
  await app.see('Pay € 5.00 to:');
  // Once the pause of the page is over, a tap at the same place counts although the page has
  // changed.
  expect(await tapAgain(page, (await getPause(page)) + 1000)).toBe('Next');
  expect(await isIgnored(page)).toBe(false);
});

test('the keys of a PIN that is typed at once all count, but nobody pays without the summary', async () => {
  const app = await start({ as: 'demo' });
  const { page, server } = app;
  const demo = server.bank.members.get('demo');
  demo.confirmation = 'pin';
  // The salt followed by the PIN 0420, whose keys are tapped below. The client gets the same salt
  // in the next step, or the two would not match.
  demo.devicePins.set('this', 'salt0420');
  await page.evaluate(() => core.Configuration.setPinResult({ salt: 'salt' }));
  await app.open('MAKE_PAYMENT', { id: server.bank.members.get('ben').id });
  await typeAmount(app, '5');
  await app.button('Make payment').tap();
  await app.see('Pay € 5.00 to:');
  // After 300 ms the tap does hit "Next", but the summary can't have been read yet.
  expect(await tapAgain(page, 300)).toBe('Next');
  expect(await isIgnored(page)).toBe(true);
  // On such a screen, the key 0 comes to the place of "Next".
  await page.setViewportSize({ width: 390, height: 720 });
  const tapSoon = async (name: string) => {
    await page.waitForTimeout(450);
    await app.button(name).tap();
    expect(await isIgnored(page), name).toBe(false);
  };
  // Spreads to "Next", 0, 4, 2, 0. The first 0 follows 450 ms after "Next" at the same place and
  // still has to count.
  for (const name of ['Next', ...'0420']) await tapSoon(name);
  await app.until('PAYMENT_DETAILS');
  // Exactly one: the ignored tap has not paid, and the last key has not paid twice.
  expect(app.sent('POST /self/payments')).toHaveLength(1);
});

test('the summary of a top-up lets the user go on to the password soon', async () => {
  const app = await start({ as: 'shop' });
  app.server.bank.members.get('shop').confirmation = 'password';
  await visit(app, ERRANDS.shop.find(({ anchor }) => anchor === 'PREVIEW_TOPUP_VOUCHER') as Errand);
  // Only 450 ms beyond the pause, so the summary may not hold the user up for longer.
  expect(await tapAgain(app.page, (await getPause(app.page)) + 450)).toBe('Next');
  await app.see('Password required', '€ 12.50');
});

test('a second tap on a box or on what opens a page counts, also where the finger already is', async () => {
  const app = await start({ as: 'demo' });
  await app.tap('Payment');
  await app.until('PAYMENTS');
  await tapAgain(app.page, 300);
  await app.page.locator('input:focus').waitFor();
  // Goes to whatever has the focus, so the value below proves that the second tap has reached the
  // box.
  await app.page.keyboard.type('ben');
  expect(await app.field('Login name').inputValue()).toBe('ben');
  for (const [from, first, next] of [
    ['HOME', 'Accounts', 'heading "Account details"'],
    ['HOME', 'Payment requests', 'button "Filters"'],
    ['PAYMENT_FEEDBACK_IGNORED_USERS', 'Add user to ignore list', 'dialog'],
  ] as const) {
    await app.open(from);
    // The finger is near the lower edge, where the next page has its first box.
    await app.button(first).click({ position: { x: 90, y: 40 } });
    await app.until();
    await tapAgain(app.page, (await getPause(app.page)) + 450);
    // Polls, because the page or dialog that the second tap opens needs a moment to appear.
    await expect.poll(() => app.page.locator('body').ariaSnapshot()).toContain(next);
  }
});

test('a trader receives a payment without a tap that is lost', async () => {
  const app = await start({ pointOfSale: 'shop-pos' });
  const tap = async (target: Locator) => {
    await target.click();
    // Checked after each step, so a click that got lost is named itself instead of showing up as a
    // missing page later.
    expect(await isIgnored(app.page), `${target}`).toBe(false);
  };
  await tap(app.button('Receive payment'));
  await tap(app.content.locator('.amountField input').first());
  await app.page.keyboard.type('5');
  await tap(app.button('Next (select payer)'));
  await tap(app.field('Login name'));
  await app.page.keyboard.type('ben');
  await tap(app.button('Next'));
  await app.until('CONFIRM_RECEIVE_PAYMENT');
  // The customer reads what is to be paid.
  await app.page.waitForTimeout(1000);
  await tap(app.button('Next'));
  await tap(app.content.locator('input[type=password]:visible'));
  await app.page.keyboard.type('1234');
  await tap(app.button('Confirm'));
  await app.see('The payment was successful');
});

test('keys and screen readers need no pause between two pages', async () => {
  const app = await start({ as: 'shop' });
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '5');
  // Keys have no place on the screen, so "Confirm" may be pressed as soon as it is there.
  await app.button('Make payment').press('Enter');
  await app.button('Confirm').press(' ');
  await app.until('PAYMENT_DETAILS');
});

test('a button shows that its request runs, until the response has come', async () => {
  const app = await start({ as: 'demo' });
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '6000');
  const busy = app.page.locator('[aria-busy]');
  // Has to be set up before the tap, or the answer could arrive before the busy button is seen.
  const answer = await holdAnswer(app, '**/payments/preview');
  await app.tap('Make payment');
  // The exact list also shows that no other element is marked as busy.
  await expect.poll(() => busy.allInnerTexts()).toEqual(['Make payment']);
  answer.deliver();
  await app.seeNotice(/./);
  expect(await busy.count()).toBe(0);
});
