/*
 * Drives the pages of transactions, transfers and payments against a demo bank that runs in the
 * same process. The tests look up records in the bank or create them there, open their pages, and
 * then tap through the app or change the bank behind its back. They compare the text on the page
 * with the requests that were sent and with the bank's own balances. Within a test the bank keeps
 * its state, so later steps build on the balances and statuses that earlier steps left.
 */
import { expect, it } from 'vitest';
import type { Transaction, Transfer } from '@/rest/model/banking/Transaction';
import { decideAuthorization, pay } from '../demo/server/features/transactions/payments';
import { type BankTransaction, isPayment } from '../demo/server/features/transactions/records';
import { Transactions } from '../demo/server/features/transactions/Transactions';
import {
  approveTicket,
  createTicket,
  endTicket,
  processTicket,
} from '../demo/server/features/transactions/tickets';
import { journey } from './journey';
import type { App } from './journey/App';
import { accountOf, holdAnswer } from './journey/paying';
import { choosePrinter, tearOff } from './journey/printing';
import { readQrCode } from './readQrCode';

const { start } = journey();

/**
 * Finds the oldest transaction with this description. A request or ticket has the same description as its payment, but
 * is older.
 */
function find(app: App, description: string): BankTransaction {
  const found = app.server.bank
    .use(Transactions)
    .all()
    .reverse()
    .find((one) => one.description === description);
  // Fails at the lookup, with the description, instead of later on a page that was opened without
  // an id.
  if (!found) throw new Error(`No transaction "${description}"`);
  return found;
}

const show = (app: App, description: string) =>
  app.open('TRANSACTION_DETAILS', { id: find(app, description).id });

/** The text of each visible element that the selector finds, without icons and initials. */
const textOf = (app: App, selector: string) =>
  app.content.locator(`${selector}:visible`).evaluateAll((elements) => {
    // Defined inside the callback because that runs in the browser. It joins the texts of child
    // nodes with spaces, so a label "Status" beside a value "Open" reads "Status Open" even if no
    // space stands between the elements. Hidden elements and thumbnails count as having no
    // children.
    const read = (node: Node): string =>
      node instanceof Element
        ? [...(node.matches('[aria-hidden], .thumbnailHolder') ? [] : node.childNodes)].map(read).join(' ')
        : (node.textContent ?? '');
    return elements.map((one) => read(one).replace(/\s+/g, ' ').trim());
  });

/**
 * A page without a heading gives an empty text, and several headings would be joined with commas,
 * so an exact comparison also shows that there is just one.
 */
const headOf = async (app: App) => (await textOf(app, '.paymentHead')).join();
const linesOf = (app: App) => textOf(app, '.detailsBox .infoBox > *');
const buttonsOf = (app: App) => textOf(app, '.inputButton');
/**
 * Callers also use this, like `app.requests()`, to drop what was sent so far: they ignore the
 * result, and expect the next reading to hold only newer requests.
 */
const writesOf = async (app: App) =>
  (await app.requests()).filter((request) => request.startsWith('POST /installments'));

async function confirm(app: App, password = '1234'): Promise<void> {
  // The pattern leaves open what the field calls the password.
  await app.fill(/^Enter .* here$/, password);
  await app.tap('Confirm');
}

