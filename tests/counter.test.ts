/*
 * Drives the application in a browser as a shop, its point of sale or a customer, against a
 * demonstration server that lives in the same process as the tests. A journey starts the
 * application and gives back a handle: tests tap, type, scan and hold cards through it, and reach
 * through its server property into the bank to change members, payment terms and tills while the
 * page runs. Results are checked on three sides: what the page shows, which requests it has sent,
 * and what the bank has booked. Faults and held answers decide when a response arrives, so they
 * have to be set up before the action that sends the request.
 */
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import type { AvailabilityEnum } from '@/rest/model/enums';
import { PaymentTerms } from '../demo/server/features/payments/PaymentTerms';
import { approveTicket, createTicket } from '../demo/server/features/transactions/tickets';
import { CODES } from '../demo/server/features/vouchers/firstData';
import { type App, journey } from './journey';
import { answerAsDevice, confirmationCode } from './journey/confirming';
import {
  accountOf,
  balanceOf,
  confirmWithPassword,
  enterPassword,
  holdAnswer,
  tapTwice,
  typeAmount,
  typedAmount,
  UNCLEAR,
} from './journey/paying';
import { choosePrinter, tearOff } from './journey/printing';
import { passTime, untilAnswered } from './journey/quiet';
import { enterAmount, namePayer } from './journey/receiving';
import { assignTill } from './journey/trusting';
import { untilQrCode } from './readQrCode';

/**
 * A declaration without a value in this module: the name may be used only inside callbacks given
 * to page.evaluate, because those run in the page, where it exists as a global.
 */
declare const core: typeof Core;

const { start, demonstrate } = journey();

/**
 * The options are spread last, so a test can replace a default as well as add to it, such as a
 * version or a server shared with another phone.
 */
const startTill = (options: Parameters<typeof start>[0] = {}) =>
  start({ pointOfSale: 'shop-pos', phone: 'android', ...options });

const printOnReceive = (app: App) => choosePrinter(app, 'Automatic print on receive payment');

/**
 * Saves the settings so that payments start with the payer, and ends at HOME. An empty default
 * amount types nothing; any other is typed key by key into the field, which isn't cleared first.
 */
async function choosePayerFirst(app: App, defaultAmount = ''): Promise<void> {
  await app.open('PAYMENT_SETTINGS');
  await app.tap('Select user first');
  await app
    .field(/^Default amount/)
    .first()
    .pressSequentially(defaultAmount);
  await app.tap('Save settings');
  await app.seeNotice('Settings saved');
  await app.open('HOME');
}

test('a shop assigns its phone, runs it as a point of sale across a restart, and unassigns it', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  const { bank } = app.server;
  await app.open('USER_CONFIGURATION');
  await app.tap(/^Assign POS/);
  await app.until('POS_ASSIGN');
  await app.screenshot('assign');
  await app.tap('Assign POS');
  await app.seeNotice('Activation code is required');
  // The leading zero counts: 815 is refused and 0815 is accepted below, so the code has to stay
  // text on its way to the server.
  await app.fill('Activation code', '815');
  await app.tap('Assign POS');
  await app.seeNotice('activation code is invalid');
  await app.fill('Activation code', '0815');
  await app.tap('Assign POS');
  await app.until('USER_CONFIGURATION');
  await app.seeNotice('The POS has been assigned');

  await app.openLogin();
  await app.tap('Launch POS');
  await app.until('HOME');
  await app.restart();
  await app.tap('POS Details');
  await app.see('Market stall', /login as the POS owner \(Corner Bakery\)/);
  await app.screenshot('information');

  // Set before the login, so that unassigning asks the member for a password. The first tap leaves
  // it empty to reach the notice that it is required.
  bank.members.get('shop').confirmation = 'password';
  await app.logIn('shop');
  await app.open('POS_ASSIGN');
  await app.screenshot('unassign');
  await app.tap('Unassign POS');
  await app.seeNotice('Password is required');
  await app.content.locator('input[type=password]').fill('1234');
  await app.tap('Unassign POS');
  // The phone itself asks something here. Refusing it must not stop the unassignment, which the
  // notice and the status in the bank confirm.
  await app.tapOnPhone('Refuse');
  await app.seeNotice('The POS has been unassigned');
  expect(bank.sessions.tills[1]?.status).toBe('unassigned');

  await app.open('POS_ASSIGN');
  await app.tap('Create and activate a new client');
  await app.tap('Assign POS');
  await app.seeNotice('Verification code is required');
  // The mark on a field has to go when the other way of activation is chosen, or the user would be
  // told of an error in a form that is no longer shown.
  expect(await app.markedFields()).toEqual(['Verification code']);
  await app.tap('Activate an unassigned client');
  expect(await app.markedFields()).toEqual([]);
  await app.tap('Create and activate a new client');
  await app.tap('Send to E-mail');
  await app.seeNotice('sent to shop@example.org');
  await app.screenshot('create');
  // The code comes from the bank's outbox, as the shop would read it in its mail, and goes into
  // the same kind of field as the password above.
  await app.content.locator('input[type=password]').fill(bank.outbox.lastCode());
  await app.tap('Assign POS');
  await app.seeNotice('The POS has been assigned');

  // The administration has removed the point of sale: the phone unassigns it without a request.
  bank.sessions.tills.pop();
  await app.open('POS_ASSIGN');
  await app.seeNotice('is not available at the moment');
  // The result is thrown away on purpose. The call draws a line, so that the check below sees what
  // is sent from here on and not the earlier unassignment.
  await app.requests();
  await app.tap('Unassign POS');
  await app.seeNotice('The POS has been unassigned');
  expect((await app.requests()).join()).not.toContain('unassign');
});

