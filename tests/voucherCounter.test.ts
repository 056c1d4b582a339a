/*
 * Follows vouchers over the counter of a shop: redeeming, topping up and activating them, on
 * servers of several versions. The tests go from a code through a form and, where there is one, a
 * preview to the result, and check the page, the bodies that were posted and the balances in the
 * bank. Vouchers keep their state within a test, so later steps rely on the amounts that earlier
 * ones have used. Some tests change a voucher's kind in the bank, which has to happen before its
 * page is opened. Others make an answer fail or get lost, to see whether the user could redeem
 * twice.
 */
import { expect, test } from 'vitest';
import { CODES } from '../demo/server/features/vouchers/firstData';
import { journey } from './journey';
import type { App } from './journey/App';
import { findPasswordBoxes } from './journey/inspect';
import {
  balanceOf,
  confirmWithPassword,
  enterPassword,
  holdAnswer,
  typeAmount,
  UNCLEAR,
} from './journey/paying';
import { enterCode, readDetails, voucherOf } from './journey/vouchers';

const { start, demonstrate } = journey();

/**
 * Waits for the expected page after Back, so that the next step does not act on the page being
 * left.
 */
const anchorAfterBack = async (app: App, anchor: Parameters<App['until']>[0]) => {
  await app.back();
  await app.until(anchor);
};

test('a shop redeems a part with preview and PIN, then the rest, and nothing after that', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  const shopId = app.server.bank.members.get('shop').id;
  const before = balanceOf(app, 'shop');
  await app.tap('Redeem voucher');
  await app.until('REDEEM_VOUCHER');
  await app.screenshot('c1-entry');
  await enterCode(app, '');
  await app.seeNotice('Voucher code is required');
  await app.screenshot('c2-code');
  await app.back();
  await enterCode(app, CODES.giftCard);
  await app.until('CONFIRM_REDEEM_VOUCHER');
  await app.screenshot('c3-redeem');

  // Zero counts as no amount at all, while "1 2" counts as an amount that cannot be read. The two
  // lead to different notices.
  await typeAmount(app, '0');
  await app.tap('Next');
  await app.seeNotice('Amount is required');
  await app.fill('Amount to redeem', '1 2');
  await app.tap('Next');
  await app.seeNotice('The amount is invalid');
  await typeAmount(app, '12.30');
  await app.tap('Next');
  await app.until('PREVIEW_REDEEM_VOUCHER');
  // `toEqual` allows no further rows. The balance afterwards is worked out before anything is
  // redeemed: 50.00 - 12.30 = 37.70.
  expect(await readDetails(app)).toEqual({
    'Voucher code': CODES.giftCard,
    'Current balance': '€ 50.00',
    'Amount to redeem': '€ 12.30',
    'Balance after redeem': '€ 37.70',
  });
  await app.screenshot('c5-preview');
  await app.tap('Send PIN to client');
  await app.seeNotice(`The voucher PIN was sent to ${app.server.bank.members.get('demo').email}`);
  // A wrong PIN is refused but still posted. The shop's balance must not have moved.
  await confirmWithPassword(app, '9999');
  await app.seeNotice(/invalid/i);
  expect(await findPasswordBoxes(app)).toEqual(['Voucher PIN: one-time-code of "-"']);
  await app.screenshot('c4-pin');
  expect(balanceOf(app, 'shop')).toBe(before);

  // Holds back the answer to the redeem, so that the extra Enter falls into the time when the
  // request is still under way. The pattern needs a slash before the word, so it does not match
  // `/data-for-redeem`.
  const answer = await holdAnswer(app, /\/redeem(\?|$)/);
  await enterPassword(app);
  await app.page.keyboard.press('Enter');
  answer.deliver();
  await app.seeNotice('The voucher was redeemed successfully');
  await app.until('VOUCHER_TRANSACTION');
  await app.screenshot('c6-done');
  // The length of the list counts as well: one post with the wrong PIN and one with the right one.
  // A second post from the extra Enter would fail here.
  expect(app.sent(`POST /${shopId}/vouchers/${CODES.giftCard}/redeem`)).toMatchObject([
    { amount: '12.30', pin: '9999' },
    { amount: '12.30', pin: '1234' },
  ]);

  await app.tap('View transaction');
  await app.until('TRANSACTION_DETAILS');
  await app.see(CODES.giftCard);
  await app.back();
  await app.tap('Redeem another voucher');
  await app.tap(/^Scan QR code/);
  await app.scan(CODES.giftCard);
  await app.until('CONFIRM_REDEEM_VOUCHER');
  // After the first part, 37.70 is left. An amount of 40 is refused on the form, and exactly 37.70
  // uses the voucher up.
  await typeAmount(app, '40');
  await app.tap('Next');
  await app.seeNotice('balance of € 37.70 is not enough');
  await typeAmount(app, '37.70');
  await app.tap('Next');
  await app.until('PREVIEW_REDEEM_VOUCHER');
  await confirmWithPassword(app);
  await app.until('VOUCHER_TRANSACTION');
  // Back from the result leads to the entry of a code and passes over the form and the preview,
  // which belong to a voucher that is now used up.
  await anchorAfterBack(app, 'REDEEM_VOUCHER');

  await app.beginToOpen('CONFIRM_REDEEM_VOUCHER', { token: CODES.giftCard });
  await app.seeNotice('Its current status is: Redeemed');
  await app.beginToOpen('CONFIRM_REDEEM_VOUCHER', { token: CODES.expired });
  await app.seeNotice('Its current status is: Expired');
  // Without a preview, the first page asks for the PIN.
  Object.assign(voucherOf(app, CODES.blockedPin).kind, { hasPreview: false });
  await app.open('CONFIRM_REDEEM_VOUCHER', { token: CODES.blockedPin });
  await typeAmount(app, '1');
  await confirmWithPassword(app);
  await app.seeNotice(/blocked/);
  // The two parts make 12.30 + 37.70 = 50, and the blocked voucher adds nothing. `toBeCloseTo`
  // allows for rounding in sums of fractions.
  expect(balanceOf(app, 'shop')).toBeCloseTo(before + 50);
});

