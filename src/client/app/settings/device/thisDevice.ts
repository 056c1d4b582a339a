import { isDeviceLoginAccepted } from '@/client/utils/access/loginAnswer';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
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

export function setAutoLogin(isOn: boolean): void {
  Configuration.setLoginWithTrustedDeviceMode(isOn);
  Configuration.setAutoLoginWithTrustedDevice(isOn);
}
