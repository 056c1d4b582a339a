/*
 * Walks through the payment screens of the running app against a demonstration server, from
 * choosing a payee over the form and the confirmation to the details page. The tests compare three
 * views of a payment: the texts on screen, the request bodies that `app.sent` returns, and the
 * balances held in the server's bank. Steps wait for a page by its anchor, such as `MAKE_PAYMENT`
 * or `CONFIRM_PAYMENT`, before they touch it. Special terms are set through `PaymentTerms` in that
 * same bank, and have to be in place before the app opens the page that depends on them.
 */
import { expect, test } from 'vitest';
import { PaymentTerms } from '../demo/server/features/payments/PaymentTerms';
import { createTicket } from '../demo/server/features/transactions/tickets';
import { type App, journey } from './journey';
import {
  accountOf,
  balanceOf,
  confirmWithPassword,
  enterPassword,
  holdAnswer,
  typeAmount,
  UNCLEAR,
} from './journey/paying';

const { start, demonstrate } = journey();

/**
 * Gives `undefined` if no such request was sent, so a `toMatchObject` on the result then fails.
 */
const lastSent = (app: App, request: string) => app.sent(request).at(-1);

test('pays a neighbour: each refusal keeps what was typed and moves nothing', async () => {
  const app = await start({ as: 'demo' });
  // Both balances are read before the first step, as the base for the check after the wrong
  // password and for the sums at the end.
  const [own, his] = [balanceOf(app, 'demo'), balanceOf(app, 'ben')];
  await app.tap('Payment');
  await app.until('PAYMENTS');
  await app.screenshot('start');
  await app.tap('Next');
  await app.seeNotice('is required to continue with the payment');
  await app.fill('Login name', 'nobody');
  await app.tap('Next');
  await app.seeNotice('The user was not found');
  await app.tap(/^To E-mail/);
  await app.until('PAYMENT_PRINCIPAL_SELECT');
  await app.screenshot('principal');
  await app.content.locator('input').fill('ben@example.org');
  await app.page.keyboard.press('Enter');
  await app.see('Ben Okafor', 'Balance', 'Available');
  await app.screenshot('form');
  await app.back();
  // Going back has to bring up the address as typed, so that `Next` works without filling it in
  // again.
  expect(await app.content.locator('input').inputValue()).toBe('ben@example.org');
  await app.tap('Next');
  await app.until('MAKE_PAYMENT');

  // The tags must turn up literally on the confirmation page, which shows that a description is
  // treated as text and not as markup.
  await app.fill('Description', '<b>Fence</b>');
  // Keys that look like whole numbers come first in a JavaScript object, in rising order. The loop
  // therefore tries 1600, 3000, 6000 and then the empty amount, although that one is written
  // first. Each amount runs into a different rule.
  const refusals = { '': 'Amount is required', 1600: 'per day', 3000: 'Insufficient', 6000: 'cannot exceed' };
  for (const [amount, notice] of Object.entries(refusals)) {
    await typeAmount(app, amount);
    await app.tap('Make payment');
    await app.seeNotice(notice);
  }
  await typeAmount(app, '120');
  await app.see('€');
  await app.tap('Make payment');
  // Leaves the confirmation of 120 unpaid and returns to the form, so the later sums must contain
  // nothing of it.
  await app.tap('Modify');
  await app.until('MAKE_PAYMENT');
  await typeAmount(app, '150.50');
  await app.tap('Make payment');
  // The payer is charged 152.01 for a payment of 150.50; the 1.51 between them is the
  // contribution. Ben's balance may therefore rise by 150.50 only.
  await app.see('€ 152.01', '€ 150.50', 'Community contribution', '<b>Fence</b>');
  await app.screenshot('confirmation');

  await confirmWithPassword(app, '');
  await app.seeNotice('Invalid confirmation password');
  await enterPassword(app, 'wrong');
  // A count of one after two attempts proves that the empty password was refused without sending a
  // payment. The count is polled because the request leaves some time after the tap.
  await expect.poll(() => app.sent('POST /self/payments').length).toBe(1);
  await app.seeNotice(/invalid|incorrect/i);
  await app.screenshot('credential');
  await app.back();
  // The comparison is exact here, since a refused password must leave the balance untouched.
  expect(balanceOf(app, 'demo')).toBe(own);
  await confirmWithPassword(app);
  await app.until('PAYMENT_DETAILS');
  // The payment names the payee by the id from the preview, and no longer by the e-mail address from the form.
  const subject = app.server.bank.members.get('ben').id;
  expect(lastSent(app, 'POST /self/payments')).toMatchObject({
    subject,
    amount: '150.50',
    nfcChallence: null,
  });
  // Sums of decimal fractions are not exact in floating point, so `toBeCloseTo` accepts a
  // difference below half a cent.
  expect(balanceOf(app, 'demo')).toBeCloseTo(own - 152.01);
  expect(balanceOf(app, 'ben')).toBeCloseTo(his + 150.5);
  await app.back();
  await app.until('PAYMENTS');
});

