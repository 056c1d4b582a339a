/*
 * Builds the menu entries with which a user manages the quick and trusted ways into the
 * application, and carries out what some of them do. Device entries come at once from the stored
 * configuration, while password entries need a request, which runs through the page given to the
 * constructor. The menu of all settings asks needsOwnPage first, to decide between showing the
 * entries itself and linking to a menu of their own. A tap opens a page, first handing over the
 * data which that page needs, or changes the trust or the login on the server.
 */
import { passwordToChange } from '@/client/app/passwords/passwordToChange';
import { Icon } from '@/client/model/Icon';
import { describedEntry } from '@/client/ui/frames/describedEntry';
import { reloadWithNotice } from '@/client/ui/notices/reloadWithNotice';
import type { Page } from '@/client/ui/Page';
import { PasswordHelper } from '@/client/utils/access/PasswordHelper';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { present } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { PasswordsApi } from '@/rest/api/access/PasswordsApi';
import type { PasswordData, PasswordInput } from '@/rest/model/access/PasswordInput';
import {
  DeviceActivationModeEnum,
  PasswordModeEnum,
  PasswordStatusEnum,
  SessionSourceEnum,
} from '@/rest/model/enums';
import { removalInput, removeTrustedDevice } from './device/removeTrustedDevice';
import { mayLogInByDevice, setAutoLogin } from './device/thisDevice';
import { unlessGone } from './device/unlessGone';

/** The menu entries for biometrics, the PIN, the trusted device, the automatic login and the passwords. */
export class SecurityActions {
  private readonly settings = Configuration.getSettings();
  /**
   * Fixed when the object is created, so an instance must not outlive a change of the trust. Both
   * menus create a new one whenever they build their entries.
   */
  private readonly isTrusted = this.settings.deviceActivation !== null;
  /**
   * Counted from the stored permissions, so that needsOwnPage can answer without a request. If a
   * part of that data is absent, the count is 0.
   */
  private readonly changeablePasswords =
    Configuration.getAuth()?.permissions?.passwords?.filter(({ change }) => change).length ?? 0;

  constructor(private readonly page: Page) {}

  /** A single entry is shown directly in the menu of the settings. */
  needsOwnPage(): boolean {
    // With a PIN entry, a trust entry and no changeable password the sum is 2 and the entries get
    // their own page. With one changeable password and no device entry it is 1, and they don't.
    return this.getDeviceEntries().length + this.changeablePasswords > 1;
  }

  getDeviceEntries(): MenuEntry[] {
    const { pinResult } = this.settings;
    const mode = Configuration.getDeviceActivationMode(Configuration.getDataForUser());
    const pinKey = pinResult ? 'CONFIGURATION.changePin' : 'CONFIGURATION.setPin';
    // A PIN or a trust that already exists keeps its entry even if the server no longer offers
    // that feature, because the entry is also the way to remove it. The automatic login
    // additionally requires that the phone is trusted.
    return present([
      Configuration.getBiometricType() !== null && getBiometricsEntry(),
      (pinResult !== null || Configuration.getAuth()?.pinInput !== undefined) &&
        describedEntry(Icon.LOCKED, pinKey, 'PIN_CONFIGURATION'),
      (this.isTrusted || mode !== DeviceActivationModeEnum.DISABLED) && this.getTrustEntry(),
      this.isTrusted && mayLogInByDevice() && this.getAutoLoginEntry(),
    ]);
  }

  async loadPasswordEntries(): Promise<MenuEntry[]> {
    // Without a changeable password there is nothing to list, which saves the request.
    if (this.changeablePasswords === 0) return [];
    const data = await this.page.load(PasswordsApi.getUserPasswordsListData, { user: 'self' });
    // One of the three permissions is enough, so a password that can only be generated is listed
    // too.
    return (data.passwords ?? [])
      .filter(({ permissions: may }) => may?.generate || may?.changeGenerated || may?.change)
      .map((password) => getPasswordEntry(password, data.confirmationPasswordInput ?? null));
  }

