import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import type { Visit } from '@/client/utils/Visit';
import { element } from '@/client/widgets/core/element';
import { host } from '@/host/HostLibrary';
import type { LoadMode } from '@/rest/restHooks';
import type { Page } from './Page';
import { type Accept, type ComingPage, PageSwitch } from './PageSwitch';
import { MainPanel } from './panels/MainPanel';
import { PopupPanel } from './panels/PopupPanel';
import { TopPanel } from './panels/TopPanel';

/** All that the application puts into the document: the top bar, the page, and what lies above them. */
export class MainLayout {
  readonly popupPanel = new PopupPanel();
  readonly topPanel = new TopPanel();
  /** Where the cards of push events slide in. */
  readonly toastHolder = element('div', 'toastHolder');
  readonly mainPanel: MainPanel;
  private readonly pageSwitch: PageSwitch;
  /** The requests that show that they run. */
  private readonly running = new Set<object>();

  constructor() {
    const container = element('div', 'mainContainer');
    this.mainPanel = new MainPanel(container, this.topPanel, this.popupPanel);
    this.pageSwitch = new PageSwitch(this.mainPanel, this.topPanel);
    container.append(
      this.popupPanel.element,
      this.topPanel.element,
      this.toastHolder,
      this.mainPanel.element,
    );
    document.body.append(container);
    current = this;
    host.initializeScroller();
  }

  /** @param accept runs when the page takes its place, at once or once it has its data */
  showPage(page: ComingPage, accept: Accept): void {
    ScriptBridge.hideKeyboard();
    this.pageSwitch.showPage(page, (shown) => {
      shell().navigation.setBackAction(shown.getBackAction());
      accept(shown);
    });
  }

  /** Builds the current page again, in its place. */
  reload(): void {
    const page = this.mainPanel.currentPage;
    if (!page) return;
    page.setKeptInHistory(false);
    this.showPage(page, () => {});
  }

  /** For a page whose write may end after the user has moved on. */
  reloadIfCurrent(page: Page): void {
    if (this.isTurnOf(page)) this.reload();
  }

  /**
   * Shows the page that loads, or drops it and brings the current one back.
   * @param page who asks; a page whose turn is over changes nothing
   */
  endPageLoad(hideNotice: boolean, show: boolean, page?: Page): void {
    if (page && !this.isTurnOf(page)) return;
    host.hideSplashScreen();
    if (hideNotice) this.mainPanel.notificationPanel.setVisible(false);
    shell().popups.hide();
    if (this.running.size === 0) this.topPanel.loadingBar.stop();
    this.pageSwitch.finish(show);
  }

  /** The page that loads takes its place unseen and leads on: it shows if the next page doesn't come. */
  placeUnseen(page: Page): void {
    if (this.isTurnOf(page)) this.pageSwitch.finish(true);
  }

  /** Whether the page is on screen with none on its way, or itself on its way. */
  isTurnOf(page: Page): boolean {
    return this.pageSwitch.isPending() ? this.getPendingPage() === page : this.mainPanel.currentPage === page;
  }

  getVisit(page: Page): Visit {
    return this.pageSwitch.getVisit(page);
  }

  isPageComing(): boolean {
    return this.pageSwitch.isPageComing();
  }

  getPendingPage(): Page | null {
    return this.pageSwitch.getPendingPage();
  }

  /** Without a mode only the top bar tells that a request runs. */
  showLoading(mode: LoadMode | null, request: object): void {
    this.running.add(request);
    if (mode) this.mainPanel.showLoadingPanel(mode);
    else this.topPanel.loadingBar.start();
  }

  hideLoading(request: object): void {
    this.running.delete(request);
    if (this.running.size > 0) return;
    this.topPanel.loadingBar.stop();
    if (!this.pageSwitch.isRunning()) this.mainPanel.hideLoadingPanel();
  }
}

let current: MainLayout | undefined;

/** The layout of this run, built when it's first needed. */
export function getLayout(): MainLayout {
  return current ?? new MainLayout();
}
