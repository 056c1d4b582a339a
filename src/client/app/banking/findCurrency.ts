import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { Currency } from '@/rest/model/banking/Currency';

/** Lists name a currency only by its id or internal name; accounts and their types have all of it. */
export function findCurrency(
  holders: readonly { readonly currency?: Currency }[] | null | undefined,
  key: string | undefined,
): Currency | null {
  return holders?.find(({ currency }) => EntityHelper.matches(key, currency))?.currency ?? null;
}
