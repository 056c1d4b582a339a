import { askPatiently } from '@/client/utils/askPatiently';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { Turn } from '@/client/utils/Turn';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { isShown, whileShown } from '@/client/widgets/core/whileShown';
import { LoadingPanel } from '@/client/widgets/display/progress/LoadingPanel';
import { host } from '@/host/HostLibrary';
import type { ResultPage } from '@/rest/ask';
import { announceResults } from './announceResults';
import { RowList } from './RowList';
import { makeTappable, ROW_BLOCK } from './rowTaps';

/** The time until the new rows are drawn and the reload label above them can be hidden, in ms. */
const RELOAD_LABEL_DELAY = 300;
/** Rows are drawn in blocks of this many, about a screenful: a change in a row then repaints only its own block. */
const BLOCK_SIZE = 10;

/** The results of a search. The next page is loaded when the user pulls up at the end of the list. */
export abstract class DataList<T> extends RowList<T> {
  protected pageSize = Configuration.getPageSize();
  /** The number of the last page that was received; -1 before the first. */
  protected currentPage = -1;
  private hasNextPage = false;
  private rowWidgetClickHandler: ((row: Element) => void) | null = null;
  private dataHandler: (() => void) | null = null;
  protected readonly newsTurn = new Turn(() => this.turn.getVisit());
  private readonly loadingRow = element('div', 'rowWrapper');

  constructor() {
    super();
    this.content.hidden = true;
    this.loadingRow.append(new LoadingPanel().element);
    // Until the list is in the document, the previous page is shown and needs its own pull-up action.
    whileShown(this.element, () => {
      this.registerPullUpAction();
      return () => {};
    });
  }

  protected abstract fetchPage(page: number, pageSize: number | null): Promise<ResultPage<T>>;

  get items(): readonly T[] {
    return [...this.rows.values()];
  }

  setPageSize(size: number | null): void {
    this.pageSize = size;
  }

  setMarkReadOnTap(marksRead: boolean): void {
    this.setRowWidgetClickHandler(marksRead ? (row) => row.classList.add('rowContent-normal') : null);
  }

  /** The handler gets the element of the tapped row. It runs before the row click handler, which gets the item. */
  setRowWidgetClickHandler(handler: ((row: Element) => void) | null): void {
    this.rowWidgetClickHandler = handler;
  }

  /** The handler runs when a request for rows has succeeded or failed, before the new rows are drawn. */
  setDataHandler(handler: () => void): void {
    this.dataHandler = handler;
  }

  /** Makes pulling up on the screen load more rows of this list, in place of the list that was shown before. */
  registerPullUpAction(): void {
    host.pullUpAction = () => this.loadMore();
  }

  /** Loads the first page or the next one. Resolves once its rows are drawn, and rejects if the request fails. */
  async loadNextPage(): Promise<void> {
    if (this.turn.isRunning) return;
    if (this.currentPage >= 0 && !this.hasNextPage) {
      this.loadingRow.remove();
      return;
    }
    this.showLoadingRow(true);
    this.content.hidden = false;
    this.container.hidden = false;
    this.askAgain = () => this.loadNextPage();
    const fetch = () => this.fetchPage(this.currentPage + 1, this.pageSize);
    const received = await this.turn.load(fetch, {}).catch((error: unknown) => {
      this.handlePageFailure();
      return this.throwFailure(error);
    });
    this.receivePage(received);
  }

  loadMore(): void {
    const isOnScreen = isShown(this.element) && !this.element.closest('[hidden]');
    if (isOnScreen) this.loadNextPage();
  }

  /** Loads the list from the first page again. The response to an earlier request is ignored. */
  reload(): Promise<void> {
    this.clear();
    return this.loadNextPage();
  }

