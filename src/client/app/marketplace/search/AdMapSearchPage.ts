import { Icon } from '@/client/model/Icon';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { createSwitchButton } from '@/client/widgets/buttons/createSwitchButton';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { announceResults } from '@/client/widgets/lists/announceResults';
import { copyQuery } from '@/client/widgets/lists/QueryDataList';
import { AdAddressInfoPanel } from '@/client/widgets/maps/AdAddressInfoPanel';
import { GoogleMapHolder } from '@/client/widgets/maps/GoogleMapHolder';
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import { AdAddressResultEnum } from '@/rest/model/enums';
import type { AdQuery } from '@/rest/model/marketplace/AdSearch';
import type { AdResult } from '@/rest/model/marketplace/Advertisement';
import { isBlank } from '@/utils/MobileUtils';
import { adSearch } from './AdSearch';
import { AdSearchFiltersPanel } from './AdSearchFiltersPanel';
import { beginSearch } from './beginSearch';

/** Large enough to get all advertisements in one response. */
const PAGE_SIZE = 999_999_999;

/** The advertisements that match the search, as markers on a map. Open filters take the place of the map. */
export class AdMapSearchPage extends Page {
  protected override readonly title = 'MARKETPLACE.searchAdHeading';
  protected override readonly keptFor = ['VIEW_AD'] as const;
  private readonly searchTurn = this.createTurn();
  private readonly mapPanel = element('div');
  private readonly noResults = element('div', 'noResults', message('UI.noSearchResults'));
  private parts: {
    readonly map: GoogleMapHolder<AdResult>;
    readonly filters: AdSearchFiltersPanel;
    readonly query: AdQuery;
  } | null = null;
  private areFiltersOpen = false;
  /** What the markers were found with. The filters may have been changed since, without a search. */
  private answered: AdQuery | null = null;
  private isEmpty = false;

  override getNotificationStyle(): string | null {
    return this.showsMap() ? 'mapOverlay' : null;
  }

  override isScrollEnabled(): boolean {
    return this.areFiltersOpen;
  }

  override getBackAction(): (() => void) | null {
    return this.areFiltersOpen ? () => this.switchFields() : null;
  }

  protected override async createWidget(): Promise<PageContent> {
    const search = adSearch.take(this);
    if (!search) return beginSearch(this.navigation);
    const map = await this.wait(createAdMap());
    const toList = createSwitchButton(Icon.MARKETPLACE, 'MARKETPLACE.listAdvertisements', () =>
      this.navigation.backOrOpen('AD_SEARCH'),
    );
    const filters = new AdSearchFiltersPanel(search, false, toList);
    filters.setFilterButtonHandler(() => this.switchFields());
    filters.setSearchCommand(() => {
      ScriptBridge.hideKeyboard();
      // Shows the map again if the last search found nothing.
      this.isEmpty = false;
      // Switches before the search: switching hides notices, and would hide the error of a failed search.
      this.switchFields();
      return this.search();
    });
    this.parts = { map, filters, query: search.query };
    this.answered = null;
    this.isEmpty = false;
    this.mapPanel.replaceChildren(map.element);
    this.noResults.dataset.icon = Icon.MAGNIFIER;
    this.arrange();
    return createBlock('adMap', filters, this.noResults, this.mapPanel);
  }

  /** Gives the map its size before the first search: the zoom at which all results are visible depends on the size. */
  override onShown(): void {
    this.onResize();
    if (!this.answered) void this.search();
  }

  override onResize(): void {
    if (this.showsMap()) this.parts?.map.resize(false);
  }

  /** After a change, such as a removed advertisement, loads the markers again. The map stays at its place. */
  override onRedisplay(): Promise<void> | undefined {
    return this.answered && this.entry.isOutdated ? this.search(this.answered) : undefined;
  }

  /** @param former the search to repeat */
  private async search(former: AdQuery | null = null): Promise<void> {
    if (!this.parts) return;
    const { map } = this.parts;
    const query = {
      ...(former ?? copyQuery(this.parts.query)),
      page: null,
      pageSize: PAGE_SIZE,
      addressResult: AdAddressResultEnum.ALL,
    };
    const { rows: ads } = await this.searchTurn
      .renew()
      .load(MarketplaceApi.searchAds, query, { progress: true });
    this.answered = query;
    this.isEmpty = ads.length === 0;
    announceResults(ads.length);
    this.arrange();
    this.onResize();
    if (former) {
      map.setMarkers(ads, false, false);
      return;
    }

    const { latitude, longitude, addressId } = query;
    const reference = latitude == null || longitude == null ? null : { latitude, longitude };
    const isNearMe = reference !== null && isBlank(addressId);
    map.setReferenceMarker(isNearMe ? null : reference, CompatibilityHelper.loadAlternateMarker());
    map.showMyLocation(isNearMe ? reference : null, () => map.setMarkers(ads, !isNearMe, isNearMe));
  }

  private switchFields(): void {
    this.notificationHandler.hideNotice();
    this.areFiltersOpen = !this.areFiltersOpen;
    this.arrange();
    this.applyView();
  }

  private showsMap(): boolean {
    return !this.areFiltersOpen && !this.isEmpty;
  }

  private arrange(): void {
    this.mapPanel.hidden = !this.showsMap();
    this.noResults.hidden = this.areFiltersOpen || this.showsMap();
    this.parts?.filters.setFiltersVisible(this.areFiltersOpen);
    this.parts?.filters.element.classList.toggle('mapOverlay', this.showsMap());
  }
}

function createAdMap(): Promise<GoogleMapHolder<AdResult>> {
  const map = new GoogleMapHolder<AdResult>();
  map.setMarkerResolver({
    getPosition: ({ address }) => address?.location,
    getInfoContent: (ads) => new AdAddressInfoPanel(ads),
    getName: ({ name }) => name ?? '',
  });
  return map.whenReady();
}
