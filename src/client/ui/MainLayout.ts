import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { element } from '@/client/widgets/core/element';
import { keepDrawnText } from '@/client/widgets/core/keepDrawnText';
import { refuseDrops } from '@/client/widgets/core/refuseDrops';
import { host } from '@/host/HostLibrary';
import type { LoadMode } from '@/rest/restHooks';
import type { Page } from './Page';
import { type Accept, type ComingPage, PageSwitch } from './PageSwitch';
import { MainPanel } from './panels/MainPanel';
import { PopupPanel } from './panels/PopupPanel';
import { TopPanel } from './panels/TopPanel';
import { Sending } from './Sending';

/** All elements that the application adds to the document: the top bar, the page, and the layers above them. */
export class MainLayout {
  readonly popupPanel = new PopupPanel();
  readonly topPanel = new TopPanel();
  /** Where the cards of push events slide in. */
  readonly toastHolder = element('div', 'toastHolder');
  readonly mainPanel: MainPanel;
  readonly sending: Sending;
  readonly pageSwitch: PageSwitch;
  /** The requests in flight that show a loading bar or panel. */
  private readonly running = new Set<object>();

  constructor() {
    const container = element('div', 'mainContainer');
    this.mainPanel = new MainPanel(container, this.topPanel, this.popupPanel);
    this.sending = new Sending(this, container);
    this.pageSwitch = new PageSwitch(this.mainPanel, this.topPanel, this.sending);
    container.append(
      this.popupPanel.element,
      this.topPanel.element,
      this.toastHolder,
      this.mainPanel.element,
    );
    document.body.append(container);
    current = this;
    host.initializeScroller();
    keepDrawnText();
    refuseDrops();
    ScriptBridge.onReset = () => this.pageSwitch.enterView();
  }

  /** @param accept is called when the page becomes the current one: at once, or when its data are loaded */
  showPage(page: ComingPage, accept: Accept): void {
    ScriptBridge.hideKeyboard();
    this.pageSwitch.showPage(page, (shown) => {
      shell().navigation.setBackAction(shown.getBackAction());
      accept(shown);
    });
  }

  /** Rebuilds the current page. */
  reload(): void {
    const page = this.mainPanel.currentPage;
    if (page) this.showPage(page, () => {});
  }

  /**
   * Drops the page that is loading, and shows the current page again.
   * @param page the calling page; if the user has left it, nothing happens
   */
  endPageLoad(hideNotice: boolean, page?: Page): void {
    if (page && !this.pageSwitch.isTurnOf(page)) return;
    host.hideSplashScreen();
    if (hideNotice) this.mainPanel.notificationPanel.setVisible(false);
    shell().popups.hide();
    if (this.running.size === 0) this.topPanel.loadingBar.stop();
    this.pageSwitch.drop();
  }

  /** Without a mode, only the loading bar in the top bar shows that the request is in flight. */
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

/** The only layout, created when it is first needed. */
export function getLayout(): MainLayout {
  return current ?? new MainLayout();
}
