import type { Currency } from '@/rest/model/Currency';
import type { ShoppingCart } from '@/rest/model/ShoppingCart';

/** The carts that are paid in the same currency. */
export interface ShoppingCartsByCurrency {
  readonly currency: Currency | null;
  readonly carts: readonly ShoppingCart[];
}
