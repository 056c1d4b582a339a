import { HandOver } from '@/client/model/HandOver';
import { LoggedUser } from '@/client/ui/LoggedUser';
import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { DevicesApi } from '@/rest/api/access/DevicesApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { getTrustedDeviceId } from './thisDevice';

/** For `DISABLE_TRUSTED_DEVICE`: the credential that the user has to enter. */
export const removalInput = new HandOver<PasswordInput>();

/**
 * Ends the trust in this phone.
 * @param onDone receives the notice; isn't called if the session can't continue without the trust
 */
export async function removeTrustedDevice(
  page: Page,
  confirmationPassword: string | null,
  onDone: (notice: string) => void,
): Promise<void> {
  await page.write(DevicesApi.deleteDevice, { id: getTrustedDeviceId() ?? '', confirmationPassword });
  const { loginWithTrustedDeviceMode } = Configuration.getSettings();
  Configuration.clearTrustedDevice();
  removalInput.clear();
  if (loginWithTrustedDeviceMode) LoggedUser.logout();
  else if (Configuration.isTrustedDeviceActivationRequired()) shell().navigation.open('LOAD_GENERAL_DATA');
  else onDone(message('CONFIGURATION.trustedDeviceRemoved'));
}
