/*
 * Buys two products as a member would, once for each server version, and compares what the screen
 * shows with the state of the server. The test acts through the page, apart from the seller's
 * consent, which it gives directly on the server.
 */
import { expect, test } from 'vitest';
import { Orders } from '../demo/server/features/webshop/Orders';
import { journey } from './journey';
import { balanceOf, confirmWithPassword } from './journey/paying';
import { productOf } from './journey/shopping';

const { start } = journey();

test.each([undefined, '4.15', '4.13', '4.10'])(
  'on server %s a product goes from the search through the cart into the purchases',
  async (version) => {
    const app = await start({ as: 'demo', version });
    const before = balanceOf(app, 'demo');
    const addToCart = async (name: string) => {
      await app.tap(name);
      await app.tap('Add to cart');
      // Waits for the notice, so that the next step doesn't leave the page while the product is
      // still being added.
      await app.seeNotice('was added to cart');
    };
    await app.tap('Marketplace');
    await app.tap('Food and drink');
    await app.tap('Bread and cakes');
    await addToCart('Sourdough loaf');
    // Open the page as a link does: only the home page has a button for the cart.
    await app.beginToOpen('SHOPPING_CART');
    await app.tap('Continue shopping');
    await app.until('AD_SEARCH');
    await addToCart('Raspberry cake');
    await app.tap('Back to home');
    await app.tap(app.button(/Shopping cart/).first());
    await app.see('€ 17.70');

    await app.tap('Checkout');
    await app.see('2 days');
    await app.tap('Next');
    await app.tap('Home');
    await app.tap('Next');
    // The € 17.70 of the products plus € 2.50 for the courier.
    await app.see('€ 20.20');
    await confirmWithPassword(app);
    await app.see('Order: 1011');
    const orders = app.server.bank.use(Orders);
    orders.acceptBySeller(orders.get('1011'));
    await app.tap('Order: 1011');
    await app.see('Completed', 'Bicycle courier', '€ 2.50', '2 days');
    // Compared approximately, because subtracting 20.2 from a floating-point balance can leave a
    // rounding error.
    expect(balanceOf(app, 'demo')).toBeCloseTo(before - 20.2);
    expect(String(productOf(app, 'Raspberry cake').product.stock)).toBe('2');

    await app.back();
    await app.back();
    // The order has used up the cart, so going back must not offer its products again.
    await app.see(/^This cart is empty\. Press below/);
    await app.tap('Search advertisements');
    await app.until('BROWSE_AD_CATEGORIES');
  },
);
