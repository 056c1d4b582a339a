/*
 * Searches for users and shows them as markers, with a map and a filter panel that take turns in
 * the same place. Building the page loads the search data, waits for the map and lets the user's
 * preference decide whether a first search is planned, which starts once the page is shown.
 * Searches started by the user copy the applied filters into a shared query, load the users and
 * replace the markers.
 */
import { Icon } from '@/client/model/Icon';
import { Page } from '@/client/ui/Page';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { OwnField } from '@/client/utils/customFields/profileFields';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Configuration } from '@/client/utils/store/Configuration';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { createSwitchButton } from '@/client/widgets/buttons/createSwitchButton';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { onlyOpens, opens } from '@/client/widgets/core/opens';
import { createBlock } from '@/client/widgets/core/parts';
import { afterLookUps } from '@/client/widgets/fields/autocomplete/afterLookUps';
import { GoogleMapHolder } from '@/client/widgets/maps/GoogleMapHolder';
import { UserAddressInfoPanel } from '@/client/widgets/maps/UserAddressInfoPanel';
import { UsersApi } from '@/rest/api/users/UsersApi';
import { MapPreferenceEnum, MobileAppOperationEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { DataForMapSearch, UserQuery } from '@/rest/model/users/UserSearch';
import { MapFiltersPanel } from './MapFiltersPanel';

/** In the server's unit of distance. */
const NEAR_ME_DISTANCE = 10;

/** Shows users as markers on a map, or the filters in place of the map. */
export class MapDirectoryPage extends Page {
  protected override readonly title = 'USERS.directory';
  protected override readonly keptFor = ['USER_PROFILE'] as const;
  private readonly searchTurn = this.createTurn();
  private readonly mapPanel = element('div', 'mapPanel');
  private map: GoogleMapHolder<User> | null = null;
  private filters: MapFiltersPanel | null = null;
  /**
   * Starts as a copy of the server's query and takes in the filters with each search. A position
   * is added for a search nearby and removed again by search().
   */
  private query: UserQuery = {};
  private hasSearched = false;
  /**
   * Runs once the page is visible: the map needs its size, and a failed search must not keep the page from opening.
   */
  private firstSearch: (() => void) | null = null;

  override getNotificationStyle(): string | null {
    return this.showsMap() ? 'mapOverlay' : null;
  }

  override isScrollEnabled(): boolean {
    return !this.showsMap();
  }

  /**
   * With the filters open, going back returns to the map instead of leaving the page.
   */
  override getBackAction(): (() => void) | null {
    return this.showsMap() ? null : () => this.switchFields();
  }

  protected override async createWidget(): Promise<Content> {
    const data = await this.load(UsersApi.getDataForMapSearch, {});
    const map = await this.wait(createMap(data));
    const onSearch = () => this.startSearch(() => this.search(true));
    const onFindNearMe = () => this.startSearch(() => this.searchNearMe());
    this.map = map;
    // A copy, since applyFilters() and searchNearMe() assign into it. They would otherwise change
    // the loaded data, which the filter and info panels use too.
    this.query = { ...data.query };
    // A newly built map has no markers, whatever an earlier one showed.
    this.hasSearched = false;
    this.filters = new MapFiltersPanel(data, { onSearch, onFindNearMe });
    this.mapPanel.replaceChildren(map.element, this.createBar());

    const preference = Configuration.getDataForUser()?.mapPreference;
    if (preference === MapPreferenceEnum.LOCAL_MAP) this.firstSearch = onFindNearMe;
    if (preference === MapPreferenceEnum.DEFAULT_MAP) this.firstSearch = onSearch;
    // With another preference, or none, no search is planned and the page begins with the filters.
    // These must be assigned by now, or they wouldn't be shown or hidden along with the map.
    this.setMapVisible(this.firstSearch !== null);
    return createBlock('pageColumn', this.mapPanel, this.filters);
  }

  override onShown(): void {
    this.onResize();
    // Cleared right after the call, so showing the page again, as on return from a profile,
    // doesn't repeat the search.
    this.firstSearch?.();
    this.firstSearch = null;
  }

  override onResize(): void {
    // Skipped while the filters are open, because a hidden element has no size to give the map.
    if (this.showsMap()) this.map?.resize(true);
  }

  private createBar(): HTMLElement {
    const filterButton = new ActionButton({
      icon: Icon.ACTION_MENU,
      key: 'UI.advancedSearch',
      onTap: onlyOpens(() => this.openFilters()),
    });
    filterButton.addStyleName('filterButton', 'mapOverlay');
    return createBlock(
      'filterBar multiActionSearchFilter',
      filterButton,
      MobilePermissions.hasPermission(MobileAppOperationEnum.USERS_SEARCH) &&
        createSwitchButton(Icon.USERS, 'USERS.heading', opens('USER_SEARCH'), 'mapOverlay'),
    );
  }

  /** If the map has no markers yet, they're loaded while the filters are open. */
  private openFilters(): void {
    this.switchFields();
    // This goes past the return if, for example, the page began with the filters and the user went
    // back to the map without searching. The next opening then loads the markers.
    if (this.hasSearched) return;
    this.applyFilters();
    void this.search(false);
  }

  private startSearch(search: () => void): void {
    ScriptBridge.hideKeyboard();
    void afterLookUps(() => {
      // Must come before switchFields(), which resets the form to the applied values. The other
      // way round, what the user has just entered would be lost before it was read.
      this.applyFilters();
      if (!this.showsMap()) this.switchFields();
      search();
    });
  }

  private applyFilters(): void {
    this.hasSearched = true;
    // Keys that apply() returns as undefined overwrite too, so emptied keywords also vanish from
    // the query. Other parts of the server's query stay.
    Object.assign(this.query, this.filters?.apply());
  }

  private searchNearMe(): void {
    this.map?.locate((position) => {
      // Locating takes time, in which the user may have moved on to another page.
      if (!position || !this.layout.pageSwitch.isTurnOf(this)) return;
      const { latitude, longitude } = position;
      Object.assign(this.query, { latitude, longitude, maxDistance: NEAR_ME_DISTANCE });
      void this.search(false, true);
    });
  }

  private async search(mayFit: boolean, isNearMe = false): Promise<void> {
    // Keeps the object with the position for this request, while this.query is replaced below for
    // the next one.
    const { query } = this;
    // The position is used for one search only.
    this.query = { ...query, latitude: null, longitude: null };
    this.notificationHandler.hideNotice();
    const { rows: users } = await this.searchTurn
      .renew()
      .load(UsersApi.searchMapUsers, query, { progress: true });
    // The second argument of setMarkers() is true just for a search from the search button that
    // filters by city. Opening the filters and searching nearby pass false for mayFit, whatever
    // the filters say.
    const isByCity = (query.profileFields ?? []).some((filter) => filter.includes(OwnField.ADDRESS_CITY));
    this.map?.setMarkers(users, mayFit && isByCity, isNearMe);
  }

  private switchFields(): void {
    this.notificationHandler.hideNotice();
    this.setMapVisible(!this.showsMap());
    // Runs in both directions: leaving the filters drops changes that weren't searched for, and
    // opening them shows the values behind the current markers.
    this.filters?.showApplied();
    this.applyView();
  }

  /**
   * Read from the element itself, so no separate flag can disagree with what is visible.
   */
  private showsMap(): boolean {
    return !this.mapPanel.hidden;
  }

  private setMapVisible(isVisible: boolean): void {
    this.mapPanel.hidden = !isVisible;
    this.filters?.setVisible(!isVisible);
  }
}

function createMap(data: DataForMapSearch): Promise<GoogleMapHolder<User>> {
  const map = new GoogleMapHolder<User>({
    center: data.defaultMapLocation,
    zoom: data.defaultMapZoomMobile,
    hasGpsButton: true,
  });
  // A user without an address or location yields undefined as the position.
  map.setMarkerResolver({
    getPosition: ({ address }) => address?.location,
    getInfoContent: (users) => new UserAddressInfoPanel(users, data),
    getName: (user) => formatter().formatDisplayName(user),
  });
  return map.whenReady();
}
