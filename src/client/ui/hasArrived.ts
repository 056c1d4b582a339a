import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';

/**
 * Whether the user has dealt with all that the server demands after a login: they have reached the home page, or the
 * offer of a PIN or a trusted device, which they may skip.
 */
export function hasArrived(): boolean {
  const places: MobilePageAnchor[] = ['HOME', 'PIN_CONFIGURATION'];
  if (!Configuration.isTrustedDeviceActivationRequired()) places.push('TRUSTED_DEVICE_ACTIVATION');
  return shell().navigation.findInHistory(places) !== null;
}
