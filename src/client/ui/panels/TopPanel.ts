/*
 * Builds the bar once, with a title, a loading bar and the buttons of the `BUTTONS` table, and
 * afterwards shows, hides and relabels these same elements. Visibility follows from the current
 * anchor, the actor and `online`; setting `online` changes nothing on screen until one of the
 * refresh methods runs. Counts take another path: `NotificationHelper` calls the listener added by
 * the constructor, which reads the badge back from it. Taps lead to the navigation, partly through
 * static methods that need no instance.
 */
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { TopBarButtonType } from '@/client/model/TopBarButtonType';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { TranslationKey } from '@/client/utils/text/MobileKeys';
import { message } from '@/client/utils/text/TranslationHelper';
import { TopBarButton } from '@/client/widgets/buttons/TopBarButton';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { LoadingBar } from '@/client/widgets/display/progress/LoadingBar';
import { LogoutPopup } from '@/client/widgets/popups/LogoutPopup';
import { isButtonVisible } from './isButtonVisible';

const UNSEEN_TITLE = 'topBarTitle-unseen';

/**
 * An entry for `SCAN_QR` in `BUTTONS` doesn't compile, although the visibility rules know that
 * type.
 */
type ShownButton = Exclude<TopBarButtonType, 'SCAN_QR'>;

interface ButtonData {
  readonly type: ShownButton;
  readonly icon: Icon;
  readonly label: TranslationKey;
  readonly isLeft?: boolean;
  /** The name of the quick action of the home page that does the same. */
  readonly quickAction?: string;
  readonly action: () => void;
}

/** Opens a page unless it's the one on screen. */
function openOther(anchor: MobilePageAnchor): void {
  const { navigation } = shell();
  if (navigation.getCurrentAnchor() !== anchor) navigation.open(anchor);
}

/** Opens a list, or rebuilds it if it is on screen. */
function openAnew(anchor: MobilePageAnchor): void {
  const { navigation } = shell();
  if (navigation.getCurrentAnchor() === anchor) navigation.replace(anchor);
  else navigation.open(anchor);
}

function openLogin(): void {
  shell().navigation.open(Configuration.isReadyForGuests ? 'LOGIN' : 'LOAD_GENERAL_DATA');
}

function getBarStyle(): string {
  const data = Configuration.getDataForUser();
  // Both settings are needed: if `hideQuickActions` is set without a `homePage`, or if there is no
  // data yet, the bar keeps its plain style.
  const hidesQuickActions = data?.homePage !== undefined && data.hideQuickActions === true;
  return hidesQuickActions ? 'topPanel hideQuickActions' : 'topPanel';
}

/**
 * The buttons are appended in this order, which is also their order for the keyboard. Actions that
 * use `TopPanel` must stay wrapped in functions: the class is declared further down and can't be
 * read while this table is built.
 */
const BUTTONS: readonly ButtonData[] = [
  {
    type: 'BACK',
    icon: Icon.BACK,
    label: 'WIZARDS.back',
    isLeft: true,
    action: () => shell().navigation.runBackAction(),
  },
  {
    type: 'SHOPPING_CART',
    icon: Icon.SHOPPING_CART_FILL,
    label: 'HOME.shoppingCart',
    quickAction: 'shoppingCart',
    action: () => TopPanel.openShoppingCart(),
  },
  {
    type: 'LOGOUT',
    icon: Icon.LOGOUT,
    label: 'LOGIN.logout',
    action: () => new LogoutPopup().setVisible(true),
  },
  {
    type: 'MESSAGES',
    icon: Icon.ENVELOPE_FILL,
    label: 'HOME.messages',
    quickAction: 'messages',
    action: () => TopPanel.openMessages(),
  },
  {
    type: 'NOTIFICATIONS',
    icon: Icon.NOTIFICATION_FILL,
    label: 'HOME.notifications',
    quickAction: 'notifications',
    action: () => TopPanel.openNotifications(),
  },
  {
    type: 'CONFIGURATION',
    icon: Icon.CONFIGURATION_FILL,
    label: 'HOME.settings',
    action: () => TopPanel.openConfiguration(),
  },
  {
    type: 'HOME',
    icon: Icon.HOME,
    label: 'UI.backToHome',
    action: () => openOther('HOME'),
  },
  {
    type: 'LOGIN',
    icon: Icon.LOGIN,
    label: 'LOGIN.login',
    action: openLogin,
  },
];

/** The bar above every page. */
export class TopPanel extends AbstractWidget {
  readonly loadingBar = new LoadingBar();
  /**
   * False until the first request has ended, and also if the application can't reach the server when it starts. While
   * this is false, only the buttons that work without the server are shown.
   */
  online = false;
  readonly title = element('h1', 'topBarItem topBarMiddle topBarTitle');
  /**
   * Has to be read before the first `setTitle`, which overwrites `document.title`.
   */
  private readonly applicationName = document.title;
  private readonly buttons = new Map<TopBarButtonType, TopBarButton>();

