/*
 * Builds the shortcuts of the home page twice, as buttons for its top bar and as entries for its
 * menu, and keeps the badges of both in step. HomePage creates one QuickActions for each page it
 * builds, asks it for the buttons and the entries, and then lets it follow the counters. The two
 * maps remember what was created, so that a new count or a tap updates both forms of an action.
 * Which actions appear depends on the application's top bar, the permissions and the device.
 */
import { Icon } from '@/client/model/Icon';
import type { TopBarButtonType } from '@/client/model/TopBarButtonType';
import { HomePageAction } from '@/client/ui/HomePageAction';
import { getLayout } from '@/client/ui/MainLayout';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { TopPanel } from '@/client/ui/panels/TopPanel';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { MenuAction } from '@/client/widgets/buttons/MenuAction';
import { TopBarButton, type TopBarButtonOptions } from '@/client/widgets/buttons/TopBarButton';
import { present } from '@/client/widgets/core/parts';
import { LogoutPopup } from '@/client/widgets/popups/LogoutPopup';
import { toCamelCase } from '@/utils/MobileUtils';

/**
 * The keys also define the QuickAction type, so a new action starts here. It still has to be added
 * to createButtons and createEntries to appear.
 */
const ACTIONS = {
  MESSAGES: { icon: Icon.ENVELOPE_FILL, open: TopPanel.openMessages },
  NOTIFICATIONS: { icon: Icon.NOTIFICATION_FILL, open: TopPanel.openNotifications },
  SHOPPING_CART: { icon: Icon.SHOPPING_CART_FILL, open: TopPanel.openShoppingCart },
  SCAN_QR: { icon: Icon.QR, open: () => DeviceHelper.scanQrCodeAndProcess() },
};

type QuickAction = keyof typeof ACTIONS;

/**
 * These two lose their badge on a tap and follow the counters. The badge of the shopping cart is
 * read only when its button or entry is created.
 */
const isNews = (action: QuickAction) => action === 'MESSAGES' || action === 'NOTIFICATIONS';

/**
 * Whether the home page offers this button. The application's top bar decides, although the home page has a bar of its
 * own.
 */
export function isOffered(type: TopBarButtonType): boolean {
  return getLayout().topPanel.isButtonVisible('HOME', type);
}

export function createHomeButton(options: TopBarButtonOptions, onTap: () => void): TopBarButton {
  const button = new TopBarButton(options);
  button.addDependentStyle('homePage');
  button.addTapHandler(onTap);
  return button;
}

/**
 * The quick actions of the home page. Each has a button in the page's own top bar, and a menu entry that is shown only
 * while the top bar hides the buttons.
 */
export class QuickActions {
  /**
   * An action that wasn't offered has no key in the map, and setBadge then skips it.
   */
  private readonly buttons = new Map<QuickAction, TopBarButton>();
  private readonly entries = new Map<QuickAction, MenuAction>();

  /** Ordered from right to left. */
  createButtons(withSettings: boolean): TopBarButton[] {
    const logout = { icon: Icon.LOGOUT, label: message('LOGIN.logout') };
    const settings = { icon: Icon.CONFIGURATION, label: HomePageAction.getLabel('SETTINGS') };
    // Conditions that fail leave false in the list, and present drops those. The settings button
    // is left out above a custom home page, where HomePage puts the settings into the menu
    // instead.
    return present([
      isOffered('LOGOUT') && createHomeButton(logout, () => new LogoutPopup().setVisible(true)),
      withSettings && isOffered('CONFIGURATION') && createHomeButton(settings, TopPanel.openConfiguration),
      isOffered('MESSAGES') && this.createButton('MESSAGES'),
      isOffered('NOTIFICATIONS') && this.createButton('NOTIFICATIONS'),
      isOffered('SHOPPING_CART') && this.createButton('SHOPPING_CART'),
      canScan() && this.createButton('SCAN_QR'),
    ]);
  }

  createEntries(): MenuAction[] {
    // Unlike the other entries, this one doesn't depend on the top bar's button but on the
    // permission, and a point of sale never gets it.
    const isNotified = !Configuration.isPosMode() && MobilePermissions.hasPermission('notifications');
    return present([
      canScan() && this.createEntry('SCAN_QR'),
      isOffered('SHOPPING_CART') && this.createEntry('SHOPPING_CART'),
      isNotified && this.createEntry('NOTIFICATIONS'),
      isOffered('MESSAGES') && this.createEntry('MESSAGES'),
    ]);
  }

  /** Shows each new count of messages and notifications, until the returned function is called. */
  followCounters(): () => void {
    return NotificationHelper.addBadgeListener((counter) => {
      // The listener is told only which counter changed, so the badge is read anew. Other counters
      // are ignored.
      if (isNews(counter)) this.setBadge(counter, getBadge(counter));
    });
  }

  private createButton(action: QuickAction): TopBarButton {
    const options = { icon: ACTIONS[action].icon, label: HomePageAction.getLabel(action) };
    const button = createHomeButton(options, () => this.run(action));
    button.addStyleName('quickAction', `quickAction-${toCamelCase(action)}`);
    // The listener reacts only to later changes, so the present count has to be set here.
    button.setInfo(getBadge(action));
    this.buttons.set(action, button);
    return button;
  }

  private createEntry(action: QuickAction): MenuAction {
    const entry = HomePageAction.createMenuAction(action, () => this.run(action));
    entry.addStyleName('quickAction');
    entry.setBadge(getBadge(action));
    this.entries.set(action, entry);
    return entry;
  }

  private run(action: QuickAction): void {
    // The badge goes before the page opens, on the button and the entry alike, whichever of them
    // was tapped.
    if (isNews(action)) this.setBadge(action, null);
    ACTIONS[action].open();
  }

  private setBadge(action: QuickAction, badge: string | null): void {
    this.buttons.get(action)?.setInfo(badge);
    this.entries.get(action)?.setBadge(badge);
  }
}

function canScan(): boolean {
  return Configuration.isCameraSupported() && CompatibilityHelper.canScanQr();
}

/**
 * Scanning has no counter, so its badge is always null.
 */
function getBadge(action: QuickAction): string | null {
  return action === 'SCAN_QR' ? null : NotificationHelper.getBadge(action);
}
