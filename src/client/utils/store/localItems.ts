import { BiometricType } from '@/client/model/access/BiometricType';
import { host } from '@/host/HostLibrary';
import type { Auth } from '@/rest/model/access/Auth';
import { constantOf } from '@/rest/model/enums/serverEnum';
import { JSONUtils } from '@/rest/model/json/JsonHelper';
import { isBlank, isTrue } from '@/utils/MobileUtils';
import { toObject } from './values';

// These values are kept in the web view's local storage, and belong to the device, not to one user.

const CAPABILITIES = ['nfcSupport', 'cameraSupport', 'bluetoothSupport', 'biometricType'];

/** The phone's names for its types of biometrics. */
const BIOMETRIC_TYPES: Readonly<Record<string, BiometricType>> = {
  face: 'FACE',
  touch: 'FINGERPRINT',
  ok: 'FINGERPRINT',
};

let guestAuth: Auth | null = null;

export function getItem(key: string): string | null {
  return host.getLocalStorage().getItem(key);
}

/** A blank value removes the item. */
export function setItem(key: string, value: string | null | undefined): void {
  if (value == null || isBlank(value)) host.getLocalStorage().removeItem(key);
  else host.getLocalStorage().setItem(key, value);
}

/** Stores "false" for anything but "true", also for null. */
export function setBooleanItem(key: string, value: string | null | undefined): void {
  setItem(key, String(isTrue(value)));
}

/** Clears the local storage, except for the device's capabilities. */
export function clearItems(): void {
  const kept = CAPABILITIES.map((key) => [key, getItem(key)] as const);
  host.getLocalStorage().clear();
  for (const [key, value] of kept) setItem(key, value);
  guestAuth = null;
}

export function isNfcSupported(): boolean {
  return !host.isMobile || isTrue(getItem('nfcSupport'));
}

export function isCameraSupported(): boolean {
  return !host.isMobile || isTrue(getItem('cameraSupport'));
}

export function getBiometricType(): BiometricType | null {
  return constantOf(BiometricType, getItem('biometricType'));
}

export function setBiometricType(type: BiometricType | null): void {
  setItem('biometricType', type);
}

/** Stores the type of biometrics that the phone reported. */
export function setBiometricAvailability(answer: string | null): void {
  setBiometricType(BIOMETRIC_TYPES[(answer ?? '').toLowerCase()] ?? null);
}

export function getGuestAuth(): Auth | null {
  guestAuth ??= toObject<Auth>(JSONUtils.parse(getItem('guestAuth'), null));
  return guestAuth;
}

export function setGuestAuth(auth: Auth | null): void {
  guestAuth = auth;
  setItem('guestAuth', auth && JSON.stringify(auth));
}
