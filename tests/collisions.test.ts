/*
 * Changes records directly in the demo server while the app stands between two steps of a flow,
 * which plays the part of the other phone. Where both sides need a screen, a second app is started
 * on the same server. The tests then compare three things: what the user is told, which requests
 * were sent, and what the records and balances hold. The moment of each change matters, since it
 * must come after the app has loaded its data and before the user confirms.
 */
import { expect, it } from 'vitest';
import { Decimal } from '@/utils/Decimal';
import { defineField } from '../demo/server/bank/customFields';
import { Interests } from '../demo/server/features/marketplace/interests';
import { Market } from '../demo/server/features/marketplace/Market';
import { Records } from '../demo/server/features/records/Records';
import { changePlan } from '../demo/server/features/transactions/plans';
import type { PaymentRequest, Plan } from '../demo/server/features/transactions/records';
import { Transactions } from '../demo/server/features/transactions/Transactions';
import { createTicket } from '../demo/server/features/transactions/tickets';
import { PublicContacts } from '../demo/server/features/users/PublicContacts';
import { CODES } from '../demo/server/features/vouchers/firstData';
import { Vouchers } from '../demo/server/features/vouchers/Vouchers';
import { Carts } from '../demo/server/features/webshop/Carts';
import { type App, journey } from './journey';
import {
  accountOf,
  balanceOf,
  confirmWithPassword,
  enterPassword,
  holdAnswer,
  tapTwice,
  typeAmount,
  UNCLEAR,
} from './journey/paying';
import { fillCart, productOf } from './journey/shopping';
import { voucherOf } from './journey/vouchers';

// Two phones deal with the same thing at the same moment: each is told the truth.

const { start } = journey();

it('shows a buyer the new price before the order is sent', async () => {
  const app = await start({ as: 'demo' });
  const before = balanceOf(app, 'demo');
  const id = fillCart(app, { 'Sourdough loaf': '1' });
  const loaf = productOf(app, 'Sourdough loaf');
  const price = String(loaf.price);
  await app.open('CHECKOUT', { id });
  await app.tap('Next');
  await app.tap('Home');
  await app.tap('Next');
  // Remembered from the summary, to be compared with the sum shown after the price has changed.
  const total = await app.text(/^€ \d/).innerText();
  await app.tap('Next');
  // The summary has been left and only the password is missing, so the buyer has agreed to the old
  // total. For the app to notice, it must look the price up once more before it orders.
  loaf.price = loaf.price.add(Decimal.parse('3.00'));
  await enterPassword(app);
  await app.seeNotice('The price has changed meanwhile');
  expect(await app.text(/^€ \d/).innerText()).not.toBe(total);
  // The password was entered, yet no order went out. The buyer has to confirm once more with the
  // new sum in view.
  expect(app.sent(`POST /shopping-carts/${id}/checkout`)).toEqual([]);
  await app.screenshot('newPrice');
  await confirmWithPassword(app);
  await app.until('MY_PURCHASES');
  expect(price).not.toBe(String(loaf.price));
  // The order has gone through by now, and placing it has not moved any money from the buyer's
  // account.
  expect(balanceOf(app, 'demo')).toBe(before);
});

it('holds the buyer to an order while its price is looked up again, and sends it once', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const id = fillCart(app, { 'Sourdough loaf': '1' });
  await app.open('CHECKOUT', { id });
  for (const step of ['Next', 'Home', 'Next', 'Next']) await app.tap(step);
  // Holds back the answer to the second look at the price, which opens a gap between the password
  // and the order. All the disturbances below fall into this gap.
  const answer = await holdAnswer(app, '**/data-for-checkout');
  // The wait is set up before the password is entered, otherwise the request could be over before
  // anybody listens for it.
  await Promise.all([app.page.waitForRequest('**/data-for-checkout'), enterPassword(app)]);
  // Enter, Back and a link from outside each try to disturb the running order. None may send it
  // twice or leave the page before the outcome is known.
  await app.page.keyboard.press('Enter');
  await app.back();
  await app.followLink('tesmar://help');
  // The summary would look as if the order had been cancelled.
  expect(await app.button('Confirm').isVisible()).toBe(true);
  answer.deliver();
  await app.tapOnPhone('Refuse');
  // The link is not lost: it is followed once the order is through and the phone's question has
  // been answered.
  await app.until('HELP');
  expect(app.sent(`POST /shopping-carts/${id}/checkout`)).toHaveLength(1);
  // From here on, Back must not lead into the checkout again, as the order is done.
  await app.back();
  await app.until('MY_PURCHASES');
  await app.back();
  await app.until('HOME');
});

