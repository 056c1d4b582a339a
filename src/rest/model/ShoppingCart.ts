import type { Currency } from './Currency';
import type { User } from './User';

/** What a member is about to buy from one seller. */
export interface ShoppingCart {
  readonly id?: string;
  readonly seller?: User;
  readonly currency?: Currency;
}
