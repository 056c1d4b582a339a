/*
 * Lets a payment change on the server while a page shows it, and checks that the page follows,
 * tells the user once and keeps what they were doing. A code is created and shown, then paid or
 * authorized by calling the server's functions directly, as if another person did it. The order of
 * these steps is what each test is about, so answers are held back, made stale or lost to bring
 * about a certain order. Most tests wait until the app listens before they change anything, as a
 * push message sent earlier would not reach it.
 */
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import { decideAuthorization, pay } from '../demo/server/features/transactions/payments';
import { changePlan } from '../demo/server/features/transactions/plans';
import type { Payment, Ticket } from '../demo/server/features/transactions/records';
import { Transactions } from '../demo/server/features/transactions/Transactions';
import { tellParties } from '../demo/server/features/transactions/tellParties';
import { approveTicket, createTicket, processTicket } from '../demo/server/features/transactions/tickets';
import { type App, journey } from './journey';
import { accountOf, holdAnswer } from './journey/paying';
import { choosePrinter, tearOff } from './journey/printing';
import { passTime, untilAnswered } from './journey/quiet';
import { ScreenReader } from './journey/ScreenReader';
import { readDetails } from './journey/vouchers';

declare const core: typeof Core;

// Payments that others pay or authorize while they are on screen, or just after.

const { start } = journey();

const startTill = () => start({ pointOfSale: 'shop-pos', phone: 'android' });

const SUBMITTED = 'The payment has been submitted to further authorization';

/**
 * Creates a code and shows it to the shop. It returns only once the app is listening, so callers
 * can pay the code at once and rely on the push message.
 */
async function showCode(app: App, amount = '5.00'): Promise<Ticket> {
  const code = createTicket(app.server.bank, { to: accountOf(app, 'shop'), amount });
  await app.open('PAYMENT_DETAILS', { ticket: code.id, isTicket: 'true' });
  await app.untilListening('shop');
  return code;
}

/**
 * `paidWith` is set only when the code has been paid, so this has to come after that step.
 */
function paymentOf({ paidWith }: Ticket): Payment {
  if (!paidWith) throw new Error('The code is unpaid');
  return paidWith;
}

test.each([
  ['authorized', 'Payment done', 'Payment done', 'QR payment receipt'],
  ['denied', 'The payment has been rejected', 'Payment not done', 'Transaction details'],
] as const)(
  'a code counts as paid only once its payment is authorized: %s',
  async (decision, outcome, status, title) => {
    const app = await startTill();
    const { bank } = app.server;
    await choosePrinter(app);
    // The amount matters: 1200 has to be authorized after it is paid, while the small amounts of
    // the other tests are done at once.
    const code = await showCode(app, '1200');
    approveTicket(bank, code, accountOf(app, 'demo'));
    await app.see(SUBMITTED);
    await app.screenshot(`code-${decision}`);
    expect((await readDetails(app)).Status).toBe('Payment pending authorization');
    // The page itself tells of the pending payment, so no notice may repeat it.
    expect(await app.notice.allInnerTexts()).toEqual([]);
    decideAuthorization(bank, paymentOf(code), decision);
    await app.see(outcome);
    await expect.poll(async () => (await readDetails(app)).Status).toBe(status);
    // The printout depends on the outcome as well: only an authorized payment gets a receipt.
    await app.tap('Print');
    expect(await tearOff(app)).toMatch(title);
  },
);

