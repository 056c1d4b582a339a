import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { isDeviceTrusted } from './loginAnswer';

/** This device's signature under the text of a confirmation; null when it isn't a trusted one. */
export function signOnDevice(text: string) {
  const { deviceActivation } = Configuration.getSettings();
  if (!deviceActivation) return null;
  const { device, key = '' } = deviceActivation;
  return { deviceId: device?.id ?? '', hmac: DeviceHelper.hmacSha256Hex(text, key) };
}

/** What a login sends to prove that it comes from a trusted device. */
export function getDeviceProof() {
  const confirmation = isDeviceTrusted() && Configuration.getGuestData()?.dataForLogin?.deviceConfirmation;
  const signature = confirmation && signOnDevice(confirmation.qrContent ?? '');
  return signature ? { deviceConfirmationId: confirmation.id, ...signature } : null;
}
