import { entityFilter } from '@/client/ui/filters/choiceFilters';
import type { Filter } from '@/client/ui/filters/Filter';
import { LoggedUser } from '@/client/ui/LoggedUser';
import type { VoucherType } from '@/rest/model/vouchers/Voucher';
import type { VoucherQuery } from '@/rest/model/vouchers/voucherSearches';

/** Shown only to administrators, and only for several types. When hidden, it leaves the query's types unchanged. */
export function voucherTypeFilter(
  query: Pick<VoucherQuery, 'types'>,
  types: readonly VoucherType[] = [],
): Filter {
  const filter = entityFilter(query, 'types', 'VOUCHERS.voucherType', types);
  if (LoggedUser.isAdministrator() && types.length > 1) return filter;
  return { ...filter, addTo() {}, describe: () => [] };
}
