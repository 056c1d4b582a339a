import { AuthenticationHandler } from '@/client/utils/access/AuthenticationHandler';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Visit } from '@/client/utils/Visit';
import { host } from '@/host/HostLibrary';
import { LoadMode } from '@/rest/restHooks';
import type { Page } from './Page';
import type { PageConfiguration } from './PageConfiguration';
import { PageFocus } from './PageFocus';
import type { MainPanel } from './panels/MainPanel';
import type { TopPanel } from './panels/TopPanel';
import { reloadIfReplaced } from './reloadIfReplaced';

/** Called when a page becomes the current one; only then does the history change. */
export type Accept = (page: Page) => void;

/** A page or, while the page's code is still loading, a promise of the function that creates the page. */
export type ComingPage = Page | Promise<() => Page>;

interface Pending {
  page: Page | null;
  readonly accept: Accept;
  readonly visit: Visit;
  /** When the former page was hidden. */
  readonly since: number;
}

/**
 * The shortest time between hiding a page and showing the next one, in ms. The next page loads and is built meanwhile.
 */
const PAUSE = 125;

/**
 * Switches between pages. Only the page that was opened last counts: code, data or timers of an earlier one change
 * nothing any more.
 */
export class PageSwitch {
  private pending: Pending | null = null;
  /** The visit of the current page. */
  private visit = new Visit();
  private displayTimer = 0;
  /** The current page isn't on screen yet. */
  private awaitsDisplay = false;
  /** The current page is a redirect, which opens the next page without being shown. */
  private isUnseen = false;
  /** No page has been shown yet. */
  private isFirst = true;
  private running = false;
  /**
   * Loads further rows at the end of the current page's list. Kept here while another page loads, and restored if that
   * page is dropped.
   */
  private pullUpAction: (() => void) | null = null;

  private readonly focus: PageFocus;

  constructor(
    private readonly mainPanel: MainPanel,
    private readonly topPanel: TopPanel,
  ) {
    this.focus = new PageFocus(mainPanel.element, topPanel.title);
  }

  /** True from the start of a switch until the new page is shown. */
  isRunning(): boolean {
    return this.running;
  }

  isPending(): boolean {
    return this.pending !== null;
  }

  /** Whether the next page still waits for its code or data. If so, it will open, or fail with an error of its own. */
  isPageComing(): boolean {
    return this.pending !== null && (this.pending.page === null || this.pending.visit.isWaiting);
  }

  /** The page that is loading; null also while its code is still being loaded. */
  getPendingPage(): Page | null {
    return this.pending?.page ?? null;
  }

  /** The visit of a page that is neither loading nor on screen is over. */
  getVisit(page: Page): Visit {
    if (this.pending?.page === page) return this.pending.visit;
    return this.mainPanel.currentPage === page ? this.visit : Visit.over();
  }

  showPage(coming: ComingPage, accept: Accept): void {
    const pending: Pending = { page: null, accept, visit: new Visit(), since: performance.now() };
    this.running = true;
    this.pending?.visit.end();
    this.pending = pending;
    pending.visit.begin();
    this.pullUpAction ??= host.pullUpAction;
    ScriptBridge.clearPullUpAction();
    this.mainPanel.notificationPanel.setVisible(false);
    shell().navigation.switching = true;
    this.mainPanel.resetLayoutStyles();
    if (!(coming instanceof Promise)) {
      this.load(pending, coming);
      return;
    }
    this.mainPanel.showLoadingPanel(LoadMode.SIMPLE);
    coming
      .then((create) => {
        if (this.pending === pending) this.load(pending, create());
      })
      .catch((error: unknown) =>
        reloadIfReplaced(this.mainPanel.currentPage, () => {
          if (this.pending === pending) shell().handleError(error);
        }),
      );
  }

  /** Shows a page after all that was only to lead on, and hasn't opened the next page yet. */
  showAfterAll(page: Page): void {
    if (this.pending?.page === page) this.complete(page, this.pending, null);
  }

  /** Drops the page that is loading, and shows the current page again. */
  drop(): void {
    const { pending } = this;
    const page = this.mainPanel.currentPage;
    if (pending) page?.onNextPageDropped();
    pending?.visit.end();
    this.pending = null;
    this.visit.begin();
    if (this.pullUpAction) host.pullUpAction = this.pullUpAction;
    this.pullUpAction = null;
    // The current page was opened only just now: its timer will show it.
    if (this.displayTimer !== 0) return;
    if (this.awaitsDisplay) {
      this.display();
      return;
    }
    this.running = false;
    if (this.isUnseen) this.showTopBar();
    this.mainPanel.applyCustomLayout();
    this.mainPanel.placePage();
    this.mainPanel.hideLoadingPanel();
    shell().notices.showDeferred();
    shell().navigation.switching = false;
    ScriptBridge.refreshScroll(true);
    page?.onStay();
    if (pending && page) this.focus.enter(page);
  }

