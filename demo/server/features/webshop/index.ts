/*
 * Sets up the web shop: fills in its first carts and orders, adds the cart count to the user data
 * and registers the routes.
 */
import type { Feature } from '../../Feature';
import { Carts } from './Carts';
import { serveCarts } from './cartRoutes';
import { serveCheckout } from './checkoutRoutes';
import { fillWebshop } from './firstData';
import { serveOrders } from './orderRoutes';

export const webshop: Feature = (bank, routes) => {
  fillWebshop(bank);
  bank.views.userData.add((member) => ({ shoppingCartWebShopCount: bank.use(Carts).countOf(member) }));
  serveCarts(bank, routes);
  serveCheckout(bank, routes);
  serveOrders(bank, routes);
};
