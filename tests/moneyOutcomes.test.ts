/*
 * Puts each operation in a table that moves money or creates something in the bank through two
 * parametrised tests. A row tells how to reach the sending button, which path the request has, and
 * how to count its effect. The first test spoils the answer in the ways listed in `ENDS` and
 * compares the screen with the count; the second delays the answer, cuts the connection and ends
 * the session. In both, the route that interferes must be set after `begin` and before the final
 * tap or password, because that is what sends the request.
 */
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import type { Bank } from '../demo/server/bank/Bank';
import { requestPayment } from '../demo/server/features/transactions/requests';
import { Transactions } from '../demo/server/features/transactions/Transactions';
import { createTicket } from '../demo/server/features/transactions/tickets';
import { CODES } from '../demo/server/features/vouchers/firstData';
import { Vouchers } from '../demo/server/features/vouchers/Vouchers';
import { Orders } from '../demo/server/features/webshop/Orders';
import { type App, journey, type StartOptions } from './journey';
import {
  accountOf,
  enterPassword,
  holdAnswer,
  setConnection,
  typeAmount,
  typedAmount,
  UNCLEAR,
} from './journey/paying';
import { ScreenReader } from './journey/ScreenReader';
import { fillCart } from './journey/shopping';

// Whatever happens to a response, the screen agrees with the ledger, or says that the outcome is unknown. Until then, the
// application waits with the user.

declare const core: typeof Core;

const { start } = journey();

/**
 * A row of the table below. `asksPassword` decides how the request is triggered, while `isNamed`
 * and `isOnce` decide which of the outcomes can be tried on it.
 */
interface Way {
  /**
   * Serves as the title of the tests and as the name of the screenshot.
   */
  readonly name: string;
  /**
   * The second test also reads these options: `pointOfSale` selects the link to follow, and a
   * missing `as` stands for "demo", who logs in during `begin`.
   */
  readonly by: StartOptions;
  /** Leads to the page with the button that sends the request. */
  readonly begin: (app: App) => Promise<unknown>;
  readonly button: string;
  /**
   * The end of the path. It is compared with `endsWith` and also built into a regular expression,
   * so it should hold no characters that are special there.
   */
  readonly request: string;
  /** The button first asks for the password. */
  readonly asksPassword?: true;
  /** Counts what the request creates in the bank. */
  readonly count: (bank: Bank) => number;
  /** The response names what was created, so another one leaves the outcome unknown. */
  readonly isNamed?: true;
  /** The bank refuses to carry out the request a second time. */
  readonly isOnce?: true;
  /** The button to the page where the user can check the outcome. */
  readonly check: string;
  /** What other pages say of it: its name, its amount, and the outcome. */
  readonly told: readonly [name: string, amount: string, outcome: string];
}

const transfers = ({ ledger }: Bank) => ledger.transfers.size;
/**
 * Counts operations whose effect is checked as a transaction and not as a transfer in the ledger,
 * such as a payment request that nobody has accepted yet.
 */
const transactions = (bank: Bank) => bank.use(Transactions).all().length;
const demo = { as: 'demo' };
const shop = { as: 'shop' };
/**
 * Spread into the rows that confirm with a password. A row that differs has to write its own
 * `count` or `button` after the spread, since the later property wins.
 */
const confirmation = { button: 'Next', asksPassword: true, count: transfers } as const;

/**
 * An empty `button` leaves the form filled in but not sent, for the row whose own button sends it.
 */
async function fillPayment(app: App, parameters: Record<string, string>, button: string): Promise<void> {
  await app.open('MAKE_PAYMENT', parameters);
  await typeAmount(app, '2.50');
  if (button) await app.tap(button);
}

/** Issues a voucher like the one with this code, and returns its own code. */
function issueAnother({ server: { bank } }: App, code: string): string {
  // A fresh copy for each call lets a redeemed voucher be tried again in the next round, which the
  // bank would refuse for the same code.
  const { kind, buyer, owner, amount } = bank.use(Vouchers).get(code);
  return bank.use(Vouchers).issue({ kind, buyer, owner, amount }).token;
}

const idOf = ({ server: { bank } }: App, name: string) => bank.members.get(name).id;

/**
 * Each `begin` runs several times in one app, so it has to work from whatever page the last round
 * left and provide a new ticket, order or voucher where the former one is used up. The amounts in
 * `told` follow from what `begin` enters.
 */