test.each([
  ['4.10', 'VOUCHER_DETAILS'],
  ['4.13', 'VOUCHER_DETAILS'],
  ['4.15', 'VOUCHER_TRANSACTION'],
] as const)('on %s a shop redeems a part of what a member has bought', async (version, result) => {
  const app = await start({ as: 'demo', version });
  const [member, shop] = [balanceOf(app, 'demo'), balanceOf(app, 'shop')];
  await app.press('Vouchers', /^Buy vouchers/, 'Food and drink', 'Bread card');
  await app.fill('Number of vouchers', '1');
  await typeAmount(app, '20');
  // Of the versions tested here, only this one shows a preview before the purchase.
  if (version === '4.15') {
    await app.tap('Next');
    await app.until('BUY_VOUCHER_PREVIEW');
  }
  await confirmWithPassword(app);
  await app.until('VOUCHER_DETAILS');
  // The code is known only from the page, so it has to be read before the shop logs in.
  const { 'Voucher code': code = '' } = await readDetails(app);

  await app.logIn('shop');
  await app.tap('Redeem voucher');
  await enterCode(app, code);
  await typeAmount(app, '7.50');
  await app.tap('Redeem voucher');
  await app.seeNotice('The voucher was redeemed successfully');
  await app.until(result);
  // The member paid the full 20 when buying. The shop receives just the 7.50 that was redeemed.
  expect(balanceOf(app, 'demo')).toBeCloseTo(member - 20);
  expect(balanceOf(app, 'shop')).toBeCloseTo(shop + 7.5);
});

