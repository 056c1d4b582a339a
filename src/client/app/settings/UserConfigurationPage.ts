/*
 * Gathers the entries of the main settings menu from the stored configuration, the user's
 * permissions and up to three requests. SecurityActions decides whether the security entries stand
 * here or behind a single link. The requests run side by side, and the entries are put together
 * once all of them have finished. Entries that don't apply stay in the list as false values, which
 * the return type allows.
 */
import { Icon } from '@/client/model/Icon';
import { describedEntry } from '@/client/ui/frames/describedEntry';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { isStillTill } from '@/client/utils/access/isStillTill';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Optional } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { PhonesApi } from '@/rest/api/users/PhonesApi';
import { PrivacySettingsApi } from '@/rest/api/users/PrivacySettingsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import { MobileAppOperationEnum } from '@/rest/model/enums';
import { SecurityActions } from './SecurityActions';
import { getSmsEntries } from './smsPhones';

/** The menu of a logged user's settings. */
export class UserConfigurationPage extends MenuPage {
  protected override readonly title = 'CONFIGURATION.heading';

  protected override async getEntries(): Promise<Optional<MenuEntry>[]> {
    const security = new SecurityActions(this);
    const isGrouped = security.needsOwnPage();
    // A failed password request rejects the whole menu, whereas the other two methods catch the
    // failure of their own requests. If the security entries are grouped, their passwords aren't
    // loaded here, because the security page does that itself.
    const [passwords, phones, offersPos] = await Promise.all([
      isGrouped ? [] : security.loadPasswordEntries(),
      LoggedUser.isAdministrator() ? [] : this.loadSmsEntries(),
      this.offersPos(),
    ]);
    // The order here is the order in the menu. Administrators get neither the entry for deleting
    // the account nor the entries for phones, and the former also needs a server that isn't older
    // than 17.0.
    return [
      ...this.getGeneralEntries(offersPos),
      ...(isGrouped
        ? [describedEntry(Icon.SECURITY, 'CONFIGURATION.securityPasswords', 'SECURITY_SETTINGS')]
        : security.getDeviceEntries()),
      !LoggedUser.isAdministrator() &&
        !isOlderThan(17, 0) &&
        describedEntry(Icon.TRASH, 'CONFIGURATION.deleteAccountAndData', () => this.askForRemoval()),
      ...passwords,
      ...phones,
    ];
  }

  private getGeneralEntries(offersPos: boolean): Optional<MenuEntry>[] {
    const { hasPermission } = MobilePermissions;
    // Either a PIN or a trust is enough for the entry that changes the device name. The page
    // behind it throws if it finds neither, so the condition here has to match it.
    const { pinResult, deviceActivation } = Configuration.getSettings();
    const posKey = Configuration.hasAccessClient() ? 'CONFIGURATION.unassignPos' : 'CONFIGURATION.assignPos';
    return [
      Configuration.isCameraSupported() &&
        describedEntry(Icon.MENU_GENERAL_SETTINGS, 'CONFIGURATION.generalSettings', 'GENERAL_SETTINGS'),
      offersPos && describedEntry(Icon.CARD, posKey, 'POS_ASSIGN'),
      hasPermission(MobileAppOperationEnum.RECEIVE_PAYMENT) &&
        describedEntry(Icon.MENU_POS_SETTINGS, 'CONFIGURATION.paymentSettings', 'PAYMENT_SETTINGS'),
      hasPermission(MobileAppOperationEnum.ACCOUNT_VISIBILITY_SETTINGS) &&
        describedEntry(Icon.EYE, 'CONFIGURATION.accountVisibility', 'ACCOUNT_VISIBILITY'),
      hasPermission(MobileAppOperationEnum.NOTIFICATION_SETTINGS) &&
        describedEntry(Icon.NOTIFICATION, 'CONFIGURATION.notificationSettings', 'NOTIFICATION_SETTINGS'),
      !LoggedUser.isAdministrator() &&
        Configuration.isBluetoothPrinterEnabled() && {
          icon: Icon.PRINTER,
          key: 'CONFIGURATION.print.settings',
          description: message('CONFIGURATION.print.settingsDescription'),
          onTap: () => this.navigation.open('PRINT_SETTINGS'),
        },
      (Configuration.getDataForUser()?.allowedLocales?.length ?? 0) > 1 &&
        describedEntry(Icon.WORLD, 'CONFIGURATION.changeLanguage', 'CHANGE_LANGUAGE'),
      (pinResult !== null || deviceActivation !== null) &&
        describedEntry(Icon.CHANGE_NAME, 'CONFIGURATION.changeDeviceName', 'CHANGE_DEVICE_NAME'),
    ];
  }

  private async offersPos(): Promise<boolean> {
    if (!Configuration.canManagePos()) return false;
    // A phone without an access client can be assigned, and one that owns its access client can be
    // unassigned, so neither needs a request.
    if (!Configuration.hasAccessClient() || Configuration.ownsAccessClient()) return true;
    // Only a phone whose access client isn't its own gets this far. If it is still a till, the
    // entry is hidden, and a failed request counts as the same answer: the catch gives true, and
    // the negation makes it false.
    return !(await this.load(isStillTill, {}).catch(() => true));
  }

  /** If the phones can't be loaded, the menu is shown without these entries. */
  private async loadSmsEntries(): Promise<MenuEntry[]> {
    // An empty object stands in for the answer after a failure, so getSmsEntries has to cope with
    // data that has no phones.
    const data = await this.load(PhonesApi.getUserPhonesListData, { user: 'self' }).catch(() => ({}));
    return getSmsEntries(this, data);
  }

  private askForRemoval(): void {
    this.notificationHandler.confirm(message('CONFIGURATION.deleteAccountAndData.confirmation'), async () => {
      // The request is sent only after the confirmation, and the notice follows only if the server
      // accepts it.
      await this.write(PrivacySettingsApi.requestDataRemoval, {});
      this.notificationHandler.showInfo(message('CONFIGURATION.deleteAccountAndData.sent'));
    });
  }
}
