/*
 * Drives the shopping cart pages in a browser and compares what they show with the demo server's
 * data, which the tests also change directly. Within a test the steps build on each other: a
 * quantity changed or a cart emptied early on decides the sums, notices and requests expected
 * later. The last test sends its additions straight to the server's API and uses the page only to
 * look at the resulting cart.
 */
import { expect, test } from 'vitest';
import { Carts } from '../demo/server/features/webshop/Carts';
import { type App, journey } from './journey';
import { fillCart, productOf } from './journey/shopping';

const { start } = journey();

/**
 * The text is matched as part of the row, so "Raspberry" is enough to find the cake. The locator
 * is looked up anew at each use and therefore still works after the cart has been redrawn.
 */
const rowOf = (app: App, name: string) => app.content.locator('.rowContent', { hasText: name });

/**
 * Takes two taps: one on the button that names the product, one on the first button of the popup
 * that asks back. A different order of the popup's buttons would break this helper.
 */
async function remove(app: App, name: string): Promise<void> {
  await app.tap(`Remove: ${name}`);
  await app.tap(app.popup.getByRole('button').first());
}

test('carts of several sellers are brought in line with the stock, changed and emptied', async () => {
  const app = await start({ as: 'nora' });
  await app.tap(app.button(/Shopping cart/).first());
  await app.until('SHOPPING_CART');
  const groups = await app.content.locator('.shoppingCartsByCurrencyRow').allInnerTexts();
  // The whole array is compared, so there must be exactly two groups in this order. The s flag
  // lets the pattern run across the line breaks between the two carts of the first group.
  expect(groups).toEqual([
    expect.stringMatching(/Currency: .*2 items.*2 items/s),
    expect.stringMatching(/1 item$/),
  ]);
  await app.screenshot('carts');

  // The result is dropped on purpose. The exact list of requests checked further down begins with
  // the opening of this cart.
  await app.requests();
  await app.tap('Corner Bakery');
  await app.seeNotice(/some articles.*almost out of stock/s);
  await app.see('Quantity: 3', '€ 48.90');
  await app.screenshot('cart');

  await app.tap(rowOf(app, 'Sourdough').getByText('(Change)'));
  await app.popup.getByRole('slider').fill('4');
  await app.screenshot('slider');
  await app.tap('Custom adjust');
  const typed = app.popup.getByPlaceholder('Enter quantity...');
  expect(await typed.inputValue()).toBe('4');
  await app.screenshot('typed');
  // Confirming 0 sends no change to the server: the list of requests below holds only the 9 and
  // the 1.
  await typed.fill('0');
  await app.tap('Confirm');

  // After a refused change, the next popup starts from the quantity in the cart.
  await app.tap(rowOf(app, 'Raspberry').getByText('(Change)'));
  await app.popup.getByRole('slider').fill('9');
  await app.tap('Confirm');
  await app.seeNotice(/^The quantity demanded cannot be delivered/);
  await app.tap(rowOf(app, 'Raspberry').getByText('(Change)'));
  expect(await app.popup.getByRole('slider').inputValue()).toBe('3');
  await app.popup.getByRole('slider').fill('1');
  await app.tap('Confirm');
  await app.see('€ 21.90');
  const requests = (await app.requests({ withQuery: true })).filter((request) => request.includes('carts'));
  // Only the first number after a slash is replaced, so the ids may vary while quantities stay
  // visible: "/items/12?quantity=9" becomes "/items/7?quantity=9". The single GET at the end shows
  // that the cart is loaded again after the accepted change, but not after the refused one.
  expect(requests.map((request) => request.replace(/\/-?\d+/, '/7'))).toEqual([
    'POST /shopping-carts/7/adjust',
    'PUT /shopping-carts/items/7?quantity=9',
    'PUT /shopping-carts/items/7?quantity=1',
    'GET /shopping-carts/7',
  ]);

  await app.back();
  // Changed on the server while the list of carts is open, so that the next cart has one product
  // that is not available and one that is out of stock.
  productOf(app, 'Bunch of tulips').state = 'hidden';
  await app.tap(productOf(app, 'Basil in a pot').owner.name);
  await app.seeNotice(/no longer available.*out of stock/s);
  await app.see('Quantity: Not available', 'Quantity: Out of stock');
  await app.screenshot('blocked');
  await app.tap('Checkout');
  await app.seeNotice('You can not proceed with checkout');
  await remove(app, 'Basil in a pot');
  // The first removal must be finished before the next begins, or the second tap could meet a page
  // that is about to change.
  await rowOf(app, 'Basil').waitFor({ state: 'detached' });
  await remove(app, 'Bunch of tulips');
  await app.see(/you still have more carts/);
  await app.screenshot('empty');
});

test('a single cart opens without the list, which Back skips too; an empty one mentions no other carts', async () => {
  const app = await start({ as: 'demo', width: 320 });
  fillCart(app, { 'Farmhouse cheese, per kilo': '0.5' });
  fillCart(app, { 'Sourdough loaf': '1' });
  await app.open('SHOPPING_CART');
  expect(await app.text(/^Currency/).count()).toBe(0);
  await app.tap('Corner Bakery');
  // Some servers wrap the new item count in an object.
  await app.page.route('**/shopping-carts/items/*', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, json: { result: await response.json() } });
  });
  await remove(app, 'Sourdough loaf');
  await app.see(/you still have more carts/);

  await app.back();
  // Works only if Back has led straight into the one cart that is left, without a list in between.
  await app.tap('(Change)');
  expect(await app.button('Custom adjust').count()).toBe(0);
  // The digits fill the decimals from the right: 35 becomes 0.35.
  await app.popup.locator('input:visible').last().fill('35');
  await app.screenshot('decimal');
  await app.tap('Confirm');
  await app.see('Quantity: 0.35', '€ 7.67');
  await app.screenshot('cart320');
  expect(await app.destinationOf('Continue shopping')).toBe('BROWSE_AD_CATEGORIES');
  await app.back();
  await app.until('HOME');

  // The cart is emptied on another device, while this phone still counts an item.
  app.server.bank.use(Carts).all.clear();
  await app.open('SHOPPING_CART');
  // "Press below" must follow the first sentence directly, which leaves no room for a remark about
  // other carts.
  await app.see(/^This cart is empty\. Press below/);
});

test('adding updates the count, starts at the minimum, and refuses own products and more than the stock', async () => {
  const app = await start({ as: 'farm' });
  const add = async (name: string) => {
    const answer = await fetch(
      `${app.server.bank.address}/api/shopping-carts/items/${productOf(app, name).id}`,
      {
        method: 'POST',
        headers: { Authorization: `Basic ${btoa('farm:1234')}`, Channel: 'mobile' },
      },
    );
    // A refusal does not make fetch throw, so the error code is read from the body and returned in
    // place of the count.
    return answer.ok ? answer.json() : (await answer.json()).code;
  };
  expect(await add('Breakfast rolls')).toBe(1);
  // The answer is 1 again although the product was added twice: it counts different products, not
  // pieces. The pieces show on the page below, as "Quantity: 5".
  expect(await add('Breakfast rolls')).toBe(1);
  expect(await add('Basil in a pot')).toBe('notEnoughStock');
  expect(await add('Vegetable box')).toBe('canNotBuyFromSeller');
  await app.beginToOpen('SHOPPING_CART');
  await app.see('Quantity: 5');
});
