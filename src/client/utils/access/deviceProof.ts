import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { isByteText } from '@/utils/bytes';
import { isDeviceTrusted } from './loginAnswer';

/**
 * Signs the text of a confirmation with this device's key. Null when the device isn't trusted, or when the text has
 * characters that can't be signed.
 */
export function signOnDevice(text: string) {
  const { deviceActivation } = Configuration.getSettings();
  if (!deviceActivation || !isByteText(text)) return null;
  const { device, key = '' } = deviceActivation;
  return { deviceId: device?.id ?? '', hmac: DeviceHelper.hmacSha256Hex(text, key) };
}

/** What a login sends to prove that it comes from a trusted device. */
export function getDeviceProof() {
  const confirmation = isDeviceTrusted() && Configuration.getGuestData()?.dataForLogin?.deviceConfirmation;
  const signature = confirmation && signOnDevice(confirmation.qrContent ?? '');
  return signature ? { deviceConfirmationId: confirmation.id, ...signature } : null;
}
