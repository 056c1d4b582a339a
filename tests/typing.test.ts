/*
 * Enters amounts, login names, codes, PINs and dates the way keyboards, clipboards and fingers do,
 * and compares what the bank receives or the field shows. The payment tests stay on one form:
 * startPaying makes the bank refuse the previews, so send can be called again and again after
 * clear. useKeyboard and touch go through a DevTools session where Playwright has no call for
 * compositions or for several fingers, which ties these tests to Chromium.
 */
import type { CDPSession } from 'playwright-core';
import { expect, it } from 'vitest';
import { ACCOUNT, LoginSettings } from '../demo/server/features/access/login';
import { type App, journey } from './journey';
import { accountOf } from './journey/paying';

const { start, demonstrate } = journey();

/**
 * The same value that send returns for a refused amount, so the tables can be compared with its
 * results directly.
 */
const REFUSED = null;

/** What is typed key by key, and what the bank gets with 0, 1, 2 and 3 decimals. The comma is the decimal mark. */
const AMOUNTS: [keys: string, ...amounts: (number | null)[]][] = [
  ['0.25', REFUSED, REFUSED, 0.25, 0.25],
  ['0.500', REFUSED, 0.5, 0.5, 0.5],
  ['12.50', REFUSED, 12.5, 12.5, 12.5],
  ['1.234', REFUSED, REFUSED, REFUSED, 1.234],
  ['2.000', REFUSED, REFUSED, REFUSED, 2],
  ['-2.000', REFUSED, REFUSED, REFUSED, 2],
  ['2,500', REFUSED, REFUSED, REFUSED, 2.5],
  ['12.505', REFUSED, REFUSED, REFUSED, 12.505],
  ['1234.567', REFUSED, REFUSED, REFUSED, 1234.567],
  ['1.234,56', REFUSED, REFUSED, 1234.56, 1234.56],
  ['1,234.56', REFUSED, REFUSED, 1234.56, 1234.56],
  ['1.234,567', REFUSED, REFUSED, REFUSED, 1234.567],
  ['1.234.567', 1234567, 1234567, 1234567, 1234567],
  ['5-25', REFUSED, REFUSED, REFUSED, REFUSED],
  ['-5', 5, 5, 5, 5],
  ['+5', 5, 5, 5, 5],
];

/** Opens a payment whose previews the bank refuses, so that the form stays, and counts in this many decimals. */
async function openPayment(app: App, decimalDigits: number): Promise<void> {
  const { bank } = app.server;
  // The currency is changed before the page opens, because the form is built for the number of
  // decimals it finds then.
  Object.assign(accountOf(app, 'demo').currency, { decimalDigits });
  await app.open('MAKE_PAYMENT', { id: bank.members.get('ben').id });
}

/**
 * Both the number format and the fault are in place before the app starts. The refusal stays for
 * the whole test, and its error text gives send a notice to wait for.
 */
async function startPaying(numberFormat: 'commaAsDecimal' | 'periodAsDecimal'): Promise<App> {
  const server = await demonstrate();
  server.bank.views.userData.add(() => ({ numberFormat }));
  const body = { code: 'validation', generalErrors: ['Not today'] };
  server.faults.add({ path: '/payments/preview', status: 422, body, times: 0 });
  return start({ as: 'demo', server });
}

/** Sends the payment. Returns the amount that the bank got, or null if none was sent and the field is marked. */
async function send(app: App): Promise<number | null> {
  // Earlier previews stay in the list, so their number is taken first and cut off afterwards. What
  // remains is the preview of this tap, or nothing.
  const before = app.sent('POST /self/payments/preview').length;
  await app.tap('Make payment');
  // Any text will do: the bank's refusal if the amount was sent, or the app's own complaint if it
  // was not. Either way the outcome is settled after this line.
  await app.seeNotice(/./);
  const [sent] = app.sent('POST /self/payments/preview').slice(before) as { amount: string }[];
  const isMarked = (await app.markedFields()).includes('Amount');
  // As numbers, "12.50" and 12.5 are equal, so zeros at the end do not matter.
  if (sent) return Number(sent.amount);
  // An amount that is held back without marking the field fails here, since the user would not
  // learn what to correct.
  expect(isMarked).toBe(true);
  return null;
}

