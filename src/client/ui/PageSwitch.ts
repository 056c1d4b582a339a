import { AuthenticationHandler } from '@/client/utils/access/AuthenticationHandler';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Visit } from '@/client/utils/Visit';
import { host } from '@/host/HostLibrary';
import { LoadMode } from '@/rest/restHooks';
import type { HistoryEntry } from './HistoryEntry';
import type { Page } from './Page';
import type { PageConfiguration } from './PageConfiguration';
import { PageFocus } from './PageFocus';
import type { MainPanel } from './panels/MainPanel';
import type { TopPanel } from './panels/TopPanel';
import type { Sending } from './Sending';

/** Called when a page becomes the current one; only then does the history change. */
export type Accept = (page: Page) => void;

/** A page or, while the page's code is still loading, a promise of the function that creates the page. */
export type ComingPage = Page | Promise<() => Page>;

/** The page that is loading, or that only leads on. */
interface Coming {
  /** Null while the page's code is loading. */
  page: Page | null;
  readonly accept: Accept;
  readonly visit: Visit;
  /** When the former page was hidden. */
  readonly since: number;
  /**
   * Loads further rows at the end of the current page's list: restored if the coming page is dropped. Null if the current
   * page itself is rebuilt.
   */
  pullUpAction: (() => void) | null;
}

/**
 * Where the current page stands. After its pause it is shown, unless another page is coming: then it is `due`, in case
 * that page is dropped. A page that is `leadingOn` is shown only if the next one is dropped. Each page gets a new object,
 * so that the timer of a former page changes nothing.
 */
interface Stage {
  readonly is: 'shown' | 'pausing' | 'due' | 'leadingOn';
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
  private coming: Coming | null = null;
  private stage: Stage = { is: 'shown' };
  /** The visit of the current page. */
  private visit = new Visit();
  private readonly focus: PageFocus;

  constructor(
    private readonly mainPanel: MainPanel,
    private readonly topPanel: TopPanel,
    private readonly sending: Sending,
  ) {
    this.focus = new PageFocus(mainPanel.element, topPanel.title);
  }

  /** True from the start of a switch until the new page is shown. */
  isRunning(): boolean {
    return this.coming !== null || this.stage.is !== 'shown';
  }

  /** Whether the page is the one that is loading or, if none is loading, the current one. */
  isTurnOf(page: Page): boolean {
    return (this.coming ? this.coming.page : this.mainPanel.currentPage) === page;
  }

  /** Whether the next page still waits for its code or data. If so, it will open, or fail with an error of its own. */
  isPageComing(): boolean {
    return this.coming !== null && (this.coming.page === null || this.coming.visit.isWaiting);
  }

  /** Whether the page of this entry is opening, or only leads on, and so isn't on screen yet. */
  isOpening(entry: HistoryEntry): boolean {
    if (this.coming?.page?.entry === entry) return true;
    return this.stage.is === 'leadingOn' && this.mainPanel.currentPage?.entry === entry;
  }

  /** The page that is loading; null also while its code is still being loaded. */
  getPendingPage(): Page | null {
    return this.coming?.page ?? null;
  }

  /** The visit of a page that is neither loading nor on screen is over. */
  getVisit(page: Page): Visit {
    if (this.coming?.page === page) return this.coming.visit;
    return this.mainPanel.currentPage === page ? this.visit : Visit.over();
  }

  showPage(page: ComingPage, accept: Accept): void {
    const coming: Coming = {
      page: null,
      accept,
      visit: new Visit(),
      since: performance.now(),
      pullUpAction: this.coming?.pullUpAction ?? host.pullUpAction,
    };
    this.coming?.visit.end();
    this.coming = coming;
    coming.visit.begin();
    ScriptBridge.clearPullUpAction();
    this.mainPanel.notificationPanel.setVisible(false);
    this.mainPanel.resetLayoutStyles();
    if (!(page instanceof Promise)) {
      this.load(coming, page);
      return;
    }
    this.mainPanel.showLoadingPanel(LoadMode.SIMPLE);
    page
      .then((create) => {
        if (this.coming === coming) this.load(coming, create());
      })
      .catch((error: unknown) => {
        const tell = () => this.coming === coming && shell().handleError(error);
        void host.reloadIfReplaced(tell, () => this.sending.isUnderWay);
      });
  }

  /**
   * For a page that was only to lead on, and now has something to show. Does nothing if the page is shown already.
   */
  showAfterAll(page: Page): void {
    if (this.coming?.page === page) this.complete(page, this.coming, null);
  }

