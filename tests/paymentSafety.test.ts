/*
 * Tries to make the application pay twice, or report a wrong outcome, by disturbing a payment at
 * awkward moments. A response is held, lost or refused while the test taps again, goes back,
 * follows a link or ends the session. The evidence is the number of performing requests the
 * application has sent, together with the buttons still on screen and sometimes the balance. A
 * disturbance has to be installed before the tap that triggers the request, and a held response
 * released after the step it should overlap.
 */
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { availableOn } from '../demo/server/bank/accounts';
import { PaymentTerms } from '../demo/server/features/payments/PaymentTerms';
import { CODES } from '../demo/server/features/vouchers/firstData';
import { type App, journey } from './journey';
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

// A confirmed payment is sent once, and reported as successful or failed only if the server's response says so.

declare const core: typeof Core;

const { start, demonstrate } = journey();

/**
 * Stands for the request that moves money. Previews go to an address below it and are counted
 * apart, so a length of 1 means one payment, however many previews came before.
 */
const PERFORM = 'POST /self/payments';

/**
 * Opens the list of payments first, so that going back from the form has a known page to reach.
 * The form is left filled with 5 for Ben, but not submitted.
 */
async function fillForm(app: App): Promise<void> {
  await app.open('PAYMENTS');
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '5');
}

test('double taps, Enter and the back button during a slow response pay once', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await fillForm(app);
  await tapTwice(app, 'Make payment');
  // The pattern ends with the address, so it catches the payment and lets its preview through.
  const answer = await holdAnswer(app, '**/self/payments');
  await confirmWithPassword(app);
  await expect.poll(() => app.sent(PERFORM).length).toBe(1);
  // The bank has the payment and its response is still held. Neither Enter nor two steps back may
  // send it again or leave the page, on which the outcome has yet to appear.
  await app.page.keyboard.press('Enter');
  await app.back();
  await app.back();
  await app.until('CONFIRM_PAYMENT');
  answer.deliver();
  await app.tapOnPhone('Refuse');
  await app.until('PAYMENT_DETAILS');
  expect(app.sent(PERFORM)).toHaveLength(1);
});

// Both rows run through the same failures. With a skipped confirmation the form's button is the
// last tap before the payment, so the outcome must be shown without a page the user has worked on.
test.each([
  ['a confirmation', false],
  ['a skipped confirmation', true],
])(
  'after %s, a missing details page and a lost response leave no button to pay again',
  async (_, skipConfirmation) => {
    const app = await start({ as: 'shop' });
    app.server.bank.use(PaymentTerms).change('trade', { skipConfirmation });
    const before = balanceOf(app, 'shop');
    const pay = async () => {
      await app.tap('Make payment');
      if (!skipConfirmation) await tapTwice(app, 'Confirm');
    };

    // Compares the complete list of buttons, so any further one, such as a second offer to pay,
    // makes the test fail.
    const seeOutcome = async (outcome: string | RegExp, checkButton: string) => {
      await app.see(outcome, '€ 5.00', 'Ben Okafor');
      expect(await app.buttons()).toEqual([checkButton, 'Close']);
    };

    await fillForm(app);
    // Lets the payment succeed while the page with its details can't be loaded. The fault stays
    // until it is cleared below, since the page is tried again after going back.
    app.server.faults.add({ path: '/transactions/', status: 503, times: 0 });
    await pay();
    await app.seeNotice(/connect/);
    await seeOutcome('The payment was successful', 'View transaction');
    await app.screenshot('paid');
    // Rebuilt from the history, the confirmation page still knows that its payment was sent.
    await app.open('PAYMENTS');
    await app.back();
    await seeOutcome('The payment was successful', 'View transaction');
    app.server.faults.clear();
    await app.tap('View transaction');
    await app.until('PAYMENT_DETAILS');

    await fillForm(app);
    // The response is thrown away, but the bank still carries out the payment. The application
    // can't know this, so it must claim neither success nor failure.
    (await holdAnswer(app, '**/self/payments')).lose();
    await pay();
    await seeOutcome(UNCLEAR, 'View transactions');
    await app.screenshot('lost');
    await app.open('PAYMENTS');
    await app.back();
    await seeOutcome(UNCLEAR, 'View transactions');
    await app.back();
    await app.until('PAYMENTS');
    // Leaving the unclear outcome must not make it vanish: the page reached by going back repeats
    // it with amount and payee.
    await app.seeNotice('€ 5.00 to Ben Okafor: There was no clear answer');
    expect(app.sent(PERFORM)).toHaveLength(2);
    // Two payments of 5 make 10, the one without a response included. This shows why a second
    // attempt after a lost response would have cost the user money.
    expect(balanceOf(app, 'shop')).toBeCloseTo(before - 10);
  },
);