// Runs the whole path once per server version. The version is also part of the screenshot names,
// so the runs don't overwrite each other's pictures.
test.each(['4.10', '4.13', '4.15'])('pays, looks into the history, and requests on %s', async (version) => {
  const app = await start({ as: 'demo', version });
  await app.tap('Payment');
  await app.tap(/^To User/);
  await app.tap('Ben Okafor');
  await app.until('MAKE_PAYMENT');
  await typeAmount(app, '7.77');
  await app.fill('Description', 'Nails');
  await app.tap('Make payment');
  await app.see('Nails');
  // `count()` doesn't wait, so this check means something only because the line before has already
  // waited for the confirmation page.
  expect(await app.text('Applied fees').count()).toBe(0);
  await confirmWithPassword(app);
  await app.see('The payment was successful', 'Paid € 7.77 to', 'Ben Okafor');
  await app.screenshot(`result-${version}`);
  await app.tap('View account');
  await app.see('€ -7.77');
  await app.screenshot(`history-${version}`);
  await app.tap('€ -7.77');
  await app.until('TRANSFER_DETAILS');
  await app.see('Paid € 7.77 to', 'Ben Okafor');

  await app.open('PAYMENT_REQUESTS');
  await app.tap(/^Send payment request/);
  await app.fill('Login name', 'ben');
  await app.tap('Next');
  await app.until('MAKE_PAYMENT');
  await typeAmount(app, '3.33');
  await app.tap('Send payment request');
  await app.see('Request of € 3.33 to', 'Ben Okafor', 'Cancel request');

  // Ben takes over in the same app and finds the request that was just sent to him.
  await app.logIn('ben');
  // Read after the 7.77 has arrived, so that the difference at the end consists of the 3.33 alone.
  const before = balanceOf(app, 'ben');
  await app.open('PAYMENT_REQUESTS');
  await app.tap(/^Incoming payment requests/);
  await app.tap(/^€ -?3\.33$/);
  await app.see('Request of € 3.33 from', 'Dana Demmer');
  await app.screenshot(`request-${version}`);
  await app.tap('Accept');
  await app.see('Pay € 3.33 to:', 'Dana Demmer');
  await app.screenshot(`accept-${version}`);
  await confirmWithPassword(app);
  await app.see('Processed');
  expect(balanceOf(app, 'ben')).toBeCloseTo(before - 3.33);
});

