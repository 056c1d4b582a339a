import { expect, onTestFinished, test, vi } from 'vitest';
import { type LedgerTransfer, sumOfAmounts } from '../demo/server/bank/accounts';
import { daysAgo } from '../demo/server/bank/dates';
import { chargeBack, pay } from '../demo/server/features/transactions/payments';
import { Transactions } from '../demo/server/features/transactions/Transactions';
import { approveTicket } from '../demo/server/features/transactions/tickets';
import { type App, journey } from './journey';
import { answerAsDevice } from './journey/confirming';
import { accountOf, enterPassword, holdAnswer, tapTwice, typeAmount, UNCLEAR } from './journey/paying';
import { choosePrinter, tearOff } from './journey/printing';
import { untilAnswered } from './journey/quiet';
import { enterAmount, namePayer } from './journey/receiving';
import { rowsOf } from './journey/rows';
import { unheard } from './journey/unheard';
import { readDetails } from './journey/vouchers';
import { untilQrCode } from './readQrCode';

const { start, device } = journey();

/**
 * Sets the bank's clock, and returns how much time has passed.
 * @param time in October 2026, when summer time ends on the 25th, such as "25T02:45+02:00"
 */
function setBankTime(time: string): number {
  const before = Date.now();
  vi.setSystemTime(new Date(`2026-10-${time}`));
  return Date.now() - before;
}

/** Starts a till at the end of a summer night. From now on, the bank's clock stands still until it is set. */
async function openTill(): Promise<App> {
  // The browser keeps the time zone in which it is launched, also for the tests after this one.
  await device();
  onTestFinished(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });
  vi.stubEnv('TZ', 'Europe/Amsterdam');
  setBankTime('25T02:45+02:00');
  const app = await start({ pointOfSale: 'shop-pos', phone: 'android' });
  await choosePrinter(app, 'Automatic print on receive payment');
  // Playwright reads this process's date, too: with the bank's, the page's timers would have to make up for months.
  vi.useRealTimers();
  await app.page.clock.install();
  setBankTime('25T02:45+02:00');
  await app.restart();
  return app;
}

/** Lets the time pass while the till is used. */
async function passUntil(app: App, time: string): Promise<void> {
  await app.page.clock.fastForward(setBankTime(time));
  await untilAnswered(app.page);
}

/** Lets the time pass while the phone sleeps: its timers and its uptime stand still. */
async function sleepUntil(app: App, time: string, happen = () => {}): Promise<void> {
  await app.onPhone((phone) => phone.pause());
  const now = await app.page.evaluate(() => Date.now());
  await app.page.clock.setSystemTime(now + setBankTime(time));
  happen();
  await app.onPhone((phone) => phone.resume());
}

async function receive(app: App, amount: string, payer?: string): Promise<void> {
  await app.open('HOME');
  await app.tap('Receive payment');
  await enterAmount(app, amount);
  if (!payer) return;
  await namePayer(app, payer);
  await app.tap('Next');
}

const formatMinute = (date: Date) =>
  date.toLocaleString('en-GB', { dateStyle: 'short', timeStyle: 'short' }).replace(',', '');

function readReceipt(receipt: string) {
  const read = (label: string) => new RegExp(`^${label}: +(.*)$`, 'm').exec(receipt)?.[1];
  const date = read('Date');
  // The receipt begins with the time of printing. Here each is printed within the hour of its payment.
  expect(receipt.trim().replace(/ +/g, ' ').slice(0, 13)).toBe(date?.slice(0, 13));
  return { payer: read('From'), amount: read('Amount'), date, number: read('Transaction number') };
}

/** What a row of the list and the page behind it say. */
async function readRow(app: App, index: number) {
  const row = rowsOf(app).nth(index);
  const [payer, date, amount] = (await row.innerText()).split('\n');
  await app.tap(row);
  await app.until('TRANSACTION_DETAILS');
  const details = await readDetails(app);
  expect(details).toMatchObject({ Date: date, Amount: amount });
  await app.back();
  return { payer, amount, date, number: details['Transaction number'] };
}