test('a payment without a confirmation that was refused is not sent again by going back', async () => {
  const app = await start({ as: 'shop' });
  const { bank } = app.server;
  const account = accountOf(app, 'shop');
  bank.use(PaymentTerms).change('trade', { skipConfirmation: true });
  await fillForm(app);
  // Two separate holds are needed: the preview waits until the account has been emptied, and the
  // payment waits until the page has become visible.
  const preview = await holdAnswer(app, '**/self/payments/preview');
  const answer = await holdAnswer(app, '**/self/payments');
  await app.tap('Make payment');
  await expect.poll(() => app.sent(`${PERFORM}/preview`)).toHaveLength(1);
  // Reserves everything that is available, after the preview has been asked for and before the
  // payment goes out. The shortage is thus met by the payment.
  bank.ledger.reserve(account, availableOn(account));
  preview.deliver();
  // The bank takes so long that the page, which was to be skipped, is shown after all.
  await app.see(/^Please wait while the operation/, 'Pay € 5.00 to:');
  answer.deliver();
  await app.seeNotice('Insufficient balance');
  await app.open('HELP');
  await app.back();
  // The page offers Confirm again, because the refusal was clear and a new attempt is harmless.
  // The count below shows that returning to it doesn't send anything by itself.
  await app.see('Pay € 5.00 to:', 'Confirm');
  expect(app.sent(PERFORM)).toHaveLength(1);
});

test('a link that comes during a refused payment covers no later outcome: it waits for the home page', async () => {
  const app = await start({ as: 'demo' });
  await fillForm(app);
  await app.tap('Make payment');
  const answer = await holdAnswer(app, '**/self/payments');
  // The waiting for the request has to begin before the tap that causes it, or a quick request
  // would be missed. With the wrong password the bank will refuse.
  await Promise.all([app.page.waitForRequest('**/self/payments'), confirmWithPassword(app, 'wrong')]);
  await app.followLink('tesmar://help');
  answer.deliver();
  await app.seeNotice(/invalid/i);
  // Longer than an outcome stands on screen before a link follows.
  const readOutcome = () => app.page.waitForTimeout(3500);
  // Gives the link time to be followed, if it were going to be. The password is entered next, so
  // the page must still be there; the same wait after the success proves it once more.
  await readOutcome();
  await enterPassword(app);
  await app.see('The payment was successful');
  await readOutcome();
  await app.until('PAYMENT_DETAILS');
  // The form that led there would look as if the payment had still to be made.
  await app.page.evaluate(() => core.shell().navigation.back({ anchors: ['MAKE_PAYMENT'] }));
  await app.until('MAKE_PAYMENT');
  // The form has been emptied after the payment, so it can't be submitted again by mistake with
  // the old amount.
  expect(await typedAmount(app)).toBe('');
  // The link to the help page has been waiting since the refusal. The way to the home page is the
  // point at which it is followed at last, so HELP appears in place of HOME.
  await app.beginToOpen('HOME');
  await app.until('HELP');
});

