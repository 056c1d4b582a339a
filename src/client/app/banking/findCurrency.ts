import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { Currency } from '@/rest/model/banking/Currency';

/** Search results hold only a currency's id or internal name; accounts and account types hold the whole currency. */
export function findCurrency(
  holders: readonly { readonly currency?: Currency }[] | null | undefined,
  key: string | undefined,
): Currency | null {
  return holders?.find(({ currency }) => EntityHelper.matches(key, currency))?.currency ?? null;
}