it('leads back past a voucher that another till has redeemed, and past a cart that another phone has ordered', async () => {
  const shop = await start({ as: 'shop' });
  const { server } = shop;
  const { bank } = server;
  const voucher = voucherOf(shop, CODES.giftCard);
  await shop.open('REDEEM_VOUCHER');
  // The help page is opened on top, so that Back would return to a confirmation whose voucher has
  // lost its whole balance in the meantime.
  await shop.open('CONFIRM_REDEEM_VOUCHER', { token: CODES.giftCard });
  await shop.open('HELP');
  bank.use(Vouchers).redeem(voucher, bank.members.get('books'), voucher.balance);
  await shop.back();
  await shop.until('REDEEM_VOUCHER');

  // Runs on the same server as the shop, so clearing the carts in the bank below takes away this
  // buyer's cart.
  const buyer = await start({ as: 'demo', server });
  await buyer.open('SHOPPING_CART_ITEMS', { id: fillCart(buyer, { 'Sourdough loaf': '1' }) });
  await buyer.tap('Checkout');
  await buyer.until('CHECKOUT');
  await buyer.open('HELP');
  bank.use(Carts).all.clear();
  await buyer.back();
  // The checkout has nothing left to order, so Back passes over it and stops at the cart page.
  await buyer.until('SHOPPING_CART_ITEMS');
});

// Each case gives the words for the title, the text that the cart must show, and the change made
// by the other side.
it.each([
  [
    'has been sold out',
    /almost out of stock/,
    (app: App) => {
      // The cart holds 2 and the stock sinks to 1, so the order can no longer be met in full.
      productOf(app, 'Raspberry cake').product.stock = Decimal.parse('1');
    },
  ],
  ['another phone has ordered', /This cart is empty/, (app: App) => app.server.bank.use(Carts).all.clear()],
] as const)('leads a buyer back to the cart, which tells what %s meanwhile', async (_, text, change) => {
  const app = await start({ as: 'demo' });
  const id = fillCart(app, { 'Raspberry cake': '2' });
  await app.open('SHOPPING_CART_ITEMS', { id });
  await app.tap('Checkout');
  await app.tap('Next');
  await app.tap('Home');
  await app.tap('Next');
  await app.tap('Next');
  // Comes after the last "Next", when only the password is missing. Any earlier, one of the steps
  // before it could notice the change.
  change(app);
  await enterPassword(app);
  await app.until('SHOPPING_CART_ITEMS');
  await app.see(text);
  expect(app.sent(`POST /shopping-carts/${id}/checkout`)).toEqual([]);
});

it('activates no voucher that another phone has just activated', async () => {
  const app = await start({ as: 'shop' });
  const { bank } = app.server;
  const voucher = voucherOf(app, CODES.blankBreadCard);
  await app.open('CONFIRM_TOPUP_VOUCHER', { token: CODES.blankBreadCard });
  // If the present state can't be learned, nothing is sent, and the user can try again.
  app.server.faults.add({ path: '/data-for-top-up', drop: true });
  await tapTwice(app, 'Top-up voucher');
  await app.seeNotice('Could not connect');
  expect(app.sent(`POST /self/vouchers/${CODES.blankBreadCard}/top-up`)).toEqual([]);
  // The other phone activates the voucher with 20.00. The balance at the end must be exactly this,
  // neither raised nor replaced by the second attempt.
  bank.use(Vouchers).topUp(voucher, bank.members.get('shop'), Decimal.parse('20.00'));
  await app.tap('Top-up voucher');
  await app.seeNotice('already been activated');
  expect(String(voucher.balance)).toBe('20.00');
});