test('a link that comes during a payment is followed after the next login if the session has ended meanwhile', async () => {
  const app = await start({ as: 'demo' });
  const { members, sessions } = app.server.bank;
  await fillForm(app);
  await app.tap('Make payment');
  const answer = await holdAnswer(app, '**/self/payments');
  await Promise.all([app.page.waitForRequest('**/self/payments'), confirmWithPassword(app)]);
  await app.followLink('tesmar://payments');
  // Ensures that the payment has been sent before the session ends. An earlier end would turn the
  // expected success into a refused request.
  await expect.poll(() => app.sent(PERFORM)).toHaveLength(1);
  sessions.expire(members.get('demo'));
  answer.deliver();
  await app.until('LOGIN');
  // The success is reported on the login page, for the session ended after the bank had paid. The
  // waiting link survives the login and then opens the payments.
  await app.seeNotice('The payment was successful');
  await app.submitLogin('demo');
  await app.until('PAYMENTS');
});

test('after a payment that was begun during another one, Back leads through the pages of both', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  await app.tap('Payment');
  await app.fill('Login name', 'ben');
  await app.tap('Next');
  await app.see('Ben Okafor');
  await typeAmount(app, '5');
  await app.tap('Make payment');
  await app.until('CONFIRM_PAYMENT');
  await app.followLink('tesmar://pay?to=shop&amount=2');
  await app.until('MAKE_PAYMENT');
  await app.see('Corner Bakery');
  await app.open('USER_PROFILE', { id: bank.members.get('anna').id });
  await app.tap('Pay user');
  await app.see('Anna Lindqvist');
  // The reverse of the way taken. The page left first is the form for Anna, so the steps back
  // begin with her profile, pass the form opened by the link, and end with the confirmation and
  // the form for Ben. Each must show its own payee, although two forms and a confirmation share
  // their kind of page.
  for (const [anchor, name] of [
    ['USER_PROFILE', 'Anna Lindqvist'],
    ['MAKE_PAYMENT', 'Corner Bakery'],
    ['CONFIRM_PAYMENT', 'Ben Okafor'],
    ['MAKE_PAYMENT', 'Ben Okafor'],
  ] as const) {
    await app.back();
    await app.until(anchor);
    await app.see(name);
  }
});

test('a form whose response was lost is not offered again to a user who comes back to it', async () => {
  const server = await demonstrate();
  server.bank.members.get('demo').confirmation = 'none';
  const [shop, buyer] = [await start({ server, as: 'shop' }), await start({ server, as: 'demo' })];
  // Loses the response to one request, then leaves and comes back. The earlier requests are taken
  // out of the list first, so that the double tap can be judged by exactly one request to the
  // given address. The anchor is the page expected after the return, which needn't be the one that
  // was left; wherever it is, the button must be gone.
  const loseAndReturn = async (app: App, button: string, path: string, anchor: MobilePageAnchor) => {
    (await holdAnswer(app, `**/${path}`)).lose();
    await app.requests();
    await tapTwice(app, button);
    await app.see(UNCLEAR);
    expect((await app.requests()).filter((request) => request.endsWith(`/${path}`))).toHaveLength(1);
    await app.open('HELP');
    await app.back();
    await app.until(anchor);
    expect(await app.button(button).count(), path).toBe(0);
  };
  await shop.open('TOPUP_VOUCHER');
  await shop.open('CONFIRM_TOPUP_VOUCHER', { token: CODES.breadCard });
  await loseAndReturn(shop, 'Top-up voucher', 'top-up', 'TOPUP_VOUCHER');
  await shop.open('REDEEM_VOUCHER');
  // The opened page hands over to the preview at once, so waiting for the requested page itself
  // would not end.
  await shop.beginToOpen('CONFIRM_REDEEM_VOUCHER', { token: CODES.breakfast });
  await shop.until('PREVIEW_REDEEM_VOUCHER');
  await loseAndReturn(shop, 'Redeem voucher', 'redeem', 'REDEEM_VOUCHER');

  await buyer.open('BUY_VOUCHER', { typeId: 'bookToken' });
  await buyer.fill('Number of vouchers', '1');
  await typeAmount(buyer, '10');
  await buyer.tap('Next');
  await buyer.until('BUY_VOUCHER_PREVIEW');
  // The preview of the purchase isn't returned to. Coming back leads to the home page, whereas the
  // order below is shown again with its new state.
  await loseAndReturn(buyer, 'Buy voucher', 'buy-with-status', 'HOME');
  await buyer.open('ORDER_DETAILS', { id: '1008' });
  await loseAndReturn(buyer, 'Accept', 'accept', 'ORDER_DETAILS');
  // The bank has carried out the request, although its response was lost.
  await buyer.see('Completed');
});

