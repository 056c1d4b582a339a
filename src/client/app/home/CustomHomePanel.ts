import { Icon } from '@/client/model/Icon';
import { RefreshPanel } from '@/client/ui/panels/RefreshPanel';
import { MobileModelHelper } from '@/client/utils/entities/MobileModelHelper';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { listen } from '@/client/widgets/core/WidgetEvent';
import { isShown } from '@/client/widgets/core/whileShown';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { MobileApi } from '@/rest/api/common/MobileApi';
import type { UserData } from '@/rest/model/common/MobileData';
import { NotificationTypeEnum, PushNotificationEventKind } from '@/rest/model/enums';
import { constantOf } from '@/rest/model/enums/serverEnum';
import { Html } from '@/utils/Html';
import { createHomeButton } from './QuickActions';

// In ms
const RESIZE_PAUSE = 200;
const PAYMENT_NOTICE_TIME = 10_000;

/** The home page that the administration wrote, with a button for the menu that slides in over it. */
export class CustomHomePanel extends AbstractWidget {
  readonly topPanel = element('div', 'topPanel');
  private readonly overlay = element('div', 'overlay');
  private readonly holder = element('div', Configuration.isPosMode() ? 'posContent' : 'appContent');
  private readonly indicator = new RefreshPanel();
  private readonly events: readonly string[];
  private readonly reloads: boolean;
  private content: string | null = null;

  /** @param onNewContent called when the page on screen has got new content */
  constructor(
    private readonly sideNav: HTMLElement,
    data: UserData,
    private readonly turn: Turn,
    private readonly onNewContent: () => void,
  ) {
    super();
    this.events = data.updateHomeOnEvents ?? [];
    this.reloads = data.reloadHomePage === true || this.events.length > 0;
    const toggle = () => this.switchSideNav();
    const close = createHomeButton({ icon: Icon.CLOSE, label: message('UI.close') }, toggle);
    const menu = createHomeButton(
      { icon: Icon.HAMB, label: message('UI.pleaseSelectOption'), isLeft: true },
      toggle,
    );
    menu.addStyleName('sideNavButton');
    sideNav.classList.add('sideNav');
    sideNav.append(close.element);
    // A chosen entry closes the menu, which would otherwise cover a notice that the entry can't be opened.
    sideNav.addEventListener('click', ({ target }) => {
      if (this.isSideNavOpen() && target instanceof Element && target.closest('button')) toggle();
    });
    this.topPanel.append(menu.element);
    this.overlay.hidden = true;
    this.overlay.addEventListener('click', () => this.isSideNavOpen() && toggle());
    this.initWidget(createBlock('customHome', this.overlay, this.topPanel, this.holder));
    this.setMinimumHeights();
  }

  /** Reacts to the window's size and to push notifications. Returns the functions that remove the listeners. */
  listen(): (() => void)[] {
    let timer = 0;
    const onResize = () => {
      clearTimeout(timer);
      timer = window.setTimeout(() => this.setMinimumHeights(), RESIZE_PAUSE);
    };
    const kinds = this.events.flatMap((event) => constantOf(PushNotificationEventKind, event) ?? []);
    const handlers = [
      PushNotifications.addNewNotificationHandler(PAYMENT_NOTICE_TIME, [
        NotificationTypeEnum.PAYMENT_RECEIVED,
      ]),
      ...kinds.map((kind) => PushNotifications.addHandler(kind, () => this.loadContent(false))),
      PushNotifications.addCatchUpHandler(() => this.catchUp()),
    ];
    return [listen(window, 'resize', onResize), ...handlers.map(({ removeHandler }) => removeHandler)];
  }

  canRefresh(): boolean {
    return this.reloads && !this.isSideNavOpen();
  }

  /**
   * When the request fails, the content that was loaded before is shown.
   * @param position where the user has left the page, if they come back to it
   */
  async loadContent(withIndicator: boolean, position = 0): Promise<void> {
    if (this.reloads && withIndicator) this.holder.replaceChildren(this.indicator.element);
    try {
      if (this.reloads) await this.fetchContent();
    } finally {
      this.show(Configuration.getDataForUser()?.homePage?.content ?? '');
      if (position === 0 || shell().notices.isNoticeVisible()) ScriptBridge.refreshScroll(withIndicator);
      else ScriptBridge.scrollTo(position);
    }
  }

  /** Leaves the page alone if nothing has changed: its pictures would flicker. */
  private show(content: string): void {
    if (content === this.content && !this.holder.contains(this.indicator.element)) return;
    this.content = content;
    this.holder.replaceChildren(new ContentHTML(Html.trust(content)).element);
    if (isShown(this.element)) this.onNewContent();
  }

  /** Shows no error, since the user hasn't asked for anything. A load that is running brings the newest content anyway. */
  private catchUp(): void {
    if (this.reloads && !this.turn.isRunning) this.loadContent(false).catch(() => {});
  }

  private async fetchContent(): Promise<void> {
    const data = Configuration.getDataForUser();
    const parameters = MobileModelHelper.getDataForUserParams(data, ['homePage'], ['homePageIf']);
    const { homePage } = await this.turn.renew().load(MobileApi.getMobileDataForUser, parameters);
    // Another user may have logged in meanwhile.
    if (homePage && Configuration.getDataForUser() === data) Configuration.setData({ ...data, homePage });
  }

  private isSideNavOpen(): boolean {
    return this.sideNav.classList.contains('sideNavVisible');
  }

  private switchSideNav(): void {
    const isOpen = this.sideNav.classList.toggle('sideNavVisible');
    this.element.classList.toggle('customHomeHidden', isOpen);
    this.overlay.hidden = false;
    this.overlay.classList.toggle('fadeOut', !isOpen);
    // The keyboard and screen readers only reach what is in front: the menu or the page.
    this.topPanel.inert = isOpen;
    this.holder.inert = isOpen;
    (isOpen ? this.sideNav : this.topPanel).querySelector('button')?.focus({ preventScroll: true });
    ScriptBridge.refreshScroll(true);
  }

  private setMinimumHeights(): void {
    for (const { style } of [this.overlay, this.sideNav, this.indicator.element]) {
      style.cssText = `min-height: ${document.documentElement.clientHeight}px`;
    }
  }
}