  /** Drops the coming page, and shows the current page again. */
  drop(): void {
    const { coming, mainPanel, stage } = this;
    const page = mainPanel.currentPage;
    if (coming) {
      coming.visit.end();
      if (coming.pullUpAction) host.pullUpAction = coming.pullUpAction;
    }
    this.coming = null;
    this.visit.begin();
    if (page && this.sending.hasDone(page)) page.writer.tellDone();
    if (stage.is === 'pausing') return;
    if (stage.is === 'due') {
      this.display();
      return;
    }
    this.stage = { is: 'shown' };
    if (stage.is === 'leadingOn') this.showTopBar();
    mainPanel.revealPage();
    shell().notices.showDeferred();
    ScriptBridge.refreshScroll(true);
    page?.onStay();
    this.sending.showInert();
    if (coming && page) this.focus.enter(page);
  }

  /** To be called when the page on screen shows another of its views. */
  enterView(): void {
    const page = this.mainPanel.currentPage;
    if (page && !this.isRunning() && !shell().popups.isShowing()) this.focus.enterView(page);
  }

  private load(coming: Coming, page: Page): void {
    coming.page = page;
    const isRebuilt = page === this.mainPanel.currentPage;
    const isKept = !isRebuilt && page.widget !== null && page.isKeptInHistory();
    // A page is left before it is rebuilt: otherwise, leaving it would remove the handlers that the new build
    // registers.
    if (isRebuilt) {
      page.leave(page);
      coming.pullUpAction = null;
    }
    this.mainPanel.showLoadingPanel(page.getLoadMode());
    const built = isKept ? page.showAgain() : page.buildWidget();
    if (!(built instanceof Promise)) {
      this.complete(page, coming, built);
      return;
    }
    built
      .then((configuration) => {
        if (!configuration) host.hideSplashScreen();
        this.complete(page, coming, configuration);
      })
      .catch((error: unknown) => shell().handleError(error));
  }

  private complete(page: Page, coming: Coming, configuration: PageConfiguration | null): void {
    // While it was being built, the page may have opened another one.
    if (this.coming !== coming) return;
    if (configuration && !configuration.becomesCurrent) {
      configuration.leadOn();
      return;
    }
    const { mainPanel } = this;
    const former = mainPanel.currentPage;
    if (former?.entry === page.entry) this.focus.forget();
    else if (former) this.focus.leave(former);
    if (former !== page) former?.leave(page);
    this.visit.end();
    this.visit = coming.visit;
    this.coming = null;
    this.stage = { is: configuration ? 'leadingOn' : 'pausing' };
    mainPanel.currentPage = page;
    shell().popups.hide();
    shell().notices.hideInfoAside(page);
    mainPanel.setPageActions(null);
    ScriptBridge.setScrollEnabled(page.isScrollEnabled());
    ScriptBridge.enableBounce(page.isBounceEnabled());
    AuthenticationHandler.reset();
    coming.accept(page);
    if (configuration) {
      configuration.leadOn();
      return;
    }
    mainPanel.notificationPanel.applyPageStyle(page);
    this.displayAfter(coming.since + PAUSE - performance.now());
  }

  /** Shows the current page after the pause, in ms. */
  private displayAfter(pause: number): void {
    const { mainPanel, stage } = this;
    const end = () => {
      if (this.stage !== stage) return;
      if (this.coming) this.stage = { is: 'due' };
      else this.display();
    };
    // The first page after the start replaces no other page, so it is shown at once, without waiting for a timer.
    if (mainPanel.isEmpty()) queueMicrotask(end);
    else if (pause > 0) mainPanel.preparePage();
    setTimeout(end, pause);
  }

  private showTopBar(): void {
    this.topPanel.refreshButtons();
    this.topPanel.setTitle(this.mainPanel.currentPage?.getTitle() ?? '');
  }

  private display(): void {
    const { mainPanel } = this;
    const page = mainPanel.currentPage;
    if (!page) return;
    this.stage = { is: 'shown' };
    this.showTopBar();
    mainPanel.revealPage();
    mainPanel.showDoubt();
    // The installation's script may want to measure the page, which has no size before it is visible.
    page.callPageHandler();
    shell().notices.showDeferred();
    this.sending.onPageShown();
    host.checkSize(0);
    this.scrollToPlace(page);
    page.onShown();
    if (mainPanel.currentPage === page) this.focus.enter(page);
  }

  /** Shows a page to which the user has come back at its former place, unless that would hide a notice above it. */
  private scrollToPlace(page: Page): void {
    const { scrollPosition } = page.entry;
    const isNoticeAbove = shell().notices.isNoticeVisible();
    if (scrollPosition === 0 || isNoticeAbove || page.entry.doubt) ScriptBridge.refreshScroll(true);
    else ScriptBridge.scrollTo(scrollPosition);
  }
}
