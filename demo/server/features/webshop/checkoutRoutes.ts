/*
 * Serves the last step of a purchase: the data for the checkout form, and the checkout that turns
 * a cart into an order. The checkout first settles delivery, payment type and address, then checks
 * products and balance. Only after that does it hand the order to `Orders` and delete the cart, so
 * a refused checkout leaves the cart as it was.
 */
import { type ShoppingCartCheckout, ShoppingCartsApi } from '@/rest/api/marketplace/ShoppingCartsApi';
import type { Address } from '@/rest/model/users/Address';
import { availableOn } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { findByKey } from '../../bank/search';
import { paymentTypeView } from '../../bank/views';
import type { Routes } from '../../http/Routes';
import { failure } from '../../http/refusals';
import { invalid, Validation } from '../../http/Validation';
import type { Delivery } from '../marketplace/Market';
import { deliveryView } from '../marketplace/views';
import { type Cart, Carts, fitQuantity } from './Carts';
import { cartView } from './cartRoutes';
import { Orders, totalOf } from './Orders';
import { accountsOf, choosePaymentType, paymentTypesFor } from './trade';

/**
 * Both the form that the client gets and the check in `readAddress` use these lists.
 */
const ADDRESS_FORM = {
  enabledFields: ['addressLine1', 'addressLine2', 'zip', 'city', 'country'],
  requiredFields: ['addressLine1', 'zip', 'city'],
} as const;

/**
 * Needs an entry for each required field, since `readAddress` looks the labels up here.
 */
const LABELS = { addressLine1: 'Address line 1', zip: 'Zip code', city: 'City' };

export function serveCheckout(bank: Bank, routes: Routes): void {
  const carts = bank.use(Carts);

  routes.on(ShoppingCartsApi.getShoppingCartDataForCheckout, ({ id }, { member, confirmationInput }) => {
    const cart = carts.get(member, id);
    // A member without addresses has no `home`, and the form then starts without a country.
    const [home] = member.addresses;
    return {
      cart: cartView(bank, cart),
      deliveryMethods: deliveriesFor(cart).map((delivery) => deliveryView(bank, delivery)),
      addresses: member.addresses,
      addressConfiguration: { ...ADDRESS_FORM, address: { country: home?.country } },
      paymentTypes: paymentTypesFor(bank, cart).map(paymentTypeView),
      confirmationPasswordInput: confirmationInput(),
    };
  });

  routes.on(
    ShoppingCartsApi.checkoutShoppingCart,
    ({ id, shoppingCartCheckout: body }, { member, confirm }) => {
      const cart = carts.get(member, id);
      const delivery = chooseDelivery(cart, body);
      // An order reserves money at once only if the price of the delivery is fixed, so only then
      // is a confirmation needed here. Otherwise the buyer still has to accept the seller's price.
      if (delivery?.charge) confirm();
      const type = choosePaymentType(bank, cart, body.paymentType);
      // A delivery method with its own address, such as a pickup, makes the buyer's address
      // unnecessary.
      const address = delivery?.address ?? readAddress(body);
      const lines = carts.linesOf(cart);
      // `linesOf` leaves out unavailable products: with five in the cart and one sold out, 4 is
      // less than 5. The second test finds quantities that are beyond a limit.
      if (
        lines.length < cart.quantities.size ||
        lines.some(({ ad, quantity }) => fitQuantity(ad, quantity).limit)
      ) {
        throw failure('shoppingCartCheckout', 'products');
      }
      const { buyer, seller, currency } = cart;
      const order = {
        buyer,
        seller,
        currency,
        lines,
        delivery,
        address,
        type,
        remarks: body.remarks || undefined,
      };
      // A delivery without a fixed price counts as zero here. A total equal to the available
      // balance passes.
      if (totalOf(order).compareTo(availableOn(accountsOf(bank, cart).from)) > 0) {
        throw failure('shoppingCartCheckout', 'insufficientBalance');
      }
      bank.use(Orders).place(order);
      // Precedes the count, which would otherwise still include the ordered products.
      carts.all.delete(cart);
      return carts.countOf(member);
    },
    { confirmsItself: true },
  );
}

/** The delivery methods that all products in the cart offer. */
function deliveriesFor({ quantities }: Cart): Delivery[] {
  const [first = [], ...others] = [...quantities.keys()].map(({ product }) => product.deliveries);
  // Compares the delivery objects themselves, so products share a method only if they refer to the
  // same object. With a single product, all its methods remain.
  return first.filter((delivery) => others.every((offered) => offered.includes(delivery)));
}

function chooseDelivery(cart: Cart, { deliveryMethod }: ShoppingCartCheckout): Delivery | undefined {
  const offered = deliveriesFor(cart);
  const delivery = findByKey(offered, deliveryMethod);
  // No method is needed if the products have none in common, and the order then has no delivery.
  // Naming a method that isn't offered is an error even then.
  if (!delivery && (deliveryMethod || offered.length > 0))
    throw invalid('deliveryMethod', 'Delivery method is required.');
  return delivery;
}

function readAddress({ deliveryAddress }: ShoppingCartCheckout): Address {
  const validation = new Validation();
  for (const field of ADDRESS_FORM.requiredFields)
    validation.required(field, LABELS[field], deliveryAddress?.[field]);
  validation.done();
  // The country is the one field besides the second address line that may stay undefined.
  return Object.fromEntries(
    ADDRESS_FORM.enabledFields.map((field) => [field, deliveryAddress?.[field] ?? undefined]),
  );
}
