/*
 * Holds the rules by which a cart's items count as missing, short or adjustable, and words the
 * notice about them. The functions only read the cart data, mostly the availability and adjustment
 * set by the server, and keep no state.
 */
import { messageHtml } from '@/client/utils/text/TranslationHelper';
import { present } from '@/client/widgets/core/parts';
import type { ShoppingCartItemAvailabilityEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { ShoppingCart, ShoppingCartItem } from '@/rest/model/marketplace/ShoppingCart';
import { Decimal } from '@/utils/Decimal';
import { Html } from '@/utils/Html';

/**
 * Fixes the order of the adjustment lines in the notice, whatever the order of the items.
 */
const ADJUSTMENTS = [
  ['max', 'MARKETPLACE.error.adjustedQuantity.MAX'],
  ['min', 'MARKETPLACE.error.adjustedQuantity.MIN'],
  ['stock', 'MARKETPLACE.error.adjustedQuantity.STOCK'],
] as const;

export function isMissing({ availability }: ShoppingCartItem): boolean {
  return availability === 'unavailable' || availability === 'outOfStock';
}

/** Whether less than the wanted quantity is left. */
export function isShort(item: ShoppingCartItem): boolean {
  const wanted = JsonHelper.getBigDecimal(item, 'quantity');
  const stock = JsonHelper.getBigDecimal(item.product, 'stockQuantity');
  // Wanting 3 with a stock of 2 is short, while 2 of 2 is not. Without a known stock, only a
  // missing item counts.
  return isMissing(item) || Boolean(wanted && stock && wanted.compareTo(stock) > 0);
}

/** The notice about problems and adjustments in the cart; null if there are none. */
export function getCartNotice({ items = [], insufficientBalance, currency }: ShoppingCart): Html | null {
  const has = (state: ShoppingCartItemAvailabilityEnum) => items.some((item) => item.availability === state);
  // Missing items are left out, since they have their own lines. Each kind yields one line,
  // however many items share it.
  const adjustments = items.filter((item) => !isMissing(item)).map((item) => item.quantityAdjustment);
  const lines = present([
    has('unavailable') && messageHtml('MARKETPLACE.error.itemsNoLongerAvailable'),
    has('outOfStock') && messageHtml('MARKETPLACE.error.itemsOutOfStock'),
    ...ADJUSTMENTS.map(([kind, key]) => adjustments.includes(kind) && messageHtml(key)),
    insufficientBalance === true && messageHtml('MARKETPLACE.error.lowBalance', currency?.name),
  ]);
  // The introduction is added only when at least one line follows it.
  return lines.length > 0 ? Html.join([messageHtml('MARKETPLACE.articlesNotice'), ...lines]) : null;
}

/** Whether the stock and the limit for each cart allow more than the smallest quantity of the product. */
export function canChangeQuantity({ product, availability }: ShoppingCartItem): boolean {
  if (product?.status !== 'active' || availability === 'outOfStock') return false;
  const step = Decimal.parse(product.allowDecimalQuantity ? '0.01' : '1');
  return (['maxAllowedInCart', 'stockQuantity'] as const).every((member) => {
    const limit = JsonHelper.getBigDecimal(product, member);
    // A limit that isn't given doesn't restrict. For decimals, a stock of 0.012 becomes 0.01,
    // which isn't above the step of 0.01, so there is nothing to choose. A stock of 3 with a
    // maximum of 5 passes both tests.
    return !limit || limit.setScale(2).compareTo(step) > 0;
  });
}
