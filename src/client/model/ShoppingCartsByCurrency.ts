import type { Currency } from '@/rest/model/banking/Currency';
import type { ShoppingCart } from '@/rest/model/marketplace/ShoppingCart';

/** The carts that are paid in the same currency. */
export interface ShoppingCartsByCurrency {
  readonly currency: Currency | null;
  readonly carts: readonly ShoppingCart[];
}