  private getTrustEntry(): MenuEntry {
    return this.isTrusted
      ? describedEntry(Icon.TRUSTED, 'CONFIGURATION.removeDeviceConfirmation', () => this.askForRemoval())
      : describedEntry(Icon.TRUSTED, 'CONFIGURATION.activateDeviceConfirmation', 'TRUSTED_DEVICE_ACTIVATION');
  }

  private askForRemoval(): void {
    const key = Configuration.isTrustedDeviceDemanded()
      ? 'DEVICES.disableRequiredTrustedDevice'
      : 'DEVICES.disableTrustedDevice';
    // Nothing is removed before the user confirms. The text differs if a trusted device is
    // demanded.
    shell().notices.confirm(message(key), () => this.removeDevice());
  }

  private async removeDevice(): Promise<void> {
    const { page } = this;
    // The server decides whether the removal needs a credential. Without an input to fill in, the
    // removal is sent at once with null as the password.
    const input = await page.load(unlessGone(CompatibilityHelper.loadPasswordForRemoveDevice), {});
    if (input) {
      // Must come before the navigation, because the page that opens requires this input while it
      // builds its widget.
      removalInput.give(input);
      shell().navigation.open('DISABLE_TRUSTED_DEVICE');
    } else {
      await removeTrustedDevice(page, null, reloadWithNotice);
    }
  }

  private getAutoLoginEntry(): MenuEntry {
    return this.settings.autoLoginWithTrustedDevice
      ? describedEntry(Icon.LOCKED, 'CONFIGURATION.requireAuthenticationToLogin', () =>
          this.setAutoLogin(false),
        )
      : describedEntry(Icon.UNLOCK, 'CONFIGURATION.loginAutomaticallyWithTrustedDevice', () =>
          this.setAutoLogin(true),
        );
  }

  /** The phone's own settings change only after the server has accepted the change. */
  private async setAutoLogin(isOn: boolean): Promise<void> {
    const source = isOn ? SessionSourceEnum.DEVICE : SessionSourceEnum.LOGIN;
    // If this request fails, the lines below don't run, so neither the phone's setting nor the
    // notice changes.
    await this.page.write(AuthApi.setSessionProperties, { sessionPropertiesEdit: { source } });
    // This calls the imported function that changes the phone's setting, not this method again.
    setAutoLogin(isOn);
    const key = isOn
      ? 'CONFIGURATION.loginAutomaticallyWithTrustedDeviceEnabled'
      : 'CONFIGURATION.loginAutomaticallyWithTrustedDeviceDisabled';
    reloadWithNotice(message(key));
  }
}

function getBiometricsEntry(): MenuEntry {
  return {
    icon: FingerprintHelper.getIcon(Icon.MANAGE_FINGERPRINT),
    text: FingerprintHelper.getText('MANAGE'),
    description: FingerprintHelper.getText('MANAGE_DESCRIPTION'),
    onTap: () => shell().navigation.open('MANAGE_FINGERPRINT'),
  };
}

function getPasswordEntry(passwordData: PasswordData, input: PasswordInput | null): MenuEntry {
  const { type, status } = passwordData;
  const isGenerated = type?.mode === PasswordModeEnum.GENERATED;
  const isChangeRequired = PasswordHelper.isChangeRequired(status);
  const manualKey =
    status === PasswordStatusEnum.NEVER_CREATED
      ? 'CONFIGURATION.createPassword'
      : 'CONFIGURATION.changePassword';
  // A generated password that must be changed is activated, even if its status is NEVER_CREATED.
  // With that status, a password of another mode is created, and with other statuses it is
  // changed.
  const key = isGenerated && isChangeRequired ? 'CONFIGURATION.activatePassword' : manualKey;
  return {
    icon: Icon.KEY,
    text: message(key, type?.name),
    description: message(`${key}.description`, type?.name),
    onTap() {
      // The confirmation input goes along only for a generated password that needs no change at
      // the moment. In the other cases the page for the change gets null.
      const confirmationPasswordInput = isGenerated && !isChangeRequired ? input : null;
      // Handed over before the navigation, so that the data is in place when the page opens.
      passwordToChange.give({ passwordData, confirmationPasswordInput });
      shell().navigation.open('CHANGE_PASSWORD');
    },
  };
}
