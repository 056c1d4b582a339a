/*
 * Serves the routes with which a member views and changes shopping carts. Each product is looked
 * up in the member's own carts, so nobody reaches the cart of another. Adding and modifying refuse
 * a quantity that isn't allowed, whereas the adjusting route changes it to the nearest allowed one
 * and reports why. The changing routes return the new number of products, and the viewing ones
 * return what `cartView` builds.
 */
import { ShoppingCartsApi } from '@/rest/api/marketplace/ShoppingCartsApi';
import type { ShoppingCartItemQuantityAdjustmentEnum } from '@/rest/model/enums';
import type { ShoppingCart } from '@/rest/model/marketplace/ShoppingCart';
import { Decimal } from '@/utils/Decimal';
import { availableOn } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { currencyView, userView } from '../../bank/views';
import type { Routes } from '../../http/Routes';
import { failure, found } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { isOnSaleFor, Market, type ProductAd } from '../marketplace/Market';
import { type Cart, Carts, fitQuantity } from './Carts';
import { lineOf, lineView, sumOf } from './lines';
import { accountsOf, paymentTypesFor } from './trade';

/**
 * The limit that changed each product's quantity, or undefined if it stayed the same.
 */
type Adjustments = ReadonlyMap<ProductAd, ShoppingCartItemQuantityAdjustmentEnum | undefined>;

export function serveCarts(bank: Bank, routes: Routes): void {
  const carts = bank.use(Carts);

  routes.on(ShoppingCartsApi.getShoppingCarts, (_, { member }) =>
    carts.of(member).map((cart) => cartView(bank, cart)),
  );

  routes.on(ShoppingCartsApi.viewShoppingCart, ({ id }, { member }) => cartView(bank, carts.get(member, id)));

  routes.on(ShoppingCartsApi.adjustAndGetShoppingCartDetails, ({ id }, { member }) => {
    const cart = carts.get(member, id);
    // `linesOf` skips products that aren't available, so these keep their quantity. If 4 are
    // wanted and the stock is 3, the result is 3 with the limit `stock`.
    const fitted = carts.linesOf(cart).map(({ ad, quantity }) => ({ ad, ...fitQuantity(ad, quantity) }));
    // Must precede `cartView`, which reads the quantities from the cart.
    for (const { ad, quantity } of fitted) cart.quantities.set(ad, quantity);
    return cartView(bank, cart, new Map(fitted.map(({ ad, limit }) => [ad, limit])));
  });

  routes.on(ShoppingCartsApi.addItemToShoppingCart, ({ ad: key, quantity }, { member }) => {
    const ad = bank.use(Market).getProduct(key);
    // The ad must be on sale for the member, and at least one payment type must exist between the
    // member and its owner.
    if (
      !isOnSaleFor(ad, member) ||
      paymentTypesFor(bank, { ...ad, buyer: member, seller: ad.owner }).length === 0
    ) {
      throw failure('shoppingCart', 'canNotBuyFromSeller');
    }
    const held = carts.findEntry(member, ad.id)?.quantity;
    // Without a given quantity, a new product starts at its minimum and one already held grows by
    // 1. With a minimum of 3, the first call gives 3 and the second 4.
    const added = Decimal.of(quantity ?? (held ? 1 : (ad.product.minInCart ?? 1)));
    // `put` replaces the quantity, so the held one is added first, and the limits apply to the
    // sum.
    carts.put(member, ad, checkQuantity(ad, added.add(held ?? Decimal.ZERO)));
    return carts.countOf(member);
  });

  routes.on(ShoppingCartsApi.modifyItemQuantityOnShoppingCart, ({ ad: id, quantity }, { member }) => {
    const { ad } = found(carts.findEntry(member, id), 'Advertisement');
    // Here the given quantity replaces the held one.
    carts.put(member, ad, checkQuantity(ad, Decimal.of(quantity)));
    return carts.countOf(member);
  });

  routes.on(ShoppingCartsApi.removeItemFromShoppingCart, ({ ad: id }, { member }) => {
    const { cart, ad } = found(carts.findEntry(member, id), 'Advertisement');
    carts.remove(cart, ad);
    return carts.countOf(member);
  });
}

export function cartView(bank: Bank, cart: Cart, adjustments?: Adjustments): ShoppingCart {
  const carts = bank.use(Carts);
  // The total counts only available products, although `items` below lists them all.
  const total = sumOf(carts.linesOf(cart));
  return {
    id: cart.id,
    seller: userView(cart.seller),
    currency: currencyView(cart.currency),
    totalPrice: total.toPlainString(),
    insufficientBalance: total.compareTo(availableOn(accountsOf(bank, cart).from)) > 0,
    items: [...cart.quantities].map(([ad, quantity]) => ({
      ...lineView(lineOf(ad, quantity)),
      availability: carts.availabilityOf(cart, ad),
      quantityAdjustment: adjustments?.get(ad),
    })),
  };
}

/**
 * Returns the quantity unchanged or throws. It never adjusts it.
 */
function checkQuantity(ad: ProductAd, quantity: Decimal): Decimal {
  // Cutting off surplus decimals must not change the value: 0.75 fits a product that allows
  // decimals, but 0.755 doesn't, and 1.5 doesn't fit one sold in whole units.
  const fits = quantity.truncate(ad.product.allowsDecimal ? 2 : 0).compareTo(quantity) === 0;
  if (quantity.signum() <= 0 || !fits) throw invalid('quantity', 'Quantity is invalid.');
  const { quantity: allowed, limit } = fitQuantity(ad, quantity);
  // Too little stock has its own error, which tells the client how much is left.
  if (limit === 'stock')
    throw failure('shoppingCart', 'notEnoughStock', { ad: { stockQuantity: allowed.toPlainString() } });
  if (limit)
    throw invalid('quantity', `Quantity must be at ${limit === 'max' ? 'most' : 'least'} ${allowed}.`);
  return quantity;
}
