/*
 * Builds the filters of the voucher search from what the server offers for it. The filters receive
 * the same query object as the panel, so they work on one shared state, each on its own property
 * or properties. The voucher types and the mask of the code come from the search data.
 */
import { radioFilter, statusFilter } from '@/client/ui/filters/choiceFilters';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { amountFilter, periodFilter, textFilter } from '@/client/ui/filters/valueFilters';
import { VoucherStatusEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import { MaskedField } from '@/client/widgets/fields/text/MaskedField';
import { VoucherCreationTypeEnum } from '@/rest/model/enums';
import type { VoucherQuery, VouchersDataForSearch } from '@/rest/model/vouchers/voucherSearches';
import { VoucherCreationTypeEnumTranslationHandler } from '../voucherTexts';
import { voucherTypeFilter } from './voucherTypeFilter';

export class VoucherSearchFiltersPanel extends FilterListPanel<VoucherQuery> {
  /**
   * Both parts of the data may be missing. Without types, the type filter falls back to an empty
   * list and stays hidden; without a mask, the field for the code is given null.
   */
  constructor(query: VoucherQuery, { types, mask }: VouchersDataForSearch) {
    super(query, [
      voucherTypeFilter(query, types),
      statusFilter(query, 'statuses', 'VOUCHERS.status', VoucherStatusEnumTranslationHandler),
      textFilter(query, 'token', 'VOUCHERS.token', new MaskedField(mask ?? null)),
      radioFilter(
        query,
        'creationType',
        'VOUCHERS.searchCreationType',
        [VoucherCreationTypeEnum.BOUGHT, VoucherCreationTypeEnum.SENT],
        VoucherCreationTypeEnumTranslationHandler,
      ),
      amountFilter(query, 'VOUCHERS.amount'),
      periodFilter(query, 'creationPeriod', 'VOUCHERS.creationDate'),
      periodFilter(query, 'expirationPeriod', 'VOUCHERS.expirationDate'),
    ]);
  }
}
