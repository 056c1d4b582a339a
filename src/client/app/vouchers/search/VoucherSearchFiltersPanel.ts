import { statusFilter } from '@/client/ui/filters/choiceFilters';
import { type Filter, fieldFilter } from '@/client/ui/filters/Filter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { amountFilter, periodFilter, textFilter } from '@/client/ui/filters/valueFilters';
import { VoucherStatusEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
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
      creationTypeFilter(query),
      amountFilter(query, message('VOUCHERS.amount')),
      periodFilter(query, 'creationPeriod', message('VOUCHERS.creationDate')),
      periodFilter(query, 'expirationPeriod', message('VOUCHERS.expirationDate')),
    ]);
  }
}

function creationTypeFilter(query: VoucherQuery): Filter {
  const describe = (type: VoucherCreationTypeEnum | null) =>
    VoucherCreationTypeEnumTranslationHandler.translate(type);
  const field = new RadioButtonGroupField<VoucherCreationTypeEnum | null>('creationType', {
    resolver: optionResolver((type) => describe(type) ?? message('UI.all')),
    options: [null, VoucherCreationTypeEnum.BOUGHT, VoucherCreationTypeEnum.SENT],
  });
  return fieldFilter(field, {
    label: message('VOUCHERS.searchCreationType'),
    read: () => query.creationType ?? null,
    write: (type) => {
      query.creationType = type;
    },
    describe,
  });
}