test('an old phone takes no till from the one that has replaced it, and forgets only what it knows to be over', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  const [till] = app.server.bank.sessions.tills;
  await assignTill(app);
  await app.open('POS_ASSIGN');
  // A lost connection proves nothing about the assignment. If the phone forgot its access client
  // now, the bank would still count the till as active with nobody to run it.
  app.server.faults.add({ path: '/api/auth', drop: true });
  await app.tap('Unassign POS');
  await app.seeNotice('Could not connect');
  expect(await app.page.evaluate(() => core.Configuration.hasAccessClient())).toBe(true);

  // With another token in the bank, this phone's own one no longer fits. It may forget its access
  // client, but the till must stay active for the phone that holds the new token.
  Object.assign(till ?? {}, { token: 'that of the new phone' });
  await app.tap('Unassign POS');
  await app.seeNotice('The POS has been unassigned');
  expect(till?.status).toBe('active');
  expect(await app.page.evaluate(() => core.Configuration.hasAccessClient())).toBe(false);
  // The member's own session goes on.
  await app.open('ACCOUNTS');
});

test('an old server only activates existing points of sale, and its maturity policy stops a payment', async () => {
  const app = await start({ as: 'shop', version: '4.10', width: 320 });
  const { bank } = app.server;
  await app.open('POS_ASSIGN');
  // Without radio buttons there is no choice between creating and activating: the activation code
  // is all that is asked for.
  expect(await app.content.getByRole('radio').count()).toBe(0);
  await app.field('Activation code').waitFor();
  // Takes away the last till in the bank, after which the page has nothing to activate and says so
  // instead of showing the form.
  bank.sessions.tills.pop();
  await app.open('POS_ASSIGN');
  await app.seeNotice('There is not an access client available');

  bank.use(PaymentTerms).change('trade', { maturityPolicy: 'history' });
  await app.open('RECEIVE_PAYMENT');
  await app.screenshot('amount-320');
  await enterAmount(app, '3');
  await namePayer(app, 'ben');
  await app.seeNotice('please use the Web');
  await app.see(/^Amount in Euro.*: € 3\.00$/);
  // The summary still shows the amount and the notice, but there must be no button that could send
  // the payment against the policy.
  expect(await app.button('Receive payment').count()).toBe(0);
  await app.screenshot('maturity-320');
});

test('amount first: customers by name, code and card, each with their own credential, and a receipt', async () => {
  const app = await startTill();
  const { bank } = app.server;
  const before = balanceOf(app, 'shop');
  await printOnReceive(app);
  await app.tap('Receive payment');
  await app.until('RECEIVE_PAYMENT');
  // Zero is treated like an empty field: the notice says that an amount is required, and the payer
  // page isn't reached.
  await typeAmount(app, '0');
  await app.tap('Next (select payer)');
  await app.seeNotice('Amount is required');
  await app.screenshot('amount');
  await enterAmount(app, '4.20');
  await app.screenshot('payer');
  await app.back();
  // Whole units and decimals have separate inputs, so after 4.20 the first one holds 4. Going back
  // must keep what was typed.
  expect(await app.content.locator('.amountField input').first().inputValue()).toBe('4');
  await app.tap('Next (select payer)');
  await namePayer(app, 'nobody');
  await app.seeNotice('The user was not found');
  await namePayer(app, 'ben');
  await app.see('€ 4.20', 'Ben Okafor');
  await app.back();
  expect(await app.field('Login name').inputValue()).toBe('ben');
  await app.tap('Next');
  await app.see('€ 4.20', 'Ben Okafor');
  expect(await app.button('Modify').count()).toBe(0);
  await app.screenshot('confirm');
  await confirmWithPassword(app, 'wrong');
  await app.seeNotice(/invalid|incorrect/i);
  // After the refusal the form is still open, so the password is entered again without going
  // through the confirmation page.
  await enterPassword(app);
  // The pattern also fixes the order on paper: first the payer, then the shop, then the amount.
  expect(await tearOff(app)).toMatch(/Ben Okafor[\s\S]*Corner Bakery[\s\S]*4\.20/);
  await app.screenshot('received');

  const anna = bank.members.get('anna');
  // From here the payer proves the payment with a code sent by mail. It is looked up by her
  // address, because it must have gone to her and not to the shop.
  anna.confirmation = 'otp';
  await app.back();
  await enterAmount(app, '2');
  await app.tap(/^Scan QR/);
  await app.scan('anna');
  await app.tap('Next');
  await app.tap('Send by E-mail to payer');
  await app.seeNotice(`sent to ${anna.name}`);
  await enterPassword(app, bank.outbox.lastCode(anna.email));
  expect(await tearOff(app)).not.toContain('Ben');

  const demo = bank.members.get('demo');
  demo.confirmation = 'device';
  // Enters a trusted device with its key in the bank. The answer further down has to carry the
  // same id and key to count as Dana's approval.
  demo.trustedDevices.set('own', 'its key');
  await app.back();
  await enterAmount(app, '9.90');
  await app.tap(/^NFC - Contactless/);
  await app.see('Initialize payment of € 9.90 to:', 'Corner Bakery');
  await app.screenshot('hold-card');
  // A card that can't be read leaves the till waiting: the next card is held without tapping the
  // NFC button again.
  await app.holdCard('blank');
  await app.seeNotice('could not be read or is invalid');
  await app.holdCard('demo');
  await app.tap('Next');
  const text = await confirmationCode(app);
  expect(text).toContain('/confirm?');
  // The payer is named to the server by the card, not by a login name, so the QR code is asked for
  // with the card as payer.
  expect((await app.requests({ withQuery: true })).join()).toContain(
    'qr-code?payer=memberCard:04d30a01&size=medium',
  );
  await answerAsDevice(app, text, 'approve', { id: 'own', key: 'its key' });
  expect(await tearOff(app)).toContain('Dana Demmer');
  // The three payments add up: 4.20 + 2.00 + 9.90 = 16.10. The comparison is approximate because
  // the balances are floating-point numbers.
  expect(balanceOf(app, 'shop')).toBeCloseTo(before + 16.1);

  // The amount of an abandoned payment isn't charged to the payer who is named next.
  await app.back();
  await enterAmount(app, '77');
  await app.open('HOME');
  // Opens the payer page straight from HOME, past the amount. With nothing typed for this payment,
  // naming Ben must lead to the form and not to a summary of 77.
  await app.open('PAYMENT_PAYER_SELECT');
  await namePayer(app, 'ben');
  await app.until('FINISH_RECEIVE_PAYMENT');
  expect(await app.content.innerText()).not.toContain('77');
});