const WAYS: readonly Way[] = [
  {
    name: 'a payment',
    by: demo,
    begin: (app) => fillPayment(app, { id: idOf(app, 'ben') }, 'Make payment'),
    request: '/self/payments',
    ...confirmation,
    isNamed: true,
    check: 'View transactions',
    told: ['€ 2.50 to Ben Okafor', '€ 2.50', 'The payment was successful'],
  },
  {
    name: 'a quick payment',
    by: {},
    // The link is opened before anybody has logged in, and the payment has to survive the login
    // that follows.
    async begin(app) {
      await app.openLogin();
      await app.open('QUICK_PAYMENT', { url: 'https://bank.example/pay?to=ben&amount=3&description=Rolls' });
      await app.see('€ 3.00');
      await app.submitLogin('demo');
      await app.until('CONFIRM_PAYMENT');
    },
    request: '/easy-invoices',
    ...confirmation,
    isNamed: true,
    check: 'View transactions',
    told: ['€ 3.00 to Ben Okafor', '€ 3.00', 'The payment was successful'],
  },
  {
    name: 'an external payment',
    by: demo,
    async begin(app) {
      await app.open('PAY_EXTERNAL_USER');
      await app.tap(/^To E-mail/);
      await app.content.locator('input').fill('new@example.org');
      await app.tap('Next');
      await app.until('MAKE_PAYMENT');
      await typeAmount(app, '2.50');
      await app.tap('Make payment');
    },
    request: '/external-payments',
    ...confirmation,
    count: transactions,
    isNamed: true,
    check: 'View transactions',
    told: ['€ 2.50 to new@example.org', '€ 2.50', 'The external payment was successful'],
  },
  {
    name: 'a ticket',
    by: demo,
    async begin(app) {
      const { ticketNumber } = createTicket(app.server.bank, { to: accountOf(app, 'ben'), amount: '2.50' });
      // A ticket leads on to the confirmation, so the page named here isn't the one to wait for.
      await app.beginToOpen('MAKE_PAYMENT', { ticket: ticketNumber });
      await app.until('CONFIRM_PAYMENT');
    },
    request: '/approve',
    ...confirmation,
    isOnce: true,
    check: 'View transaction',
    told: ['€ 2.50 to Ben Okafor', '€ 2.50', 'The payment was successful'],
  },
  {
    name: 'a payment at a till',
    by: { pointOfSale: 'shop-pos', phone: 'android' },
    async begin(app) {
      await app.open('RECEIVE_PAYMENT');
      await typeAmount(app, '2.50');
      await app.tap('Next (select payer)');
      await app.until('PAYMENT_PAYER_SELECT');
      await app.fill('Login name', 'ben');
      await app.tap('Next');
      await app.until('CONFIRM_RECEIVE_PAYMENT');
    },
    request: '/api/pos',
    ...confirmation,
    isNamed: true,
    check: 'View transactions',
    told: ['€ 2.50 from Ben Okafor', '€ 2.50', 'The payment was successful'],
  },
  {
    name: 'a payment request',
    by: demo,
    begin: (app) => fillPayment(app, { id: idOf(app, 'ben'), paymentMode: 'REQUEST' }, ''),
    button: 'Send payment request',
    request: '/payment-requests',
    count: transactions,
    isNamed: true,
    check: 'Outgoing payment requests',
    told: ['€ 2.50 from Ben Okafor', '€ 2.50', 'Payment request has been sent successfully'],
  },
  {
    name: 'an accepted payment request',
    by: demo,
    async begin(app) {
      const [from, to] = [accountOf(app, 'demo'), accountOf(app, 'ben')];
      const { id } = requestPayment(app.server.bank, { from, to, amount: '2.50' });
      await app.open('TRANSACTION_DETAILS', { id });
      await app.tap('Accept');
      await app.until('CONFIRM_PAYMENT');
    },
    request: '/accept',
    ...confirmation,
    isNamed: true,
    isOnce: true,
    check: 'View transaction',
    told: ['€ 2.50 to Ben Okafor', '€ 2.50', 'The payment was successful'],
  },
  {
    name: 'an installment',
    by: demo,
    async begin(app) {
      await app.open('SCHEDULED_PAYMENTS');
      await app.tap(/^Number: \d of 6$/);
      await app.until('TRANSACTION_DETAILS');
      // Takes the first installment that still offers the button. In the first test four of the
      // five rounds use one up, because the request that is never sent on leaves its installment
      // open.
      await app.tap(app.button('Process now').first());
    },
    button: 'Continue',
    request: '/process',
    asksPassword: true,
    count: transfers,
    isNamed: true,
    isOnce: true,
    check: 'View transaction',
    told: ['€ 45.00 to Spoke & Wheel', '€ 45.00', 'The installment was processed'],
  },
  {
    name: 'an order',
    by: demo,
    async begin(app) {
      await app.open('SHOPPING_CART_ITEMS', { id: fillCart(app, { 'Sourdough loaf': '1' }) });
      for (const step of ['Checkout', 'Next', 'Home', 'Next']) await app.tap(step);
      await app.see('Confirm order & pay');
    },
    request: '/checkout',
    ...confirmation,
    // Replaces the count of transfers: the order still waits for the seller's approval, so the
    // order itself is what shows that the request was carried out.
    count: (bank) => bank.use(Orders).all.length,
    isNamed: true,
    isOnce: true,
    check: 'My purchases',
    told: [
      '€ 6.70 to Corner Bakery',
      '€ 6.70',
      'The order has been created and is waiting for sellers approval',
    ],
  },
  {
    name: 'an accepted order',
    by: demo,
    async begin(app) {
      const orders = app.server.bank.use(Orders);
      // Stores a copy of an existing order under a new id, waiting for the buyer, so each round
      // has one that can still be accepted.
      const { id } = orders.add({ ...orders.get('1008') }, 'pendingBuyer');
      await app.open('ORDER_DETAILS', { id });
    },
    request: '/buyer/accept',
    ...confirmation,
    button: 'Accept',
    isOnce: true,
    check: 'Order details',
    told: ['€ 16.50 to Spoke & Wheel', '€ 16.50', 'The order was processed'],
  },
  {
    name: 'a bought voucher',
    by: demo,
    async begin(app) {
      await app.open('BUY_VOUCHER', { typeId: 'bookToken' });
      await app.fill('Number of vouchers', '1');
      await typeAmount(app, '10');
      await app.tap('Next');
      await app.until('BUY_VOUCHER_PREVIEW');
    },
    request: '/buy-with-status',
    ...confirmation,
    isNamed: true,
    check: 'View vouchers',
    told: ['€ 10.00, Book token', '€ 10.00', 'The voucher has been bought'],
  },
  {
    name: 'a redeemed voucher',
    by: shop,
    async begin(app) {
      await app.beginToOpen('CONFIRM_REDEEM_VOUCHER', { token: issueAnother(app, CODES.breakfast) });
      await app.until('PREVIEW_REDEEM_VOUCHER');
    },
    button: 'Redeem voucher',
    request: '/redeem',
    count: transfers,
    isNamed: true,
    isOnce: true,
    check: 'Voucher transactions',
    told: ['€ 12.00', '€ 12.00', 'The voucher was redeemed successfully'],
  },
  {
    name: 'a top-up',
    by: shop,
    begin: (app) => app.open('CONFIRM_TOPUP_VOUCHER', { token: issueAnother(app, CODES.breadCard) }),
    button: 'Top-up voucher',
    request: '/top-up',
    count: transfers,
    isNamed: true,
    check: 'Voucher transactions',
    told: ['€ 20.00', '€ 20.00', 'The voucher top-up was successful'],
  },
];

