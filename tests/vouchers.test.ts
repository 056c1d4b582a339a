/*
 * Drives the voucher pages of the application against a demonstration bank, and checks what is on
 * screen, what was requested and what the bank holds. Members, a shop and an administrator search,
 * buy, send and list vouchers on several server versions. The steps of a test build on each other:
 * balances, focus and the way back depend on what was tapped before. Some steps change the bank
 * directly through its voucher store, so that the application must find out by itself. Reading the
 * recorded requests also empties the record, so the order of such reads matters.
 */
import { expect, test } from 'vitest';
import { Decimal } from '@/utils/Decimal';
import type { Member } from '../demo/server/bank/Members';
import { CODES } from '../demo/server/features/vouchers/firstData';
import { notifyOwner } from '../demo/server/features/vouchers/letters';
import { Vouchers } from '../demo/server/features/vouchers/Vouchers';
import { journey } from './journey';
import type { App } from './journey/App';
import { balanceOf, confirmWithPassword, enterPassword, holdAnswer, typeAmount } from './journey/paying';
import { readDetails, readRows, voucherOf } from './journey/vouchers';
import { readQrCode } from './readQrCode';

const { start, demonstrate } = journey();

const titles = (app: App) => readRows(app, '.rowTitle');
const newestVoucher = ({ server }: App) => server.bank.use(Vouchers).all[0];
/**
 * Takes the last recorded request with page= in its URL, decoded so that tests can compare plain
 * text, or an empty string if there was none. A pageSize= alone doesn't match, as the equals sign
 * must follow page directly.
 */
const lastQuery = async (app: App) =>
  decodeURIComponent(
    (await app.requests({ withQuery: true })).filter((one) => one.includes('page=')).pop() ?? '',
  );