test('after a card payment without a clear answer, no other card pays by mistake', async () => {
  const app = await startTill();
  const { bank } = app.server;
  bank.members.get('ben').confirmation = 'none';
  // Together with Ben's setting above, this removes each step between the card and the payment:
  // holding the card is enough to send it.
  bank.use(PaymentTerms).change('trade', { skipConfirmation: true });
  const holdCard = async () => {
    await app.open('HOME');
    await app.open('RECEIVE_PAYMENT');
    await enterAmount(app, '7.50');
    await app.tap(/^NFC - Contactless/);
    // Holding the answer has to be arranged before the card is held, otherwise the response could
    // come through before anything stops it.
    const answer = await holdAnswer(app, /\/api\/pos$/);
    // The wait for the request is registered in the same step as the card, so it can't be missed.
    // The function returns once the payment has been sent and while its answer is still held.
    await Promise.all([app.page.waitForRequest(/\/api\/pos$/), app.holdCard('ben')]);
    return answer;
  };
  // Only the answer is lost: the server has the request and has booked it, which is why the list
  // of transactions shows the payment below.
  (await holdCard()).lose();
  await app.see(UNCLEAR);
  await app.tap('View transactions');
  await app.see('Ben Okafor', '€ 7.50');
  await app.screenshot('unclear-card');
  await app.back();
  await app.until('RECEIVE_PAYMENT');
  // The amount is gone after an unclear answer. Were it still there, the next card held to the
  // phone could be charged with it.
  expect(await typedAmount(app)).toBe('');

  // While the answer is awaited, the next customer already holds their card to the phone.
  const answer = await holdCard();
  await app.see(/^Please wait while the operation/, '€ 7.50');
  // The void keeps the callback from returning a promise, so the test goes on to lose the answer
  // without waiting for the second card to be dealt with.
  await app.onPhone((phone) => void phone.holdCard('demo'));
  answer.lose();
  await app.see(UNCLEAR, 'Ben Okafor');
  await app.tap('Close');
  await app.until('RECEIVE_PAYMENT');
  expect(await typedAmount(app)).toBe('');
  // One request for each call of holdCard. Dana's card, held during the wait, has added none.
  expect(app.sent('POST /pos')).toHaveLength(2);
});

test('a till without a way to name the payer says so, also where the server offers only contacts', async () => {
  const app = await start({ pointOfSale: 'shop-pos' });
  // The first answer offers no way at all, the second only contacts. Neither names a principal
  // type, so both must end in the same notice.
  for (const body of [{}, { allowContacts: true }]) {
    app.server.faults.add({ path: '/pos/data-for-pos', status: 200, body });
    await app.open('HOME');
    await app.beginToOpen('PAYMENT_PAYER_SELECT');
    await app.seeNotice('There are not POS principal types');
  }
});

