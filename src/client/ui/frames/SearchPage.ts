import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import type { SearchFiltersPanel } from '@/client/ui/panels/SearchFiltersPanel';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import type { OfferedButton } from '@/client/widgets/buttons/createButtons';
import { createFilterBar } from '@/client/widgets/buttons/createFilterBar';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { createBlock, type Optional } from '@/client/widgets/core/parts';
import type { DataList } from '@/client/widgets/lists/DataList';

/** The parts of a search page, from top to bottom. While the filters are open, all other parts are hidden. */
export interface Search<T> {
  /** A summary, tabs or a keyword box. */
  readonly head?: Optional<Content>;
  readonly filters?: Optional<SearchFiltersPanel<object>>;
  /** Small buttons beside the filter button, such as "New message". */
  readonly actions?: readonly OfferedButton[];
  readonly list: DataList<T>;
}

/** Base of the pages with a paged list and, on some, filters. */
export abstract class SearchPage<T> extends Page {
  protected abstract override readonly keptFor: readonly MobilePageAnchor[];
  /**
   * What the page waits for before it is shown. `data`: only its own data. `outcome`: also the first rows or their
   * error. `rows`: also the first rows, and if they fail to load, the page isn't shown.
   */
  protected readonly waitsFor: 'data' | 'outcome' | 'rows' = 'outcome';
  private search: Search<T> | null = null;
  private results: readonly HTMLElement[] = [];
  private areFiltersOpen = false;
  /**
   * The error with which the first rows failed to load. It's handled only when the page is shown, because handling an
   * error drops a page that is still loading.
   */
  private firstFailure: { readonly error: unknown } | null = null;

  /** Loads the data of the search and creates the parts of the page. The rows of the list are loaded later. */
  protected abstract createSearch(): Search<T> | Promise<Search<T>>;

  protected override createWidget(): Promise<PageContent> {
    return this.loadSearch();
  }

  protected async loadSearch(): Promise<Content> {
    const search = await this.createSearch();
    const content = this.arrange(search);
    search.list.setTurn(this.createTurn());
    const firstPage = search.list.loadNextPage();
    if (this.waitsFor === 'rows') await firstPage;
    if (this.waitsFor === 'outcome') {
      await firstPage.catch((error: unknown) => {
        this.firstFailure = { error };
      });
    }
    return content;
  }

  override onShown(): void {
    const failure = this.firstFailure;
    this.firstFailure = null;
    if (failure) shell().handleError(failure.error);
  }

  override onRedisplay(): Promise<unknown> | undefined {
    return this.search ? this.restoreList(this.search.list) : undefined;
  }

  override getBackAction(): (() => void) | null {
    return this.areFiltersOpen ? () => this.switchFields() : null;
  }

  /** Loads what stands above the list again, such as a balance: after a change, it's outdated, too. */
  protected renewHead(): Promise<void> | undefined {
    return undefined;
  }

  /** Runs after the user has tapped "Search". The query already has the new filters, and their fields are closed. */
  protected onSearch(): void {
    this.reloadList();
  }

  protected reloadList(): void {
    this.search?.list.reload();
  }

  /** Opens the filters in place of the results, or closes them. */
  protected switchFields(): void {
    const filters = this.search?.filters;
    if (!filters) return;
    this.notificationHandler.hideNotice();
    this.areFiltersOpen = !this.areFiltersOpen;
    filters.setFiltersVisible(this.areFiltersOpen);
    for (const part of this.results) part.hidden = this.areFiltersOpen;
    this.navigation.setBackAction(this.getBackAction());
    ScriptBridge.refreshScroll(true);
  }

  /** A list whose data have changed is reloaded before it is shown. */
  private restoreList(list: DataList<T>): Promise<unknown> | undefined {
    // `refresh` keeps the query of the current rows. `reload` would use the filters, which the user may have cleared
    // without tapping "Search": the rows would no longer fit the summary above them.
    return this.entry.isOutdated ? Promise.all([list.refresh(), this.renewHead()]) : undefined;
  }

  private arrange(search: Search<T>): HTMLElement {
    const { filters, list } = search;
    const head = createBlock('searchHead', search.head);
    const actions = createFilterBar(...(search.actions ?? []));
    const rows = createBlock('searchResults', list);
    this.search = search;
    this.results = [head, actions, rows];
    this.areFiltersOpen = false;
    if (filters) {
      if (actions.hasChildNodes()) filters.addBesideButton(actions);
      filters.setFilterButtonHandler(() => this.switchFields());
      filters.setSearchCommand(() => {
        if (this.areFiltersOpen) this.switchFields();
        this.onSearch();
      });
    }
    return createBlock('searchPage', head, filters || actions, rows);
  }
}
