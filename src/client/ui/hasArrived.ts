import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';

/**
 * Whether the session has got past all that the server demands after a login: the user has come home, or to an offer on
 * the way there, which nobody has to take.
 */
export function hasArrived(): boolean {
  const places: MobilePageAnchor[] = ['HOME', 'PIN_CONFIGURATION'];
  if (!Configuration.isTrustedDeviceActivationRequired()) places.push('TRUSTED_DEVICE_ACTIVATION');
  return shell().navigation.findInHistory(places) !== null;
}