it.each(['4.17', '4.12'] as const)(
  'describes every kind of transaction from the point of view of the user, on %s',
  async (version) => {
    // The same table has to hold for both servers. The older one is also combined with a narrow
    // screen.
    const app = await start({ as: 'demo', version, width: version === '4.12' ? 320 : 390 });
    // biome-ignore format: a table
    const cases = [
    ['Set of six bowls', 'Paid € 120.00 to Leila Farahani', ['Payment type Payment', 'Channel Mobile app'], ['Share this payment']],
    ['Piano at the wedding', 'Received € 240.00 from Hugo Lefèvre', [], ['Chargeback this transfer', 'Share this payment']],
    ['Membership fee', 'Paid € 5.00 to Community fund 20410000', [], ['Share this payment']],
    ['Second-hand piano', 'Payment of € 1,250.00 to David Rosen', ['Authorization status Denied'], []],
    ['Concert for the anniversary', 'Payment of € 1,100.00 from Green Basket', ['Authorization status Pending'], []],
    ['City bicycle', 'Payment of € 270.00 to Spoke & Wheel', ['Status Open', 'Due amount € 180.00'], ['Block scheduling', 'Cancel this scheduled payment']],
    ['Keyboard', 'Payment of € 90.00 from Ben Okafor', [], ['Settle the scheduled payment']],
    ['Painting the hall', 'Payment of € 85.00 to Marco Bellini', ['Status Scheduled'], ['Block scheduling', 'Cancel this scheduled payment', 'Process this scheduled payment']],
    ['Vegetable subscription', 'Payment of € 18.00 to Willow Farm', ['Repeat until Manually canceled', 'Process every 1 week'], ['Block', 'Cancel this recurring payment']],
    ['Portrait photographs', 'Request of € 96.00 from Hugo Lefèvre', ['Number of installments 3', 'First installment is immediate Yes'], ['Accept', 'Deny']],
    ['Two piano lessons', 'Request of € 30.00 to Ben Okafor', ['Status Open'], ['Cancel request', 'Change expiration date']],
    ['Tax return', 'Request of € 45.00 from Julia Kowalska', ['Status Scheduled'], ['Reschedule']],
    ['Two jars of honey', 'Request of € 14.00 from Felix Brandt', ['Status Processed'], ['View transaction']],
    ['Happy birthday, Mia', 'Payment of € 20.00 to mia@example.org', ['External payment status Pending'], ['Cancel external payment']],
    ['Wrong address', 'Payment of € 12.00 to mai@example.org', ['External payment status Canceled'], []],
    ['Birthday cake', 'Paid € 25.00 to Zoë Martin', [], ['View transaction']],
    ['Recital ticket', 'Pending payment Payment of € 16.00 to Dana Demmer', [], []],
    ['Song book', 'Payment done Received € 21.50 from Ben Okafor', [], []],
    ['Metronome', 'Payment canceled', [], []],
  ] as const;
    // Leaves out the buttons that other features add.
    const isOwn = (button: string) => !/profile|feedback|for the books/i.test(button);
    for (const [description, head, lines, buttons] of cases) {
      await show(app, description);
      await app.screenshot(`${version}-${description}`);
      // Soft expectations let the loop go on, so one run reports all rows that differ, each with
      // its description.
      expect.soft(await headOf(app), description).toBe(head);
      // The lines only have to be among those on the page, so an empty list in the table claims
      // nothing beyond the description. The buttons below are compared exactly and in order, so
      // there an empty list means that none may be shown.
      expect.soft(await linesOf(app), description).toEqual(expect.arrayContaining([...lines, description]));
      expect.soft((await buttonsOf(app)).filter(isOwn), description).toEqual(buttons);
    }
  },
);

it('changes a scheduled payment only after a question and the right password, and only once', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const account = accountOf(app, 'demo');
  const before = account.balance;
  await show(app, 'City bicycle');
  // Drops the requests so far, so that the check below covers both ways of turning back: Cancel at
  // the question, and the back button at the password.
  await writesOf(app);
  await app.tap('Process now');
  await app.see('Are you sure to process now the installment number 3?');
  await app.tap('Cancel');
  await app.tap('Process now');
  await app.tap('Continue');
  await app.screenshot('credential');
  await app.back();
  await app.see('Installments');
  expect(await writesOf(app)).toEqual([]);

  await app.tap('Process now');
  await app.tap('Continue');
  await confirm(app, 'wrong');
  await app.seeNotice(/invalid/i);
  // `toBe` asks for the same object, which holds as long as nothing was booked on the account.
  expect(account.balance).toBe(before);
  // The attempt with the wrong password may have sent a request, too. It must not count below.
  await writesOf(app);
  // While the answer is held back, the first Enter is still under way when the second comes.
  // Without this, the second could arrive after the form is gone and would prove nothing.
  const answer = await holdAnswer(app, /\/process/);
  await app.fill(/^Enter .* here$/, '1234');
  await app.page.keyboard.press('Enter');
  await app.page.keyboard.press('Enter');
  answer.deliver();
  await app.seeNotice('The installment was processed');
  expect(await writesOf(app)).toEqual([expect.stringMatching(/^POST .installments.\d+.process$/)]);
  // One installment of 45.00 has left the account, and the amount due goes from 180.00 to 135.00.
  // Had both presses counted, it would be 90.00.
  expect(String(before.subtract(account.balance))).toBe('45.00');
  expect(await linesOf(app)).toContain('Due amount € 135.00');
  // Rows count from 0, so this is installment number 3, which was just processed. It now leads to
  // its transfer.
  await app.tap(app.content.locator('.installmentViewRow').nth(2));
  await app.until('TRANSFER_DETAILS');
  expect(await headOf(app)).toBe('Paid € 45.00 to Spoke & Wheel');
  expect(await buttonsOf(app)).not.toContain('Block scheduling');

  for (const [description, button, notice, line] of [
    ['City bicycle', 'Block scheduling', 'no longer be automatically processed', 'Status Blocked'],
    [null, 'Unblock scheduling', 'will be automatically processed', 'Status Open'],
    [null, 'Cancel this scheduled payment', 'has been canceled', 'Status Canceled'],
    [
      'Painting the hall',
      'Process this scheduled payment',
      'scheduled payment was processed',
      'Status Processed',
    ],
    [
      'Keyboard',
      'Are you sure to settle the installment number 2',
      'installment was settled',
      'Due amount € 30.00',
    ],
    [null, 'Settle the scheduled payment', 'has been settled', 'Status Closed'],
    ['Vegetable subscription', 'Process now', 'The occurrence was processed', 'Status Open'],
    [null, 'Block', 'has been blocked', 'Status Blocked'],
    [null, 'Unblock', 'has been unblocked', 'Status Open'],
    [null, 'Cancel this recurring payment', 'has been canceled', 'Status Canceled'],
  ] as const) {
    // A row without a description goes on with the page and the status that the row before it
    // left: "City bicycle" is blocked, then unblocked, then canceled. It is opened anew at first
    // because the page is now that of the transfer. The order of the rows therefore matters.
    if (description) await show(app, description);
    await app.tap(button);
    await app.tap('Continue');
    await confirm(app);
    await app.seeNotice(notice);
    expect(await linesOf(app), button).toContain(line);
  }
});