/**
 * The whole part comes first, then the decimals in an input of their own if the currency has any:
 * 2.50 is "2" and "50". With 0 decimals there is one input.
 */
const boxes = (app: App) => app.content.locator('.amountField input');

/**
 * Works for one input or two, and empties the decimals before the whole part.
 */
async function clear(app: App): Promise<void> {
  for (const box of (await boxes(app).all()).reverse()) await box.fill('');
}

it.each(['commaAsDecimal', 'periodAsDecimal'] as const)(
  'pays the typed amount or refuses it, with the format %s',
  { timeout: 120_000 },
  async (format) => {
    // One login serves all 64 payments, 16 rows for each of four numbers of decimals, hence the
    // long timeout.
    const app = await startPaying(format);
    // Turns "1.234,56" into "1,234.56" for the other format, so one table serves both. Both signs
    // are swapped in a single pass, because two replacements in a row would leave the same sign
    // everywhere.
    const swap = (keys: string) => keys.replace(/[.,]/g, (sign) => (sign === '.' ? ',' : '.'));
    for (const digits of [0, 1, 2, 3]) {
      await openPayment(app, digits);
      const paid: [string, number | null][] = [];
      for (const [row] of AMOUNTS) {
        const keys = format === 'commaAsDecimal' ? row : swap(row);
        await clear(app);
        // The keys go to whatever has the focus. Only the start is set here, so moving on to the
        // decimals is up to the app.
        await boxes(app).first().focus();
        await app.page.keyboard.type(keys);
        paid.push([row, await send(app)]);
      }
      // The number of decimals is the index into the amounts of a row. For "1.234" they are null,
      // null, null and 1.234, so it is refused with 0 to 2 decimals and paid as 1.234 with 3.
      // Comparing whole lists shows all wrong rows at once.
      expect(paid, `${digits} decimals`).toEqual(AMOUNTS.map(([row, ...amounts]) => [row, amounts[digits]]));
    }
  },
);

/** The ways to enter an amount besides typing it from the left to the right, for a currency with two decimals. */
const WAYS: [way: string, enter: (keyboard: Keys) => Promise<void>, amount: number | null][] = [
  ['a copied amount of the bank', ({ paste }) => paste('1.234,56 €'), 1234.56],
  ['one from another country', ({ paste }) => paste('\u200e€ 1,234.56'), 1234.56],
  ['one with blanks between its groups', ({ paste }) => paste('1 234,56'), 1234.56],
  ['one with apostrophes', ({ paste }) => paste("1'234.56"), 1234.56],
  ['one that can mean 1.23 and 1234', ({ paste }) => paste('1.234'), REFUSED],
  ['one with as many decimals as a group has digits', ({ paste }) => paste('1.234,500'), 1234.5],
  ['two numbers', ({ paste }) => paste('12 50'), REFUSED],
  ['a range', ({ paste }) => paste('100-200'), REFUSED],
  ['a foreign currency', ({ paste }) => paste('$ 12.50'), REFUSED],
  ['too many whole digits', ({ paste }) => paste('123456789012'), REFUSED],
  ['decimals behind a typed whole part', ({ type, paste }) => type('12').then(() => paste('.50')), 12.5],
  ['a dictated amount', ({ compose }) => compose('1234,50'), 1234.5],
  ['a keyboard that composes', ({ compose }) => compose('1', '12', '12,', '5', '50'), 12.5],
  ['wide digits', ({ compose }) => compose('１２．５０'), 12.5],
  ['Arabic digits', ({ type }) => type('١٢٫٥٠'), 12.5],
  ['a decimal mark that is taken back', ({ type }) => type('1,', 'Backspace', '00'), 100],
  [
    'a digit that is typed into the decimals',
    ({ type }) => type('1.50', 'ArrowLeft', 'ArrowLeft', '7'),
    REFUSED,
  ],
  ['a decimal mark between the digits', ({ type }) => type('1860', 'ArrowLeft', 'ArrowLeft', ','), 18.6],
  ['a blank that the keyboard has added', ({ type }) => type('12 ,50'), 12.5],
  ['the Tab key', ({ type }) => type('Tab', '25'), 0.25],
  ['a tap behind the empty amount', ({ tapEnd, type }) => tapEnd().then(() => type('25')), 25],
];