test('pays a contact, whose phone shows it at once, and requests a payment from a fixed list of users', async () => {
  const app = await start({ as: 'demo' });
  // Passing on the first app's server makes both apps work on the same bank, which is how a
  // payment in one can show up in the other.
  const ben = await start({ server: app.server, as: 'ben' });
  const { bank } = app.server;
  const before = balanceOf(app, 'ben');
  await app.tap('Payment');
  await app.tap(/^To Contact/);
  await app.tap('Ben Okafor');
  await app.until('MAKE_PAYMENT');
  await typeAmount(app, '6.40');
  await app.tap('Make payment');
  await confirmWithPassword(app);
  // Nothing is tapped in Ben's app, so the new balance has to reach his screen by itself. The
  // number is formatted as on screen: 1006.4 would become `1,006.40`.
  await ben.see(`€ ${(before + 6.4).toLocaleString('en', { minimumFractionDigits: 2 })}`);

  // Ties demo to two payees. The page for requests, opened afterwards, then offers users to tap.
  bank.use(PaymentTerms).allowedUsers.set(
    bank.members.get('demo'),
    ['ben', 'shop'].map((name) => bank.members.get(name)),
  );
  await app.until('PAYMENT_DETAILS');
  await app.open('SEND_PAYMENT_REQUEST');
  await app.tap(/^To User/);
  await app.tap('Corner Bakery');
  await app.see('Send payment request');
});

test('schedules a payment, splits it and repeats it', async () => {
  const app = await start({ as: 'demo', width: 320 });
  // Submits the form, waits for the confirmation and compares the scheduling part of the preview
  // request. It ends on the confirmation page, so a caller that wants to change the form must tap
  // `Modify` first.
  const preview = async (expected: object, ...texts: string[]) => {
    await app.tap('Make payment');
    await app.until('CONFIRM_PAYMENT');
    await app.see(...texts);
    // `Object()` turns a missing request into an empty object, so the comparison below fails with
    // a readable difference instead of the destructuring throwing.
    const { amount, subject, type, description, customValues, ...scheduling } = Object(
      lastSent(app, 'POST /self/payments/preview'),
    );
    // These three are expected to be null unless the caller names them. `toEqual` rejects
    // additional fields that have a value, so a leftover from an earlier choice in the form would
    // be noticed.
    const none = { firstInstallmentDate: null, firstOccurrenceDate: null, occurrenceInterval: null };
    expect(scheduling).toEqual({ ...none, ...expected });
  };
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('longname').id, paymentMode: 'MAKE' });
  await typeAmount(app, '10');
  await preview({ scheduling: 'direct' });
  await app.tap('Modify');

  await app.choose('Scheduling', 'Scheduled');
  await app.tap('Make payment');
  await app.seeNotice('Due date is required');
  await app.fill('Due date', '2099-03-04');
  // The date typed without a time is sent as midnight, with no time zone attached.
  const firstInstallmentDate = '2099-03-04T00:00:00.000';
  await preview({ scheduling: 'scheduled', installmentsCount: 1, firstInstallmentDate }, 'Due date');
  await app.tap('Modify');

  await app.choose('Scheduling', 'Monthly installments');
  await app.fill('Number of installments', '3');
  // 10 doesn't divide evenly by 3: with shares of 3.33 a cent is left over, which makes one
  // installment 3.34. The due date from the previous choice is not listed here, so it must be back
  // to null.
  await preview({ scheduling: 'scheduled', installmentsCount: 3 }, 'Installments', '€ 3.34');
  await app.text('€ 3.34').scrollIntoViewIfNeeded();
  await app.screenshot('installments');
  await app.tap('Modify');

  await app.choose('Scheduling', 'Recurring payments');
  const occurrenceInterval = { amount: 1, field: 'months' };
  await preview({ scheduling: 'recurring', occurrenceInterval }, 'Manually canceled');
  await app.tap('Modify');
  await app.tap('Fixed number of occurrences');
  await app.fill('Number of occurrences', '');
  await app.screenshot('recurring');
  await app.tap('Make payment');
  await app.seeNotice('Number of occurrences is required');
  // Going back to this choice must lift the demand for a number. The same preview as before then
  // shows that the fixed number left no trace in the request.
  await app.tap('Manually canceled');
  await preview(
    { scheduling: 'recurring', occurrenceInterval },
    'Manually canceled',
    'First occurrence is immediate',
  );
  await confirmWithPassword(app);
  await app.until('PAYMENT_DETAILS');
  expect(lastSent(app, 'POST /self/payments')).toMatchObject({ scheduling: 'recurring', occurrenceInterval });
});