test('no data of one customer remain for the next, in twenty payments', { timeout: 120_000 }, async () => {
  const app = await start({ pointOfSale: 'shop-pos' });
  // Payments run from 1.00 to 20.00, so a balance above 20 is enough for whichever place a
  // customer gets. The confirmation is read here, before the loop sets it to none.
  const customers = app.server.bank.members
    .listed()
    .filter(({ username, confirmation }) => confirmation === 'password' && balanceOf(app, username) > 20)
    .slice(0, 20);
  // Slicing a shorter list would go unnoticed and quietly make the test weaker, so the number is
  // checked.
  expect(customers).toHaveLength(20);
  await app.tap('Receive payment');
  for (const [index, customer] of customers.entries()) {
    customer.confirmation = 'none';
    await app.until('RECEIVE_PAYMENT');
    expect(await app.content.locator('.amountField input').first().inputValue()).toBe('');
    await enterAmount(app, `${index + 1}.00`);
    await namePayer(app, customer.username);
    // Two taps in a row must give one payment. The list of requests at the end shows it, since a
    // second one would make that list too long.
    await tapTwice(app, 'Confirm');
    await app.until('PAYMENT_DETAILS');
    // Both ways out of a finished payment are tried in turn: the first customer (index 0) leaves
    // by the button, the second by Back.
    await (index % 2 ? app.back() : app.tap('Receive new payment'));
  }
  // Back doesn't lead through the payments of the day's customers.
  await app.back();
  await app.until('HOME');
  // Comparing with a whole array also compares its length, so this covers order, payer and amount
  // of twenty payments and rules out a twenty-first.
  expect(app.sent('POST /pos')).toMatchObject(
    customers.map(({ username }, index) => ({
      subject: expect.stringContaining(username),
      amount: `${index + 1}.00`,
    })),
  );

  // The amount that the payment type fixes replaces the one that was typed before the type was known.
  app.server.bank.use(PaymentTerms).change('trade', { fixedAmount: '3.00' });
  await app.open('RECEIVE_PAYMENT');
  await enterAmount(app, '5.00');
  await namePayer(app, customers[0]?.username ?? '');
  await app.tap('Confirm');
  await app.until('PAYMENT_DETAILS');
  expect(app.sent('POST /pos').at(-1)).toMatchObject({ amount: '3.00' });
});

test('where a till needs no confirmation, it still shows an amount that nobody has typed before it takes it', async () => {
  const app = await start({ pointOfSale: 'shop-pos' });
  const { bank } = app.server;
  const terms = bank.use(PaymentTerms);
  const { paymentTypes } = bank.ledger;
  // Takes the second payment type off the bank's list, so the sales below are not held up by a
  // choice between it and trade.
  paymentTypes.splice(paymentTypes.indexOf(bank.ledger.paymentType('timeTrade')), 1);
  bank.members.get('ben').confirmation = 'none';
  // Changes the terms and then types 3 for Ben. Where it ends is left to the caller, since that
  // depends on the fixed amount and on whether a description is asked for.
  const sell = async (fixedAmount?: string, descriptionAvailability: AvailabilityEnum = 'optional') => {
    terms.change('trade', { skipConfirmation: true, fixedAmount, descriptionAvailability });
    await app.open('RECEIVE_PAYMENT');
    await enterAmount(app, '3');
    await namePayer(app, 'ben');
  };
  // Neither case surprises the cashier: there is no fixed amount, or it is 3.0 and equals the
  // typed 3 as a number although the text differs. Both go straight to the finished payment.
  for (const fixedAmount of [undefined, '3.0']) {
    await sell(fixedAmount);
    await app.until('PAYMENT_DETAILS');
  }
  expect(app.sent('POST /pos')).toHaveLength(2);

  // Besides the summary, this checks that the count of requests is still the two from above:
  // showing the amount must not have sent a payment.
  const seeSummary = async () => {
    await app.see('Receive € 12.00 from:', 'Ben Okafor', 'Confirm');
    expect(app.sent('POST /pos')).toHaveLength(2);
  };
  // The cashier typed 3 but the type fixes 12.00, so the till has to show the new amount before it
  // takes it.
  await sell('12.00');
  await seeSummary();
  // The form shows it in the same place as a typed one.
  await sell('12.00', 'required');
  await app.fill('Description', 'Rolls');
  await app.tap('Receive payment');
  await seeSummary();
  terms.change('trade', { descriptionAvailability: 'optional' });
  // Here no amount has been typed at all, as the payer page is opened from HOME. The fixed 12.00
  // must still be shown before it is sent.
  await app.open('HOME');
  await app.open('PAYMENT_PAYER_SELECT');
  await namePayer(app, 'ben');
  await seeSummary();
  await app.tap('Confirm');
  await app.until('PAYMENT_DETAILS');
  expect(app.sent('POST /pos').at(-1)).toMatchObject({ amount: '12.00' });

  // With the payer first, the form itself shows the 12.00, so a tap on its button may pay at once
  // without a further summary.
  await choosePayerFirst(app);
  await app.open('RECEIVE_PAYMENT');
  await namePayer(app, 'ben');
  await app.see(/^Amount in Euro.*: € 12\.00$/);
  await app.tap('Receive payment');
  await app.until('PAYMENT_DETAILS');
});