/**
 * The entries of WAYS take single functions out of this object, so an implementation must not rely
 * on `this`.
 */
interface Keys {
  /** Types texts, and presses keys with a name. */
  type(...keys: string[]): Promise<void>;
  paste(text: string): Promise<void>;
  /** Composes each text from the one before, as Android's keyboards do with every word. */
  beginToCompose(...texts: string[]): Promise<void>;
  /** The same, and ends the composition after the last text. */
  compose(...texts: string[]): Promise<void>;
  /**
   * Taps near the right end of the last input. With an empty amount the digits typed next must
   * still count as whole: 25, not 0.25.
   */
  tapEnd(): Promise<void>;
}

async function useKeyboard(app: App): Promise<Keys> {
  const { keyboard, touchscreen } = app.page;
  const context = app.page.context();
  // Writing to the clipboard from a script needs this permission.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const session = await context.newCDPSession(app.page);
  const beginToCompose = async (...texts: string[]) => {
    for (const text of texts) {
      const [selectionStart, selectionEnd] = [text.length, text.length];
      // A composition replaces its own text: "1" and then "12" leave "12", not "112". The caret
      // goes behind the last character.
      await session.send('Input.imeSetComposition', { text, selectionStart, selectionEnd });
    }
  };
  return {
    beginToCompose,
    async type(...keys) {
      // A text that begins with a capital from A to Z is pressed as a key, such as Backspace or
      // ControlOrMeta+A. Anything else is typed, so a word with a capital at its start cannot be
      // typed this way.
      for (const key of keys) await (/^[A-Z]/.test(key) ? keyboard.press(key) : keyboard.type(key));
    },
    async paste(text) {
      // The text goes through the real clipboard and the shortcut, so the page gets a genuine
      // paste event.
      await app.page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
      await keyboard.press('ControlOrMeta+V');
    },
    async compose(...texts) {
      await beginToCompose(...texts);
      // Committing puts the text in place of the composed one, so "50" does not become "5050".
      await keyboard.insertText(texts.at(-1) ?? '');
    },
    async tapEnd() {
      // Falls back to zeros if the input is not on the screen. The tap lands 5 pixels inside the
      // right edge, at half the height.
      const { x = 0, y = 0, width = 0, height = 0 } = (await boxes(app).last().boundingBox()) ?? {};
      await touchscreen.tap(x + width - 5, y + height / 2);
    },
  };
}

it('takes amounts that are pasted, dictated or corrected', async () => {
  const app = await startPaying('commaAsDecimal');
  const keyboard = await useKeyboard(app);
  // The amounts in WAYS hold for two decimals.
  await openPayment(app, 2);
  const paid: [string, number | null][] = [];
  for (const [way, enter] of WAYS) {
    await clear(app);
    // Each way starts from an empty amount with the focus on the whole part, and some depend on
    // it: Tab and then "25" gives 0.25.
    await boxes(app).first().focus();
    await enter(keyboard);
    paid.push([way, await send(app)]);
  }
  expect(paid).toEqual(WAYS.map(([way, , amount]) => [way, amount]));
});

it('goes on at Enter, but not at the one that ends a composition, and sends a login name without its last blank', async () => {
  const app = await start({ as: 'demo' });
  const { type, compose } = await useKeyboard(app);
  await app.open('PAYMENTS');
  // Takes away the requests made so far, so that the list at the end holds just what follows.
  await app.requests();
  await app.field('Login name').focus();
  await compose('べん');
  // Enter is released without having been pressed, as a page sees it when the key has ended a
  // composition. Had the app gone on here, the list below would hold a request for this name too.
  await app.page.keyboard.up('Enter');
  await app.fill('Login name', '');
  await type('ben ', 'Enter');
  await app.until('MAKE_PAYMENT');
  // "%3A" is the colon between the kind of login and the name. The typed blank is gone.
  expect(await app.requests({ withQuery: true })).toEqual([
    'GET /self/payments/data-for-perform?to=username%3Aben',
  ]);
});