test("a web shop's customer follows the authorization of the payment, and is sent back to the shop once", async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank } = app.server;
  const successUrl = 'https://books.example.org/thanks';
  const code = createTicket(bank, { to: accountOf(app, 'books'), amount: '1200', successUrl });
  // Approving without processing leaves the code in between, so the page opens with "Processing
  // payment". `processTicket` then creates the payment that `paymentOf` needs.
  approveTicket(bank, code, accountOf(app, 'demo'));
  await app.open('PAYMENT_DETAILS', { ticket: code.ticketNumber });
  await app.see('Processing payment');
  await app.untilListening('demo');
  processTicket(bank, code);
  await app.see(SUBMITTED);
  decideAuthorization(bank, paymentOf(code), 'authorized');
  await app.see('The payment was successful', 'Share this payment');
  // The page changes twice after this code is approved, but the browser may be sent to the shop
  // only once. Without a call, `match` gives null, and the check fails too.
  expect((await app.phoneCalls('InAppBrowser')).match(/books.example.org/g)).toHaveLength(1);
});

/** Leaves the page while the old status fades out. */
const leaveInFade = (app: App, logsOut = false) =>
  app.page.evaluate(async (isLogout) => {
    // The wait runs inside the page, because the fade could be over by the time an answer from the
    // browser reached the test.
    while (!document.querySelector('.paymentMark-fading')) await new Promise((next) => setTimeout(next, 10));
    if (isLogout) core.shell().logout();
    else core.shell().navigation.open('HOME');
  }, logsOut);

test('a shop hears once of each paid code, whenever it leaves the code', async () => {
  const app = await startTill();
  const { bank } = app.server;
  const payCode = (code: Ticket) => approveTicket(bank, code, accountOf(app, 'ben'));
  // Expects one notice with the amount and the payer, or none for null. All requests and the page
  // must come to rest before the notices are read, so that a second one would have had time to
  // appear. The notice is then closed, so that it isn't counted in the next round.
  const expectNotice = async (amount: string | null) => {
    await app.until('HOME');
    if (amount) await app.seeNotice(amount);
    await untilAnswered(app.page);
    await app.untilQuiet();
    const notices = await app.notice.allInnerTexts();
    expect(notices).toEqual(amount ? [`€ ${amount} from Ben Okafor: Payment done`] : []);
    if (amount) await app.tap(app.page.locator('.pageNotificationIconClose:visible'));
  };

  // The shop has seen the result on the page before leaving, so a notice would tell it twice.
  payCode(await showCode(app, '1.00'));
  await app.see('Payment done');
  await app.open('HOME');
  await expectNotice(null);

  // The shop leaves before the new status has replaced the old one, so the notice has to tell it.
  payCode(await showCode(app, '2.00'));
  await leaveInFade(app);
  await expectNotice('2.00');

  // The shop leaves while the phone, which has just woken up, still asks for the code.
  const asleep = await showCode(app, '3.00');
  await app.onPhone((phone) => phone.pause());
  payCode(asleep);
  // Held before the phone resumes, or the request that follows the wake could get through. The
  // shop is already at home when the answer is delivered.
  const answer = await holdAnswer(app, `**/tickets/${asleep.ticketNumber}`);
  await app.onPhone((phone) => phone.resume());
  await app.open('HOME');
  answer.deliver();
  await expectNotice('3.00');

  // The code is no longer on screen when it is paid, and the general data has been loaded again in
  // between. The app must still know that it was waiting for this code.
  const left = await showCode(app, '4.00');
  await app.open('HOME');
  await app.open('LOAD_GENERAL_DATA').catch(() => {});
  await app.until('HOME');
  payCode(left);
  await expectNotice('4.00');

  // The code is loaded anew, but another page replaces that, and fails.
  const kept = await showCode(app, '5.00');
  // The refresh is held so that it is still under way when the other page starts to open. As that
  // page fails, the code stays on screen and has to go on following its payment, although its own
  // reload was never answered.
  const reload = await holdAnswer(app, `**/tickets/${kept.id}`);
  await app.tap('Refresh status');
  await app.beginToOpen('TRANSFER_DETAILS', { id: 'none' });
  await app.see('The required information was not found.');
  payCode(kept);
  await app.see('Payment done');
  reload.lose();
});

