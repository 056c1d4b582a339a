/*
 * Shows the results of the search that the category browser, this list and the map share through
 * adSearch. The page first takes over that search, and starts a new one if there is none. Its
 * filters and its list then work on the query of the search, while the breadcrumb, the category
 * button and the map button lead to the other views.
 */
import { Icon } from '@/client/model/Icon';
import type { Search } from '@/client/ui/frames/SearchPage';
import { SearchPage } from '@/client/ui/frames/SearchPage';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { createSwitchButton } from '@/client/widgets/buttons/createSwitchButton';
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import type { AdResult } from '@/rest/model/marketplace/Advertisement';
import { AdCategoriesBreadcrumb } from '../categories/AdCategoriesBreadcrumb';
import { AdDataList } from '../list/AdDataList';
import { type AdSearch, adSearch } from './AdSearch';
import { AdSearchFiltersPanel } from './AdSearchFiltersPanel';
import { beginSearch } from './beginSearch';

/** The advertisements that match the search which the category browser began. */
export class AdvertisementSearchPage extends SearchPage<AdResult> {
  protected override readonly title = 'MARKETPLACE.searchAdHeading';
  protected override readonly keptFor = ['VIEW_AD', 'SHOPPING_CART'] as const;
  protected override readonly waitsFor = 'data';

  protected override async createWidget(): Promise<PageContent> {
    // The page can be opened without a search to continue. Only after this check may
    // createSearch() rely on require().
    return adSearch.take(this) ? super.createWidget() : beginSearch(this.navigation);
  }

  protected override createSearch(): Search<AdResult> {
    const search = adSearch.require(this);
    const { searchByDistanceData, currencies } = search.dataForSearch;
    // The map button exists only if the search data includes the data for searching by distance.
    const mapButton =
      searchByDistanceData && createSwitchButton(Icon.MENU_MAP, 'HOME.directory', () => this.openMap(search));
    const breadcrumb = new AdCategoriesBreadcrumb((level) => this.backAndSearch(search, level));
    breadcrumb.fill(search.categoryPath);
    const browse = () => this.navigation.backOrOpen('BROWSE_AD_CATEGORIES', this.parameters.copy());
    // The breadcrumb appears only if a category is open. With an empty path, currentCategory is
    // undefined and so is the head.
    return {
      head: search.currentCategory && breadcrumb,
      filters: new AdSearchFiltersPanel(search, true, mapButton),
      actions: [{ key: 'MARKETPLACE.listCategories', onTap: browse }],
      list: new AdDataList(MarketplaceApi.searchAds, search.query, {
        showsPublisher: true,
        offersHeart: true,
        currencies,
      }),
    };
  }

  private openMap(search: AdSearch): void {
    // Must happen before the map page opens, because that page takes its search from adSearch
    // while it's being built.
    adSearch.give(search);
    this.navigation.open('AD_MAP_SEARCH');
  }

  /**
   * Trims the path before writing the category, since writeCategory() reads the last entry. With
   * the path A, B, C, level 1 leaves A and writes its identifier. Level 0 empties the path, so
   * that no category is current.
   */
  private backAndSearch(search: AdSearch, level: number): void {
    search.backToLevel(level);
    search.writeCategory();
    this.navigation.back();
  }
}
