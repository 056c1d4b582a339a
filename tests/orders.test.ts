/*
 * Takes webshop purchases from a filled cart through the steps of checkout to an order that buyer
 * or seller accepts or rejects. The tests put the cart straight into the demo server's data and
 * walk through the app by its visible labels. They then compare the requests sent with the orders,
 * stock and balances that the server holds. Much of this guards against paying or ordering twice,
 * through double taps, a held answer or a response that never arrives.
 */
import { expect, test } from 'vitest';
import { Orders } from '../demo/server/features/webshop/Orders';
import { type App, journey } from './journey';
import {
  accountOf,
  balanceOf,
  confirmWithPassword,
  enterPassword,
  holdAnswer,
  tapTwice,
  UNCLEAR,
} from './journey/paying';
import { search } from './journey/rows';
import { fillCart, productOf } from './journey/shopping';

const { start } = journey();

const ordersOf = (app: App) => app.server.bank.use(Orders);

async function next(app: App, times = 1): Promise<void> {
  for (let step = 0; step < times; step++) await app.tap('Next');
}

test('a fixed price is reserved once with the password, and paid when the seller agrees', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { ledger, members } = app.server.bank;
  const trade = ledger.paymentType('trade');
  // A second payment type makes the checkout ask which one to use. With a single one that step is
  // left out, as in the test of the open delivery price. The id 77 must come back in the request.
  ledger.paymentTypes.push({ ...trade, id: '77', internalName: 'shopping', name: 'Shopping' });
  const id = fillCart(app, { 'Sourdough loaf': '3', 'Breakfast rolls': '7' });
  const account = accountOf(app, 'demo');
  // Keeps the amounts from before the order. The account itself is the server's live object, so
  // its fields show the new amounts later.
  const { balance, reserved } = account;
  await app.beginToOpen('SHOPPING_CART');
  await app.tap('Checkout');
  await app.see('Delivery information', '€ 2.50', '1 day', '2 days');
  await app.screenshot('delivery');
  // The first Next leaves the delivery step; the second is stopped at the address, which is still
  // empty. The s flag below lets the pattern span the lines between the two messages.
  await next(app, 2);
  await app.seeNotice(/Address line 1 is required.*City is required/s);
  await app.screenshot('address');
  await app.tap('Home');
  await app.fill(/^Address line 2/, '05');
  await app.fill('Add comment', 'Ring twice');
  await next(app);
  await app.tap('Shopping');
  await next(app);
  await app.see('Confirm order & pay', '€ 18.95');
  await app.screenshot('summary');
  await confirmWithPassword(app, '9999');
  await app.seeNotice('Invalid credentials');
  // Two Backs lead from the failed confirmation to the payment type, so a wrong password doesn't
  // lose the steps already filled in.
  await app.back();
  await app.back();
  await app.see('Select payment type');
  await next(app);

  // A refused address is shown, although its step comes before the payment type and the summary.
  const zipError = {
    code: 'validation',
    properties: ['zip'],
    propertyErrors: { zip: ['Nobody delivers there.'] },
  };
  app.server.faults.add({ path: '/checkout', method: 'POST', status: 422, body: zipError });
  await confirmWithPassword(app);
  await app.seeNotice('Nobody delivers there');
  expect(await app.markedFields()).toEqual(['Zip code']);
  await app.screenshot('refusedAddress');
  // From the address past the payment type, whose choice is kept, to the summary.
  await next(app, 2);

  const answer = await holdAnswer(app, '**/checkout');
  await confirmWithPassword(app);
  // The order now exists on the server while its answer is still held back. Pressing Enter or Back
  // in this moment must not send it again.
  await expect.poll(() => ordersOf(app).all[0]?.remarks).toBe('Ring twice');
  await app.page.keyboard.press('Enter');
  await app.back();
  answer.deliver();
  await app.tapOnPhone('Refuse');
  await app.until('MY_PURCHASES');
  await app.seeNotice('waiting for sellers approval');
  await app.screenshot('purchases');
  const { addressLine1, zip, city, country } = members.get('demo').addresses[0] ?? {};
  const body = {
    deliveryAddress: { addressLine1, addressLine2: '05', zip, city, country },
    deliveryMethod: productOf(app, 'Sourdough loaf').product.deliveries[0]?.id,
    paymentType: '77',
    remarks: 'Ring twice',
  };
  // Three identical requests: the one with the wrong password, the one with the refused address
  // and the one that succeeded. The keys pressed during the wait have added none.
  expect(app.sent(`POST /shopping-carts/${id}/checkout`)).toEqual([body, body, body]);
  // Until the seller agrees, the price is only set aside. After that the balance falls by the same
  // 18.95 and the reserved amount returns to its former value.
  expect(String(account.reserved.subtract(reserved))).toBe('18.95');
  expect(String(productOf(app, 'Sourdough loaf').product.stock)).toBe('9');

  const mail = app.server.bank.outbox.letters.find(({ text }) => text.startsWith('Order 1011'));
  const [link = ''] = /http\S+/.exec(mail?.text ?? '') ?? [];
  // The two calls run one after the other. The first opens the seller's link and settles the
  // order; the second is refused, so the link works only once.
  expect([(await fetch(link)).status, (await fetch(link)).status]).toEqual([200, 403]);
  expect(String(balance.subtract(account.balance))).toBe('18.95');
  expect(account.reserved).toEqual(reserved);
  await app.back();
  await app.see(/^This cart is empty\. Press below/);
});