test("at the end of a bad day, a till's list, its receipts and the bank's ledger agree", {
  timeout: 120_000,
}, async () => {
  const app = await openTill();
  const { bank } = app.server;
  const [anna, demo] = [bank.members.get('anna'), bank.members.get('demo')];
  const [midnight, opening] = [daysAgo(0, 0), new Date()];
  const receipts: string[] = [];

  await receive(app, '4.20', 'ben');
  await app.content.locator('.credentialStep input[type=password]:visible').fill('1234');
  await tapTwice(app, 'Confirm');
  receipts.push(await tearOff(app));

  // Summer time ends. The response to the next payment is lost, and the payment is found in the list.
  await passUntil(app, '25T02:10+01:00');
  anna.confirmation = 'otp';
  await receive(app, '7.50');
  await app.tap(/^Scan QR/);
  await app.scan('anna');
  await app.press('Next', 'Send by E-mail to payer');
  await app.seeNotice(`sent to ${anna.name}`);
  (await holdAnswer(app, /\/api\/pos(\?|$)/)).lose();
  await enterPassword(app, bank.outbox.lastCode(anna.email));
  await app.see(UNCLEAR);
  await app.press('View transactions', /^Received today/, /^Anna/);
  await app.until('TRANSACTION_DETAILS');
  await tapTwice(app, 'Print');
  receipts.push(await tearOff(app));

  // The customer approves the payment while the till can't hear of it.
  await passUntil(app, '25T09:30+01:00');
  demo.confirmation = 'device';
  demo.trustedDevices.set('own', 'its key');
  await receive(app, '12.00', 'demo');
  const question = await untilQrCode(app.page.locator('.qrConfirmation'));
  await unheard(app, 'shop', () => answerAsDevice(app, question, 'approve', { id: 'own', key: 'its key' }));
  receipts.push(await tearOff(app));

  // The customer pays the shown code while the till sleeps.
  await app.open('HOME');
  await app.tap('Receive QR payment');
  await app.until('CREATE_TICKET');
  await typeAmount(app, '6.40');
  await app.tap('Generate QR code');
  await app.until('PAYMENT_DETAILS');
  const code = await untilQrCode(app.content);
  const ticket = bank.use(Transactions).get(code.split('/').at(-1) ?? '', 'ticket');
  await sleepUntil(app, '25T18:15+01:00', () => approveTicket(bank, ticket, accountOf(app, 'ben')));
  await app.see('Payment done');
  await app.tap('View transaction');
  await app.until('TRANSACTION_DETAILS');
  await app.tap('Print');
  receipts.push(await tearOff(app));

  // The printer doesn't respond once, and prints when it is asked again.
  await passUntil(app, '25T23:20+01:00');
  await app.onPhone(({ answers }) => Object.assign(answers, { 'bluetoothSerial.write': 'never' }));
  await receive(app, '3.00', 'ben');
  await enterPassword(app);
  await app.see('Please wait while print finishes...');
  await app.tap('Cancel');
  await app.onPhone(({ answers }) => delete answers['bluetoothSerial.write']);
  await app.tap('Print');
  await app.page.clock.fastForward(20_000);
  receipts.push(await tearOff(app));

  const received = accountOf(app, 'shop').transfers.filter(({ date }) => date >= midnight);
  const sales = received.filter(({ date }) => date >= opening);
  expect(sales.map(({ amount, from }) => `${amount} ${from.owner?.username}`)).toEqual([
    '4.20 ben',
    '7.50 anna',
    '12.00 demo',
    '6.40 ben',
    '3.00 ben',
  ]);
  const booked = sales.map(({ amount, date, from, transactionNumber }) => ({
    payer: from.owner?.name,
    amount: `€ ${amount}`,
    date: formatMinute(date),
    number: transactionNumber,
  }));
  expect(receipts.map(readReceipt)).toEqual(booked);
  // The print without a response has made one more connection.
  expect(JSON.parse(await app.phoneCalls('bluetoothSerial.connect'))).toHaveLength(receipts.length + 1);

  await app.open('TRANSACTIONS');
  const today = app.button(/^Received today/).first();
  await expect.poll(() => today.innerText()).toContain(`€ ${sumOfAmounts(received)}`);
  await app.tap(today);
  await app.until('TRANSACTION_SEARCH');
  expect(await rowsOf(app).count()).toBe(received.length);
  const shown = [];
  for (let row = 0; row < sales.length; row++) shown.unshift(await readRow(app, row));
  expect(shown).toEqual(booked);

  // The next morning, the page that was left open doesn't show the former day's total as today's.
  await app.back();
  await today.waitFor();
  // The phone wakes before its line.
  app.server.faults.add({ path: '/self/accounts', drop: true });
  await sleepUntil(app, '26T07:30+01:00');
  await expect.poll(() => today.innerText()).toContain('€ 0.00');
});

