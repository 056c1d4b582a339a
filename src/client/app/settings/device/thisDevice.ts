import { isDeviceLoginAccepted } from '@/client/utils/access/loginAnswer';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import type { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';

/** The name under which the server lists this phone's PIN, and the phone itself once it's trusted. */
export function getDeviceName(): string {
  return Configuration.getSettings().deviceName ?? DeviceHelper.getDeviceModel();
}

/** Null while the phone isn't trusted. */
export function getTrustedDeviceId(): string | null {
  return Configuration.getSettings().deviceActivation?.device?.id ?? null;
}

export function mayLogInByDevice(): boolean {
  return Configuration.isPersonalDevice() && isDeviceLoginAccepted();
}

/** After a logout, the automatic login isn't switched on any more: the next start would undo the logout. */
export function setAutoLogin(isOn: boolean, asker: Actor): void {
  if (isOn && !asker.isHere()) return;
  Configuration.setLoginWithTrustedDeviceMode(isOn, asker.userId);
  Configuration.setAutoLoginWithTrustedDevice(isOn, asker.userId);
}
