import type {
  ShoppingCartItemAvailabilityEnum,
  ShoppingCartItemQuantityAdjustmentEnum,
} from '@/rest/model/enums';
import { Decimal } from '@/utils/Decimal';
import type { LedgerCurrency } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { getByKey } from '../../bank/search';
import { isOnSaleFor, Market, type ProductAd } from '../marketplace/Market';
import { type Line, lineOf } from './lines';

/** What one member is about to buy from one seller in one currency. */
export interface Cart {
  readonly id: string;
  readonly buyer: Member;
  readonly seller: Member;
  readonly currency: LedgerCurrency;
  readonly quantities: Map<ProductAd, Decimal>;
}

export class Carts {
  readonly all = new Set<Cart>();

  constructor(private readonly bank: Bank) {}

  of(buyer: Member): Cart[] {
    return [...this.all].filter((cart) => cart.buyer === buyer);
  }

  /** The number of products in all carts of the buyer, whatever their quantities. */
  countOf(buyer: Member): number {
    return this.of(buyer).reduce((count, { quantities }) => count + quantities.size, 0);
  }

  get(buyer: Member, id: string): Cart {
    return getByKey(this.of(buyer), id, 'ShoppingCart');
  }

  /** Finds a product in the buyer's carts by its id, even when its advertisement was deleted. */
  findEntry(buyer: Member, id: string): { cart: Cart; ad: ProductAd; quantity: Decimal } | undefined {
    return this.of(buyer)
      .flatMap((cart) => [...cart.quantities].map(([ad, quantity]) => ({ cart, ad, quantity })))
      .find(({ ad }) => ad.id === id);
  }

  /** Puts a product into the buyer's cart without checking anything. */
  put(buyer: Member, ad: ProductAd, quantity: Decimal | string): Cart {
    const { owner, currency } = ad;
    const cart = this.of(buyer).find((one) => one.seller === owner && one.currency === currency) ?? {
      id: this.bank.nextId(),
      buyer,
      seller: owner,
      currency,
      quantities: new Map(),
    };
    cart.quantities.set(ad, Decimal.of(quantity));
    this.all.add(cart);
    return cart;
  }

  remove(cart: Cart, ad: ProductAd): void {
    cart.quantities.delete(ad);
    if (cart.quantities.size === 0) this.all.delete(cart);
  }

  availabilityOf({ buyer }: Cart, ad: ProductAd): ShoppingCartItemAvailabilityEnum {
    if (!this.bank.use(Market).ads.has(ad) || !isOnSaleFor(ad, buyer)) return 'unavailable';
    const { stock, minInCart } = ad.product;
    return stock && (stock.signum() <= 0 || stock.compareTo(minInCart ?? stock) < 0)
      ? 'outOfStock'
      : 'available';
  }

  /** The products of the cart that are available, at today's prices. */
  linesOf(cart: Cart): Line[] {
    return [...cart.quantities]
      .filter(([ad]) => this.availabilityOf(cart, ad) === 'available')
      .map(([ad, quantity]) => lineOf(ad, quantity));
  }
}

/** The allowed quantity that is nearest to the wanted one, and the limit that made them differ, if any. */
export function fitQuantity(
  { product: { stock, minInCart, maxInCart } }: ProductAd,
  wanted: Decimal,
): { quantity: Decimal; limit?: ShoppingCartItemQuantityAdjustmentEnum } {
  const isStockTighter = stock && (!maxInCart || stock.compareTo(maxInCart) < 0);
  const most = isStockTighter ? stock : maxInCart;
  if (most && wanted.compareTo(most) > 0) return { quantity: most, limit: isStockTighter ? 'stock' : 'max' };
  if (minInCart && wanted.compareTo(minInCart) < 0) return { quantity: minInCart, limit: 'min' };
  return { quantity: wanted };
}