test('a request or a change whose response is lost is not offered again before the user has checked it', async () => {
  const app = await start({ as: 'demo' });
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id, paymentMode: 'REQUEST' });
  await typeAmount(app, '17.31');
  (await holdAnswer(app, '**/self/payment-requests')).lose();
  await app.tap('Send payment request');
  await app.see(UNCLEAR);
  // The first button leads to where the user can check whether the request exists. The form is not
  // offered again here, as sending it twice could ask for the money twice.
  expect(await app.buttons()).toEqual(['Outgoing payment requests', 'Close']);
  await app.screenshot('lostRequest');
  await app.tap('Outgoing payment requests');
  await app.see('€ 17.31', 'Open');

  await app.open('SCHEDULED_PAYMENTS');
  await app.tap('Number: 3 of 6');
  await app.until('TRANSACTION_DETAILS');

  // Installed before the processing starts, as this step runs through a warning and a password
  // before the request is sent.
  (await holdAnswer(app, '**/process')).lose();
  await app.tap(app.button('Process now').first());
  await app.tap('Continue');
  await enterPassword(app);
  await app.see(UNCLEAR, '€ 45.00');
  await app.tap('View transaction');
  await app.see('Installments');
  // The bank has processed the installment despite the lost response, and the details page shows
  // this as soon as the user checks.
  expect(await app.content.getByText('Processed', { exact: true }).count()).toBe(3);
});

test('a link to the start of a payment pays nothing, though every page on the way could be skipped', async () => {
  const server = await demonstrate();
  const { ledger } = server.bank;
  // Takes these types out of the bank, so that a page for choosing among them has less reason to
  // appear. The key has to be listed: for a missing entry indexOf gives -1, and splice would
  // remove the last type.
  for (const key of ['donation', 'toFund', 'toPool'])
    ledger.paymentTypes.splice(ledger.paymentTypes.indexOf(ledger.paymentType(key)), 1);
  server.bank.use(PaymentTerms).change('membership', { skipConfirmation: true });
  // Closes the other kinds of payment, which leaves the payment to the system as the single way
  // for the link to take.
  server.bank.views.permissions.add(() => ({
    banking: { payments: { user: false, self: false }, tickets: { approve: false } },
  }));
  const app = await start({ server, as: 'shop' });
  // Passes on two fields of the real response and drops the rest. The header must be added by
  // hand, because the reply is built anew and the browser would otherwise keep it from a page of
  // another origin.
  await app.page.route('**/data-for-perform?to=system', async (route) => {
    const { paymentTypes, paymentTypeData } = await (await route.fetch()).json();
    await route.fulfill({
      json: { paymentTypes, paymentTypeData },
      headers: { 'Access-Control-Allow-Origin': '*' },
    });
  });
  await app.followLink('tesmar://payments');
  await app.see('Pay € 12.00 to:', 'Confirm');
  // The confirmation is set to be skipped for this type, yet it appears, because the user has not
  // seen the amount of 12.00 anywhere before. Nothing may be sent until Confirm is tapped.
  expect(app.sent(PERFORM)).toEqual([]);

  await app.tap('Cancel');
  await app.until('HOME');
  // The menu doesn't name the amount, either.
  await app.tap('Payment');
  await app.see('Pay € 12.00 to:', 'Confirm');
  expect(app.sent(PERFORM)).toEqual([]);
  await app.tap('Confirm');
  await app.until('PAYMENT_DETAILS');
  expect(app.sent(PERFORM)).toMatchObject([{ amount: '12.00' }]);
});

