/*
 * Offers filters for the user's own advertisements: keywords, status and order. All of them work
 * on the query object that the caller passes in, so the caller's list sees the values they write.
 */
import { orderFilter, statusFilter } from '@/client/ui/filters/choiceFilters';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { textFilter } from '@/client/ui/filters/valueFilters';
import { AdOrderByEnum, AdStatusEnum } from '@/rest/model/enums';
import type { AdQuery, UserAdsDataForSearch } from '@/rest/model/marketplace/AdSearch';
import { AdOrderByEnumTranslationHandler, AdStatusEnumTranslationHandler } from '../adTranslationHandlers';

const { ACTIVE, DRAFT, EXPIRED, HIDDEN, PENDING, SCHEDULED } = AdStatusEnum;
const { DATE, DISTANCE, PRICE_ASC, PRICE_DESC, RELEVANCE } = AdOrderByEnum;

export class UserAdSearchFiltersPanel extends FilterListPanel<AdQuery> {
  constructor(query: AdQuery, { requiresAuthorization }: UserAdsDataForSearch) {
    // DRAFT and PENDING are offered only if advertisements require authorization. Otherwise the
    // choice shrinks from six statuses to four. This is computed before super(), which works
    // because it doesn't touch this.
    const statuses = requiresAuthorization
      ? [ACTIVE, DRAFT, EXPIRED, HIDDEN, PENDING, SCHEDULED]
      : [ACTIVE, EXPIRED, HIDDEN, SCHEDULED];
    super(query, [
      textFilter(query, 'keywords', 'MARKETPLACE.keywords'),
      statusFilter(query, 'statuses', 'MARKETPLACE.adStatus', AdStatusEnumTranslationHandler, statuses),
      orderFilter(
        query,
        'MARKETPLACE.orderBy',
        [DATE, DISTANCE, PRICE_ASC, PRICE_DESC, RELEVANCE],
        AdOrderByEnumTranslationHandler,
      ),
    ]);
  }
}