test('a member finds a type, buys two vouchers, sends one, and opens them', async () => {
  const app = await start({ as: 'demo' });
  const before = balanceOf(app, 'demo');
  await app.tap('Vouchers');
  await app.until('VOUCHERS');
  await app.screenshot('v1-menu');
  await app.tap(/^Buy vouchers/);
  await app.until('VOUCHER_TYPE_SELECT');
  expect(await titles(app)).toEqual(['Gifts', 'Food and drink', 'Other']);
  await app.screenshot('v2-categories');
  await app.tap('Other');
  expect(await titles(app)).toEqual(['Bicycle check', 'A helping hand']);
  await app.screenshot('v3-types');
  await app.tap('Main');
  // Neither the upper case and lacking accent in CAFE nor the trailing blank in the second search
  // may prevent a match. A search without results must clear the rows that the former one left.
  const searches = { CAFE: ['Café breakfast'], 'gift ': ['Book token', 'Riverside gift card'], nothing: [] };
  for (const [keywords, found] of Object.entries(searches)) {
    await app.fill('Search by keywords', keywords);
    await app.tap('Search');
    expect(await titles(app)).toEqual(found);
  }
  await app.back();
  await app.tap('Gifts');
  await app.tap('Riverside gift card');

  await app.until('BUY_VOUCHER');
  await app.screenshot('v4-buy');
  await app.tap('Next');
  await app.seeNotice('Amount is required');
  await app.choose('Number of vouchers', '2');
  await typeAmount(app, '12.50');
  await app.tap(/^This voucher is a gift/);
  await app.choose('Occasion', 'Birthday');
  await app.screenshot('v5-buy-end');
  await app.tap('Next');
  await app.until('BUY_VOUCHER_PREVIEW');
  // Cancelling the preview must keep the entries: the form is sent again without filling in
  // anything, and the second preview still shows 2 × 12.50 = 25.00.
  await app.tap('Cancel');
  await app.until('BUY_VOUCHER');
  await app.tap('Next');
  await app.until('BUY_VOUCHER_PREVIEW');
  expect(await readDetails(app)).toMatchObject({
    'Number of vouchers': '2',
    'Amount per voucher': '€ 12.50',
    'Total amount': '€ 25.00',
    Usage: expect.stringContaining('gift'),
    Occasion: 'Birthday',
  });
  await app.screenshot('v6-preview');
  // A refused password must neither book anything nor leave the preview, since the right one is
  // typed next without another tap on Next.
  await confirmWithPassword(app, '0000');
  await app.seeNotice(/invalid/i);
  expect(balanceOf(app, 'demo')).toBe(before);
  await enterPassword(app);
  await app.seeNotice('The voucher has been bought');
  await app.until('VOUCHER_SEARCH');
  await app.screenshot('v7-list');
  await app.tap('Riverside gift card');
  await app.until('VOUCHER_DETAILS');
  // The picture may arrive later than the page, hence the polling. Comparing it with the token in
  // the bank ties the page to the voucher just bought.
  await expect.poll(() => readQrCode(app.content.locator('.barcodePicture'))).toBe(newestVoucher(app)?.token);
  await app.screenshot('v8-details');
  // Two steps back lead to the form again. It must be empty, or the same purchase could be
  // repeated by mistake.
  await app.back();
  await app.back();
  await app.until('BUY_VOUCHER');
  expect(await app.content.locator('.amountField input').first().inputValue()).toBe('');

  // Without an account in the response, the form doesn't know the currency. It must still send all decimals.
  const { id } = app.server.bank.use(Vouchers).kind('breakfast');
  app.server.faults.add({
    path: '/vouchers/data-for-buy',
    status: 200,
    body: { type: { id }, fixedAmount: '12.50' },
  });
  await app.open('BUY_VOUCHER', { typeId: id });
  await app.tap('Next');
  await expect
    .poll(() => app.sent('POST /self/vouchers/preview-buy').at(-1))
    .toMatchObject({ amount: '12.50' });
  // The bank refuses this amount. If the refusal came while the next page is loading, it would keep the user here.
  await app.seeNotice('Amount must be between');

  // The page to choose a voucher type is skipped when there is only one.
  const store = app.server.bank.use(Vouchers);
  // With a single type left in the store, Send voucher goes straight to the form. The step back
  // must then lead to the menu and not to the skipped page.
  store.kinds = [store.kind('breakfast')];
  const { email } = app.server.bank.members.get('ben');
  await app.open('VOUCHERS');
  await app.tap(/^Send voucher/);
  await app.until('SEND_VOUCHER');
  await app.back();
  await app.until('VOUCHERS');
  await app.tap(/^Send voucher/);
  await app.fill('E-mail', email);
  await app.fill('Message', '<b>Enjoy</b>');
  await app.tap('Next');
  await app.see('Confirm send voucher', '<b>Enjoy</b>');
  await app.tap('Ben Okafor');
  await app.until('USER_PROFILE');
  await app.back();
  await confirmWithPassword(app);
  await app.seeNotice(`The voucher was sent to ${email}.`);
  await app.until('VOUCHER_DETAILS');
  const details = await readDetails(app);
  expect(details).toMatchObject({ Owner: 'Ben Okafor', 'Sent to e-mail': email, Amount: '€ 12.00' });
  expect(details).not.toHaveProperty('E-mail');
  await app.tap('Re-send e-mail');
  await app.seeNotice(`The voucher was re-sent to ${email}`);
  expect(app.server.bank.outbox.letters.filter(({ to }) => to === email)).toHaveLength(2);
  // Two vouchers at 12.50 and the sent one at 12.00 make 37; sending the e-mail again costs
  // nothing. The comparison is approximate, because the balances are floating-point numbers.
  expect(balanceOf(app, 'demo')).toBeCloseTo(before - 37);
});

