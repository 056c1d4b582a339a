import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget, type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { UNSEEN } from '@/client/widgets/core/whileShown';
import { host } from '@/host/HostLibrary';
import { LoadMode } from '@/rest/restHooks';
import type { CustomLayout } from '../CustomLayout';
import type { Page } from '../Page';
import { createDoubtWarning } from './createDoubtWarning';
import { NotificationPanel } from './NotificationPanel';
import type { PopupPanel } from './PopupPanel';
import { RefreshPanel } from './RefreshPanel';
import type { TopPanel } from './TopPanel';

/** How long the start may take before the loading panel is shown, in ms. */
const QUICK_START = 1000;

/** The scrolled area under the top bar: the page, or the loading panel while a page is loading. */
export class MainPanel extends AbstractWidget {
  currentPage: Page | null = null;
  readonly notificationPanel: NotificationPanel;
  /** For what can't be shown again: stays above all pages until the user closes it. */
  readonly lastingPanel: NotificationPanel;
  readonly snackbar = element('div');
  private readonly notificationHolder = element('div');
  private readonly reloadLabel = element('div', 'reloadPage');
  private readonly pageActions = element('div', 'pageActions');
  private readonly pageHolder = element('main');
  private readonly loadingPanel = new RefreshPanel();

  constructor(
    private readonly container: HTMLElement,
    private readonly topPanel: TopPanel,
    private readonly popupPanel: PopupPanel,
  ) {
    super();
    this.notificationPanel = new NotificationPanel(
      this.notificationHolder,
      popupPanel,
      () => this.currentPage,
    );
    const lastingHolder = element('div');
    this.lastingPanel = new NotificationPanel(lastingHolder, null, () => null);
    const keyboard = element('div');
    keyboard.id = 'keyboard';
    const scrollable = createBlock(
      'noBodySelect',
      this.reloadLabel,
      this.notificationHolder,
      lastingHolder,
      this.pageActions,
      this.pageHolder,
      keyboard,
    );
    scrollable.id = 'scrollableContent';
    const content = createBlock('', scrollable);
    content.id = 'mainContent';
    this.initWidget(content);

    this.reloadLabel.hidden = true;
    this.pageActions.hidden = true;
    this.snackbar.id = 'snackbar';
    this.loadingPanel.setVisible(false);
    document.body.append(this.snackbar, this.loadingPanel.element);
    document.body.classList.add('starting');
    setTimeout(endStart, QUICK_START);
    host.showPullDownRefresh = () => this.onPullDownRefresh();
    host.resizeScreen = () => this.currentPage?.onResize();
  }

  /** Replaces the page by the loading panel. */
  showLoadingPanel(mode: LoadMode): void {
    host.resetScroll();
    this.setPageVisible(false);
    this.notificationPanel.setTopSpace(true);
    this.reloadLabel.hidden = true;
    this.loadingPanel.setText(message('UI.loadingPage'));
    this.loadingPanel.setFull(mode === LoadMode.FULL);
    this.loadingPanel.setVisible(true);
  }

  hideLoadingPanel(): void {
    endStart();
    this.setPageVisible(true);
    this.notificationPanel.setTopSpace(false);
    this.reloadLabel.hidden = true;
    this.loadingPanel.setVisible(false);
    this.loadingPanel.setFull(false);
  }

  /** True until the first page is shown. */
  isEmpty(): boolean {
    return !this.pageHolder.hasChildNodes();
  }

  /** Shows the current page in place of the loading panel and the former page. */
  revealPage(): void {
    this.applyCustomLayout();
    this.placePage();
    this.hideLoadingPanel();
  }

  /** Adds the current page to the document invisibly, so that its layout is ready when it is shown. */
  preparePage(): void {
    const widget = this.currentPage?.widget;
    if (!widget || widget.isConnected) return;
    widget.hidden = false;
    widget.setAttribute(UNSEEN, '');
    widget.setAttribute('aria-hidden', 'true');
    this.applyCustomLayout();
    this.placePage();
  }

  placePage(): void {
    const widget = this.currentPage?.widget;
    if (widget && widget.parentElement !== this.pageHolder) this.pageHolder.replaceChildren(widget);
  }

  private applyCustomLayout(): void {
    if (this.currentPage) this.setLayout(this.currentPage.getCustomLayout());
  }

  resetLayoutStyles(): void {
    this.setLayout(null);
  }

  /** Shows an action bar above the page until the next page is opened; null removes it. */
  setPageActions(actions: Content | null): void {
    this.pageActions.replaceChildren(...(actions ? [elementOf(actions)] : []));
    this.pageActions.hidden = actions === null;
  }

  /** Warns above the page that its last write may have been carried out. */
  showDoubt(): void {
    if (this.currentPage?.entry.doubt) {
      this.setPageActions(createDoubtWarning(this.currentPage, this.popupPanel));
    }
  }

  hideReloadLabel(): void {
    this.reloadLabel.hidden = true;
  }

  private setLayout(layout: CustomLayout | null): void {
    const { topBarStyles = [], containerStyles = [], backgroundImage } = layout ?? {};
    this.topPanel.resetStyle();
    for (const style of topBarStyles) this.topPanel.addStyleName(`topPanel-${style}`);
    // Set all class names at once: removing one and adding it again would make the browser restyle the whole page.
    const styles = containerStyles.map((style) => `mainContainer-${style}`);
    this.container.className = ['mainContainer', ...styles].join(' ');
    if (backgroundImage) this.container.style.backgroundImage = `url(${JSON.stringify(backgroundImage)})`;
    else this.container.removeAttribute('style');
  }

  private onPullDownRefresh(): void {
    const command = this.currentPage?.getRefreshCommand();
    if (!command) return;
    if (this.currentPage?.showsReloadLabel()) {
      this.reloadLabel.textContent = message('UI.loadingPage');
      this.reloadLabel.hidden = false;
      ScriptBridge.refreshScroll(true);
    }
    command();
  }

  private setPageVisible(visible: boolean): void {
    const widget = this.currentPage?.widget;
    if (!widget) return;
    widget.hidden = !visible;
    if (!visible) return;
    widget.removeAttribute(UNSEEN);
    widget.removeAttribute('aria-hidden');
  }
}

function endStart(): void {
  document.body.classList.remove('starting');
}