test('payer first: the form belongs to the chosen payment type, whichever response comes last', async () => {
  const app = await start({ as: 'shop' });
  const { bank, faults } = app.server;
  // The ids are made by the bank, so they are looked up by key: one to delay its response, the
  // other to check what was sent.
  const [trade, time] = ['trade', 'timeTrade'].map((key) => bank.ledger.paymentType(key).id);
  await choosePayerFirst(app, '2.5');
  await app.tap('Receive payment');
  await app.tap(/^From User/);
  await app.until('PAYMENT_PAYER_USER_SELECT');
  const keywords = app.field('Search by keywords');
  await keywords.fill('o');
  await app.tap('Search');
  await app.tap('Anna Lindqvist');
  await app.until('FINISH_RECEIVE_PAYMENT');
  // That was the wrong customer.
  await app.back();
  expect(await keywords.inputValue()).toBe('o');
  await app.tap('Ben Okafor');
  await app.until('FINISH_RECEIVE_PAYMENT');
  await app.screenshot('form');

  // Change the payment type twice while a response is late. The loading bar blocks taps, but not the keyboard.
  faults.add({ path: `type=${time}`, delay: 400 });
  // Registered before the keys are pressed. Down asks for the time type and is delayed by 400 ms,
  // Up returns to trade, so the response for the type that was left comes last.
  const late = app.page.waitForResponse((response) => response.url().includes(`type=${time}`));
  await app.field('Payment').focus();
  await app.page.keyboard.press('ArrowDown');
  await app.page.keyboard.press('ArrowUp');
  await late;
  // After the late response has come, the page gets time to act on it. If it did so wrongly, the
  // form would now belong to the time type and the checks below would fail.
  await app.untilQuiet();
  await app.fill('Description', 'Rolls');
  await app.tap('Receive payment');
  // The default amount, typed as 2.5 in the settings, is shown with two decimals.
  await app.see('€ 2.50', 'Rolls');
  await app.tap('Modify');
  await app.until('FINISH_RECEIVE_PAYMENT');
  expect(await app.field('Description').inputValue()).toBe('Rolls');
  await typeAmount(app, '3.10');
  await app.tap('Receive payment');
  await confirmWithPassword(app);
  await app.until('PAYMENT_DETAILS');
  // The changed amount is sent with the trade type and the description that survived Modify, in a
  // single request: neither the summary nor Modify has sent anything.
  expect(app.sent('POST /pos')).toMatchObject([{ type: trade, amount: '3.10', description: 'Rolls' }]);
});

test('a card starts the closed application with a payment to receive, and is used only once', async () => {
  const app = await startTill();
  const answer = await holdAnswer(app, '**/nfc/external-auth');
  // A start by card loads the page anew, so the load event is awaited alongside it. The card's
  // request is held from before, to keep the popup open.
  await Promise.all([app.page.waitForEvent('load'), app.onPhone((phone) => phone.startWithCard('ben'))]);
  await answer.arrival;
  // Back must not close the popup while the card is being read at the start, or the payer would be
  // lost before the payment begins.
  await app.onPhone((phone) => phone.pressBack());
  expect(await app.popup.isVisible()).toBe(true);
  answer.deliver();
  await app.untilStarted();
  await app.until('RECEIVE_PAYMENT');
  await typeAmount(app, '5');
  await app.tap('Receive payment');
  await app.see('Ben Okafor');
  await confirmWithPassword(app);
  await app.until('PAYMENT_DETAILS');
  await app.back();
  // The form asks for a payer again, which shows that the card was used up by the payment before
  // it.
  await app.see('Next (select payer)');
  await app.back();
  await app.until('HOME');

  await choosePayerFirst(app);
  // With the payer first, a card held at HOME goes straight to the form with its owner filled in.
  await app.holdCard('demo');
  await app.until('FINISH_RECEIVE_PAYMENT');
  await app.see('Dana Demmer');
  await app.back();
  await app.until('HOME');

  // The next customer's card is read although the page for the card before it failed to load.
  app.server.faults.add({ path: '/pos/data-for-pos', drop: true });
  await app.holdCard('demo');
  await app.seeNotice('Could not connect');
  await app.holdCard('ben');
  await app.until('FINISH_RECEIVE_PAYMENT');
  await app.see('Ben Okafor');
  await app.back();
  await app.until('HOME');

  // Where payers can only be named by a scan, a cancelled scan returns to the page before.
  const body = { accounts: [{ id: '1' }], principalTypes: [{ id: '9', kind: 'token', tokenType: 'qrcode' }] };
  app.server.faults.add({ path: '/pos/data-for-pos', status: 200, body });
  await app.tap('Receive payment');
  await app.tapOnPhone('Cancel');
  await app.until('HOME');
});

test('a ticket is made once, paid by another phone, and then printed', async () => {
  const server = await demonstrate();
  // Both phones share one server, so the ticket made by the till can be paid by Ben and the news
  // of it reaches the till.
  const [till, payer] = [await startTill({ server }), await start({ server, as: 'ben', phone: 'ios' })];
  await printOnReceive(till);
  await till.tap('Receive QR payment');
  await till.until('CREATE_TICKET');
  await till.tap('Generate QR code');
  await till.seeNotice('Amount is required');
  await typeAmount(till, '6.40');
  await till.fill('Description', 'Two loaves');
  await till.screenshot('ticket-form');
  await tapTwice(till, 'Generate QR code');
  await till.until('PAYMENT_DETAILS');
  // Leaves out the first request. Exactly one is left after the two taps, so they have made one
  // ticket, and its subject is null because no payer is named yet.
  expect(till.sent('POST /self/tickets').slice(1)).toMatchObject([{ subject: null, amount: '6.40' }]);
  const code = await untilQrCode(till.content);
  await till.screenshot('ticket');

  await till.open('TICKETS');
  // The separator between the two statuses may arrive encoded or as a plain comma, so the pattern
  // takes either.
  expect(await till.requests({ withQuery: true })).toContainEqual(
    expect.stringMatching(/accessClients=1.*ticketStatuses=approved(,|%2C)open/),
  );
  // Given as text because scrollEl exists in the page and is unknown to the type checker here.
  expect(await till.page.evaluate('scrollEl.options.bounce')).toBe(true);
  await till.screenshot('tickets');
  await till.tap('Two loaves');
  await till.until('PAYMENT_DETAILS');
  // Twice back: from the opened ticket to the list, then to the page with the QR code. That page
  // must still notice the payment, although it was left and reached again.
  await till.back();
  await till.back();
  await till.untilQuiet();

  await payer.tap('Scan QR');
  await payer.scan(code);
  await confirmWithPassword(payer);
  await till.see('Ben Okafor');
  await till.screenshot('ticket-paid');
  await till.tap(/^Print/);
  expect(await tearOff(till)).toMatch(/Ben Okafor[\s\S]*6\.40/);
});

