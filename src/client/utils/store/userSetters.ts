import type { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import type { StoredPrintSettings } from '@/client/model/StoredPrintSettings';
import type { ActivationResult } from '@/rest/model/access/DeviceActivation';
import type { PinResult } from '@/rest/model/access/DevicePin';
import type { Account } from '@/rest/model/banking/Account';
import { DateTime } from '@/rest/model/json/DateTime';
import type { Decimal } from '@/utils/Decimal';
import { isBlank } from '@/utils/MobileUtils';
import { getPaymentFlowOption } from './buildOptions';
import { saveBackupData, saveNoBackupData } from './scaleFactor';
import { saveSecret } from './secrets';
import { hasStoredPasswordTypes } from './storedUsers';
import { storeHooks } from './storeHooks';
import {
  type BackedUpSettings,
  changeBackedUpSettings,
  changeDeviceSettings,
  type DeviceSettings,
  getCurrentUserId,
  getSettings,
} from './userSettings';

/** @param userId whose setting it is, if they may have logged out meanwhile */
function save(changes: Partial<BackedUpSettings>, userId?: string | null): void {
  changeBackedUpSettings(changes, userId);
  saveBackupData();
}

function saveOnDevice(changes: Partial<DeviceSettings>): void {
  changeDeviceSettings(changes);
  saveNoBackupData();
}

export const setStoredLoginPasswordType = (type: string | null, userId?: string | null) =>
  save({ storedLoginPasswordType: type }, userId);
export const setStoredConfirmationPasswordType = (type: string | null, userId?: string | null) =>
  save({ storedConfirmationPasswordType: type }, userId);
export const setDisabledFingerprintNotifications = (disabled: boolean) =>
  save({ disabledFingerprintNotifications: disabled });
export const setQuickLogin = (on: boolean) => save({ quickLogin: on });
export const setPaymentSettings = (defaultPaymentAmount: Decimal | null, paymentFlow: PaymentFlow | null) =>
  save({ defaultPaymentAmount, paymentFlow });
export const setPreferFrontCamera = (on: boolean) => save({ preferFrontCamera: on });
export const setLastUsedAccount = (account: Account | null) => save({ lastUsedAccount: account });
export const setUserPrintSettings = (settings: StoredPrintSettings) => save({ userPrintSettings: settings });
/** Stores how the user logged in, so that the login page can offer it the next time. */
export const setPrincipal = (principal: string | null, principalType: string | null) =>
  save({ principal, principalType });

/** What members can log in with, and can change themselves. */
type LoginNames = Readonly<Partial<Record<'username' | 'email', string | null>>>;

/** Called when members have changed their own profile, so that the login page doesn't offer a name they no longer have. */
export function replacePrincipal(former: LoginNames, names: LoginNames): void {
  const stored = getSettings().principal?.toLowerCase();
  const isStored = (name: string | null | undefined) => name?.toLowerCase() === stored;
  if (!stored || isStored(names.username) || isStored(names.email)) return;
  const principal = isStored(former.username) ? names.username : isStored(former.email) && names.email;
  if (principal) save({ principal });
}

export const setDeviceName = (name: string | null) =>
  saveOnDevice({ deviceName: isBlank(name) ? null : name });
export const setLoginWithTrustedDeviceMode = (on: boolean) =>
  saveOnDevice({ loginWithTrustedDeviceMode: on });
export const setAutoLoginWithTrustedDevice = (on: boolean) =>
  saveOnDevice({ autoLoginWithTrustedDevice: on });

export function setDeviceActivation(deviceActivation: ActivationResult | null): Promise<boolean> {
  changeDeviceSettings({ deviceActivation });
  return saveSecret(deviceActivation);
}

export function setPinResult(pinResult: PinResult | null): Promise<boolean> {
  changeDeviceSettings({ pinResult });
  return saveSecret(pinResult);
}

/** Called when this phone is no longer a trusted device. */
export function clearTrustedDevice(): void {
  saveOnDevice({
    deviceActivation: null,
    loginWithTrustedDeviceMode: false,
    autoLoginWithTrustedDevice: false,
  });
}

/** Called when the phone has no biometrics: without them, the stored passwords can't be read. */
export function clearBiometricSettings(): void {
  const userId = getCurrentUserId();
  const isPasswordStored = hasStoredPasswordTypes();
  save({
    storedLoginPasswordType: null,
    storedConfirmationPasswordType: null,
    quickLogin: false,
    disabledFingerprintNotifications: false,
  });
  if (userId !== null && isPasswordStored) storeHooks.removePasswords([userId]);
}

/** Stores the time of this login beside that of the previous one. */
export function recordLogin(time: DateTime): void {
  const current = time.toString();
  save({ lastLogin: { current, last: getSettings().lastLogin?.current ?? current } });
}

/** The time of the previous login, formatted for the user. At the first login it is the time of that login. */
export function getLastLoginText(): string {
  const last = DateTime.read(getSettings().lastLogin?.last);
  return last ? storeHooks.formatDateTime(last) : '';
}

/** Returns the same object at each call, so that the caller can change and then store it. */
export function getUserPrintSettings(): StoredPrintSettings {
  if (!getSettings().userPrintSettings) changeBackedUpSettings({ userPrintSettings: {} });
  return getSettings().userPrintSettings ?? {};
}

/** The build option takes precedence over the user's own choice. */
export function getPaymentFlow(): PaymentFlow | null {
  return getPaymentFlowOption() ?? getSettings().paymentFlow;
}
