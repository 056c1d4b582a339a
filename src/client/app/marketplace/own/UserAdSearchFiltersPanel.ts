import { statusFilter } from '@/client/ui/filters/choiceFilters';
import type { Filter } from '@/client/ui/filters/Filter';
import { fieldFilter } from '@/client/ui/filters/Filter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { textFilter } from '@/client/ui/filters/valueFilters';
import { message } from '@/client/utils/text/TranslationHelper';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { AdOrderByEnum, AdStatusEnum } from '@/rest/model/enums';
import type { AdQuery, UserAdsDataForSearch } from '@/rest/model/marketplace/AdSearch';
import { AdOrderByEnumTranslationHandler, AdStatusEnumTranslationHandler } from '../adTranslationHandlers';

const { ACTIVE, DRAFT, EXPIRED, HIDDEN, PENDING, SCHEDULED } = AdStatusEnum;
const { DATE, DISTANCE, PRICE_ASC, PRICE_DESC, RELEVANCE } = AdOrderByEnum;

export class UserAdSearchFiltersPanel extends FilterListPanel<AdQuery> {
  constructor(query: AdQuery, { requiresAuthorization }: UserAdsDataForSearch) {
    const statuses = requiresAuthorization
      ? [ACTIVE, DRAFT, EXPIRED, HIDDEN, PENDING, SCHEDULED]
      : [ACTIVE, EXPIRED, HIDDEN, SCHEDULED];
    super(query, [
      textFilter(query, 'keywords', message('MARKETPLACE.keywords')),
      statusFilter(
        query,
        'statuses',
        message('MARKETPLACE.adStatus'),
        statuses,
        AdStatusEnumTranslationHandler,
      ),
      orderFilter(query),
    ]);
  }
}

function orderFilter(query: AdQuery): Filter {
  const field = new SingleSelectionField<AdOrderByEnum>({
    resolver: optionResolver((order) => AdOrderByEnumTranslationHandler.translate(order)),
    options: [DATE, DISTANCE, PRICE_ASC, PRICE_DESC, RELEVANCE],
  });
  return fieldFilter(field, {
    label: message('MARKETPLACE.orderBy'),
    read: () => query.orderBy ?? null,
    write: (order) => {
      query.orderBy = order;
    },
    describe: (order) => AdOrderByEnumTranslationHandler.translate(order),
  });
}