/**
 * In four of these outcomes the bank has done its work once; with "never sent on" it has done
 * nothing. The user sees the same message in each case, because the application can't tell them
 * apart.
 */
const ENDS = [
  'lost',
  'failed afterwards',
  'ended by a gateway',
  'never sent on',
  'refused as a copy',
] as const;

/** Gives the next request to this path the outcome `end`, and lets all others pass. */
async function answerNext(app: App, path: string, end: (typeof ENDS)[number]): Promise<void> {
  const isMeant = ({ pathname }: URL) => pathname.endsWith(path);
  await app.page.route(
    isMeant,
    async (route) => {
      // Returns before `fetch`, so the bank doesn't hear of the request. The answer has status 200
      // but names nothing that was created. With no real response to take headers from, the one
      // that lets a page of another origin read it is added by hand.
      if (end === 'never sent on') {
        return route.fulfill({
          json: { status: 'maintenance' },
          headers: { 'Access-Control-Allow-Origin': '*' },
        });
      }
      // From here on the bank has carried out the request, whatever the application is told.
      const response = await route.fetch();
      if (end === 'lost') return route.abort();
      // Sends the same request a second time and passes on that answer. The first, successful one
      // is dropped, so the application sees a refusal although the operation took place.
      if (end === 'refused as a copy') return route.fulfill({ response: await route.fetch() });
      if (end === 'ended by a gateway') {
        // Headers come from the real response, while status and body are replaced.
        return route.fulfill({ response, status: 503, json: { code: 503, message: 'Request timeout' } });
      }
      return route.fulfill({ response, status: 500, json: { kind: 'general', exceptionType: 'a.B' } });
    },
    { times: 1 },
  );
}