test.each(['4.10', '4.13', '4.15'])(
  'a till takes a card, makes a ticket and prints with %s',
  async (version) => {
    const app = await startTill({ version });
    await printOnReceive(app);
    await app.tap('Receive payment');
    await enterAmount(app, '4.20');
    await app.tap(/^NFC - Contactless/);
    await app.holdCard('ben');
    await confirmWithPassword(app);
    // The spaces after each label may vary in number, but To has to follow on the very next line.
    expect(await tearOff(app)).toMatch(/From: +Ben Okafor\nTo: +Corner Bakery[\s\S]*4\.20/);

    await app.tap('Back to home');
    await app.tap('Receive QR payment');
    await app.until('CREATE_TICKET');
    await typeAmount(app, '6.40');
    await app.tap('Generate QR code');
    await app.until('PAYMENT_DETAILS');
    await untilQrCode(app.content);
  },
);

test("a till prints the server's time after a change of time, and after a correction of the phone's clock", async () => {
  const app = await startTill();
  await choosePrinter(app);
  const { clock } = app.page;
  // The view below reads this variable at each request, so assigning it changes the server's time
  // from then on. This is half a minute before summer time ends in central Europe.
  let currentClientTime = '2024-10-27T02:59:30.000+02:00';
  app.server.bank.views.userData.add(() => ({ currentClientTime }));
  // The clock is installed before the restart, so that the application sets its timers on the
  // controlled clock.
  await clock.install();
  await app.restart();
  // Returns the first hours and minutes on the printed page, or undefined if there are none, which
  // fails the comparison.
  const printTime = async () => {
    await app.open('PRINT_SETTINGS');
    await app.tap('Print test page');
    return /\d\d:\d\d/.exec(await tearOff(app))?.[0];
  };
  expect(await printTime()).toBe('02:59');

  // 31 seconds after the first time, though the hour goes back: 02:59:30+02:00 is 00:59:30 UTC and
  // 02:00:01+01:00 is 01:00:01 UTC. A till that kept the old offset would print 03:00.
  currentClientTime = '2024-10-27T02:00:01.000+01:00';
  await app.page.route(
    /data-for-user/,
    async (route) => {
      const response = await route.fetch();
      // Moves the phone's clock five hours ahead after the server has answered and before the page
      // gets the answer. The offset to the server's time must not be taken from a clock that
      // jumped in between.
      await clock.setSystemTime(Date.now() + 5 * 3_600_000);
      await route.fulfill({ response });
    },
    { times: 1 },
  );
  const answer = app.page.waitForResponse(/data-for-user/);
  // 335 seconds, enough for the till to ask for the time again. The wait for its response is
  // registered first, because the request goes out during this call.
  await clock.fastForward(335_000);
  await answer;
  expect(await printTime()).toBe('02:00');

  // To the application, a computer's sleep looks the same.
  currentClientTime = '2024-10-27T07:00:01.000+01:00';
  await clock.fastForward(61_000);
  // Each attempt prints a new page. The first ones may still show the old time, since nothing here
  // waits for the answer.
  await expect.poll(printTime).toBe('07:00');
});

/** The request for a till's data, but not the one for the time. */
const TILL_DATA = /data-for-user.*translationsIf/;

/** Updates the server, and lets the hour pass after which the till learns of it. */
async function updateServer({ page, server }: App, tesmarVersion: string): Promise<void> {
  server.settings.tesmarVersion = tesmarVersion;
  // Registered before the clock moves on by 66 minutes. The function returns when the request is
  // sent, not when it is answered, so callers either hold the answer or wait for it. The page's
  // clock must be installed beforehand.
  const request = page.waitForRequest(TILL_DATA);
  await page.clock.fastForward(3_960_000);
  await request;
}