test('pays the system, an own account and somebody outside', async () => {
  const app = await start({ as: 'demo' });
  // The message is markup, and the notice below is matched as `Thank you!`, so the tags must have
  // been rendered and not printed.
  app.server.bank.use(PaymentTerms).change('donation', { confirmationMessage: '<p>Thank <b>you</b>!</p>' });
  await app.open('PAYMENTS');
  await app.tap(/^To System account/);
  await app.tap('Donation');
  await app.see('Enter payment fields', 'Community fund');
  await typeAmount(app, '5');
  await app.tap('Make payment');
  await app.seeNotice('Project is required');
  await app.choose('Project', 'Tool library');
  await app.screenshot('system');
  await app.tap('Make payment');
  // The message appears on the confirmation page, before anything is paid, and `Cancel` then
  // leaves without paying.
  await app.seeNotice('Thank you!');
  await app.see('Tool library');
  await app.tap('Cancel');

  await app.tap(/^Between my accounts/);
  await app.see('Self payment to:', 'Savings');
  expect(await app.field('Scheduling').count()).toBe(0);
  await typeAmount(app, '20');
  await app.tap('Make payment');
  await confirmWithPassword(app);
  await app.until('PAYMENT_DETAILS');
  // A transfer between own accounts names its payee as `self` instead of an id, and the typed 20
  // is sent with two decimals.
  expect(lastSent(app, 'POST /self/payments/preview')).toMatchObject({ subject: 'self', amount: '20.00' });

  await app.open('PAYMENTS');
  await app.tap(/^Between my accounts/);
  await app.until('MAKE_PAYMENT');
  await typeAmount(app, '30');
  await app.tap('Make payment');
  await app.until('CONFIRM_PAYMENT');
  // Has to be set up before the confirmation sends the payment. With the answer lost, the app
  // can't know whether the money moved, so it must say so, and repeat it with the amount and both
  // accounts after going back.
  (await holdAnswer(app, '**/self/payments')).lose();
  await confirmWithPassword(app);
  await app.see(UNCLEAR);
  await app.back();
  await app.seeNotice('€ 30.00 from Main account to Savings: There was no clear answer');

  await app.open('PAY_EXTERNAL_USER');
  await app.tap(/^To E-mail/);
  await app.until('PAYMENT_PRINCIPAL_SELECT');
  await app.content.locator('input').fill('new@example.org');
  await app.tap('Next');
  await app.until('MAKE_PAYMENT');
  await typeAmount(app, '8');
  await app.tap('Make payment');
  await app.until('CONFIRM_PAYMENT');
  await app.see('new@example.org');
  await confirmWithPassword(app);
  await app.until('PAYMENT_DETAILS');
  // A payee without an account goes to a different request, which names the e-mail address in
  // place of a member's id and must not contain `nfcChallence` at all.
  const external = lastSent(app, 'POST /self/external-payments');
  expect(external).toMatchObject({ toPrincipalType: 'email', toPrincipalValue: 'new@example.org' });
  expect(external).not.toHaveProperty('nfcChallence');
});