// Soft expectations let the remaining outcomes run after a mismatch, and their labels tell which
// outcome failed.
test.each(WAYS)('$name', { timeout: 120_000 }, async (way) => {
  const { by, begin, button, request, asksPassword, count, isNamed, isOnce, check } = way;
  const app = await start(by);
  const reader = await ScreenReader.start(app);
  const { bank } = app.server;
  for (const end of ENDS) {
    // Without a name in the normal response, the maintenance answer isn't tried. Without the
    // bank's refusal of copies, a second sending would be carried out too: a plain payment would
    // then count 2 instead of 1.
    if ((end === 'never sent on' && !isNamed) || (end === 'refused as a copy' && !isOnce)) continue;
    await begin(app);
    // Taken anew in each round, so every outcome is judged by its own difference and not by what
    // earlier rounds left behind.
    const before = count(bank);
    if (asksPassword) await app.tap(button);
    if (asksPassword && end === 'lost') {
      // No header can hold the "€" of this password: the request is never sent, and the form stays.
      await enterPassword(app, '12€4');
      await app.seeNotice('Invalid credentials');
      expect.soft(count(bank) - before, 'never sent').toBe(0);
      // Who has mistyped the password types it again at once.
      await app.page.locator('input[type=password]:focus').waitFor();
    }
    // Serves a single request, so it is set directly before the one that is meant.
    await answerNext(app, request, end);
    await (asksPassword ? enterPassword(app) : app.tap(button));
    await app.see(UNCLEAR);
    // No button to send again may be offered, since for most of these outcomes that would repeat
    // an operation already carried out.
    expect.soft(await app.buttons(), end).toEqual([check, 'Close']);
    expect.soft(await app.notice.allInnerTexts(), end).toEqual([]);
    expect.soft(count(bank) - before, end).toBe(end === 'never sent on' ? 0 : 1);
    if (end === 'lost') {
      expect.soft(await reader.hearAll('There was no clear answer'), 'spoken').toHaveLength(1);
      await app.screenshot(way.name);
      // After checking, Back doesn't lead to the filled form, which would look as if nothing had been sent.
      await app.tap(check);
      // This button leads to the one transaction concerned, whose page shows its real status; a
      // warning about an unclear outcome would contradict it.
      if (check === 'View transaction') {
        await app.see('Payment details');
        expect.soft(await app.notice.allInnerTexts(), 'beside the true status').toEqual([]);
      }
      await app.back();
      expect.soft(await typedAmount(app)).toBe('');
    }
  }
  // The next page looks as if nothing had been sent, so a notice has to warn them there, too.
  await app.tap(app.page.getByRole('button', { name: 'Back to home' }));
  await app.seeNotice(way.told[0]);
  await app.seeNotice('There was no clear answer');
});

/** Lets the next request to this path pass, and holds back the first data that are asked for after it. */
async function holdNextPage(app: App, path: string) {
  // Moves from "sending" to "loading" when the operation has been answered, and to "held" when the
  // first data request after it is caught. Images don't count, and once something is held, other
  // requests pass.
  let state: 'sending' | 'loading' | 'held' = 'sending';
  let release = () => {};
  await app.page.route('**/api/**', async (route) => {
    const isGet = route.request().method() === 'GET';
    const { pathname } = new URL(route.request().url());
    if (state === 'sending' && !isGet && pathname.endsWith(path)) {
      const response = await route.fetch();
      // Set before the answer is handed over, because the application may ask for the next page as
      // soon as it has it.
      state = 'loading';
      await route.fulfill({ response });
    } else if (state === 'loading' && isGet && !pathname.includes('/images/')) {
      state = 'held';
      release = () => void route.fallback();
    } else {
      await route.fallback();
    }
  });
  // `release` is wrapped, since the variable gets its real function later; returning its present
  // value would hand out the empty one.
  return { untilHeld: () => expect.poll(() => state).toBe('held'), release: () => release() };
}

