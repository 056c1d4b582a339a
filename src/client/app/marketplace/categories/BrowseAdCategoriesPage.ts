/*
 * Lets users look for advertisements by keywords, by category or with filters, and hands the
 * resulting search to the results page. One AdSearch holds the query and the category path; the
 * filters panel works on the same object. Tapping a category goes down a level, or starts the
 * search when it has no subcategories. The filters and the category browser take turns on the
 * screen, and whether the browser is hidden tells which of them is open.
 */
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { createBlock } from '@/client/widgets/core/parts';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import { AdInitialSearchTypeEnum, AdKind } from '@/rest/model/enums';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';
import { isBlank } from '@/utils/MobileUtils';
import { AdSearch, adSearch } from '../search/AdSearch';
import { AdSearchFiltersPanel } from '../search/AdSearchFiltersPanel';
import { AdCategoriesBreadcrumb } from './AdCategoriesBreadcrumb';
import { AdCategoriesList } from './AdCategoriesList';

/** The first page of the marketplace. Each time the page is built, it begins a new search. */
export class BrowseAdCategoriesPage extends Page {
  protected override readonly title = 'MARKETPLACE.searchAdHeading';
  protected override readonly keptFor = ['AD_SEARCH'] as const;
  private readonly keywords = new TextField();
  private readonly listButton = new ActionButton({
    key: 'MARKETPLACE.listAdvertisements',
    onTap: () => this.searchByKeywords(),
  });
  private readonly breadcrumb = new AdCategoriesBreadcrumb((level) => this.backToLevel(level));
  private readonly list = new AdCategoriesList(
    (category) => this.navigateToCategory(category),
    this.breadcrumb,
  );
  /**
   * Fields are initialized from top to bottom, so the keywords, the button and the list must be
   * declared above this block, and the breadcrumb above the list.
   */
  private readonly browser = createBlock(
    'adBrowser',
    new FormPanel(this.keywords, this.listButton).addFormStyle('smallSpace'),
    this.list,
  );
  /**
   * An empty search stands in until createWidget has loaded the data, so that the state is never
   * null.
   */
  private state = new AdSearch({}, null, null);
  private filters: AdSearchFiltersPanel | null = null;

  override init(): void {
    this.listButton.setDependentStyle('topSpace');
    const { keywords } = this;
    const placeholder = message('MARKETPLACE.searchByKeywords');
    keywords.setPlaceholder(placeholder);
    // Both kinds of change rename the button, so its text follows the typing as well as a finished
    // change.
    keywords.addChangeHandler(() => this.nameListButton());
    keywords.addInstantChangeHandler(() => this.nameListButton());
    keywords.addEnterHandler(() => this.searchByKeywords());
  }

  protected override async createWidget(): Promise<PageContent> {
    const seller = this.parameters.getString('seller');
    const kind = this.parameters.getEnum('kind', AdKind);
    const data = await this.load(MarketplaceApi.getMarketplaceDataForSearch, { kind });
    // A blank seller becomes null, so that it doesn't count as a restriction to somebody.
    this.state = new AdSearch(data, isBlank(seller) ? null : seller, kind);
    this.filters = new AdSearchFiltersPanel(this.state, false);
    this.filters.setSearchCommand(() => this.search());
    this.filters.setFilterButtonHandler(() => this.switchFields());
    // Must come after the panel and the state are assigned, because it hides the one and takes the
    // keywords from the other.
    this.setFiltersOpen(false);
    this.showLevel();
    const widget = createBlock('searchPage', this.filters, this.browser);
    const startsWithList = !isBlank(seller) || data.adInitialSearchType === AdInitialSearchTypeEnum.ADS;
    // A user who comes back from the results sees the categories, and must not be led to the results again.
    return startsWithList && !this.entry.isRevisited
      ? { becomesCurrent: true, leadOn: () => this.openList(), widget }
      : widget;
  }

  /**
   * The page is kept while the results are open, so the search may have changed meanwhile. The
   * filters and the keywords are read from it again, and the path is set back to its current
   * level.
   */
  override onRedisplay(): void {
    this.setFiltersOpen(false);
    this.filters?.initFilters();
    this.state.backToLevel(this.state.currentLevel);
    this.showLevel();
  }

  /**
   * Goes back one step at a time: out of the filters first, then up one level, and from the top
   * level to the previous page.
   */
  protected override readonly onBack = () => {
    const { currentLevel } = this.state;
    if (this.browser.hidden) this.switchFields();
    else if (currentLevel > 0) this.backToLevel(currentLevel - 1);
    else this.navigation.back();
  };

  private navigateToCategory(category: AdCategory): void {
    const { state } = this;
    // Whatever lies beyond the current level is cut off before the tapped category is added: at
    // level 1, a path of A and B becomes A and C.
    state.categoryPath = [...state.categoryPath.slice(0, state.currentLevel), category];
    if (category.children?.length) this.backToLevel(state.currentLevel);
    else this.search();
  }

  private backToLevel(level: number): void {
    this.state.backToLevel(level);
    this.showLevel();
    ScriptBridge.refreshScroll(true);
  }

  private showLevel(): void {
    const { categoryPath, currentCategory, dataForSearch } = this.state;
    this.breadcrumb.fill(categoryPath);
    // Without a current category, at the top, the list shows the main categories from the server.
    this.list.setItems(currentCategory?.children ?? dataForSearch.categories ?? []);
  }

  private searchByKeywords(): void {
    ScriptBridge.hideKeyboard();
    // The typed keywords reach the query just here, so this has to come before the search.
    this.state.query.keywords = this.keywords.getText();
    this.search();
  }

  /**
   * The category path has to be written into the query before the search is handed over. The
   * direct way to the list in createWidget skips this.
   */
  private search(): void {
    this.state.writeCategory();
    this.openList();
  }

  /**
   * The results page gets the search through adSearch and not through parameters, so it must be
   * given before the page opens.
   */
  private openList(): void {
    adSearch.give(this.state);
    this.navigation.open('AD_SEARCH');
  }

  private switchFields(): void {
    // A visible browser means that the filters are closed, so its visibility is the new state for
    // them.
    this.setFiltersOpen(!this.browser.hidden);
    ScriptBridge.refreshScroll(true);
  }

  private setFiltersOpen(isOpen: boolean): void {
    this.filters?.setFiltersVisible(isOpen);
    this.browser.hidden = isOpen;
    if (isOpen) return;
    // Closing the filters puts the query's keywords back into the field, which replaces text that
    // was typed but not searched for.
    this.keywords.setText(this.state.query.keywords ?? '');
    this.nameListButton();
  }

  /**
   * The button promises a search once there are keywords, and the plain list while they are blank.
   */
  private nameListButton(): void {
    this.listButton.setTextKey(
      isBlank(this.keywords.getText()) ? 'MARKETPLACE.listAdvertisements' : 'UI.search',
    );
  }
}