it('proposes only a default amount that the currency can hold', async () => {
  const app = await start({ as: 'shop' });
  const save = async (amount: string) => {
    await clear(app);
    await boxes(app).first().pressSequentially(amount);
    await app.tap('Save settings');
  };
  await app.open('PAYMENT_SETTINGS');
  await save('2.345');
  await app.seeNotice('At most 2 decimals');
  await save('2.5');
  await app.seeNotice('Settings saved');
  // The index in the array is the number of decimals. The saved 2.5 does not fit a currency
  // without decimals, so nothing is proposed; with one it shows as 2.5, with two as 2.50.
  for (const [decimalDigits, proposed] of Object.entries(['', '2.5', '2.50'])) {
    Object.assign(accountOf(app, 'shop').currency, { decimalDigits: Number(decimalDigits) });
    await app.open('RECEIVE_PAYMENT');
    const parts = await boxes(app).evaluateAll((all) => all.map((box) => (box as HTMLInputElement).value));
    expect(parts.join('.')).toBe(proposed);
  }
});

it('takes a copied voucher code with other signs between its parts, and lets the user correct a digit', async () => {
  const app = await start({ as: 'shop' });
  const { type, paste, compose } = await useKeyboard(app);
  await app.open('REDEEM_VOUCHER');
  await app.tap(/^Enter voucher code/);
  const code = app.field('Voucher code');
  // The first three steps build on one another. Deleting behind the first digit turns
  // 1234-5678-9012 into 1345-6789-012, and a 7 at the same place makes it 1734-5678-9012. That
  // works only if the caret stays behind the 1 while the hyphens move.
  const shown = [];
  for (const enter of [
    () => paste(' 1234 5678 9012 '),
    () => type('ControlOrMeta+A', 'ArrowLeft', 'ArrowRight', 'Delete'),
    () => type('7'),
    () => type('ControlOrMeta+A').then(() => paste('987654321098')),
    () => type('ControlOrMeta+A', 'Backspace').then(() => compose('123456')),
  ]) {
    await enter();
    // The field places the caret once more after the event.
    await app.page.evaluate(() => new Promise((resolve) => setTimeout(resolve)));
    shown.push(await code.inputValue());
  }
  expect(shown).toEqual(['1234-5678-9012', '1345-6789-012', '1734-5678-9012', '9876-5432-1098', '1234-56']);
});

it.each([
  ['UU-####', 'AB-1234', 'composes ab1234'],
  ['UU-####', 'AB-1234', 'composes abx12345'],
  ['##-####', '12-3456', 'types 123456'],
])('logs in by a number with the mask %s, which is %s, when the keyboard %s', async (mask, number, keys) => {
  const server = await demonstrate();
  // A copy gets the mask, so the shared constant stays as it is for other tests.
  server.bank.use(LoginSettings).principalTypes = [{ ...ACCOUNT, mask }];
  Object.assign(accountOf({ server }, 'ben'), { number });
  const app = await start({ server });
  const { type, beginToCompose } = await useKeyboard(app);
  await app.openLogin();
  // The first word is the way of typing, the second the text. In "abx12345" the x stands where the
  // mask wants a digit and the 5 is one too many, so both must drop out to give AB-1234.
  const [way, text = ''] = keys.split(' ');
  await app.page.locator('.principalInput input').tap();
  // A composition grows by one character at a time: "a", "ab" and so on. Nothing commits it, so it
  // is still open when the password is tapped.
  if (way === 'types') await type(text);
  else await beginToCompose(...Array.from(text, (_, end) => text.slice(0, end + 1)));
  await app.page.locator('.loginForm .passwordWithEye').tap();
  await type('1234', 'Enter');
  // The login is the check: it succeeds if the number arrived as the bank knows it.
  await app.untilLoggedIn();
});

/** "+2" puts a finger on the key with this digit, "-2" lifts it. */
async function touch(app: App, session: CDPSession, steps: string): Promise<void> {
  // A step is split into its two characters, so a key is a single digit.
  for (const [step = '', key = ''] of steps.split(' ')) {
    // The name matches a part of the label, so "1" also finds a key that shows "1 7". The key is
    // looked up at every step, as labels may have changed since the last one.
    const place = await app.content.getByRole('button', { name: key }).boundingBox();
    const { x = 0, y = 0, width = 0, height = 0 } = place ?? {};
    const type = step === '+' ? 'touchStart' : 'touchEnd';
    // The digit also identifies the finger, so that a lift belongs to the touch before it.
    const touchPoints = [{ x: x + width / 2, y: y + height / 2, id: Number(key) }];
    await session.send('Input.dispatchTouchEvent', { type, touchPoints });
  }
}