it('opens the confirmation of payment requests and external payments, with a preview if needed', async () => {
  const app = await start({ as: 'demo' });
  for (const [description, button, title, hasPreview] of [
    ['Garden fence mended', 'Deny', 'Deny payment request', true],
    ['Tax return', 'Reschedule', 'Reschedule payment request', true],
    ['Two piano lessons', 'Cancel request', 'Cancel payment request', false],
    ['Two piano lessons', 'Change expiration date', /expiration/i, false],
    ['Happy birthday, Mia', 'Cancel external payment', 'Cancel external payment', false],
  ] as const) {
    await show(app, description);
    // Drops what loading the details has sent, so that a preview found below was asked for by the
    // confirmation page.
    await app.requests();
    await app.tap(button);
    // The loop stops at this page and confirms nothing. That is why "Two piano lessons" is still
    // open for its second row.
    await app.until('CONFIRM_PAYMENT');
    expect(await app.title.innerText()).toMatch(title);
    expect(
      (await app.requests()).some((request) => request.endsWith('/preview')),
      button,
    ).toBe(hasPreview);
  }
});

it('tells that a plan was settled although its page then fails to load', async () => {
  const app = await start({ as: 'shop' });
  await show(app, 'Old dough mixer');
  await app.tap('Settle the scheduled payment');
  // Added after the details have loaded and before the question is answered: the settlement gets
  // through, and only loading the page again fails.
  app.server.faults.add({ path: '/transactions/', drop: true, times: 0 });
  await app.tap('Continue');
  await app.seeNotice('Could not connect');
  await app.see('This scheduled payment has been settled');
  expect(await app.buttons()).toEqual(['View transaction', 'Close']);
  app.server.faults.clear();
  // The plan is closed at the bank, so the message shown during the failure was true.
  await app.tap('View transaction');
  await app.see('Closed');
});

