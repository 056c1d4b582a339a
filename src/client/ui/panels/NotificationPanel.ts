import { Icon } from '@/client/model/Icon';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { glyphButton } from '@/client/widgets/buttons/glyphButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { host } from '@/host/HostLibrary';
import { type Html, setContent } from '@/utils/Html';
import type { PopupPanel } from './PopupPanel';

const KINDS = {
  error: ['errorNotification', Icon.NOTIFICATION_ERROR, 'pageNotificationIconError'],
  info: ['infoNotification', Icon.NOTIFICATION_INFORMATION, 'pageNotificationIconInfo'],
  warning: ['warningNotification', Icon.NOTIFICATION_WARNING, 'pageNotificationIconWarning'],
} as const;
export type NoticeKind = keyof typeof KINDS;

export interface NoticeContent {
  readonly text: string | Html;
  readonly kind: NoticeKind;
}

/** What the panel needs of the page on screen. */
export interface NoticeStyler {
  getNotificationStyle(): string | null;
}

/** The notice above the page, or above the open popup. */
export class NotificationPanel extends AbstractWidget {
  /** True while the notice waits for the next page. */
  deferred = false;
  /** While true, calls that would show or hide the panel are ignored. */
  held = false;
  /** True if the notice stays on the page when a popup opens. */
  pageOnly = false;
  private heldNotice = false;
  private content: NoticeContent | null = null;
  private tapAction: (() => void) | null = null;
  private pageStyle: string | null = null;
  private readonly notice = element('div');
  private readonly icon = element('span');
  private readonly text = element('div', 'pageNotificationText');
  private readonly close = glyphButton('pageNotificationIconClose', Icon.CROSS, '');

  constructor(
    /** Contains the panel, unless the notice is shown in a popup. */
    private readonly holder: HTMLElement,
    /** Null if the notice never leaves the page, nor scrolls it to its top. */
    private readonly popupPanel: PopupPanel | null,
    private readonly getPage: () => NoticeStyler | null,
  ) {
    super();
    const dismiss = () => {
      this.setVisible(false);
      // It may have shown a password.
      this.text.replaceChildren();
    };
    ComponentEventHelper.addTapHandler(this.close, dismiss, true);
    this.icon.setAttribute('aria-hidden', 'true');
    this.icon.translate = false;
    this.text.addEventListener('click', ({ target }) => this.onTap(target as Element));
    this.notice.append(createBlock('pageNotificationTable', this.icon, this.text, this.close));
    const content = createBlock('pageNotificationContent', this.notice);
    const container = createBlock('pageNotificationContainer', content);
    this.initWidget(container);
    container.hidden = true;
    // Screen readers announce only what appears in a live region that is already in the document.
    holder.setAttribute('aria-live', 'polite');
    holder.append(container);
  }

  /** Changes the notice, but doesn't show it. */
  setContent(text: string | Html, kind: NoticeKind, tapAction: (() => void) | null = null): void {
    const [style, icon, iconStyle] = KINDS[kind];
    this.content = { text, kind };
    this.pageOnly = false;
    this.tapAction = tapAction;
    this.notice.className = `pageNotification ${style}`;
    if (kind === 'error') this.notice.setAttribute('role', 'alert');
    else this.notice.removeAttribute('role');
    setContent(this.text, text);
    this.close.setAttribute('aria-label', message('UI.close'));
    this.icon.textContent = icon;
    this.icon.className = `pageNotificationIcon ${iconStyle}`;
    this.heldNotice = this.held;
  }

  /** The notice that waits for the next page. */
  getDeferred(): NoticeContent | null {
    return this.deferred ? this.content : null;
  }

  getShown(): NoticeContent | null {
    return this.isVisible() ? this.content : null;
  }

  override setVisible(visible: boolean): void {
    if (this.held || (visible && this.text.innerHTML.trim() === '')) return;
    if (visible && this.popupPanel && shell().popups.isShowing()) {
      this.popupPanel.setNotification(this.element);
    } else {
      this.popupPanel?.setNotification(null);
      this.holder.append(this.element);
    }
    const page = this.getPage();
    if (page) this.applyPageStyle(page);
    this.element.hidden = !visible;
    if (visible && this.popupPanel) host.resetScroll();
    ScriptBridge.refreshScroll(false);
  }

  /** A popup that closes removes its notice from the document without hiding it. Such a notice isn't visible either. */
  override isVisible(): boolean {
    return super.isVisible() && this.element.isConnected;
  }

  /** Gives the notice the style that the page wants, such as lying over a map. */
  applyPageStyle(page: NoticeStyler): void {
    if (this.pageStyle) this.removeStyleName(this.pageStyle);
    this.pageStyle = shell().popups.isShowing() ? null : page.getNotificationStyle() || null;
    if (this.pageStyle) this.addStyleName(this.pageStyle);
  }

  /** Shows the notice that was set while `held` was true. */
  showPending(): void {
    if (!this.heldNotice || this.held) return;
    this.heldNotice = false;
    this.setVisible(true);
  }

  /** Keeps the notice visible above the loading panel. */
  setTopSpace(on: boolean): void {
    this.setDependentStyle('topSpace', on);
  }

  /** If the notice has a link, only a tap on that counts. */
  private onTap(target: Element): void {
    if (!this.tapAction || (this.text.querySelector('a') && !target.closest('a'))) return;
    this.tapAction();
    this.setVisible(false);
  }
}