// The second value is the request that is expected to carry out the first scanned payment on that
// version.
test.each([
  ['4.10', 'POST /self/payments'],
  ['4.17', 'POST /easy-invoices'],
])('pays scanned invoices and tickets on %s, and none without a tap', async (version, perform) => {
  const app = await start({ as: 'shop', phone: 'android', version });
  const { bank } = app.server;
  // Even with the confirmation switched off for this type, a scanned payment must stop at the
  // confirmation page.
  bank.use(PaymentTerms).change('trade', { skipConfirmation: true });
  const before = balanceOf(app, 'shop');
  const scan = async (text: string) => {
    await app.open('PAYMENTS');
    await app.tap(/^Scan/);
    await app.scan(text);
  };

  // The slash and the lone percent sign must survive. `100%` is no valid escape, and
  // `decodeURIComponent` would throw on it.
  await scan('https://bank.example/pay?to=ben&amount=7.50&description=Repay/lunch 100%');
  await app.until('CONFIRM_PAYMENT');
  await app.see('€ 7.50', 'Ben Okafor', 'Repay/lunch 100%');
  expect(await app.button('Modify').count()).toBe(0);
  // The page is open but `Confirm` has not been tapped, so no money may have moved yet.
  expect(balanceOf(app, 'shop')).toBe(before);
  await app.tap('Confirm');
  await app.until('PAYMENT_DETAILS');
  expect(app.sent(perform)).toHaveLength(1);

  const to = accountOf(app, 'ben');
  const { ticketNumber } = createTicket(bank, { to, amount: '2.50' });
  await scan(`https://bank.example/pay/${ticketNumber}`);
  await app.until('CONFIRM_PAYMENT');
  await app.tap('Confirm');
  await app.until('PAYMENT_DETAILS');
  // The invoice of 7.50 and the ticket of 2.50 add up to 10.
  expect(balanceOf(app, 'shop')).toBeCloseTo(before - 10);

  // A scanned payment skips the form. If the server refuses the preview, the form is shown after all.
  await scan('pay?to=ben&amount=9999');
  await app.seeNotice('cannot exceed');
  await app.see('€ 9,999.00');
  expect(await app.title.innerText()).toBe('Make payment');
  await app.screenshot('invoice');
});

test('a guest scans a code, and pays the party of the last scan after the login', async () => {
  // The server is started ahead of the app, because the ticket must exist in its bank before the
  // guest scans it.
  const server = await demonstrate();
  const to = accountOf({ server }, 'shop');
  const { ticketNumber } = createTicket(server.bank, { to, amount: '4.20', description: 'Rolls' });
  const app = await start({ server, phone: 'android' });
  const logIn = async () => {
    await app.page.evaluate('core.Configuration.setBiometricType(null)');
    await app.submitLogin('demo');
  };
  await app.openLogin();
  await app.open('QUICK_PAYMENT', { url: 'pay?to=ben&amount=much' });
  await app.seeNotice(/amount/i);
  await app.tap('Scan QR');
  await app.scan('pay?to=nobody&amount=1');
  await app.seeNotice('Some values are missing');
  await app.screenshot('quickScan');
  // A dropped connection and an error page that isn't JSON must lead to the same notice. Neither
  // fault is removed here, yet the scan after the loop succeeds, so a fault without `times` is
  // used up by then.
  for (const fault of [{ drop: true }, { status: 503, body: '<html>' }]) {
    app.server.faults.add({ path: '/tickets/', ...fault });
    await app.tap('Scan QR');
    await app.scan(`pay?ticket=${ticketNumber}`);
    await app.seeNotice('Could not connect');
  }
  await app.tap('Scan QR');
  await app.scan(`pay?ticket=${ticketNumber}`);
  await app.see('€ 4.20', 'Corner Bakery', 'Rolls', 'Login to continue with payment');
  await app.screenshot('quick');
  await logIn();
  await app.until('CONFIRM_PAYMENT');
  await app.see('€ 4.20', 'Corner Bakery');

  // Each entry holds the code, the text a guest sees, and the page after the login. A bare name
  // has no amount and leads to the form; a code with an amount goes straight to the confirmation.
  // The third has `/` and `?` escaped as `%2F` and `%3F`, and must still be understood.
  for (const [url, shown, anchor] of [
    ['ben', 'Further payment details will be shown after login', 'MAKE_PAYMENT'],
    ['https://bank.example/pay?to=ben&amount=3', '€ 3.00', 'CONFIRM_PAYMENT'],
    ['https://bank.example/x%2Fpay%3F&to=ben&amount=4', '€ 4.00', 'CONFIRM_PAYMENT'],
  ] as const) {
    await app.openLogin();
    await app.open('QUICK_PAYMENT', { url });
    await app.see(shown);
    await logIn();
    await app.until(anchor);
    await app.see('Ben Okafor');
  }
});