function sell(app: App, amount: string, date?: Date): LedgerTransfer {
  const [from, to] = [accountOf(app, 'ben'), accountOf(app, 'shop')];
  const { transfer } = pay(app.server.bank, { from, to, amount, date, till: '1' });
  if (!transfer) throw new Error('The sale waits for its authorization');
  return transfer;
}

test.each(['4.14', undefined])('takes what a till gave back off its result (server %s)', async (version) => {
  const app = await start({ pointOfSale: 'shop-pos', version });
  const { bank } = app.server;
  const readTotals = async () => {
    await app.see("Today's result");
    const card = await app.content.locator('.searchHead').innerText();
    return card.match(/€ [-\d.]+/g);
  };
  const [, second, third] = ['3.50', '4.00', '2.20'].map((amount) => sell(app, amount));
  await app.open('TRANSACTIONS');
  // Until all totals have come, the first "Received today" may be that of the other account.
  await app.untilQuiet();
  await app.tap(app.button(/^Received today/).first());
  await app.until('TRANSACTION_SEARCH');
  expect(await readTotals()).toEqual(['€ 32.50', '€ 32.50', '€ 0.00']);

  await app.tap('€ 3.50');
  await app.until('TRANSACTION_DETAILS');
  await app.tap('Chargeback this transfer');
  await app.tap(version ? 'Continue' : 'Submit');
  await app.seeNotice('This transfer was charged back');
  // Given back by another till, and by the owner at home
  if (second) chargeBack(bank, second, { till: '2' });
  if (third) chargeBack(bank, third);
  chargeBack(bank, sell(app, '1.20', daysAgo(1)), { till: '1' });
  await app.back();
  await app.see('€ -3.50', '€ -1.20');
  expect(await readTotals()).toEqual(['€ 27.80', '€ 32.50', '€ 4.70']);
  expect(await app.content.getByText(/€ -/).count()).toBe(2);
  await app.screenshot('given-back');
  await app.tap('€ -3.50');
  await app.until('TRANSACTION_DETAILS');
  await app.see('View original payment');
});

test("shows a day's total only above that day's payments", async () => {
  const app = await start({ pointOfSale: 'shop-pos' });
  const filters = app.page.locator('.filterButton');
  const search = app.content.getByRole('button', { name: 'Search', exact: true }).last();
  const total = app.text('Received today');
  await app.open('TRANSACTIONS');
  await app.see('€ 22.80');
  sell(app, '3.00');
  await app.tap(app.button(/^Received today/).first());
  await app.until('TRANSACTION_SEARCH');
  // The total is as new as the list.
  await app.see('€ 25.80', 'Received today');
  const before = await rowsOf(app).count();
  sell(app, '5.00');
  await app.tap(filters);
  await app.tap(search);
  await expect.poll(() => rowsOf(app).count()).toBe(before + 1);
  await app.see('€ 30.80', 'Received today');

  await app.tap(filters);
  await app.tap('Clear selection');
  await app.tap(search);
  await expect.poll(() => rowsOf(app).count()).toBeGreaterThan(before + 1);
  expect(await total.isVisible()).toBe(false);
  expect(await app.title.innerText()).toBe('Transactions');
});

test("doesn't show today's total above yesterday's payments", async () => {
  const app = await openTill();
  const total = app.text('Received today');
  await passUntil(app, '25T23:50+01:00');
  sell(app, '5.00');
  await app.open('TRANSACTIONS');
  await app.see('€ 27.80');
  await app.tap(app.button(/^Received today/).first());
  await app.until('TRANSACTION_SEARCH');
  await total.waitFor();
  await app.tap(rowsOf(app).first());
  await app.until('TRANSACTION_DETAILS');
  await passUntil(app, '26T00:05+01:00');
  await app.back();
  await app.see('€ 5.00');
  expect(await total.isVisible()).toBe(false);
});

test('leads from an unclear payment to its list also after midnight', async () => {
  const app = await openTill();
  await passUntil(app, '25T23:58+01:00');
  await receive(app, '7.50', 'ben');
  (await holdAnswer(app, /\/api\/pos(\?|$)/)).lose();
  await enterPassword(app);
  await app.see(UNCLEAR);
  await passUntil(app, '26T00:05+01:00');
  const { seen } = app.server;
  const before = seen.length;
  await app.tap('View transactions');
  await app.until('TRANSACTION_SEARCH');
  await app.see('€ 7.50');
  const totals = seen.slice(before).filter(({ url }) => url.startsWith('/api/self/accounts/'));
  expect(totals).toHaveLength(1);
});
