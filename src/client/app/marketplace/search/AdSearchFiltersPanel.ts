import { groupsFilter } from '@/client/ui/filters/choiceFilters';
import { distanceFilter } from '@/client/ui/filters/distanceFilter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { rangeFilter, textFilter } from '@/client/ui/filters/valueFilters';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { ActionButton } from '@/client/widgets/buttons/ActionButton';
import type { Optional } from '@/client/widgets/core/parts';
import type { AdDataForSearch, AdQuery } from '@/rest/model/marketplace/AdSearch';
import type { AdSearch } from './AdSearch';
import { currencyFilter, favoritesFilter, fieldsFilter, kindFilter, publisherFilter } from './adFilters';

/** The filters of the list, the map and the category browser, which all work on one query. */
export class AdSearchFiltersPanel extends FilterListPanel<AdQuery> {
  private readonly data: AdDataForSearch;

  /** @param switchButton leads from the list to the map, or back */
  constructor(
    { query, dataForSearch: data }: AdSearch,
    showsSummary: boolean,
    switchButton: Optional<ActionButton> = null,
  ) {
    super(query, [
      textFilter(query, 'keywords', 'MARKETPLACE.keywords'),
      publisherFilter(query),
      favoritesFilter(query),
      distanceFilter(query, data.searchByDistanceData),
      kindFilter(query, data),
      currencyFilter(query, data),
      !query.user && groupsFilter(query, data.groups),
      rangeFilter(query, 'priceRange', 'MARKETPLACE.priceRange'),
      fieldsFilter(query, data),
    ]);
    this.data = data;
    this.showsSummary = showsSummary;
    this.refreshSummary();
    if (switchButton) {
      this.addStyleName('multiActionSearchFilter');
      this.addBesideButton(switchButton);
    }
  }

  /**
   * Some filters can be absent, and then nothing would replace their old value in the query. So reset these values
   * before the other filters write theirs. The currency gets a default: a price range needs one, but a sole currency
   * has no filter.
   */
  protected override writeQuery(): void {
    const { query, data } = this;
    query.currency = EntityHelper.getIdentifier(data.currencies?.[0]);
    query.kind = query.favoriteFor = query.addressResult = null;
    query.maxDistance = query.latitude = query.longitude = null;
    super.writeQuery();
  }
}
