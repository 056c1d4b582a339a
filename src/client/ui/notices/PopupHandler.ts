import type { MainLayout } from '@/client/ui/MainLayout';
import { type PopupHost, type ShownPopup, shell } from '@/client/utils/shell';

/** How long the window's size has to stay unchanged before the popup is fitted to it, in ms. */
const RESIZE_PAUSE = 250;

/** Shows one popup at a time, and restores the page's focus when it closes. */
export class PopupHandler implements PopupHost {
  private popup: ShownPopup | null = null;
  private savedFocus: HTMLElement | null = null;
  private hideListener: ((hidden: ShownPopup | null) => void) | null = null;
  private resizeTimer = 0;

  constructor(private readonly layout: MainLayout) {}

  show(popup: ShownPopup): void {
    // Don't call `hide`: the hide listener may open the replaced popup again.
    if (this.isShowing()) this.takeDown();
    this.popup = popup;
    const { popupPanel, topPanel, mainPanel } = this.layout;
    const { notices } = shell();
    this.savedFocus = document.activeElement instanceof HTMLElement ? document.activeElement : null;
    popupPanel.setPopup(popup);
    popupPanel.setVisible(true);
    this.layout.sending.showInert();
    mainPanel.element.inert = true;
    // A popup without background looks like a page under the top bar, so the top bar still works.
    topPanel.element.inert = !popup.hasNoBackground;
    topPanel.loadingBar.setDependentStyle('popup', true);
    window.addEventListener('resize', this.onResize);
    document.addEventListener('keydown', this.onKey);
    if (notices.isNoticeVisible() && popup.keepsNotificationOnTop()) notices.reshowOverPopup();
    popup.onShow();
    this.takeFocus(popup);
  }

  hide(): void {
    const hidden = this.isShowing() ? this.popup : null;
    this.takeDown();
    // In the document, its films would play on, its styles would change the page, and the next user could find it.
    this.popup = null;
    this.layout.popupPanel.setPopup(null);
    this.hideListener?.(hidden);
  }

  private takeDown(): void {
    const { popupPanel, topPanel, mainPanel } = this.layout;
    clearTimeout(this.resizeTimer);
    window.removeEventListener('resize', this.onResize);
    document.removeEventListener('keydown', this.onKey);
    popupPanel.setNotification(null);
    topPanel.loadingBar.setDependentStyle('popup', false);
    mainPanel.element.inert = false;
    topPanel.element.inert = false;
    const hadFocus = popupPanel.element.contains(document.activeElement);
    popupPanel.setVisible(false);
    this.layout.sending.showInert();
    if (hadFocus) this.savedFocus?.focus({ preventScroll: true });
    this.savedFocus = null;
  }

  closeByBack(): boolean {
    const isInert = this.layout.popupPanel.element.closest('[inert]');
    const closes = this.isShowing() && !isInert && this.popup?.closesOnBack === true;
    if (closes) this.hide();
    return closes;
  }

  isShowing(): boolean {
    return this.layout.popupPanel.isVisible();
  }

  /**
   * The listener is called after every `hide`, with the popup that was closed. It isn't called when another popup
   * replaces the open one.
   */
  setHideListener(listener: ((hidden: ShownPopup | null) => void) | null): void {
    this.hideListener = listener;
  }

  private takeFocus(popup: ShownPopup): void {
    // Focus the dialog itself: focusing a text field would open the keyboard over the popup.
    if (popup.element.contains(document.activeElement)) return;
    popup.element.querySelector<HTMLElement>('[role=dialog]')?.focus({ preventScroll: true });
  }

  private readonly onResize = (): void => {
    clearTimeout(this.resizeTimer);
    this.resizeTimer = window.setTimeout(() => this.popup?.onShow(), RESIZE_PAUSE);
  };

  private readonly onKey = (event: KeyboardEvent): void => {
    if (event.key === 'Escape' && !event.defaultPrevented) this.closeByBack();
  };
}