it('saves a record that somebody else has changed, too, without losing what either has typed', async () => {
  const app = await start({ as: 'demo' });
  const records = app.server.bank.use(Records);
  const repairs = records.type('repair');
  const [record] = records.of(app.server.bank.members.get('demo'), repairs);
  if (!record) throw new Error('No record');
  const boxes = { control: 'checkbox', choices: { chain: 'Chain' } } as const;
  // The field is added to the record type before the page opens, so the form shows it with "Chain"
  // already ticked.
  repairs.fields.push(defineField(app.server.bank, 'parts', 'Parts', 'multiSelection', boxes));
  record.values = { ...record.values, parts: 'chain' };
  await app.open('RECORD_DETAILS', { id: record.id });
  await app.fill('Item', 'Blue toaster');
  // The box is ticked at the start, so this tap clears it. An emptied field is the hard case when
  // two versions are merged: it must count as a change by the user, not as a missing value to be
  // filled in from the server.
  await app.tap('Chain');
  record.values = { ...record.values, fault: 'It smokes' };
  // The raised version is what marks the record as changed by somebody else. New values alone
  // would not lead to the refusal expected below.
  record.version++;
  await app.tap('Save');
  await app.seeNotice('modified by another user');
  await app.screenshot('stale');
  await app.tap('Tap to reload');
  // The other person's text arrives in the field that the user has not touched, while the user's
  // own "Blue toaster" stays.
  await expect.poll(() => app.field('What happens').inputValue()).toBe('It smokes');
  expect(await app.field('Item').inputValue()).toBe('Blue toaster');
  await app.tap('Save');
  await app.seeNotice('saved');
  expect(record.values).toMatchObject({ item: 'Blue toaster', fault: 'It smokes' });
  // The cleared box has survived the reload and the second save, although the server still had
  // "chain" in between.
  expect(record.values.parts).toBeUndefined();

  // The web view sends a save twice: the second one is refused because of the first.
  await app.open('RECORD_DETAILS', { id: record.id });
  await app.fill('Item', 'Red toaster');
  await app.choose('Kind', 'Electric');
  // Puts the record into the state that the first of the two saves would leave: the same values
  // with a higher version. The app must recognise its own work in it and report success instead of
  // a conflict.
  record.values = { ...record.values, item: 'Red toaster', kind: 'electric' };
  record.version++;
  await app.tap('Save');
  await app.seeNotice('saved');
});

it('shows an advertisement that somebody else has changed with all that the user has changed in it', async () => {
  const app = await start({ as: 'ben' });
  const market = app.server.bank.use(Market);
  market.supervised.clear();
  const ad = market.get('Fences and shelves mended');
  await app.open('AD_DETAILS', { id: ad.id });
  await app.choose(/^Categories/, 'Garden');
  await app.tap('Use promotional price');
  // The keys are used in the class names of the fields, so they must match the names that the form
  // gives them.
  for (const [field, amount] of Object.entries({ price: '9', promotionalPrice: '3' }))
    await app.content.locator(`.ff-${field} input`).first().fill(amount);
  // The period has more than one date box, and the same day goes into each of them.
  for (const date of await app.content.locator('.ff-promotionalPeriod input').all())
    await date.fill('2030-05-01');
  // The user has not touched the title, so the new name must win there, while the category, prices
  // and dates come from the user.
  ad.name = 'Fences mended';
  ad.version++;
  await app.tap('Save');
  await app.tap('Tap to reload');
  await expect.poll(() => app.field(/^Title/).inputValue()).toBe('Fences mended');
  await app.screenshot('reloadedAd');
  await app.tap('Save');
  await app.seeNotice('has been edited');
  expect(ad.name).toBe('Fences mended');
  // "Repairs" was set before and "Garden" was added by the user. The reload must keep both.
  expect(ad.categories.map(({ name }) => name)).toEqual(['Garden', 'Repairs']);
  expect([ad.price, ad.promotion?.price].map(String)).toEqual(['9.00', '3.00']);
});