  /**
   * Loads as many rows again as the list shows, page by page. Until all have arrived, the list stays as it is, and also if
   * none has changed. `QueryDataList` repeats its last query, even if the filters have changed.
   */
  async refresh(): Promise<void> {
    const pages: ResultPage<T>[] = [];
    let loaded = 0;
    let page: ResultPage<T>;
    this.newsTurn.renew();
    do {
      page = await this.newsTurn.load(() => this.fetchPage(pages.length, this.pageSize), {});
      pages.push(page);
      loaded += page.rows.length;
      // The user may have pulled up more rows meanwhile.
    } while (page.hasNextPage && page.rows.length > 0 && loaded < this.rows.size);
    const items = pages.flatMap(({ rows }) => rows);
    // In place: a row that somebody is about to use keeps the focus.
    this.renewRows(items);
    if (this.isShowing(items, page.hasNextPage)) {
      // If a row that had moved the others is gone, the last of these pages has rows that the list doesn't show yet.
      this.currentPage = pages.length - (items.length > this.rows.size ? 2 : 1);
      return;
    }
    this.rows.clear();
    this.content.replaceChildren();
    this.currentPage = -1;
    for (const received of pages) this.receivePage(received);
  }

  /** Loads the first page in the background. Resolves to the function that adds what is new on it to the list. */
  async loadNews(): Promise<() => void> {
    const page = await this.fetchPage(0, this.pageSize);
    return () => this.addNews(page);
  }

  /** From now on, the list gets what is new each time the user comes back to it. */
  catchUpOnReturn(): void {
    let wasShown = false;
    whileShown(this.element, () => {
      // Whoever comes back to a list without rows is shown why it has none.
      if (wasShown) void (this.currentPage < 0 ? this.loadNextPage() : this.catchUp());
      wasShown = true;
      return () => {};
    });
  }

  /** Adds what is new, and leaves the list at its place. Shows no error, since the user hasn't asked for anything. */
  async catchUp(): Promise<void> {
    const showNews = await askPatiently(this.newsTurn.renew(), () => this.loadNews());
    if (!showNews) return;
    showNews();
    this.dataHandler?.();
  }

  clear(): void {
    this.dropQuestion();
    this.newsTurn.renew();
    this.currentPage = -1;
    this.hasNextPage = false;
    this.rows.clear();
    this.content.replaceChildren();
    this.content.hidden = true;
  }

  /** Draws a page of results. */
  receivePage({ rows, currentPage, pageSize, hasNextPage = false }: ResultPage<T>): void {
    this.dropQuestion();
    this.container.hidden = false;
    this.currentPage = currentPage ?? this.currentPage + 1;
    this.hasNextPage = hasNextPage;
    this.pageSize = pageSize ?? this.pageSize;
    this.onDataReceived();
    this.content.hidden = false;
    this.loadingRow.remove();
    if (this.rows.size > 0 || rows.length > 0) this.addRows(rows);
    else this.content.replaceChildren(this.noResults);
    this.announce();
    ScriptBridge.refreshScroll(false);
  }

  /** `currentPage` doesn't change, so the next pull-up requests the same page again. */
  handlePageFailure(): void {
    this.dropQuestion();
    if (this.rows.size === 0) this.container.hidden = true;
    this.loadingRow.remove();
    this.onDataReceived();
  }

  protected onDataReceived(): void {
    setTimeout(() => shell().hideReloadLabel(), RELOAD_LABEL_DELAY);
    this.dataHandler?.();
  }

  protected override announce(): void {
    if (this.rows.size === 0) super.announce();
    else if (isShown(this.element)) announceResults(this.rows.size, this.hasNextPage);
  }

  protected override onRowTap(wrapper: HTMLElement): void {
    const row = this.rows.has(wrapper) ? wrapper.firstElementChild : null;
    if (row) this.rowWidgetClickHandler?.(row);
    super.onRowTap(wrapper);
  }

  /** What tells an item from all others; undefined if nothing does. */
  protected idOf(_item: T): string | undefined {
    return undefined;
  }