test('the login page tells nobody that a code was paid just before the logout', async () => {
  const app = await start({ as: 'shop' });
  const code = await showCode(app);
  approveTicket(app.server.bank, code, accountOf(app, 'ben'));
  // Leaving for the home page at this moment would bring up a notice. After a logout, it would
  // show the payer's name to whoever is at the login page.
  await leaveInFade(app, true);
  await app.until('LOGIN');
  await app.untilQuiet();
  expect(await app.notice.allInnerTexts()).toEqual([]);
  expect(await app.text('Ben Okafor').count()).toBe(0);
});

test('a shop hears that its code is paid also if the bank still answers what it knew before', async () => {
  const app = await startTill();
  const { bank, faults } = app.server;
  /** Pays a code. Then the bank gives the next answers about it as before. */
  const payCode = async (amount: string, times: number) => {
    // The wait is set up before the page opens, to catch the answer that describes the code as
    // unpaid. That body is later served again as the stale answer.
    const opening = app.page.waitForResponse(/\/tickets\/\w+$/);
    const code = await showCode(app, amount);
    const body = (await (await opening).json()) as object;
    // The app asks for a code by its id or by its number, so both paths get the old answer, each
    // with its own count.
    for (const key of [code.id, code.ticketNumber]) {
      faults.add({ path: `/tickets/${key}`, status: 200, body, times });
    }
    approveTicket(bank, code, accountOf(app, 'ben'));
  };
  await payCode('2.00', 0);
  await leaveInFade(app);
  await app.seeNotice('2.00 from Ben Okafor: Payment done');

  // The clock is replaced here so that the waits between look-ups pass without real time.
  await app.page.clock.install();
  await payCode('3.00', 2);
  await passTime(app.page, 10_000);
  // The link to the transaction shows that the app kept asking until the stale answers were used
  // up.
  await app.see('Payment done', 'View transaction');

  const { seen } = app.server;
  // Emptied in place, since this is the server's own list. It is done before the code is shown, so
  // the six look-ups counted below include those that open the page.
  seen.length = 0;
  await payCode('4.00', 0);
  await passTime(app.page, 60_000);
  await app.see('Payment done');
  expect(seen.filter(({ url }) => /\/tickets\/\w+$/.test(url))).toHaveLength(6);
});

test('a shop that sees nothing hears once that its code is paid, also after a sleep, and keeps its place', async () => {
  const app = await startTill();
  const reader = await ScreenReader.start(app);
  for (const sleeps of [false, true]) {
    const code = await showCode(app);
    // The focus is put on a button before the payment arrives. The page changes around it, but
    // must not move the focus elsewhere.
    await reader.moveTo('button "Generate new QR code"');
    if (sleeps) await app.onPhone((phone) => phone.pause());
    approveTicket(app.server.bank, code, accountOf(app, 'ben'));
    if (sleeps) await app.onPhone((phone) => phone.resume());
    await app.see('Payment done');
    // The words must be spoken once, also when the phone learns of the payment only after its
    // sleep.
    expect(await reader.hearAll('Payment done')).toEqual(['Payment done']);
    expect(await reader.getFocus()).toBe('button "Generate new QR code"');
  }
});

test('a payment shows all that others change while it is open', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank } = app.server;
  let level = { allowPayer: true, allowAdmin: false };
  // The function reads `level` each time a transaction is answered, so assigning a new value
  // changes what the server tells next. It also names `payment` before that is declared, so it
  // must not run until `pay` has returned.
  bank.views.transaction.add(({ id }) => (id === payment.id ? { authorizationLevelData: level } : {}));
  const payment = pay(bank, { from: accountOf(app, 'demo'), to: accountOf(app, 'ben'), amount: '1200' });
  const awaited = async () => (await readDetails(app))['Awaiting authorization by'];
  await app.open('PAYMENT_DETAILS', { id: payment.id });
  expect(await awaited()).toBe('Payer');
  await app.untilListening('demo');
  // The level changes before the parties are told, because the message makes the app load the
  // details again.
  level = { allowPayer: false, allowAdmin: true };
  tellParties(bank, 'paymentAuthorization', payment);
  await expect.poll(awaited).toBe('Administrator');

  // The outcome doesn't wait for the details.
  const answer = await holdAnswer(app, `**/transactions/${payment.id}`);
  decideAuthorization(bank, payment, 'authorized');
  await app.see('The payment was successful');
  // While the details are held, the page drops what the outcome has made untrue, but offers no
  // sharing yet. That button needs the loaded details.
  expect(await awaited()).toBe(undefined);
  expect(await app.button('Share this payment').count()).toBe(0);
  answer.deliver();
  await app.see('Share this payment');
});

