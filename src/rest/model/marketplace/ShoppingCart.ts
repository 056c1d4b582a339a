import type { Currency } from '@/rest/model/banking/Currency';
import type { User } from '@/rest/model/users/User';

/** What a member is about to buy from one seller. */
export interface ShoppingCart {
  readonly id?: string;
  readonly seller?: User;
  readonly currency?: Currency;
}