test('each pick-up place is sent with its own address, and needs none of the required address fields', async () => {
  const app = await start({ as: 'demo', width: 320 });
  const { product } = productOf(app, 'Sourdough loaf');
  // expect.unreachable throws if the product has no second delivery method, and it also spares the
  // lines below a check for undefined.
  const shop = product.deliveries[1] ?? expect.unreachable();
  const address = { id: '71', name: 'Stall 5', neighborhood: 'Market square', country: 'XK' };
  product.deliveries = [shop, { ...shop, id: '70', name: 'At the market', address }];
  const id = fillCart(app, { 'Sourdough loaf': '1' });
  // The cart was filled on the server while the app was already running, so the app loads its
  // general data anew before the checkout.
  await app.beginToOpen('LOAD_GENERAL_DATA');
  await app.until('HOME');
  await app.open('CHECKOUT', { id });
  expect(await app.text('Minimum delivery time').count()).toBe(0);
  await app.tap('At the market');
  await next(app);
  await app.see('Pickup address', 'Stall 5', 'Market square', 'XK');
  await app.screenshot('pickup');
  await next(app);

  // The response is lost: the order may exist, so no button offers to send it again.
  (await holdAnswer(app, '**/checkout')).lose();
  await confirmWithPassword(app);
  await app.see(UNCLEAR, '€ 4.20');
  expect(await app.buttons()).toEqual(['My purchases', 'Close']);
  await app.screenshot('lost');
  // The id and name of the place are not sent, and nothing is made up for fields such as the city,
  // which a delivery to the user's home requires.
  expect(app.sent(`POST /shopping-carts/${id}/checkout`)).toEqual([
    expect.objectContaining({ deliveryAddress: { neighborhood: 'Market square', country: 'XK' } }),
  ]);
  await app.tap('My purchases');
  await app.see('Order: 1011');
  await app.screenshot('purchases320');
  // The lost response held the new number of carts. By the old one, the page would say that the user has other carts.
  await app.open('SHOPPING_CART_ITEMS', { id });
  await app.see(/^This cart is empty\. Press below/);
});

test.each([undefined, '4.10'])(
  'on server %s an order with an open delivery price is sent at once, and accepted and paid later',
  async (version) => {
    const app = await start({ as: 'demo', version });
    const before = balanceOf(app, 'demo');
    const id = fillCart(app, { 'Vegetable box': '1', 'Farmhouse cheese, per kilo': '0.35' });
    // Walked through twice, because the refusal for lack of stock throws the user out of the
    // checkout and back to the cart.
    const goToSummary = async () => {
      await app.open('CHECKOUT', { id });
      await app.see('2 days');
      await app.tap('Delivery by van');
      await app.see('Negotiated');
      await next(app);
      await app.tap('Home');
      await next(app);
      await app.see('To be confirmed by seller', '€ 26.17 *');
    };
    await goToSummary();
    await app.screenshot('open');
    const { product } = productOf(app, 'Vegetable box');
    const { stock } = product;
    // Subtracting the stock from itself gives zero in the type the product uses. The former value
    // is put back before the second attempt.
    product.stock = stock?.subtract(stock) ?? null;
    await app.tap('Confirm');
    await app.until('SHOPPING_CART_ITEMS');
    await app.seeNotice('are out of stock');
    product.stock = stock;
    await goToSummary();
    // No password is asked for here, since the final price is still open. It is needed later, when
    // the buyer accepts.
    await tapTwice(app, 'Confirm');
    await app.tap('Order: 1011');
    await app.see('Pending seller', 'To be confirmed by seller');
    // While the seller has yet to name a price, the buyer can neither accept nor reject.
    expect(await app.buttons()).toEqual(['View items']);

    await app.back();
    // The seller asks 3.10 for delivery, which turns 26.17 into 29.27. That sum is what leaves the
    // buyer's account in the end.
    ordersOf(app).acceptBySeller(ordersOf(app).get('1011'), '3.10');
    await app.tap('Order: 1011');
    await app.see('€ 29.27', 'Delivery by van', '€ 3.10', 'Delivery address');
    await app.screenshot('order');
    await app.tap('View items');
    await app.see('Quantity: 0.35', '€ 7.67');
    await app.screenshot('items');
    await app.back();
    await app.fill('Add comment', '<b>Thanks</b>');
    await app.tap('Accept');
    await enterPassword(app);
    await app.seeNotice('The order was processed');
    await app.see('Completed', '<b>Thanks</b>');
    expect(balanceOf(app, 'demo')).toBeCloseTo(before - 29.27);
    await app.back();
    // The list was loaded before the order was accepted, so the row must have been brought up to
    // date on return. The s flag allows a line break between number and status.
    await expect.poll(() => app.content.locator('.orderRow').first().innerText()).toMatch(/1011.*Completed/s);
  },
);