it('leaves out the member whom the user has removed from an interest that somebody else has changed, too', async () => {
  const app = await start({ as: 'demo' });
  // Takes the first interest that names a seller, since the test is about removing one.
  const interest = [...app.server.bank.use(Interests).byId.values()].find(({ seller }) => seller);
  if (!interest) throw new Error('No interest');
  await app.open('EDIT_AD_INTEREST', { id: interest.id });
  // Until the member's name has loaded, the only "Remove" is the one that removes the whole interest.
  await app.untilQuiet();
  await app.tap('Remove');
  interest.name = 'Shelves';
  interest.version++;
  await app.tap('Save');
  await app.tap('Tap to reload');
  await expect.poll(() => app.field(/^Name/).inputValue()).toBe('Shelves');
  await app.tap('Save');
  await app.seeNotice('has been edited');
  // The server still had the seller when the form was reloaded. It must not slip back in with the
  // new name.
  expect(interest).toMatchObject({ name: 'Shelves', seller: undefined });
});

it('keeps the picture that another phone has chosen, also if the first save was refused', async () => {
  const app = await start({ as: 'shop' });
  const shop = app.server.bank.members.get('shop');
  const [entry] = app.server.bank.use(PublicContacts).of(shop);
  if (!entry) throw new Error('No public contact');
  await app.open('EDIT_CONTACT_INFO', { id: entry.id, userId: shop.id });
  const [chosen] = shop.images;
  // Set after the form has been opened, so the app still knows the former picture and would undo
  // the choice by sending it.
  entry.image = chosen;
  // The first round is refused because "cakes" is no address, the second one succeeds. The picture
  // must survive both, as the failed attempt must not make the app treat its own picture as a
  // change by the user.
  for (const [email, notice] of [
    ['cakes', 'invalid'],
    ['cakes@example.org', 'has been edited'],
  ] as const) {
    await app.fill('E-mail', email);
    await app.tap('Save');
    await app.seeNotice(notice);
  }
  expect(entry).toMatchObject({ email: 'cakes@example.org', image: { id: chosen?.id } });
});

it("leaves what another phone has saved in the same profile, and saves nothing if that can't be learned", async () => {
  const app = await start({ as: 'demo' });
  const demo = app.server.bank.members.get('demo');
  await app.open('EDIT_USER');
  // Changed while the form is open with the old name. Saving the e-mail address must not write
  // that old name back.
  demo.name = 'Dana de Jong';
  await app.fill('E-mail', 'dana@example.org');
  await app.tap('Next');
  app.server.faults.add({ path: '/data-for-edit', drop: true });
  await enterPassword(app);
  await app.seeNotice('Could not connect');
  // The app could not learn the present profile, so it has not saved the address either.
  expect(demo.email).not.toBe('dana@example.org');

  // Learning the present state doesn't tell what became of an unclear save.
  app.server.faults.add({ path: '/api/users/self', method: 'PUT', drop: true });
  await enterPassword(app);
  await app.see(UNCLEAR);
  // The refusal of this attempt says nothing about the earlier one, whose answer was lost. The
  // warning therefore has to stay until a save is known to have worked.
  await enterPassword(app, 'wrong');
  await app.seeNotice('Invalid credentials');
  await app.see(UNCLEAR);
  await enterPassword(app);
  await app.seeNotice('Profile has been edited');
  expect(demo).toMatchObject({ name: 'Dana de Jong', email: 'dana@example.org' });
});

