import { radioFilter, statusFilter } from '@/client/ui/filters/choiceFilters';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { amountFilter, periodFilter, textFilter } from '@/client/ui/filters/valueFilters';
import { VoucherStatusEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { MaskedField } from '@/client/widgets/fields/text/MaskedField';
import { VoucherCreationTypeEnum, VoucherStatusEnum } from '@/rest/model/enums';
import { valuesOf } from '@/rest/model/enums/serverEnum';
import type { VoucherQuery, VouchersDataForSearch } from '@/rest/model/vouchers/voucherSearches';
import { VoucherCreationTypeEnumTranslationHandler } from '../voucherTexts';
import { voucherTypeFilter } from './voucherTypeFilter';

export class VoucherSearchFiltersPanel extends FilterListPanel<VoucherQuery> {
  constructor(query: VoucherQuery, { types, mask }: VouchersDataForSearch) {
    super(query, [
      voucherTypeFilter(query, types),
      statusFilter(
        query,
        'statuses',
        message('VOUCHERS.status'),
        valuesOf(VoucherStatusEnum),
        VoucherStatusEnumTranslationHandler,
      ),
      textFilter(query, 'token', message('VOUCHERS.token'), new MaskedField(mask ?? null)),
      radioFilter(
        query,
        'creationType',
        message('VOUCHERS.searchCreationType'),
        [VoucherCreationTypeEnum.BOUGHT, VoucherCreationTypeEnum.SENT],
        VoucherCreationTypeEnumTranslationHandler,
      ),
      amountFilter(query, message('VOUCHERS.amount')),
      periodFilter(query, 'creationPeriod', message('VOUCHERS.creationDate')),
      periodFilter(query, 'expirationPeriod', message('VOUCHERS.expirationDate')),
    ]);
  }
}
