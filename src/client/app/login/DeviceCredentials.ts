import {
  getLoginQuestion,
  isDeviceTrusted,
  isPinActive,
  noteLoginQuestion,
} from '@/client/utils/access/loginAnswer';
import { getPinIdQuery } from '@/client/utils/compatibility/login';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { DevicePinsApi } from '@/rest/api/access/DevicePinsApi';
import { setDataForLogin } from './loginData';

/** Keeps the stored PIN and the trusted device in step with what the server still accepts. */
export class DeviceCredentials {
  private readonly turn = new Turn();
  private pinToDelete: { readonly userId: string | null; readonly key: string } | null = null;

  isDeviceRevoked(): boolean {
    return isDeviceTrusted() === false;
  }

  /** Forgets the PIN if the server has dropped it. A notice about something else may have to come first. */
  dropInactivePin(): void {
    if (isPinActive() === false) this.forgetPin();
  }

  /** Tells members once that the server has dropped their PIN, unless they have set a new one. */
  tellInactivePin(): boolean {
    const userId = Configuration.pinInactiveNotice;
    if (userId === undefined || userId !== Configuration.getCurrentUserId()) return false;
    Configuration.pinInactiveNotice = undefined;
    if (Configuration.getSettings().pinResult) return false;
    shell().notices.showWarning(message('PIN.warningPinNotActive'));
    return true;
  }

  disablePinLogin(): void {
    this.forgetPin();
    this.tellInactivePin();
  }

  /**
   * Deletes the PIN that `disablePinLogin` has removed from the phone. Runs after a login, because the server lets only
   * the owner of the PIN delete it.
   */
  deleteInactivePin(): void {
    const pin = this.pinToDelete;
    this.pinToDelete = null;
    if (pin?.userId !== Configuration.getCurrentUserId()) return;
    DevicePinsApi.deleteDevicePin({ key: pin.key, devicePinRemoveParams: {} }).catch(() => {});
  }

  /** @param progress false for a request that the user didn't cause, which shows no loading bar */
  async refreshDataForLogin(progress = true): Promise<void> {
    // Drops a pending response for the previous user, which would be applied to the current user's PIN and device.
    this.turn.renew();
    const { deviceActivation, pinResult } = Configuration.getSettings();
    if (!deviceActivation && !pinResult) return;
    const question = getLoginQuestion();
    const query = { ...question, extraQuery: getPinIdQuery(question) };
    const answer = await this.turn.load(AuthApi.getDataForLogin, query, { progress });
    noteLoginQuestion(answer, question);
    setDataForLogin(answer);
    this.dropInactivePin();
    if (this.isDeviceRevoked()) {
      shell().notices.showWarning(message('DEVICES.warningDeviceNotActive'));
      Configuration.clearTrustedDevice();
    } else {
      this.tellInactivePin();
    }
  }

  private forgetPin(): void {
    const userId = Configuration.getCurrentUserId();
    const key = Configuration.getSettings().pinResult?.principal;
    this.pinToDelete = key ? { userId, key } : null;
    Configuration.setPinResult(null);
    Configuration.pinInactiveNotice = userId;
  }
}