test('a plan that is denied can no longer be changed, and a password that is being typed stays', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank } = app.server;
  const plan = bank
    .use(Transactions)
    .all()
    .find(({ description }) => description === 'City bicycle');
  // Besides guarding against changed demo data, this narrows the type for `changePlan`.
  if (plan?.kind !== 'scheduledPayment') throw new Error('No plan');
  let authorizationStatus: 'pending' | 'denied' = 'pending';
  bank.views.transaction.add(({ id }) => id === plan.id && { authorizationStatus });
  await app.open('TRANSACTION_DETAILS', { id: plan.id });
  await app.untilListening('demo');
  await app.press('Cancel this scheduled payment', 'Continue');
  const box = app.field(/^Enter .* here$/);
  // Half of the password is typed before the plan is denied and half after. The value "1234"
  // proves that the update neither cleared the box nor replaced it.
  await box.pressSequentially('12');
  authorizationStatus = 'denied';
  changePlan(plan, 'cancel');
  // Sent last, so that the app finds the plan already denied when it asks.
  bank.push.send(bank.members.get('demo'), 'paymentAuthorization', { id: plan.id, authorizationStatus });
  // The password box is still open, so the text only has to be in the page and not in view.
  await app.content.getByText('Denied').waitFor({ state: 'attached' });
  await box.pressSequentially('34');
  expect(await box.inputValue()).toBe('1234');
  await app.back();
  await app.see('The payment has been rejected');
  await app.screenshot('denied');
  for (const name of ['Cancel this scheduled payment', 'Process now']) {
    expect(await app.button(name).count(), name).toBe(0);
  }
});

test.each([
  ['the link', (app: App) => app.notice.getByRole('link')],
  ['the next look-up', () => 'Refresh status'],
] as const)("a web shop's page that the browser would block opens once, by %s", async (_, findWay) => {
  const app = await start({ as: 'demo', hasMouse: true });
  // The shop's address lies on the demo server itself, so the page that opens can really load.
  const { bank, address } = app.server;
  const successUrl = `${address}/town/events`;
  const code = createTicket(bank, { to: accountOf(app, 'books'), amount: '8', successUrl });
  approveTicket(bank, code, accountOf(app, 'demo'));
  const opened: string[] = [];
  app.page.context().on('page', (page) => opened.push(page.url()));
  // So much time has passed since the last click.
  const setActive = (isActive: boolean) =>
    app.page.evaluate((value) => {
      // `configurable` allows the second call to define the property again; without it, that call
      // would throw.
      Object.defineProperty(navigator, 'userActivation', { value: { isActive: value }, configurable: true });
    }, isActive);
  await setActive(false);
  await app.open('PAYMENT_DETAILS', { ticket: code.ticketNumber });
  await app.seeNotice("The other site didn't open by itself");
  await app.screenshot('blocked');
  // Nothing may have opened yet: the notice takes the place of a window that the browser would
  // have blocked.
  expect(opened).toEqual([]);
  await setActive(true);
  const shop = await app.goOutside(findWay(app));
  expect(shop.url()).toBe(successUrl);
  // The code is still approved, and the user is active again, so this look-up could open the shop
  // a second time. The count must stay at one.
  await app.tap('Refresh status');
  await app.see('Processing payment');
  await app.untilQuiet();
  expect(opened).toHaveLength(1);
});