it('shows data that the demonstration never sends', async () => {
  const app = await start({ as: 'demo', version: '4.12' });
  const me = { user: { id: app.server.bank.members.get('demo').id, display: 'Dana Demmer' } };
  const other = { user: { id: '1', display: 'Kim' }, type: { name: 'Wallet' }, number: '77' };
  const answer = async (
    anchor: 'TRANSFER_DETAILS' | 'TRANSACTION_DETAILS',
    body: Transfer | Transaction,
    more = {},
  ) => {
    // Must be in place before the page opens, as it answers the request for the id "odd". `body`
    // is spread last, so a case can replace the default amount. The currency has no symbol, which
    // is why the pages say "5.00" without a sign.
    app.server.faults.add({
      path: '/odd',
      status: 200,
      body: { amount: '5.00', currency: { decimalDigits: 2 }, ...body },
    });
    await app.open(anchor, { id: 'odd', ...more });
    return [await headOf(app), ...(await linesOf(app))];
  };
  const transaction: Transaction = {
    fromName: 'Till 1',
    toName: 'Till 2',
    by: other.user,
    receivedBy: { display: 'Olga' },
    voucherTransaction: { kind: 'redeem', token: '4711', voucherId: '9', type: { voucherTitle: 'Gift' } },
    customValues: [{ field: { name: 'Invoice', type: 'string' }, stringValue: '<i>12</i>' }],
  };
  // The negative amount turns the direction round: the transfer is from the user, yet reads as
  // received, without the minus. The name "Till 2" of the transaction takes precedence over "Kim"
  // of the account. The invoice keeps its tags as text; if they were rendered, only "12" would be
  // read.
  expect(
    await answer('TRANSFER_DETAILS', { amount: '-5.00', from: me, to: other, DRate: '2', transaction }),
  ).toEqual([
    'Received 5.00 from Till 2',
    'Amount 5.00',
    'Received by Olga',
    'Maturity of transfered amount 2 Days',
    'Redeem voucher 4711',
    'Voucher Gift',
    'Invoice <i>12</i>',
  ]);
  // Both accounts belong to the user here, so the user's name would not tell them apart. The type
  // and number of the account stand in for it.
  expect(await answer('TRANSFER_DETAILS', { from: me, to: { ...other, ...me } })).toContain(
    'Paid 5.00 to Wallet 77',
  );
  // Submitted at 07:08:00.000: processing 0.4 seconds later gives a single date, 2 seconds later
  // gives two.
  for (const [processed, labels] of [
    ['00.400', 'Date'],
    ['02.000', 'Submission date,Process date'],
  ]) {
    const lines = await answer('TRANSACTION_DETAILS', {
      date: '2024-03-05T07:08:00.000Z',
      processDate: `2024-03-05T07:08:${processed}Z`,
    });
    // Skips the heading and the first line, then cuts each line at its first digit after a space,
    // which leaves the label.
    expect(
      lines
        .slice(2)
        .map((line) => line.replace(/ \d.*/, ''))
        .join(),
    ).toBe(labels);
  }
  expect(
    await answer('TRANSACTION_DETAILS', { ticketStatus: 'processed', transaction: {} }, { kind: 'TICKET' }),
  ).toContain('Payment done');
});

it.each([
  ['4.17', 'Sold out <b>', ['Sold out <b>']],
  ['4.16', null, ['']],
] as const)('charges a transfer back on %s, and shares it', async (version, reason, bodies) => {
  const app = await start({ as: 'shop', version, phone: 'ios' });
  const from = accountOf(app, 'markup');
  const before = from.balance;
  // The payment is made directly at the bank, after `before` was read, so a full chargeback has to
  // lead back to that balance.
  const { id = '' } =
    pay(app.server.bank, { from, to: accountOf(app, 'shop'), amount: '9.90' }).transfer ?? {};
  await app.open('TRANSFER_DETAILS', { id });
  // The payer's name is itself markup. It can only be read here if the page shows it as text.
  expect(await headOf(app)).toBe('Received € 9.90 from <img src=x onerror=alert(1)>');
  await app.tap('Share this payment');
  await app.tapOnPhone('Done');
  const shared = await app.phoneCalls('socialsharing');
  expect(shared).toContain('Corner Bakery shares this payment of € 9.90.');
  expect(shared).toContain(`${app.server.address}/mobile-redirect/transferDetails?id=${id}`);

  await app.tap('Chargeback this transfer');
  if (reason) await app.popup.getByRole('textbox').fill(reason);
  await app.screenshot(`chargeback-${version}`);
  await app.tap(reason ? 'Submit' : 'Continue');
  await app.seeNotice('This transfer was charged back');
  // The list has one entry, so a second request would fail the test as well. The reason has to
  // arrive as it was typed, with its tag.
  expect(app.sent(`POST /transfers/${id}/chargeback`)).toEqual(bodies);
  // Compares by value, since a payment and its chargeback need not lead back to the same object.
  expect(from.balance.compareTo(before)).toBe(0);
  expect(await buttonsOf(app)).not.toContain('Chargeback this transfer');
  await app.tap('View chargeback');
  await app.see('View original payment');
  expect(await headOf(app)).toMatch('Paid € 9.90 to');
});

