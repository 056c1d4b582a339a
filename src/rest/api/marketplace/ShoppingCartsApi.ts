import { integer, number, object, required, text } from '@/rest/api/kinds';
import { operations, requireOwn } from '@/rest/api/operations';
import type { AddressEdit } from '@/rest/api/users/AddressesApi';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { ShoppingCart, ShoppingCartDataForCheckout } from '@/rest/model/marketplace/ShoppingCart';

export interface ShoppingCartCheckout {
  readonly deliveryAddress?: AddressEdit | null;
  readonly deliveryMethod?: string | null;
  readonly paymentType?: string | null;
  readonly remarks?: string | null;
}

/** The number of items in all of the user's carts. The server sends it as a number or inside an object. */
const itemCount = (value: number): number | null => {
  const answer: unknown = value;
  if (!(answer instanceof Object)) return integer(value);
  requireOwn(answer, ['result']);
  return JsonHelper.getInteger(answer as { result?: number }, 'result');
};

export const ShoppingCartsApi = operations('ShoppingCartsApi', {
  addItemToShoppingCart: {
    send: 'POST /shopping-carts/items/{ad}',
    query: { quantity: number },
    once: true,
    result: itemCount,
  },
  adjustAndGetShoppingCartDetails: {
    send: 'POST /shopping-carts/{id}/adjust',
    query: { excludedProducts: [text] },
    result: object<ShoppingCart>,
  },
  checkoutShoppingCart: {
    send: 'POST /shopping-carts/{id}/checkout',
    body: { shoppingCartCheckout: object<ShoppingCartCheckout> },
    confirmed: true,
    result: itemCount,
  },
  getShoppingCartDataForCheckout: {
    send: 'GET /shopping-carts/{id}/data-for-checkout',
    result: object<ShoppingCartDataForCheckout>,
  },
  getShoppingCarts: {
    send: 'GET /shopping-carts',
    result: [object<ShoppingCart>],
  },
  modifyItemQuantityOnShoppingCart: {
    send: 'PUT /shopping-carts/items/{ad}',
    query: { quantity: required(number) },
    result: itemCount,
  },
  removeItemFromShoppingCart: { send: 'DELETE /shopping-carts/items/{ad}', result: itemCount },
  viewShoppingCart: {
    send: 'GET /shopping-carts/{id}',
    result: object<ShoppingCart>,
  },
});