/** Taps each button on screen, and uses the keys and Android's back button. */
async function tryToGoOn({ page }: App): Promise<void> {
  for (const button of await page.locator('#topBar button:visible, main button:visible').all()) {
    // A button that has disappeared meanwhile has no box, and the click then lands harmlessly in
    // the corner at 0, 0.
    const { x, y, width, height } = (await button.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    // Clicks at the position itself. A click through the locator would wait until nothing covers
    // the button, but here the cover is meant to catch it.
    await page.mouse.click(x + width / 2, y + height / 2);
  }
  for (const key of ['Enter', 'Tab', 'Enter', 'Escape']) await page.keyboard.press(key);
  await page.evaluate(() => core.shell().navigation.runBackAction());
}

test.each(WAYS)('the application waits with the user for $name', { timeout: 120_000 }, async (way) => {
  const { by, begin, button, request, asksPassword, count, told } = way;
  const [name, amount, outcome] = told;
  const app = await start(by);
  const { bank } = app.server;
  const getAnchor = () => app.page.evaluate(() => core.shell().navigation.getCurrentAnchor());
  // Leads up to the request, lets `hold` set its route, and then triggers the request. What `hold`
  // returns is the handle for releasing the answer later.
  const send = async <Held>(hold: () => Promise<Held>): Promise<Held> => {
    await begin(app);
    if (asksPassword) await app.tap(button);
    const held = await hold();
    await (asksPassword ? enterPassword(app) : app.tap(button));
    return held;
  };
  const path = new RegExp(`${request}$`);

  // This baseline serves the first two sendings, so `begin` must not add to what `count` counts.
  const before = count(bank);
  const answer = await send(() => holdAnswer(app, path));
  await app.see(/^Please wait while the operation is processed/);
  const sender = await getAnchor();
  await tryToGoOn(app);
  // A till follows a link to its own page for receiving payments, other apps one to the help.
  const [link, linked] = by.pointOfSale
    ? (['tesmar://receive', 'RECEIVE_PAYMENT'] as const)
    : (['tesmar://help', 'HELP'] as const);
  await app.followLink(link);
  // The bank has finished while the answer is still held. Exactly 1 also shows that none of the
  // taps and keys has sent the request again.
  await expect.poll(() => count(bank) - before).toBe(1);
  expect(await getAnchor()).toBe(sender);
  answer.deliver();
  // The link follows once the outcome could be read.
  await app.until(linked);
  expect(count(bank) - before).toBe(1);

  const late = await send(() => holdAnswer(app, path));
  // Measured from the same baseline, so 2 means one more operation. The bank must have done it
  // before the connection is cut, or the outcome would really be nothing.
  await expect.poll(() => count(bank) - before).toBe(2);
  await setConnection(app, 'none');
  await app.tap('Close');
  await app.see(UNCLEAR);
  // The answer comes after the user has stopped waiting, and the notice on the home page must
  // still call the outcome unclear.
  late.deliver();
  await setConnection(app, 'wifi');
  await app.tap(app.page.getByRole('button', { name: 'Back to home' }));
  // A voucher is named by its code.
  await app.seeNotice(new RegExp(`^${name}(, [\\d-]+)?: There was no clear answer`));

  // The rest ends a member's session, and the till was started without a member.
  if (by.pointOfSale) return;
  const nextPage = await send(() => holdNextPage(app, request));
  await nextPage.untilHeld();
  // Ended between the success and the data of the next page, so that the held request is the one
  // that meets the ended session.
  bank.sessions.expire(bank.members.get(by.as ?? 'demo'));
  nextPage.release();
  // Joins two lists, so a text in the first and nothing in the second gives "text,". That is where
  // the comma at the end of the expected texts comes from.
  const getNews = async () =>
    (await Promise.all([app.notice, app.snackbar].map((one) => one.allInnerTexts()))).join();
  // The success must still be reported although the page after it can't load any more.
  await expect.poll(getNews).toContain(outcome);
  await app.until('LOGIN');
  // Anybody can read this page, so it names nobody.
  expect([`${amount}: ${outcome},`, 'Your session has expired. Please, login again.,']).toContain(
    await getNews(),
  );
});