test('only a payment that was begun in the application and needs no credential is made without a tap', async () => {
  const app = await start({ as: 'shop' });
  const { bank } = app.server;
  const id = bank.members.get('ben').id;
  bank.ledger.paymentTypes.splice(bank.ledger.paymentTypes.indexOf(bank.ledger.paymentType('timeTrade')), 1);
  // With a fixed amount and no confirmation there is nothing left to fill in. The payment could
  // run through without a stop, which is what the link below must not achieve.
  bank.use(PaymentTerms).change('trade', { skipConfirmation: true, fixedAmount: '3.00' });

  // Besides the payee, the link carries parameters that the application uses between its own
  // pages. They must have no effect: the confirmation is shown, and the payment sent later has
  // null where the link had put a value.
  await app.followLink(
    `tesmar://pay?id=${id}&skippedMakePayment=true&nfcChallenge=forged&paymentAction=DENY`,
  );
  await app.until('CONFIRM_PAYMENT');
  await app.see('Pay € 3.00 to:');
  expect(app.sent(PERFORM)).toEqual([]);
  await app.tap('Modify');
  await app.until('MAKE_PAYMENT');
  // This tap is made in the application, on a form the user has seen, so now the confirmation may
  // be skipped.
  await app.tap('Make payment');
  await app.until('PAYMENT_DETAILS');
  expect(app.sent(PERFORM)).toMatchObject([{ amount: '3.00', nfcChallence: null }]);

  // The same page opened from within the application, not by a link: the payment is made straight
  // away and raises the count to 2.
  await app.beginToOpen('MAKE_PAYMENT', { id });
  await expect.poll(() => app.sent(PERFORM).length).toBe(2);
  await app.until('PAYMENT_DETAILS');
  // The payment was made without showing its form. Going back to that form must not pay a second time.
  await app.page.evaluate('core.shell().navigation.back()');
  await app.until('MAKE_PAYMENT');
  await app.see('€ 3.00');

  // Now a credential is required. The same call as before must stop at the confirmation, and the
  // count stays at 2.
  bank.members.get('shop').confirmation = 'password';
  await app.beginToOpen('MAKE_PAYMENT', { id });
  await app.until('CONFIRM_PAYMENT');
  await app.see('Next');
  expect(app.sent(PERFORM)).toHaveLength(2);
});

test('form and payment have the same payment type, whichever response comes last', async () => {
  const app = await start({ as: 'demo', version: '4.15' });
  const { bank } = app.server;
  bank.use(PaymentTerms).change('toPool', { maturityPolicy: 'history' });
  // Sends the click event directly, without Playwright's waiting for the element to be ready. Two
  // choices can thus follow each other while the first response is still outstanding.
  const pick = (name: string) => app.content.getByText(name, { exact: true }).dispatchEvent('click');
  const typeId = (key: string) => bank.ledger.paymentType(key).id;
  await app.open('MAKE_PAYMENT', { systemAccount: 'true' });
  await app.tap('Hours for the community');
  await app.seeNotice('please use the Web');
  // A type that this server version can't handle in the application leaves just the way out, so no
  // payment can be made from the form in that state.
  expect(await app.buttons()).toEqual(['Cancel']);

  const slow = await holdAnswer(app, new RegExp(`type=${typeId('donation')}`));
  await pick('Donation');
  await pick('Membership fee');
  await app.see('€ 12.00');
  // Begins to listen before the response is released. Once it has arrived, the late data for the
  // donation could overwrite the membership fee chosen after it, which the checks below would
  // reveal.
  const arrived = app.page.waitForResponse(new RegExp(`type=${typeId('donation')}`));
  slow.deliver();
  await arrived;

  // The data for a third type can't be loaded. The choice must fall back to the membership fee,
  // since the form still shows the fields and the amount of that type.
  app.server.faults.add({ path: `type=${typeId('toFund')}`, status: 503 });
  await app.tap('Contribution');
  await app.seeNotice(/connect/);
  expect(await app.content.getByRole('radio', { name: 'Membership fee' }).isChecked()).toBe(true);
  await app.tap('Make payment');
  await app.until('CONFIRM_PAYMENT');
  // Type and amount belong together: the fee with its 12.00, neither the late donation nor the
  // failed contribution.
  expect(app.sent(`${PERFORM}/preview`)).toMatchObject([{ type: typeId('membership'), amount: '12.00' }]);
});
