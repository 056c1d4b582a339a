import type { ShoppingCart, ShoppingCartDataForCheckout } from '@/rest/model/marketplace/ShoppingCart';
import type { AddressEdit } from './AddressesApi';
import { integer, number, object, required, text } from './kinds';
import { operations } from './operations';

export interface ShoppingCartCheckout {
  readonly deliveryAddress?: AddressEdit | null;
  readonly deliveryMethod?: string | null;
  readonly paymentType?: string | null;
  readonly remarks?: string | null;
}

export const ShoppingCartsApi = operations('ShoppingCartsApi', {
  addItemToShoppingCart: {
    send: 'POST /shopping-carts/items/{ad}',
    query: { quantity: number },
    result: integer,
  },
  adjustAndGetShoppingCartDetails: {
    send: 'POST /shopping-carts/{id}/adjust',
    query: { excludedProducts: [text], fields: [text] },
    result: object<ShoppingCart>,
  },
  checkoutShoppingCart: {
    send: 'POST /shopping-carts/{id}/checkout',
    body: { shoppingCartCheckout: object<ShoppingCartCheckout> },
    confirmed: true,
    result: integer,
  },
  getShoppingCartDataForCheckout: {
    send: 'GET /shopping-carts/{id}/data-for-checkout',
    query: { fields: [text] },
    result: object<ShoppingCartDataForCheckout>,
  },
  getShoppingCarts: { send: 'GET /shopping-carts', query: { fields: [text] }, result: [object<ShoppingCart>] },
  modifyItemQuantityOnShoppingCart: {
    send: 'PUT /shopping-carts/items/{ad}',
    query: { quantity: required(number) },
    result: integer,
  },
  removeItemFromShoppingCart: { send: 'DELETE /shopping-carts/items/{ad}', result: integer },
  viewShoppingCart: { send: 'GET /shopping-carts/{id}', query: { fields: [text] }, result: object<ShoppingCart> },
});
