/*
 * Builds the filters for a user's voucher transactions: by voucher type, by kind and by date. The
 * filter for kinds has to translate between a field with several values and a query whose form is
 * left to `setVoucherTransactionKinds`. It is left out if the caller says that there are no kinds
 * to choose from.
 */
import { type Filter, fieldFilter } from '@/client/ui/filters/Filter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { periodFilter } from '@/client/ui/filters/valueFilters';
import { setVoucherTransactionKinds } from '@/client/utils/compatibility/vouchers';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { isOlderThan } from '@/rest/isOlderThan';
import { VoucherTransactionKind } from '@/rest/model/enums';
import { valuesOf } from '@/rest/model/enums/serverEnum';
import type {
  VoucherTransactionQuery,
  VoucherTransactionsDataForSearch,
} from '@/rest/model/vouchers/voucherSearches';
import { voucherTypeFilter } from '../search/voucherTypeFilter';
import { VoucherTransactionKindTranslatioHandler } from '../voucherTexts';

export class VoucherTransactionSearchFilterPanel extends FilterListPanel<VoucherTransactionQuery> {
  constructor(
    query: VoucherTransactionQuery,
    { types }: VoucherTransactionsDataForSearch,
    hasKinds: boolean,
  ) {
    super(query, [
      voucherTypeFilter(query, types),
      hasKinds && kindFilter(query),
      periodFilter(query, 'datePeriod', 'VOUCHERS.date'),
    ]);
  }
}

/**
 * Creates the field first and then wraps it in a filter whose functions copy the choice from and
 * to the query.
 */
function kindFilter(query: VoucherTransactionQuery): Filter {
  const field = new MultiSelectionField<VoucherTransactionKind>({
    resolver: optionResolver((kind) => VoucherTransactionKindTranslatioHandler.translate(kind)),
    isClearable: true,
  });
  // With radio buttons the user can choose one kind at a time, although the field still works with
  // a list.
  if (isOlderThan(16, 0)) field.getOptionList().useRadioButtons();
  field.setOptions(valuesOf(VoucherTransactionKind));
  return fieldFilter(field, {
    label: 'VOUCHERS.transactionType',
    // The field expects a list: a proposed REDEEM becomes `[REDEEM]`, and no kind becomes an empty
    // list, so nothing is selected.
    read: () => (query.kind ? [query.kind] : []),
    write: (kinds) => {
      // The query that the server proposes may hold a kind, which would filter in addition to the chosen kinds.
      delete query.kind;
      // Comes after the deletion, so that a kind which this call may store in the query isn't
      // removed again.
      setVoucherTransactionKinds(query, kinds);
    },
    // Uses the same translations as the options, so the summary and the field name a kind alike.
    describe: (kinds) => formatter().formatEnums(kinds, VoucherTransactionKindTranslatioHandler),
  });
}