test('a till speaks the version of an updated server, and keeps what is sent, typed or shown meanwhile', async () => {
  const app = await startTill({ version: '4.14' });
  const { bank } = app.server;
  // Like a real server, say nothing of the version to who asks only for the time.
  bank.views.userData.add((_, { request }) =>
    request.query.get('fields') === 'currentClientTime' ? { tesmarVersion: '' } : {},
  );
  await app.page.clock.install();
  await app.restart();

  await app.tap('Receive payment');
  await enterAmount(app, '4.20');
  await namePayer(app, 'ben');
  // Holds the new data first and the payment second. Both are then under way together, and the
  // data are let through while the payment still waits.
  const data = await holdAnswer(app, TILL_DATA);
  await updateServer(app, '4.17.2');
  // Matches the payment itself, with or without a query, and not the longer paths below it.
  const payment = await holdAnswer(app, /\/api\/pos(\?|$)/);
  await confirmWithPassword(app);
  const arrival = app.page.waitForResponse(TILL_DATA);
  data.deliver();
  await arrival;
  payment.deliver();
  await app.see('The payment was successful');

  await app.open('CONFIRM_REDEEM_VOUCHER', { token: CODES.giftCard });
  await typeAmount(app, '12.30');
  await updateServer(app, '4.15');
  await untilAnswered(app.page);
  // The inputs for whole units and decimals are read together, so 12.30 becomes 1230. The new
  // version must not have rebuilt the form and emptied it.
  expect(await typedAmount(app)).toBe('1230');
  await app.tap('Next');
  await app.until('PREVIEW_REDEEM_VOUCHER');
  await updateServer(app, '4.17.2');
  await untilAnswered(app.page);
  await confirmWithPassword(app);
  await app.seeNotice('The voucher was redeemed successfully');

  const ticket = createTicket(bank, { to: accountOf(app, 'shop'), amount: '5' });
  await app.open('PAYMENT_DETAILS', { ticket: ticket.id, isTicket: 'true' });
  const code = await untilQrCode(app.content);
  await updateServer(app, '4.16');
  await untilAnswered(app.page);
  // The same code proves that the ticket on display was kept. A new one would make a code that a
  // customer has just scanned worthless.
  expect(await untilQrCode(app.content)).toBe(code);
  approveTicket(bank, ticket, accountOf(app, 'ben'));
  await app.see('Payment done');
});

test('the data of an updated server are asked for again if they are lost, and dropped if a member has logged in', async () => {
  const app = await startTill({ version: '4.14' });
  await app.page.clock.install();
  await app.restart();
  // Decides in advance that the next answer with the till's data is lost. The request goes out
  // when the server is updated in the next step.
  (await holdAnswer(app, TILL_DATA)).lose();
  await updateServer(app, '4.17.2');
  await untilAnswered(app.page);
  // The till still speaks the old version here, and the page doesn't open. After 61 seconds it has
  // asked again, and the same step succeeds.
  await app.beginToOpen('CONFIRM_REDEEM_VOUCHER', { token: CODES.giftCard });
  await app.seeNotice('Amount is required');
  await passTime(app.page, 61_000);
  await app.open('CONFIRM_REDEEM_VOUCHER', { token: CODES.giftCard });

  app.server.settings.welcomePage = false;
  // The answer belongs to the till but is delivered after Ben has logged in. Applying it then
  // would put the till's data in place of his, so he must still be greeted at HOME.
  const late = await holdAnswer(app, TILL_DATA);
  await updateServer(app, '4.16');
  await app.logIn('ben');
  late.deliver();
  await untilAnswered(app.page);
  await app.open('HOME');
  await app.see('Hello Ben');
});

test('a customer who confirms by PIN is told that it works only on their own phone, and is not blocked', async () => {
  const app = await start({ as: 'shop' });
  const ben = app.server.bank.members.get('ben');
  ben.devicePins.set('pin', 'salt2580');
  // The shop has a PIN of its own in this browser, with another salt than Ben's. Its presence must
  // not lead the page to ask Ben for his PIN here.
  await app.page.evaluate(() => core.Configuration.setPinResult({ salt: 'salt of the shop' }));
  const bill = async () => {
    await app.open('RECEIVE_PAYMENT');
    await enterAmount(app, '3');
    await namePayer(app, 'ben');
    await app.tap('Next');
  };
  // Runs the same check twice: first in the shop's own session, then as a point of sale.
  for (const till of [null, 'shop-pos']) {
    if (till) await app.enterPointOfSale(till);
    ben.confirmation = 'pin';
    await bill();
    await app.seeNotice('PIN, which works only on their own phone');
    await app.screenshot(`pin-${till ?? 'member'}`);
    // With no field or button there is nothing to type a PIN into, so no failed attempts can add
    // up against the customer.
    expect(await app.content.locator('input:visible, button:visible').count()).toBe(0);
    // The second bill shows that Ben can still pay as soon as he uses a password.
    ben.confirmation = 'password';
    await bill();
    await enterPassword(app);
    await app.until('PAYMENT_DETAILS');
  }
});

test('asks for the card again after three minutes: the till can go back, or is paid once', async () => {
  const app = await start({ pointOfSale: 'shop-pos', phone: 'android' });
  const ben = app.server.bank.members.get('ben');
  const before = balanceOf(app, 'shop');
  const confirmLate = async () => {
    await app.open('RECEIVE_PAYMENT');
    await enterAmount(app, '7.50');
    await app.tap(/^NFC - Contactless/);
    await app.holdCard('ben');
    await app.until('CONFIRM_RECEIVE_PAYMENT');
    if (ben.confirmation !== 'none') await app.tap('Next');
    // Replaces the page's clock for a single call: the first reading is 200 seconds ahead, more
    // than the three minutes, and puts the real function back. It is done just before the last
    // step, so that this step gets the late time.
    await app.page.evaluate(() => {
      const { now } = Date;
      Date.now = () => {
        Date.now = now;
        return now() + 200_000;
      };
    });
    // Without a confirmation the button sends the payment; with one, entering the password does.
    // Both must end in the request for the card.
    if (ben.confirmation === 'none') await app.tap('Confirm');
    else await enterPassword(app);
    await app.seeNotice('tap the NFC card again');
  };
  ben.confirmation = 'password';
  await confirmLate();
  // Back from the password: the card doesn't pay any more.
  await app.back();
  await app.holdCard('ben');
  ben.confirmation = 'none';
  await confirmLate();
  await app.back();
  await app.until('NFC_PAYMENT');
  await confirmLate();
  const answer = await holdAnswer(app, '**/nfc/external-auth');
  await app.holdCard('ben');
  // Waits until the card's request has reached the held answer, so that Back falls between the
  // reading and its result.
  await answer.arrival;
  // Back closes the popup: the payment waits until the card is held again.
  await app.back();
  answer.deliver();
  await app.untilQuiet();
  // Covers all attempts so far, including the cards held after Back: none of them has sent a
  // payment.
  expect(app.sent('POST /pos')).toEqual([]);
  await app.holdCard('ben');
  await app.see('The payment was successful');
  expect(balanceOf(app, 'shop') - before).toBeCloseTo(7.5);
});