it('updates the page when its payment is authorized, and calls only completed payments successful', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank } = app.server;
  // This amount needs an authorization, so the heading says "Payment of" until the decision, and
  // "Paid" after it.
  const payment = pay(bank, { from: accountOf(app, 'demo'), to: accountOf(app, 'ben'), amount: '1200' });
  await app.open('PAYMENT_DETAILS', { id: payment.id, paymentMode: 'MAKE' });
  expect(await headOf(app)).toBe(
    'The payment has been submitted to further authorization Payment of € 1,200.00 to Ben Okafor',
  );
  expect(await linesOf(app)).toContainEqual(expect.stringMatching(/^Awaiting authorization by ./));
  await app.screenshot('pending');
  // The page has to learn of the decision by itself, as nothing below reloads it. A decision made
  // before it listens could be missed.
  await app.untilListening('demo');
  const other = find(app, 'Concert for the anniversary');
  decideAuthorization(bank, payment, 'authorized');
  // News of another transaction arrives right after. Its denial must not show on this page.
  if (isPayment(other)) decideAuthorization(bank, other, 'denied');
  await app.see('The payment was successful', 'Authorized');
  expect(await headOf(app)).toBe('The payment was successful Paid € 1,200.00 to Ben Okafor');
  expect((await linesOf(app)).join()).not.toMatch('Awaiting');

  await app.open('PAYMENT_DETAILS', { id: find(app, 'Set of six bowls').id, paymentMode: 'MAKE' });
  await app.screenshot('result');
  expect(await buttonsOf(app)).toEqual(expect.arrayContaining(['Make new payment', 'View account']));
  await app.requests();
  // This payment is complete, so neither resuming nor leaving the page may load it again.
  await app.onPhone((phone) => phone.resume());
  await app.tap('Back to home');
  await app.until('HOME');
  expect((await app.requests()).filter((request) => request.includes('/transactions/'))).toEqual([]);

  // The heading begins with a sentence that depends on the status. A request has no such result
  // and begins with "Request of" at once.
  for (const [description, head] of [
    ['Second-hand piano', /^The payment has been rejected/],
    ['Wrong address', /^This external payment has been canceled/],
    ['Happy birthday, Mia', /^The external payment with transaction number RB-\d+ was successful/],
    ['Two piano lessons', /^Request of/],
  ] as const) {
    await app.open('PAYMENT_DETAILS', { id: find(app, description).id });
    expect(await headOf(app)).toMatch(head);
  }
  // A single step back leads home, not through the results that were opened before.
  await app.back();
  await app.until('HOME');
  const stranger = pay(bank, { from: accountOf(app, 'demo'), to: accountOf(app, 'markup'), amount: '1' });
  await app.open('PAYMENT_DETAILS', { id: stranger.id });
  await app.tap('Add to contacts');
  await app.seeNotice('<img src=x onerror=alert(1)> has been added');
  expect(await buttonsOf(app)).not.toContain('Add to contacts');
  // Opened without an id or a ticket, the page has nothing to load and has to say so.
  await app.beginToOpen('PAYMENT_DETAILS');
  await app.seeNotice(/not available/);
});

