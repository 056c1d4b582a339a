import { getPinIdQuery } from '@/client/utils/compatibility/login';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { DevicePinsApi } from '@/rest/api/access/DevicePinsApi';
import { ask } from '@/rest/ask';
import { isOlderThan } from '@/rest/isOlderThan';
import type { DataForLogin } from '@/rest/model/common/MobileData';
import { getDataForLogin, setDataForLogin } from './loginData';

/** They were fetched for another user, and say nothing about the PIN and the device of this one. */
const outdated = new WeakSet<DataForLogin>();

/** Keeps the stored PIN and the trusted device in step with what the server still accepts. */
export class DeviceCredentials {
  private readonly turn = new Turn();
  private pinToDelete: { readonly userId: string | null; readonly key: string } | null = null;

  isDeviceRevoked(): boolean {
    const data = getDataForLogin();
    return (
      Configuration.getSettings().deviceActivation !== null && !data.deviceConfirmation && !outdated.has(data)
    );
  }

  isPinInactive(): boolean {
    const data = getDataForLogin();
    return Configuration.getSettings().pinResult !== null && data.pinActive !== true && !outdated.has(data);
  }

  disablePinLogin(): void {
    shell().notices.showWarning(message('PIN.warningPinNotActive'));
    const key = Configuration.getSettings().pinResult?.principal;
    this.pinToDelete = key ? { userId: Configuration.getCurrentUserId(), key } : null;
    setDataForLogin({ ...getDataForLogin(), pinActive: false });
    Configuration.setPinResult(null);
  }

  /** Only its owner may, once he is logged in. */
  deleteInactivePin(): void {
    const pin = this.pinToDelete;
    this.pinToDelete = null;
    if (pin?.userId !== Configuration.getCurrentUserId()) return;
    ask(DevicePinsApi.deleteDevicePin, { key: pin.key, devicePinRemoveParams: {} }).catch(() => {});
  }

  async refreshDataForLogin(): Promise<void> {
    // An answer for the user before would judge this one's PIN and device.
    this.turn.renew();
    const { deviceActivation, pinResult } = Configuration.getSettings();
    if (!deviceActivation && !pinResult) return;
    outdated.add(getDataForLogin());
    const query = {
      deviceId: deviceActivation?.device?.id,
      pinPrincipal: isOlderThan(13, 0) ? null : pinResult?.principal,
      extraQuery: getPinIdQuery({ pinId: pinResult?.pin?.id ?? null }),
    };
    setDataForLogin(await this.turn.load(AuthApi.getDataForLogin, query, { progress: true }));
    if (this.isDeviceRevoked()) {
      shell().notices.showWarning(message('DEVICES.warningDeviceNotActive'));
      Configuration.clearTrustedDevice();
    } else if (this.isPinInactive()) {
      this.disablePinLogin();
    }
  }
}