  private load(pending: Pending, page: Page): void {
    pending.page = page;
    const isKept = page.widget !== null && page.isKeptInHistory();
    // A page is left before it is rebuilt: otherwise, leaving it would remove the handlers that the new build
    // registers.
    if (page === this.mainPanel.currentPage) {
      page.leave(page);
      this.focus.forget();
      this.pullUpAction = null;
    }
    this.mainPanel.showLoadingPanel(page.getLoadMode());
    const built = isKept ? (page.onRedisplay() ?? null) : page.buildWidget();
    if (!(built instanceof Promise)) {
      this.complete(page, pending, built);
      return;
    }
    built
      .then((configuration) => {
        if (!configuration) host.hideSplashScreen();
        this.complete(page, pending, configuration);
      })
      .catch((error: unknown) => shell().handleError(error));
  }

  private complete(page: Page, pending: Pending, configuration: PageConfiguration | null): void {
    // While it was being built, the page may have opened another one.
    if (this.pending !== pending) return;
    if (configuration && !configuration.becomesCurrent) {
      configuration.leadOn();
      return;
    }
    const { accept, visit, since } = pending;
    const { mainPanel } = this;
    if (mainPanel.currentPage && mainPanel.currentPage !== page) {
      this.focus.leave(mainPanel.currentPage);
      mainPanel.currentPage.leave(page);
    }
    this.visit.end();
    this.visit = visit;
    mainPanel.currentPage = page;
    this.pending = null;
    this.pullUpAction = null;
    shell().popups.hide();
    mainPanel.setPageActions(null);
    ScriptBridge.setScrollEnabled(page.isScrollEnabled());
    ScriptBridge.enableBounce(page.isBounceEnabled());
    AuthenticationHandler.reset();
    accept(page);
    clearTimeout(this.displayTimer);
    this.displayTimer = 0;
    this.awaitsDisplay = configuration === null;
    this.isUnseen = configuration !== null;
    if (configuration) {
      configuration.leadOn();
      return;
    }
    mainPanel.notificationPanel.applyPageStyle(page);
    this.displayAfter(this.isFirst ? null : since + PAUSE - performance.now());
  }

  /**
   * Shows the current page after the pause, in ms. Null is for the first page after the start: it replaces no other
   * page, so it is shown at once, without waiting for a timer.
   */
  private displayAfter(pause: number | null): void {
    const timer = window.setTimeout(() => this.endPause(), pause ?? 0);
    this.displayTimer = timer;
    if (pause === null) queueMicrotask(() => this.displayTimer === timer && this.endPause());
    else if (pause > 0) this.mainPanel.preparePage();
  }

  private endPause(): void {
    clearTimeout(this.displayTimer);
    this.displayTimer = 0;
    // While another page is loading, this page is shown only if that page is dropped.
    if (!this.pending) this.display();
  }

  private showTopBar(): void {
    this.isUnseen = false;
    this.topPanel.refreshButtons();
    this.topPanel.setTitle(this.mainPanel.currentPage?.getTitle() ?? '');
  }

  private display(): void {
    const { mainPanel } = this;
    const page = mainPanel.currentPage;
    if (!page) return;
    this.awaitsDisplay = false;
    this.running = false;
    this.isFirst = false;
    this.showTopBar();
    mainPanel.applyCustomLayout();
    mainPanel.placePage();
    mainPanel.hideLoadingPanel();
    // The installation's script may want to measure the page, which has no size before it is visible.
    page.callPageHandler();
    shell().notices.showDeferred();
    shell().navigation.switching = false;
    host.checkSize(0);
    this.scrollToPlace(page);
    page.onShown();
    if (mainPanel.currentPage === page) this.focus.enter(page);
  }

  /** Shows a page to which the user has come back at its former place, unless that would hide a notice above it. */
  private scrollToPlace(page: Page): void {
    const { scrollPosition } = page.entry;
    const isNoticeAbove = shell().notices.isNoticeVisible() && !page.getNotificationStyle();
    if (scrollPosition === 0 || isNoticeAbove) ScriptBridge.refreshScroll(true);
    else ScriptBridge.scrollTo(scrollPosition);
  }
}