  /** Whether these items would change nothing: drawn anew, the pictures of the rows would vanish for a moment. */
  private isShowing(items: readonly T[], hasNextPage = false): boolean {
    // In the order on screen: what was added on top comes last in `rows`.
    const shown = [...this.content.querySelectorAll('.rowWrapper')].flatMap(
      (row) => this.rows.get(row) ?? [],
    );
    const hasMore = hasNextPage || items.length > shown.length;
    const isSame = JSON.stringify(items.slice(0, shown.length)) === JSON.stringify(shown);
    return this.currentPage >= 0 && isSame && hasMore === this.hasNextPage;
  }

  private addNews(page: ResultPage<T>): void {
    this.renewRows(page.rows);
    const news = this.findNew(page.rows);
    // If the list hasn't shown any page yet, it has to say that there are no rows.
    if (news.length === 0 && this.currentPage >= 0) return;
    if (news.length === page.rows.length) {
      // There may be more news than this page holds, so the list begins anew.
      this.rows.clear();
      this.content.replaceChildren();
      this.receivePage({ ...page, currentPage: 0 });
      ScriptBridge.scrollTo(0);
      return;
    }
    const [first] = this.rows.keys();
    const getTop = () => first?.getBoundingClientRect().top ?? 0;
    const top = getTop();
    this.content.prepend(createBlock(ROW_BLOCK, ...this.createRows(news)));
    // Whoever has scrolled down stays at their place.
    if (top < 0) ScriptBridge.scrollTo((host.scrollEl?.y ?? 0) + top - getTop());
    // The rows have moved on towards later pages.
    if (this.pageSize) this.currentPage = Math.max(0, Math.floor(this.rows.size / this.pageSize) - 1);
    ScriptBridge.refreshScroll(false);
  }

  /** Draws those rows anew that have changed, such as a notification that was read elsewhere. */
  private renewRows(items: readonly T[]): void {
    const newest = new Map(items.map((item) => [this.idOf(item), item]));
    newest.delete(undefined);
    for (const [wrapper, item] of this.rows) {
      const renewed = newest.get(this.idOf(item));
      if (!renewed || JSON.stringify(renewed) === JSON.stringify(item)) continue;
      this.rows.set(wrapper, renewed);
      this.fill(wrapper, renewed);
    }
  }

  /** The items that the list doesn't show yet. */
  private findNew(items: readonly T[]): T[] {
    const known = new Set(this.items.map((item) => this.idOf(item)));
    known.delete(undefined);
    return items.filter((item) => !known.has(this.idOf(item)));
  }

  private createRows(items: readonly T[]): HTMLElement[] {
    return items.flatMap((item) => {
      const wrapper = element('div', 'rowWrapper');
      if (!this.fill(wrapper, item)) return [];
      this.rows.set(wrapper, item);
      return wrapper;
    });
  }

  private fill(wrapper: Element, item: T): boolean {
    const content = this.resolve(item);
    if (!content) return false;
    wrapper.replaceChildren(content);
    if (this.rowClickHandler) makeTappable(wrapper as HTMLElement, this.rowClickHandler);
    return true;
  }

  /** If a row was added on the server meanwhile, the next page begins with rows that are already shown: skip these. */
  private addRows(items: readonly T[]): void {
    const wrappers = this.createRows(this.findNew(items));
    for (let first = 0; first < wrappers.length; first += BLOCK_SIZE) {
      this.content.append(createBlock(ROW_BLOCK, ...wrappers.slice(first, first + BLOCK_SIZE)));
    }
    const isFull = this.pageSize !== null && items.length >= this.pageSize;
    if (this.hasNextPage && isFull) this.showLoadingRow(false);
  }

  /** Adds a row for the next page at the end of the list. Its spinner turns only while that page is loading. */
  private showLoadingRow(isLoading: boolean): void {
    this.loadingRow.classList.toggle('rowWrapper-waiting', !isLoading);
    this.content.append(this.loadingRow);
  }
}
