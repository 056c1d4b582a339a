/*
 * Pairs an amount with its currency; either can be null.
 */
import type { Currency } from '@/rest/model/banking/Currency';
import type { Decimal } from '@/utils/Decimal';

export interface CurrencyAmount {
  readonly amount: Decimal | null;
  readonly currency: Currency | null;
}