test('a point of sale skips a page without fields, and cannot repeat a redeem with an unclear outcome', async () => {
  const app = await start({ pointOfSale: 'shop-pos', phone: 'ios' });
  const { faults } = app.server;
  await app.open('REDEEM_VOUCHER');
  await app.tap(/^Scan QR code/);
  // Drops the requests made so far, so that the list below holds nothing but what the scan caused.
  await app.requests();
  await app.scan('a/../b?c#d');
  await app.seeNotice(/not found/i);
  // The scanned text must stay one segment of the path. The slash, question mark and hash are
  // encoded; otherwise they would split the path or start a query or fragment.
  expect(await app.requests()).toEqual(['GET /self/vouchers/a%2F..%2Fb%3Fc%23d/data-for-redeem']);
  // Encoding leaves dots unchanged, and a URL resolves a `..` segment by removing the one before
  // it. This token therefore gets a notice instead.
  await app.beginToOpen('CONFIRM_REDEEM_VOUCHER', { token: '..' });
  await app.seeNotice('Voucher code is invalid');

  await enterCode(app, CODES.breakfast);
  // This voucher asks for no input, so the form is skipped on the way forward and also on the way
  // back.
  await app.until('PREVIEW_REDEEM_VOUCHER');
  await anchorAfterBack(app, 'REDEEM_VOUCHER');
  await enterCode(app, CODES.breakfast);
  await app.until('PREVIEW_REDEEM_VOUCHER');
  // A 404 about the voucher is a clear answer, whether it comes from reading the data or from the
  // redeem. Nothing was redeemed, so the button stays for another try.
  for (const path of ['/data-for-redeem', '/redeem']) {
    faults.add({ path, status: 404, body: { entityType: 'Voucher' } });
    await app.tap('Redeem voucher');
    await app.seeNotice('Voucher code is invalid');
  }
  // The redeem itself succeeds here, and only reading its transaction is denied. The button must
  // go, since a further tap would redeem again; "View" then shows the 12.00.
  faults.add({ path: '/voucher-transactions/', status: 403, body: { code: 'permissionDenied' } });
  await app.tap('Redeem voucher');
  await app.see('Close');
  await app.until('PREVIEW_REDEEM_VOUCHER');
  await app.screenshot('c7-outcome');
  expect(await app.button('Redeem voucher').count()).toBe(0);
  await app.tap('View');
  await app.see('Redeem details', '€ 12.00');

  await app.open('CONFIRM_REDEEM_VOUCHER', { token: CODES.breadCard });
  await typeAmount(app, '2');
  // The connection breaks during the post, so the app cannot know whether the voucher was
  // redeemed. It takes the button away and points to the list of transactions.
  faults.add({ path: '/redeem', method: 'POST', drop: true });
  await app.tap('Redeem voucher');
  await app.see('Close');
  expect(await app.button('Redeem voucher').count()).toBe(0);
  await app.tap('Voucher transactions');
  await app.until('VOUCHER_USER_TRANSACTION_SEARCH');
  // Exactly one post was sent: the app did not repeat it by itself after the lost connection.
  expect(app.sent(`POST /self/vouchers/${CODES.breadCard}/redeem`)).toHaveLength(1);
});

test.each(['4.13', '4.17'])(
  'on %s a shop reads what is left on a voucher that it can only redeem whole',
  async (version) => {
    const app = await start({ as: 'shop', version });
    // Bought for 20, topped up by another 20, and 4.20 were spent.
    Object.assign(voucherOf(app, CODES.breadCard).kind, { isPartial: false });
    await app.open('REDEEM_VOUCHER');
    await app.open('CONFIRM_REDEEM_VOUCHER', { token: CODES.breadCard });
    expect(await readDetails(app)).toMatchObject({ Amount: '€ 35.80' });
    // Arranged before the tap, because the answer has to be lost when the request is made. The
    // message about the unclear outcome still names the amount.
    (await holdAnswer(app, /\/redeem(\?|$)/)).lose();
    await app.tap('Redeem voucher');
    await app.see(UNCLEAR, '€ 35.80');
  },
);

