/*
 * Prices a quantity of a product, sums such lines and converts them for the REST API. Carts and
 * orders both use these lines.
 */
import type { OrderItem } from '@/rest/model/marketplace/Order';
import { Decimal } from '@/utils/Decimal';
import { type ProductAd, priceOf, statusOf } from '../marketplace/Market';

/** A quantity of a product, and its price. */
export interface Line {
  readonly ad: ProductAd;
  readonly quantity: Decimal;
  readonly price: Decimal;
  readonly total: Decimal;
}

/**
 * Takes the price at the moment of the call, so a stored order keeps its lines' prices.
 */
export function lineOf(ad: ProductAd, quantity: Decimal): Line {
  const price = priceOf(ad);
  // The total gets the currency's number of decimals here, before any summing, so a sum matches
  // the line totals shown.
  return { ad, quantity, price, total: price.multiply(quantity).setScale(ad.currency.decimalDigits) };
}

/**
 * Gives zero for an empty list.
 */
export function sumOf(lines: readonly Line[]): Decimal {
  return lines.reduce((sum, { total }) => sum.add(total), Decimal.ZERO);
}

/**
 * Limits and stock are left out if the product has none.
 */
export function lineView({ ad, quantity, price, total }: Line): OrderItem {
  const { number, stock, allowsDecimal, minInCart, maxInCart } = ad.product;
  return {
    product: {
      id: ad.id,
      name: ad.name,
      productNumber: number,
      image: ad.images[0]?.view,
      status: statusOf(ad),
      allowDecimalQuantity: allowsDecimal,
      minAllowedInCart: minInCart?.toPlainString(),
      maxAllowedInCart: maxInCart?.toPlainString(),
      stockQuantity: stock?.toPlainString(),
    },
    quantity: quantity.toPlainString(),
    price: price.toPlainString(),
    totalPrice: total.toPlainString(),
  };
}
