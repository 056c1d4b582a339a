import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { Currency } from '@/rest/model/banking/Currency';

/** Finds a currency among accounts or account types: search results hold only its id or internal name. */
export function findCurrency(
  holders: readonly { readonly currency?: Currency }[] | null | undefined,
  key: string | undefined,
): Currency | null {
  return holders?.find(({ currency }) => EntityHelper.matches(key, currency))?.currency ?? null;
}