test('a member filters her vouchers, unblocks a PIN and follows the transactions', async () => {
  const app = await start({ as: 'demo', width: 320 });
  voucherOf(app, CODES.blockedPin).pin = '<i>1</i>';
  await app.open('VOUCHER_SEARCH');
  await app.tap('Filters');
  await app.screenshot('w1-filters');
  expect(await app.field('Voucher type').count()).toBe(0);
  await app.choose('Status', 'Open');
  await app.fill('Voucher code', CODES.blockedPin);
  await app.tap('Bought');
  await app.tap('Search');
  await expect.poll(() => titles(app)).toEqual(['Riverside gift card']);
  expect(await lastQuery(app)).toMatch(`creationType=bought&page=0&pageSize=`);
  await app.screenshot('w2-found');

  await app.tap('Riverside gift card');
  await app.see('The PIN has been blocked by exceeding invalid attempts');
  await app.tap('View');
  await app.see('<i>1</i>');
  await app.screenshot('w3-pin');
  await app.tap('Close');
  await app.tap('Unblock PIN');
  await app.seeNotice('The PIN has been unblocked');
  await app.see('The PIN is required for redeeming');
  expect(await app.button('Unblock PIN').count()).toBe(0);
  await app.screenshot('w4-details');

  await app.open('VOUCHER_DETAILS', { id: voucherOf(app, CODES.breadCard).id });
  await app.tap('View transactions');
  await app.until('VOUCHER_TRANSACTION_SEARCH');
  const figures = await readRows(app, '.rowFigure');
  expect(figures.map((figure) => figure.replace('€ ', ''))).toEqual(['7.50', '-7.50', '20.00', '-4.20']);
  await app.screenshot('w5-transactions');

  // The list of a voucher for hours shows no currency. Back on the list of the bread card, "€" must be shown again.
  await app.open('VOUCHER_TRANSACTION_SEARCH', { id: voucherOf(app, CODES.hours).id });
  expect(await readRows(app, '.rowFigure')).toEqual(['-1.00']);
  await app.back();
  expect(await readRows(app, '.rowFigure')).toEqual(figures);
  // The comparison above would also pass if both lists lacked the currency, so one figure is
  // checked in full.
  expect(figures[0]).toBe('€ 7.50');

  await app.tap('Redeem');
  await app.tap('View chargeback');
  await app.see('Chargeback details');
  expect(await app.button('Redeem another voucher').count()).toBe(0);
  await app.back();
  await app.until('VOUCHER_TRANSACTION_SEARCH');
  await app.tap('Redeem');
  await app.tap('View voucher details');
  await app.until('VOUCHER_DETAILS');
  await app.see(CODES.breadCard);
  // One step back must reach the list of vouchers, although two pages of details and two lists of
  // transactions were opened since. The link to the voucher may therefore not simply add another
  // page on top.
  await app.back();
  await app.until('VOUCHER_SEARCH');

  // The code itself is given as the id here, unlike above, where the id is looked up by the code.
  await app.open('VOUCHER_DETAILS', { id: CODES.usedUp });
  const redeemed = await readDetails(app);
  expect(redeemed).toMatchObject({ 'Redeem place': 'Corner Bakery', 'Redeem by': 'Olga Winter' });
  for (const label of ['Expiration date', 'Owner', 'Buyer / owner'])
    expect(redeemed).not.toHaveProperty(label);
  await app.see('This voucher belongs to Dana Demmer and is limited for personal use.');
  await app.open('VOUCHER_DETAILS', { id: CODES.canceled });
  await app.see('Refunding date', 'Refund payment');
});

test('an owner sees what a shop takes from the voucher, while its PIN is on screen and on the way back', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank } = app.server;
  const voucher = voucherOf(app, CODES.giftCard);
  // Changes the bank's data only. The application is told when the result is passed to
  // notifyOwner, which lets the test choose between an announced and a silent redemption.
  const redeem = (amount: string) =>
    bank.use(Vouchers).redeem(voucher, bank.members.get('shop'), Decimal.parse(amount));
  const gift = { type: 'voucherAssigned', subject: 'A gift', message: 'You have got a voucher.' } as const;
  const rows = app.content.locator('.voucherRow');
  // A notification sent before the application listens could pass unnoticed, and the list would
  // keep the old balance.
  await app.untilListening('demo');
  await app.open('VOUCHER_SEARCH');
  const count = await rows.count();
  // Matched by the amount at creation, which stays at 50.00 while the balance falls to 49, 47 and
  // 44.
  const card = rows.filter({ hasText: 'Amount (at creation): € 50.00' });
  expect(await card.innerText()).toContain('€ 50.00');
  // Who works by keyboard or screen reader keeps the place.
  const focused = app.content.locator(':focus');
  await card.locator('..').focus();
  notifyOwner(bank, redeem('1'));
  // The focused element is looked up anew at each try, so this succeeds only if the row with the
  // new balance, 50 − 1 = 49, has the focus after the update.
  await focused.filter({ hasText: '€ 49.00' }).waitFor();

  await app.tap(card);
  await app.until('VOUCHER_DETAILS');
  await app.tap('View');
  await app.see('1234');
  notifyOwner(bank, redeem('2'));
  const details = app.content.locator('.detailsBox');
  await details.filter({ hasText: '€ 47.00' }).waitFor();
  await app.screenshot('v9-redeemed');
  await app.see('1234');
  await app.tap('Close');

  // What doesn't concern the voucher leaves the page as it is.
  const box = await details.elementHandle();
  await app.requests();
  bank.notifications.send(voucher.owner as Member, gift);
  await expect.poll(() => app.requests()).toContain(`GET /vouchers/${voucher.id}`);
  expect(await box?.evaluate(({ isConnected }) => isConnected)).toBe(true);

  // The bank can't tell a phone that sleeps.
  await app.button('View transactions').focus();
  await app.onPhone((phone) => phone.pause());
  // No notifyOwner follows, so the application has to ask by itself once it is resumed: 47 − 3 =
  // 44.
  redeem('3');
  await app.onPhone((phone) => phone.resume());
  await details.filter({ hasText: '€ 44.00' }).waitFor();
  expect(await focused.innerText()).toContain('View transactions');
  await app.back();
  await card.filter({ hasText: '€ 44.00' }).waitFor();

  const { kind, amount, owner } = voucher;
  bank.use(Vouchers).issue({ kind, amount, owner });
  bank.notifications.send(voucher.owner as Member, gift);
  await expect.poll(() => rows.count()).toBe(count + 1);
});