  constructor() {
    super();
    const bar = element('header');
    bar.id = 'topBar';
    for (const data of BUTTONS) {
      const button = this.createButton(data);
      this.buttons.set(data.type, button);
      bar.append(button.element);
    }
    this.loadingBar.setVisible(false);
    bar.append(this.loadingBar.element, this.title);
    this.initWidget(bar);
    this.resetStyle();
    // Keeps a badge current when its count changes while the same page stays open.
    NotificationHelper.addBadgeListener((type) => this.showBadge(type));
  }

  static openConfiguration(): void {
    const pages = {
      guest: 'GUEST_CONFIGURATION',
      member: 'USER_CONFIGURATION',
      till: 'GENERAL_SETTINGS',
    } as const;
    // The map needs an entry for each kind of actor, or this lookup doesn't compile.
    openOther(pages[Actor.current.kind]);
  }

  static openMessages(): void {
    openAnew('MESSAGES');
  }

  static openNotifications(): void {
    openAnew('NOTIFICATIONS');
  }

  static openShoppingCart(): void {
    openOther('SHOPPING_CART');
  }

  /**
   * The anchor is null if there is no current page. `BACK` is then hidden, while `LOGOUT` still
   * shows for a member who is online.
   */
  isButtonVisible(anchor: MobilePageAnchor | null, type: TopBarButtonType): boolean {
    return isButtonVisible(anchor, type, this.online);
  }

  /** Null for `SCAN_QR`, which has no button. */
  getButton(type: TopBarButtonType): TopBarButton | null {
    return this.buttons.get(type) ?? null;
  }

  refreshButtons(): void {
    this.refresh([...this.buttons.keys()]);
    // The texts are looked up again, so that labels follow the translations in use now and not
    // those from when the buttons were created.
    for (const { type, label } of BUTTONS) this.getButton(type)?.setLabel(message(label));
    for (const type of ['SHOPPING_CART', 'NOTIFICATIONS', 'MESSAGES'] as const) this.showBadge(type);
  }

  /**
   * Leaves labels, badges and the other buttons alone. After `hideAll`, it therefore brings back
   * only these four; `refreshButtons` covers the rest.
   */
  refreshNavigationButtons(): void {
    this.refresh(['HOME', 'LOGIN', 'BACK', 'LOGOUT']);
  }

  hasVisibleButton(): boolean {
    return [...this.buttons.values()].some((button) => button.isVisible());
  }

  setTitle(title: string): void {
    this.title.textContent = title;
    // Gives the styles the length of the title: 4 for "Home". An empty title counts as 1, so that
    // a style can still divide by it.
    this.title.style.setProperty('--length', `${title.length || 1}`);
    this.title.classList.remove(UNSEEN_TITLE);
    // Without a title, the browser tab shows the name of the application while the bar stays
    // empty.
    document.title = title || this.applicationName;
  }

  /**
   * Hides the buttons and the title, for pages that bring their own.
   * @param title names the page for screen readers
   */
  hideAll(title = this.applicationName): void {
    for (const button of this.buttons.values()) button.setVisible(false);
    this.setTitle(title);
    // Must come after `setTitle`, which removes this class.
    this.title.classList.add(UNSEEN_TITLE);
  }

  /** Removes the styles that a page has added. */
  resetStyle(): void {
    // Replaces the whole class attribute, so classes added from elsewhere are lost, and reads the
    // configuration again.
    this.element.className = getBarStyle();
  }

  private refresh(types: readonly TopBarButtonType[]): void {
    const anchor = shell().navigation.getCurrentAnchor();
    for (const type of types) this.getButton(type)?.setVisible(this.isButtonVisible(anchor, type));
  }

  private showBadge(type: 'SHOPPING_CART' | 'NOTIFICATIONS' | 'MESSAGES'): void {
    // Also set on a hidden button, so the count is already right when the button appears.
    this.getButton(type)?.setInfo(NotificationHelper.getBadge(type));
  }

  private createButton({ icon, label, isLeft, quickAction, action }: ButtonData): TopBarButton {
    const button = new TopBarButton({ icon, label: message(label), isLeft });
    // The home page action `messages` gives the classes `quickAction` and `quickAction-messages`.
    if (quickAction) button.addStyleName('quickAction', `quickAction-${quickAction}`);
    button.addTapHandler(action);
    // Hidden until a refresh has checked the button against the current page.
    button.setVisible(false);
    return button;
  }
}