it('shows a ticket until it is paid, and prints only what was paid', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  const { bank } = app.server;
  await choosePrinter(app);
  const issue = () => createTicket(bank, { to: accountOf(app, 'shop'), amount: '12.50' });
  const ticket = issue();
  await app.open('PAYMENT_DETAILS', { ticket: ticket.id, isTicket: 'true', print: 'true' });
  // The code is polled because it may be drawn after the page opens. It holds the ticket's number,
  // while the page was opened with its id.
  await expect
    .poll(() => readQrCode(app.content.locator('.ticketQrCode')))
    .toBe(`${app.server.address}/pay/${ticket.ticketNumber}`);
  await app.see('QR code payment', 'Scan to make payment', 'Pending payment');
  await app.screenshot('ticket');
  expect(await buttonsOf(app)).toEqual(['Refresh status', 'Share URL to pay', 'Generate new QR code']);

  await app.untilListening('shop');
  approveTicket(bank, ticket, accountOf(app, 'ben'));
  // Another ticket for the same amount is canceled right after. The page must keep to its own
  // ticket.
  endTicket(bank, issue(), 'canceled');
  const expectPaid = async () => {
    await expect.poll(() => headOf(app)).toBe('Payment done Received € 12.50 from Ben Okafor');
    expect(await buttonsOf(app)).toEqual(['Generate new QR code', 'View transaction', 'Print']);
    await app.see('Payment details');
  };
  await expectPaid();
  await app.screenshot('ticket-paid');
  await app.tap('View transaction');
  await app.until('TRANSACTION_DETAILS');
  await app.back();
  await expectPaid();
  // The page was opened with `print`, yet nothing has been printed, neither while the ticket was
  // pending nor since it was paid. The Print button is there for that.
  expect(await app.onPhone(({ printer }) => printer.lines)).toEqual([]);

  // If the ticket expires while the application is in the background, the page shows it when the application resumes.
  const missed = issue();
  await app.open('PAYMENT_DETAILS', { id: missed.id, isTicket: 'true' });
  // Set on the record itself instead of through `endTicket`, so that the page can only find out by
  // asking again.
  missed.status = 'expired';
  await app.onPhone((phone) => phone.resume());
  await app.see('Payment canceled', 'Payment not done');
  expect(await app.content.locator('.ticketQrCode').count()).toBe(0);

  const id = ticket.paidWith?.id ?? '';
  // A link from outside the app may show the payment, but its `print` must not start the printer.
  // The same parameter does print when the page is opened within the app, below.
  await app.openLink(`tesmar://paymentDetails?id=${id}&print=true`);
  await app.see('The payment was successful');
  await app.open('HOME');
  expect(await app.phoneCalls('bluetoothSerial.connect')).toBe('[]');

  await app.open('PAYMENT_DETAILS', { id, print: 'true' });
  expect(await tearOff(app)).toMatch('12.50');
  const prints = await app.phoneCalls('bluetoothSerial.connect');
  await app.tap('Chargeback this transfer');
  await app.tap('Submit');
  await app.seeNotice('This transfer was charged back');
  await app.tap('View chargeback');
  await app.see('View original payment');
  // The chargeback and its page have made no further connection. The next line makes sure that
  // this doesn't compare two empty lists.
  expect(await app.phoneCalls('bluetoothSerial.connect')).toBe(prints);
  expect(prints).not.toBe('[]');
});

it("sends a ticket's payer back to the web shop once, and only to a web address", async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank } = app.server;
  // The browser never reports back, so the page has to go on without waiting for it.
  await app.onPhone(({ answers }) => Object.assign(answers, { 'InAppBrowser.open': 'never' }));
  const approve = async (successUrl: string) => {
    const ticket = createTicket(bank, { to: accountOf(app, 'books'), amount: '8', successUrl });
    approveTicket(bank, ticket, accountOf(app, 'demo'));
    await app.open('PAYMENT_DETAILS', { ticket: ticket.ticketNumber });
    // Approved but not yet processed: the ticket stays in this state until `processTicket` is
    // called.
    await app.see('Processing payment');
    return ticket;
  };
  await approve('tesmar://pay?to=markup');
  expect(await app.phoneCalls('InAppBrowser')).toBe('[]');

  const ticket = await approve('https://books.example.org/thanks');
  await app.tap('Refresh status');
  await app.until();
  await app.open('USER_PROFILE', { id: bank.members.get('books').id });
  await app.back();
  await app.see('Processing payment');
  // Refreshing the status, leaving the page and coming back each show the same approved ticket
  // again, but the shop's page may open only once.
  expect((await app.phoneCalls('InAppBrowser')).match(/books.example.org/g)).toHaveLength(1);
  await app.untilListening('demo');
  processTicket(bank, ticket);
  await app.see('The payment was successful');
  expect(await buttonsOf(app)).not.toContain('Refresh status');

  const byNumber = { ticket: ticket.ticketNumber };
  await app.open('PAYMENT_DETAILS', byNumber);
  await app.seeNotice('The payment was successfully processed.');
  expect(await headOf(app)).toBe('The payment was successful Paid € 8.00 to Bridge Books');
  // With the transaction out of reach, the heading is made from the ticket alone: "Payment done"
  // instead of "The payment was successful".
  app.server.faults.add({ path: '/transactions/', status: 404, body: {} });
  await app.open('PAYMENT_DETAILS', byNumber);
  expect(await headOf(app)).toBe('Payment done Paid € 8.00 to Bridge Books');
});