it('takes a PIN from two thumbs that overlap, and from one quick finger', async () => {
  const app = await start({ as: 'demo' });
  const session = await app.page.context().newCDPSession(app.page);
  const shown = () => app.page.locator('.pinCell-filled:visible').count();
  await app.open('PIN_CONFIGURATION');
  await touch(app, session, '+2 +5');
  // The browser takes the fingers for a gesture.
  await session.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] });
  expect(await shown()).toBe(0);
  // The keys are touched in the order 2, 5, 8, 0 but lifted in the order 2, 5, 0, 8. The PIN sent
  // at the end is 2580, so the touch decides the order and not the lift.
  await touch(app, session, '+2 +5 -2 +8 -5 +0 -0 -8');
  expect(await shown()).toBe(4);
  await app.tap('Next');
  // The repetition has to give the same PIN, this time with one finger that lifts before the next
  // touch.
  await touch(app, session, '+2 -2 +5 -5 +8 -8 +0 -0');
  await app.tap('Next');
  await app.fill('Password', '1234');
  await app.tap('Submit');
  await app.seeNotice('PIN has been set successfully');
  expect(app.sent('POST /device-pins')).toMatchObject([{ pin: '2580' }]);
});

it('takes no key that shows something else since it was touched, but those beside a finger that rests', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  bank.members.get('demo').confirmation = 'keyboard';
  await app.open('MAKE_PAYMENT', { id: bank.members.get('ben').id });
  await boxes(app).first().fill('5');
  await app.press('Make payment', 'Next');
  const session = await app.page.context().newCDPSession(app.page);
  await app.button('1 7').waitFor();
  // The 1 is taken. The 2 was touched before the labels changed, so it must not count; otherwise
  // the password would begin with 122.
  await touch(app, session, '+1 +2 -1 -2');
  // A finger that rests near the left edge while the other keys are tapped. Its id differs from
  // their digits, so they are not taken for the same finger.
  const touchPoints = [{ x: 5, y: 800, id: 9 }];
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  // Together with the 1 from above this makes 1234, and the payment goes through only with that
  // password.
  for (const key of '234') await touch(app, session, `+${key} -${key}`);
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints });
  await app.tap('Confirm');
  await app.until('PAYMENT_DETAILS');
});

it("shows what the keys make of a date in the browser's order, then the bank's, and opens the picker anywhere", async () => {
  const app = await start({ as: 'demo', hasMouse: true });
  await app.open('AD_DETAILS');
  const box = app.content.locator('input[type=date]').first();
  const own = app.content.locator('.dateBoxValueholder').first();
  // Tells whether the app's own text is visible, and whether the browser's text has a colour.
  // Exactly one of them should show at a time: the browser's while the field has the focus, the
  // app's otherwise.
  const looks = async () => [
    await own.isVisible(),
    await box.evaluate((input) => getComputedStyle(input).color !== 'rgba(0, 0, 0, 0)'),
  ];
  expect(await looks()).toEqual([true, false]);
  await box.focus();
  // Day and month are the same, so it makes no difference which of them the browser expects first.
  await app.page.keyboard.type('05052027');
  expect(await looks()).toEqual([false, true]);
  await app.field('Title').focus();
  expect(await looks()).toEqual([true, false]);
  expect(await own.innerText()).toBe('05/05/2027');

  // Not awaited yet, because the promise is resolved by the click below.
  const opened = app.page.evaluate(
    () =>
      new Promise<string>((resolve) => {
        // Reports the call instead of opening a picker. It has to be a function with its own
        // `this`, which is the input that was clicked.
        HTMLInputElement.prototype.showPicker = function (this: HTMLInputElement) {
          resolve(this.value);
        };
      }),
  );
  await box.click({ position: { x: 30, y: 20 } });
  // The value of a date input has the year first, whatever order it is shown in.
  expect(await opened).toBe('2027-05-05');
});
