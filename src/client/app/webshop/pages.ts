/*
 * Maps page names of the webshop to functions that import a page's module only when they are
 * called.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const webshopPages: FeaturePages = {
  SHOPPING_CART: () => import('./cart/ShoppingCartPage'),
  SHOPPING_CART_ITEMS: () => import('./cart/ShoppingCartItemsPage'),
  CHECKOUT: () => import('./checkout/CheckoutPage'),
  MY_PURCHASES: () => import('./orders/PurchasesPage'),
  ORDER_DETAILS: () => import('./orders/OrderDetailsPage'),
};
