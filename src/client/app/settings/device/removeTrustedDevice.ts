import { HandOver } from '@/client/model/HandOver';
import { LoggedUser } from '@/client/ui/LoggedUser';
import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { DevicesApi } from '@/rest/api/access/DevicesApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { getTrustedDeviceId } from './thisDevice';
import { unlessGone } from './unlessGone';

/** Tells the page `DISABLE_TRUSTED_DEVICE` which credential the user has to enter. */
export const removalInput = new HandOver<PasswordInput>();

/**
 * Removes this phone from the user's trusted devices.
 * @param onDone receives the notice to show; isn't called if the user is logged out or must activate the phone again
 */
export async function removeTrustedDevice(
  page: Page,
  confirmationPassword: string | null,
  onDone: (notice: string) => void,
): Promise<void> {
  await page.write(
    unlessGone(DevicesApi.deleteDevice),
    { id: getTrustedDeviceId() ?? '', confirmationPassword },
    // The page that asks for the credential doesn't show whether the phone is trusted: the page before it does.
    confirmationPassword === null ? {} : { checkAt: shell().navigation.getPreviousPlace() },
  );
  const isLoggedInByDevice = Configuration.getSettings().loginWithTrustedDeviceMode;
  Configuration.clearTrustedDevice();
  removalInput.clear();
  if (isLoggedInByDevice) LoggedUser.logout();
  else if (Configuration.isTrustedDeviceActivationRequired()) shell().navigation.open('LOAD_GENERAL_DATA');
  else onDone(message('CONFIGURATION.trustedDeviceRemoved'));
}