test('payments of codes that the till has left are told together on all pages, until somebody has read them', async () => {
  const app = await startTill();
  const { bank } = app.server;
  const to = accountOf(app, 'shop');
  const [first, second, third] = ['7.00', '8.00', '9.00'].map((amount) => createTicket(bank, { to, amount }));
  if (!first || !second || !third) throw new Error('No codes');
  // Each code is opened and then left by opening the next page, so the till knows all three but
  // shows none when they are paid.
  for (const { id } of [first, second, third])
    await app.open('PAYMENT_DETAILS', { ticket: id, isTicket: 'true' });
  // Both payments have to stand in one notice, in this order and on separate lines. A notice for
  // each would not match.
  const seeBoth = () => app.seeNotice(/€ 7\.00 from Ben Okafor.*\n.*€ 8\.00 from Dana Demmer/);
  await app.open('HOME');
  // Needed before the approvals: a payment made while the till isn't listening yet might go
  // unreported, and the test would depend on timing.
  await app.untilListening('shop');
  // At home, Back asks whether to log out.
  await app.back();
  approveTicket(bank, first, accountOf(app, 'ben'));
  approveTicket(bank, second, accountOf(app, 'demo'));
  await seeBoth();
  // The notice has to outlast the closed dialog, and below also a change of page and a typed
  // amount, since nobody has dismissed it yet.
  await app.tap('No');
  await seeBoth();
  await app.tap('Receive payment');
  await enterAmount(app, '3');
  await seeBoth();
  await app.screenshot('leftCodes');
  // Closing the notice counts as having read it. It must not return on the next page, while the
  // third payment still brings a new one.
  await app.tap(app.page.locator('.pageNotificationIconClose:visible'));
  await app.open('HOME');
  expect(await app.notice.allInnerTexts()).toEqual([]);

  approveTicket(bank, third, accountOf(app, 'ben'));
  await app.seeNotice('€ 9.00 from Ben Okafor');
  await app.back();
  await app.tap('Yes');
  // After logging out, the notice left unread is gone as well, so it isn't shown to whoever uses
  // the phone next.
  await app.until('WELCOME');
  expect(await app.notice.allInnerTexts()).toEqual([]);
});

test('a code that is mailed again while the till waits for the card is no payment, and ends no waiting', async () => {
  const app = await startTill();
  const ben = app.server.bank.members.get('ben');
  ben.confirmation = 'otp';
  const before = balanceOf(app, 'shop');
  await app.page.clock.install();
  await app.open('RECEIVE_PAYMENT');
  await enterAmount(app, '7.50');
  await app.tap(/^NFC - Contactless/);
  await app.holdCard('ben');
  await app.tap('Next');
  await app.tap('Send by E-mail to payer');
  await app.seeNotice('sent to Ben Okafor');
  // 200 seconds are more than the three minutes a card is good for, so the code is accepted by the
  // form but the card is asked for again.
  await app.page.clock.runFor(200_000);
  await enterPassword(app, app.server.bank.outbox.lastCode(ben.email));
  await app.seeNotice('tap the NFC card again');
  // Two rounds: in the first the mail is answered at once, in the second its answer stays held
  // while time passes.
  for (const isSlow of [false, true]) {
    const answer = await holdAnswer(app, /\/pos\/otp/);
    await app.tap('Resend by E-mail to payer');
    if (!isSlow) {
      answer.deliver();
      await app.seeNotice('sent to Ben Okafor');
    }
    await app.page.clock.runFor(30_000);
    // Whoever is offered to stop waiting does so.
    const close = app.page.locator('.sendingCard').getByRole('button');
    // In the slow round the button has to be there, and the tap waits for it. In the quick round
    // it is tapped only if it is offered.
    if (isSlow || (await close.isVisible())) await app.tap(close);
    await app.page.clock.runFor(1000);
    // The till must still be at the confirmation with the balance unchanged: neither the mail nor
    // its interruption may count as a payment or end the wait for the card.
    expect(await app.buttons()).toContain('Confirm');
    expect(balanceOf(app, 'shop')).toBe(before);
  }
  await app.holdCard('ben');
  // The card held now completes the payment that has been waiting, and the two mails have added no
  // request of their own.
  await expect.poll(() => app.sent('POST /pos')).toHaveLength(1);
});
