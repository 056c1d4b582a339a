/*
 * Sends short messages to the places that show them: the notice panel above the page, the lasting
 * panel, the snackbar, the toast holder and popups. Errors, infos and warnings share one panel, so
 * a new one replaces the text of the last; its content is set first and then shown, unless it is
 * deferred to the next page. Lasting lines are kept in a list that is drawn again as a whole on
 * each change. The snackbar has a single timer and a single `failedPage` mark, both reset whenever
 * it is filled or hidden.
 */
import { Icon } from '@/client/model/Icon';
import type { MainLayout } from '@/client/ui/MainLayout';
import type { Page } from '@/client/ui/Page';
import type { NoticeKind, NotificationPanel } from '@/client/ui/panels/NotificationPanel';
import { type CircleNotice, type Notices, shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { CircleNotificationPanel } from '@/client/widgets/display/CircleNotificationPanel';
import { AcceptPopup } from '@/client/widgets/popups/AcceptPopup';
import { ConfirmPopup } from '@/client/widgets/popups/ConfirmPopup';
import { host } from '@/host/HostLibrary';
import { Html, setContent } from '@/utils/Html';

/** How long a snackbar is shown, in ms. Snackbars with a close button have longer texts. */
const SNACKBAR_TIME = 3_000;
const CLOSABLE_SNACKBAR_TIME = 10_000;
const TOAST_DELAY = 500;

interface LastingLine {
  readonly text: string | Html;
  readonly endsWithSession: boolean;
  readonly kind: string | null;
}

/** Shows all short messages that aren't part of a page: notices, snackbars, toasts and questions. */
export class NotificationHandler implements Notices {
  private readonly panel: NotificationPanel;
  /** What can't be shown again, a line for each. */
  private lasting: readonly LastingLine[] = [];
  private snackbarTimer = 0;
  /** The page whose list has failed, while the snackbar shows the notice that stood there. */
  private failedPage: Page | null = null;
  private toast: CircleNotificationPanel | null = null;

  /**
   * The snackbar and the toast holder become live regions here, before they get any text, because
   * screen readers announce only what changes inside an existing region.
   */
  constructor(private readonly layout: MainLayout) {
    this.panel = layout.mainPanel.notificationPanel;
    layout.mainPanel.snackbar.setAttribute('aria-live', 'polite');
    layout.toastHolder.setAttribute('aria-live', 'polite');
    host.copiedToClipboard = () => this.copiedToClipboard();
  }

  showError(text: string | Html, tapAction: (() => void) | null = null): this {
    return this.tell(text, 'error', tapAction);
  }

  showInfo(text: string | Html, tapAction: (() => void) | null = null): this {
    return this.tell(text, 'info', tapAction);
  }

  showWarning(text: string | Html): this {
    return this.tell(text, 'warning');
  }

  /** Notices that are set after this call wait for the next page, which shows only the last of them. */
  deferToNextPage(): this {
    this.panel.deferred = true;
    return this;
  }

  /**
   * Ends the wait begun by `deferToNextPage`. The panel ignores the call to show it if its text is
   * blank, so a deferral without a notice opens no empty box.
   */
  showDeferred(): void {
    if (!this.panel.deferred) return;
    this.panel.deferred = false;
    this.panel.setVisible(true);
  }

  /**
   * A line with a `kind` replaces the earlier one of that kind and moves to the end: kinds a,
   * null, then a again leave null, a. Lines whose kind is null are never replaced, so they add up.
   */
  showLasting(text: string | Html, endsWithSession = false, kind: string | null = null): void {
    const others = this.getUnread().filter((line) => kind === null || line.kind !== kind);
    this.setLasting([...others, { text, endsWithSession, kind }]);
  }

  /**
   * By default removes all lines. With `isExpired`, lines that don't end with the session stay,
   * unless the user has already closed the panel.
   */
  hideLasting(isExpired = false): void {
    this.setLasting(this.getUnread().filter(({ endsWithSession }) => isExpired && !endsWithSession));
  }

  /**
   * Showing the notice again while a popup is open makes the panel move its element into that
   * popup. A notice marked `pageOnly` stays on the page.
   */
  reshowOverPopup(): void {
    if (!this.panel.pageOnly) this.show();
  }

  /**
   * While held, the panel ignores calls to show or hide it but still takes new content. Releasing
   * it shows nothing by itself; the panel's `showPending` does that.
   */
  setNoticesHeld(held: boolean): void {
    this.panel.held = held;
  }

  hideNotice(): void {
    this.panel.setVisible(false);
  }

  setInfoAside(): void {
    const notice = this.panel.getDeferred() ?? this.panel.getShown();
    if (notice?.kind !== 'info' || !notice.text) return;
    this.showSnackbar(notice.text, true);
    const { mainPanel, pageSwitch } = this.layout;
    // Must come after `showSnackbar`, which clears this field. A page that is still pending counts
    // before the current one.
    this.failedPage = pageSwitch.getPendingPage() ?? mainPanel.currentPage;
  }

  /**
   * The snackbar stays as long as `next` is the very page that failed. Snackbars that
   * `setInfoAside` didn't show are left to their timer.
   */
  hideInfoAside(next: object): void {
    if (this.failedPage && this.failedPage !== next) this.hideSnackbar();
  }

  isNoticeVisible(): boolean {
    return this.panel.isVisible();
  }

  showSnackbar(text: string | Html, closable: boolean): this {
    const { snackbar } = this.layout.mainPanel;
    const hide = () => this.hideSnackbar();
    const label = element('span');
    setContent(label, text);
    const content = element('div', '', label);
    if (closable) {
      const close = glyphButton('pageNotificationIconClose', Icon.CROSS, message('UI.close'));
      ComponentEventHelper.addTapHandler(close, hide, true);
      content.append(close);
    }
    snackbar.className = closable ? 'show-delayedFadeOut' : 'show';
    snackbar.replaceChildren(content);
    // Without this, the timer of the former snackbar would hide the new one early: a plain one
    // replaced after 2000 ms would take its successor away 1000 ms later, not 3000.
    clearTimeout(this.snackbarTimer);
    this.failedPage = null;
    this.snackbarTimer = window.setTimeout(hide, closable ? CLOSABLE_SNACKBAR_TIME : SNACKBAR_TIME);
    return this;
  }

  copiedToClipboard(): void {
    this.showSnackbar(message('UI.copiedToClipboard'), false);
  }

  showAccept(text: string): this {
    new AcceptPopup(text).setVisible(true);
    return this;
  }

  confirm(
    text: string,
    onConfirm: (() => void) | null = null,
    onCancel: (() => void) | null = null,
    confirmLabel: string | null = null,
    cancelLabel: string | null = null,
  ): this {
    // `hide` of the popup handler tells its hide listener about the closed popup, which merely
    // replacing that popup wouldn't do.
    shell().popups.hide();
    new ConfirmPopup({ message: text, confirmLabel, cancelLabel, onConfirm, onCancel }).setVisible(true);
    return this;
  }

  /** Announces an event of the server by a card that slides in. */
  showCircleNotification({ displayTime, ...notice }: CircleNotice): this {
    const { toastHolder } = this.layout;
    this.hideToast();
    // Removes just its own card, so a former toast that finishes hiding late can't take away the
    // one that replaced it.
    const toast = new CircleNotificationPanel({ ...notice, onHide: () => toast.element.remove() });
    this.toast = toast;
    toastHolder.hidden = false;
    toastHolder.replaceChildren(toast.element);
    toast.start(TOAST_DELAY, displayTime);
    return this;
  }

  hideToast(): void {
    this.toast?.hide();
    this.toast = null;
  }

  hideSnackbar(): void {
    const { snackbar } = this.layout.mainPanel;
    clearTimeout(this.snackbarTimer);
    this.failedPage = null;
    snackbar.className = '';
    snackbar.replaceChildren();
  }

  /** Nothing once the user has closed the notice. */
  private getUnread(): readonly LastingLine[] {
    return this.layout.mainPanel.lastingPanel.isVisible() ? this.lasting : [];
  }

  private setLasting(lines: readonly LastingLine[]): void {
    const { lastingPanel } = this.layout.mainPanel;
    this.lasting = lines;
    const texts = lines.map(({ text }) => text);
    // The content goes first, because the panel refuses to show itself while its text is blank.
    // All lines form one notice, so closing it dismisses them together.
    lastingPanel.setContent(Html.join(texts, '\n'), 'info');
    lastingPanel.setVisible(lines.length > 0);
  }

  private tell(text: string | Html, kind: NoticeKind, tapAction: (() => void) | null = null): this {
    this.panel.setContent(text, kind, tapAction);
    return this.show();
  }

  private show(): this {
    if (!this.panel.deferred) this.panel.setVisible(true);
    return this;
  }
}