// The version decides the name of the parameter, and the user decides which fields and rows the
// page shows. The text kind=chargeback isn't contained in kinds=chargeback, so the check at the
// end tells the two apart.
test.each([
  ['4.17', 'admin', 'kinds=chargeback'],
  ['4.15', 'shop', 'kind=chargeback'],
] as const)('on %s %s searches the transactions by kind', async (version, as, asked) => {
  const app = await start({ as, version });
  await app.open('VOUCHER_USER_TRANSACTION_SEARCH');
  await app.screenshot(`w6-${as}`);
  // The amount of a redeemed voucher is shown without its minus sign, but in the colour of negative amounts.
  expect(await readRows(app, '.amountMin')).toContain('€ 7.50');
  expect((await readRows(app)).some((row) => row.includes('By: '))).toBe(as === 'shop');
  await app.tap('Filters');
  expect(await app.field('Voucher type').count()).toBe(as === 'admin' ? 1 : 0);
  await app.choose('Transaction type', 'Chargeback');
  await app.tap('Search');
  await expect.poll(() => readRows(app)).toEqual([expect.stringMatching(/Chargeback \| Bread card/)]);
  expect(await lastQuery(app)).toContain(asked);
});

test('an old server sells without a preview, and lists without filters', async () => {
  const server = await demonstrate({ version: '4.10' });
  const app = await start({ server, as: 'demo' });
  await app.open('BUY_VOUCHER', { typeId: 'bookToken' });
  expect(await readDetails(app)).toMatchObject({
    'Can be redeemed': expect.stringMatching(/^2 days after buying \(.+\)$/),
    'Can be redeemed on': 'Any day',
    'Minimum amount for buying': '€ 10.00',
  });
  await app.fill('Number of vouchers', '1');
  await typeAmount(app, '15');
  await confirmWithPassword(app);
  await app.seeNotice('The voucher has been bought');
  // A single voucher leads to its details, while the three bought below lead to the list.
  await app.see('Voucher details', 'Can be redeemed after');
  await app.back();

  await app.open('BUY_VOUCHER', { typeId: 'bicycleCheck' });
  const terms = await readDetails(app);
  expect(terms['Can be redeemed on']).toBe('Monday, Friday');
  expect(terms).not.toHaveProperty('Minimum amount for buying');
  await app.choose('Number of vouchers', '3');
  await confirmWithPassword(app);
  await app.seeNotice('The voucher has been bought');
  await app.see('Search vouchers');
  expect((await titles(app)).slice(0, 3)).toEqual(Array(3).fill('Bicycle check'));
  expect(await app.button('Filters').count()).toBe(0);
});

test.each([null, 'response', 'status'] as const)(
  'an old server lists vouchers whose payment awaits authorization; lost: %s',
  async (lost) => {
    const server = await demonstrate({ version: '4.10' });
    const app = await start({ server, as: 'demo' });
    const store = server.bank.use(Vouchers);
    // Bound, because the method is called apart from its store once the property has been
    // replaced. The replacement marks what is issued as pending and leaves the rest to the store's
    // own method.
    const issue = store.issue.bind(store);
    store.issue = (given) => issue({ ...given, status: 'pending' });
    await app.open('BUY_VOUCHER', { typeId: 'bicycleCheck' });
    await app.choose('Number of vouchers', '3');
    // Set up before the password is sent, because the answer to the purchase is to be dropped. The
    // application then doesn't know the outcome and offers to view the vouchers.
    if (lost === 'response') (await holdAnswer(app, '**/vouchers/buy')).lose();
    // The purchase succeeds, but the question for its status fails, so the message may claim no
    // more than that the vouchers have been bought.
    if (lost === 'status') server.faults.add({ path: 'fields=status', status: 500, body: {} });
    await confirmWithPassword(app);
    if (lost === 'response') await app.tap('View vouchers');
    else await app.seeNotice(lost ? 'has been bought' : 'the payment is pending for authorization');
    await app.see('Search vouchers');
    expect(await app.content.getByText('Pending authorization').count()).toBe(3);
  },
);