test('purchases are filtered; an order can be accepted or rejected only once, whatever fails next', async () => {
  const app = await start({ as: 'demo' });
  const before = balanceOf(app, 'demo');
  await app.tap('My purchases');
  await app.tap(/^Filters/);
  await app.screenshot('filters');
  await app.tap(app.field('Status'));
  expect(await app.popup.getByText(/Draft|In shopping cart/).count()).toBe(0);
  await app.tap('Pending buyer');
  await app.tap('Confirm');
  await search(app);
  await expect.poll(() => app.content.locator('.orderRow').count()).toBe(2);
  // The requests are joined with commas, so [^,]* keeps both parameters within one and the same
  // request.
  expect((await app.requests({ withQuery: true })).join()).toMatch(/sales=false[^,]*statuses=pendingBuyer/);

  await app.tap('Order: 1008');
  await app.see('Product information');
  await app.screenshot('single');
  await app.tap('Reject');
  await app.seeNotice('The order was rejected');
  await app.see('Rejected by buyer');
  expect(await app.buttons()).toEqual([]);

  await app.back();
  await app.tap(/^Filters/);
  await app.tap('Clear selection');
  await app.tap(app.field('Seller'));
  await app.page.keyboard.insertText('willow');
  await app.tap('Willow Farm');
  // Part of a number is enough: 100 finds orders 1009 and 1004.
  await app.fill('Order', '100');
  await search(app);
  await expect
    .poll(() => app.content.locator('.orderRow .rowTitle').allInnerTexts())
    .toEqual(['Order: 1009', 'Order: 1004']);
  const { ledger } = app.server.bank;
  const later = { ...ledger.paymentType('trade'), id: 'later', internalName: 'later', name: 'Pay later' };
  // The same object goes into the ledger that the last check compares by identity, so only a
  // payment of this very type passes.
  ledger.paymentTypes.push(later);
  await app.tap('Order: 1009');
  await app.tap('Pay later');
  await app.tap('Accept');
  // With times: 0 the fault lasts until it is cleared. The acceptance itself succeeds, but the
  // order can't be read afterwards. The page must then report success and offer no second Accept.
  app.server.faults.add({ path: '/orders/', method: 'GET', status: 503, times: 0 });
  await enterPassword(app);
  await app.seeNotice(/connect/);
  await app.see('The order was processed', '€ 59.43');
  expect(await app.buttons()).toEqual(['Order details', 'Close']);
  await app.screenshot('accepted');
  app.server.faults.clear();
  await app.tap('Order details');
  await app.see('Completed');
  expect(balanceOf(app, 'demo')).toBeCloseTo(before - 59.43);
  expect(accountOf(app, 'demo').transfers.at(-1)?.type).toBe(later);
});

test('the shortest checkout has no delivery and no credential; without a payment type it is refused', async () => {
  const app = await start({ as: 'demo' });
  const id = fillCart(app, { 'House blend coffee': '2' });
  // The fault answers with status 200 and an empty list, and only once. The second visit to the
  // checkout gets the real payment types.
  app.server.faults.add({ path: '/data-for-checkout', status: 200, body: { paymentTypes: [] } });
  await app.open('CHECKOUT', { id });
  await app.seeNotice('failing payment type');
  expect(await app.buttons()).toEqual([]);
  await app.back();

  await app.open('CHECKOUT', { id });
  await app.tap('Home');
  await next(app);
  await app.tap('Confirm');
  await app.until('MY_PURCHASES');
  // This product has no delivery method, so null is sent for it, although an address was still
  // chosen on the way.
  expect(app.sent(`POST /shopping-carts/${id}/checkout`)).toEqual([
    expect.objectContaining({ deliveryMethod: null, remarks: '' }),
  ]);
});

test('after a lost response the order itself shows whether it was accepted', async () => {
  const app = await start({ as: 'demo' });
  const before = balanceOf(app, 'demo');
  await app.open('ORDER_DETAILS', { id: ordersOf(app).get('1008').id });
  await app.tap('Accept');
  // Set up between Accept and the password, because the request leaves only once the password is
  // entered. The server carries it out, but the app never hears of it.
  (await holdAnswer(app, '**/buyer/accept')).lose();
  await enterPassword(app);
  await app.see(UNCLEAR, '€ 16.50');
  expect(await app.buttons()).toEqual(['Order details', 'Close']);
  await app.tap('Order details');
  await app.seeNotice('The order was processed');
  // The price has been paid exactly once, although the app could not tell at first.
  expect(balanceOf(app, 'demo')).toBeCloseTo(before - 16.5);
});
