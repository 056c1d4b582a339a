import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { DeviceActivationModeEnum } from '@/rest/model/enums';

/**
 * Leads a user who can confirm only with a trusted phone to the page that makes this phone one. The server asks for
 * nothing on a trusted phone, unless its owner has logged in without it, such as through an identity provider: then the
 * button leads to another login. Null if the user may not trust this phone.
 */
export function createTrustButton(): ActionButton | null {
  if (Actor.current.kind !== 'member') return null;
  if (Configuration.getSettings().deviceActivation) {
    return new ActionButton({ key: 'LOGIN.loginWithTrustedDevice', onTap: () => shell().logout() });
  }
  const mode = Configuration.getDeviceActivationMode(Configuration.getDataForUser());
  if (mode === DeviceActivationModeEnum.DISABLED) return null;
  return new ActionButton({
    key: 'DEVICES.activateTrusted',
    onTap: () => shell().navigation.replace('TRUSTED_DEVICE_ACTIVATION'),
  });
}