test('a link from outside names the voucher that it tops up; a typed code is not repeated', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  await app.openLink(`tesmar://confirmTopupVoucher?token=${CODES.breadCard}`);
  await app.until('CONFIRM_TOPUP_VOUCHER');
  // The user followed a link and has not typed the code, so the page has to show which voucher it
  // is about.
  expect(await readDetails(app)).toMatchObject({ 'Voucher code': CODES.breadCard });
  await app.screenshot('byLink');
  await app.open('TOPUP_VOUCHER');
  await enterCode(app, CODES.breadCard);
  await app.until('CONFIRM_TOPUP_VOUCHER');
  expect(await readDetails(app)).not.toHaveProperty('Voucher code');
});

test('blank vouchers are activated with the values on screen; a preview opens only from its form', async () => {
  const server = await demonstrate();
  // Set before the app starts, so that the shop confirms its top-ups with a password.
  server.bank.members.get('shop').confirmation = 'password';
  const app = await start({ server, as: 'shop' });
  const before = balanceOf(app, 'shop');
  await app.tap('Vouchers');
  await app.tap(/^Top-up voucher/);
  await enterCode(app, '9999-9999-9999');
  await app.seeNotice('Voucher code is invalid');
  await app.fill('Voucher code', CODES.blankGiftCard);
  await app.tap('Next');
  await app.until('CONFIRM_TOPUP_VOUCHER');
  await app.see('Voucher PIN');
  await typeAmount(app, '30');
  await app.tap('E-mail');
  expect(await app.field('Voucher PIN').count()).toBe(0);
  // This address is typed and then abandoned by the change to SMS. It must not be sent along: the
  // posted e-mail is expected to be empty.
  await app.content.locator('input[type=email]').fill('wrong@example.org');
  await app.tap('SMS');
  await app.fill('Mobile phone', '06 11223344');
  await app.tap('Enter PIN manually');
  await app.fill('Voucher PIN', '4321');
  await app.fill('Confirm PIN', '4321');
  await app.screenshot('c8-topup');
  await app.tap('Next');
  await app.until('PREVIEW_TOPUP_VOUCHER');
  // The exact comparison also shows that the preview repeats neither the PIN nor the abandoned
  // e-mail address.
  expect(await readDetails(app)).toEqual({
    Amount: '€ 30.00',
    'Send notifications by': 'SMS',
    'Mobile phone': '06 11223344',
  });
  await anchorAfterBack(app, 'CONFIRM_TOPUP_VOUCHER');
  // Back from the preview returns to the filled form, including the repeated PIN, so the user can
  // go on without typing again.
  expect(await app.field('Confirm PIN').inputValue()).toBe('4321');
  await app.tap('Next');
  await app.until('PREVIEW_TOPUP_VOUCHER');

  await app.open('VOUCHERS');
  // A preview lives on the values of its form. Opened by name it has none, so it gives a notice
  // and the current page stays.
  for (const anchor of ['PREVIEW_TOPUP_VOUCHER', 'PREVIEW_REDEEM_VOUCHER', 'BUY_VOUCHER_PREVIEW'] as const) {
    await app.beginToOpen(anchor);
    await app.seeNotice(/not available/);
    await app.until('VOUCHERS');
  }
  // The preview that was left earlier is different: reached through the history, it still has its
  // values and can be confirmed.
  await anchorAfterBack(app, 'PREVIEW_TOPUP_VOUCHER');
  await confirmWithPassword(app, '1234');
  await app.seeNotice('The voucher top-up was successful');
  await app.see('Top-up details');
  expect(app.sent(`POST /self/vouchers/${CODES.blankGiftCard}/top-up`)).toMatchObject([
    { email: '', pin: '4321' },
  ]);
  // One message went out, to the phone number, and none to the address typed before.
  expect(server.bank.outbox.letters.map(({ to }) => to)).toEqual(['06 11223344']);
  await anchorAfterBack(app, 'TOPUP_VOUCHER');

  // This voucher has no preview, no amount to choose and no PIN: the user enters only the e-mail address.
  Object.assign(voucherOf(app, CODES.blankBreadCard).kind, { paymentFields: [] });
  await enterCode(app, CODES.blankBreadCard);
  await app.tap('E-mail');
  await app.content.locator('input[type=email]').fill('nonsense');
  await confirmWithPassword(app);
  await app.seeNotice('E-mail is invalid');
  await app.content.locator('input[type=email]').fill('robin@example.org');
  await confirmWithPassword(app);
  await app.until('VOUCHER_TRANSACTION');
  expect(voucherOf(app, CODES.blankBreadCard)).toMatchObject({ status: 'open', email: 'robin@example.org' });
  // The gift card cost the shop the chosen 30, which leaves 20 for the bread card, whose amount
  // could not be chosen.
  expect(balanceOf(app, 'shop')).toBeCloseTo(before - 50);

  await app.open('CONFIRM_TOPUP_VOUCHER', { token: CODES.giftCard });
  await typeAmount(app, '5');
  await app.tap('Next');
  await app.until('PREVIEW_TOPUP_VOUCHER');

  // After the top-up of another voucher, Back skips the preview page that is still in the history.
  await app.open('VOUCHER_TRANSACTION_SEARCH', { id: voucherOf(app, CODES.breadCard).id });
  await app.open('CONFIRM_TOPUP_VOUCHER', { token: CODES.breadCard });
  await confirmWithPassword(app);
  await app.until('VOUCHER_TRANSACTION');
  // The history now holds the gift card's form and preview, the search, and the bread card's form
  // and result. The first Back passes over the bread card's form, the second over the gift card's
  // preview.
  await anchorAfterBack(app, 'VOUCHER_TRANSACTION_SEARCH');
  await anchorAfterBack(app, 'CONFIRM_TOPUP_VOUCHER');

  await typeAmount(app, '5');
  await app.tap('Next');
  await app.until('PREVIEW_TOPUP_VOUCHER');
  // A change of user ends the prepared top-up: the preview is refused, and the new user remains on
  // the home page.
  await app.logIn('cafe');
  await app.beginToOpen('PREVIEW_TOPUP_VOUCHER');
  await app.seeNotice(/not available/);
  await app.until('HOME');
});