it('sells nothing for a gift card that another till has just redeemed', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  const { bank } = app.server;
  const voucher = voucherOf(app, CODES.giftCard);
  const before = balanceOf(app, 'shop');
  await app.open('CONFIRM_REDEEM_VOUCHER', { token: CODES.giftCard });
  await typeAmount(app, '50.00');
  await app.tap('Next');
  await app.until('PREVIEW_REDEEM_VOUCHER');
  await app.tap('Next');
  // The other till takes the whole balance after the preview, when only this shop's password is
  // missing.
  bank.use(Vouchers).redeem(voucher, bank.members.get('books'), voucher.balance);
  await enterPassword(app);
  await app.page.keyboard.press('Enter');
  await app.seeNotice(/redeemed/);
  // The server has clearly refused, so the message must not leave open whether the money has
  // moved.
  expect(await app.content.innerText()).not.toMatch(UNCLEAR);
  await app.screenshot('redeemed');
  expect(balanceOf(app, 'shop')).toBe(before);
});

it('tells a shop that a code was paid which it has replaced meanwhile, and each customer what became of theirs', async () => {
  const shop = await start({ as: 'shop', phone: 'android' });
  const { server } = shop;
  const { bank } = server;
  const issue = (amount: string) => createTicket(bank, { to: accountOf(shop, 'shop'), amount });
  const [first, second] = [issue('7.00'), issue('9.00')];
  await shop.open('PAYMENT_DETAILS', { ticket: first.id, isTicket: 'true' });
  // Opening the second code replaces the first on the screen, but the first can still be paid.
  await shop.open('PAYMENT_DETAILS', { ticket: second.id, isTicket: 'true' });
  // Without this wait, the payment could be made before the shop receives events, and its notice
  // would never come.
  await shop.untilListening('shop');

  // Both customers have scanned the first code.
  const [ben, demo] = [await start({ server, as: 'ben' }), await start({ server, as: 'demo' })];
  // Both must have reached the confirmation before either pays, otherwise the second customer
  // would already be turned away when opening the code.
  for (const app of [ben, demo]) {
    await app.beginToOpen('MAKE_PAYMENT', { ticket: first.ticketNumber });
    await app.until('CONFIRM_PAYMENT');
  }
  await confirmWithPassword(ben);
  await ben.see('The payment was successful');
  await shop.seeNotice('€ 7.00 from Ben Okafor');
  await shop.screenshot('replacedCode');
  // The notice is about the first code, while the page still waits for the second one, over €
  // 9.00.
  await shop.see('Pending payment');

  const before = balanceOf(demo, 'demo');
  await confirmWithPassword(demo);
  await demo.seeNotice('Somebody else has already paid this QR code');
  expect(balanceOf(demo, 'demo')).toBe(before);
});

it('says plainly that a request was canceled, and leaves open what this phone may have done itself', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  const find = (description: string) => {
    const all = bank.use(Transactions).all();
    return all.find(
      (one) => one.description === description && one.kind === 'paymentRequest',
    ) as PaymentRequest;
  };
  const accept = async (request: PaymentRequest) => {
    await app.open('TRANSACTION_DETAILS', { id: request.id });
    await app.tap('Accept');
    await app.until('CONFIRM_PAYMENT');
  };
  const fence = find('Garden fence mended');
  await accept(fence);
  // This phone was only about to pay, so the cancellation can't be its own doing, and the app can
  // say plainly what has happened.
  fence.status = 'canceled';
  await confirmWithPassword(app);
  await app.seeNotice('Status: Canceled');

  // The receiver has settled the plan that the payer wants to cancel.
  const ben = await start({ as: 'ben', server: app.server });
  const plan = bank
    .use(Transactions)
    .all()
    .find(({ description }) => description === 'Keyboard') as Plan;
  await ben.open('TRANSACTION_DETAILS', { id: plan.id });
  // The open page still offers to cancel the plan. The confirmation then meets one that is already
  // closed.
  changePlan(plan, 'settle');
  await ben.tap(/Cancel this scheduled payment/);
  await ben.tap('Continue');
  await enterPassword(ben);
  await ben.seeNotice('Status: Closed');

  const photos = find('Portrait photographs');
  await accept(photos);
  // Unlike a cancellation, "processed" could also be the result of this phone's own attempt. The
  // app can't tell the two apart and must say so.
  photos.status = 'processed';
  await confirmWithPassword(app);
  await app.see(UNCLEAR);
});