test('an old server redeems without a preview and shows the voucher', async () => {
  const app = await start({ as: 'shop', version: '4.13', width: 320 });
  await app.open('REDEEM_VOUCHER');
  await enterCode(app, CODES.breadCard);
  await app.until('CONFIRM_REDEEM_VOUCHER');
  await typeAmount(app, '5.80');
  await app.fill('Reference', 'Till 2');
  await app.tap('Redeem voucher');
  await app.until('VOUCHER_DETAILS');
  // One post without a PIN. The reference goes under `customValues`, apart from the amount.
  expect(app.sent(`POST /self/vouchers/${CODES.breadCard}/redeem`)).toEqual([
    { amount: '5.80', customValues: { reference: 'Till 2' } },
  ]);
  // The card held 35.80 before, so 35.80 - 5.80 leaves 30.00.
  expect(await readDetails(app)).toMatchObject({ 'Voucher balance': '€ 30.00', Owner: 'Dana Demmer' });
  await anchorAfterBack(app, 'REDEEM_VOUCHER');

  await enterCode(app, CODES.breakfast);
  await app.until('CONFIRM_REDEEM_VOUCHER');
  await app.tap('Redeem voucher');
  await app.until('VOUCHER_DETAILS');
  // A voucher without any fields is redeemed with an empty body rather than an empty object.
  expect(app.sent(`POST /self/vouchers/${CODES.breakfast}/redeem`)).toEqual(['']);
  expect(await readDetails(app)).toMatchObject({
    Status: 'Redeemed',
    'Redeem payment': expect.stringMatching(/RB-/),
  });
  await app.open('VOUCHER_SEARCH', { voucherRelation: 'REDEEMED' });
  // Both vouchers count as redeemed here, although the bread card was used only in part.
  await app.see('Search redeems', 'Café breakfast', 'Bread card');
  await app.screenshot('c9-old');
});
