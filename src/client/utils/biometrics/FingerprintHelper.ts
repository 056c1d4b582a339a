import type { BiometricType } from '@/client/model/access/BiometricType';
import { DEVICE_CONFIRMATION_PREFIX } from '@/client/model/access/ConfirmActionType';
import type { FingerprintType } from '@/client/model/access/FingerprintType';
import { Icon } from '@/client/model/Icon';
import { AuthenticationHandler, type SecretStore } from '@/client/utils/access/AuthenticationHandler';
import {
  getCredentialAvailability,
  getPasswordInputMethod,
  getPasswordMode,
  getPasswordTypeId,
  getPasswordTypeName,
} from '@/client/utils/compatibility/passwords';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { UNKNOWN_ID } from '@/client/utils/store/documents';
import {
  BiometricTypeTranslationHandler,
  type BiometricTypeUsage,
} from '@/client/utils/text/BiometricTypeTranslationHandler';
import { host } from '@/host/HostLibrary';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { pause } from '@/utils/pause';
import { AndroidFingerprintHelper } from './AndroidFingerprintHelper';
import { IosFingerprintHelper } from './IosFingerprintHelper';
import { type Keychain, passwordTypeOf, verifyEntry } from './Keychain';
import { saveDialogTexts } from './saveDialogTexts';

type Input = PasswordInput | null | undefined;

/** The reasons for removing a stored password. Each value names the text that tells the user the reason. */
export const FingerprintStatusError = {
  TYPE_CHANGED: 'ERROR_INVALID_PASSWORD_TYPE',
  PERMANENTLY_INVALIDATED: 'ERROR_INVALID_DISABLED',
  INVALID_PASSWORD: 'ERROR_INVALID_PASSWORD',
} as const satisfies Record<string, BiometricTypeUsage>;
export type FingerprintStatusError = (typeof FingerprintStatusError)[keyof typeof FingerprintStatusError];

const secretStore: SecretStore = {
  removeRejectedSecret(use, input, onFinish) {
    void removeStoredPassword(use, FingerprintStatusError.INVALID_PASSWORD, input).then(onFinish);
  },
};

/** How long the application waits while the phone asks whether to store a password, in ms. */
const LONGEST_OFFER = 10_000;

/** What Android and iOS report when the user or the phone itself has closed the check. */
const CANCELLED: readonly string[] = ['Cancelled', '-2', '-4', '-9'];

const getInstance = (): Keychain => (host.isIos() ? IosFingerprintHelper : AndroidFingerprintHelper);
const getType = (): BiometricType => Configuration.getBiometricType() ?? 'FINGERPRINT';

function getText(usage: BiometricTypeUsage, ...args: readonly unknown[]): string {
  return BiometricTypeTranslationHandler.translate(usage, getType(), ...args);
}

const getStoredPasswordType = (use: FingerprintType): string | null =>
  passwordTypeOf(Configuration.getSettings(), use);

function setStoredPasswordType(use: FingerprintType, type: string | null, userId?: string): void {
  if (use === 'LOGIN') Configuration.setStoredLoginPasswordType(type, userId);
  else Configuration.setStoredConfirmationPasswordType(type, userId);
}

/** False while the phone has no biometrics, since the stored password can't be read then. */
const isPasswordStored = (use: FingerprintType): boolean =>
  Configuration.getBiometricType() !== null && getStoredPasswordType(use) !== null;

/** False for virtual keyboards and one-time codes: what the user enters with them can't be used a second time. */
function isSupportedPasswordInput(input: Input): boolean {
  return (
    input != null && getPasswordInputMethod(input) !== 'virtualKeyboard' && getPasswordMode(input) !== 'otp'
  );
}

function canStorePassword(input: Input): boolean {
  return Configuration.getBiometricType() !== null && isSupportedPasswordInput(input);
}

/**
 * Asks for the user's finger or face, and resolves when the phone's dialog has closed.
 * @param onResult gets the password; null when none is stored, when an iPhone can't check the user now, or when they
 *   choose to enter the password. Isn't called when the user cancels the check, or when the stored password is lost or of
 *   another type
 * @param onRemoved called after the stored password was removed: at once if it can't be used any more, or later if the
 *   server refuses it
 */
async function retrievePassword(
  use: FingerprintType,
  input: Input,
  onResult: (password: string | null) => void,
  onRemoved: (removed: boolean) => void = () => {},
): Promise<void> {
  const type = getStoredPasswordType(use);
  if (!Configuration.getBiometricType() || Configuration.getCurrentUserId() === UNKNOWN_ID || type === null) {
    onResult(null);
    return;
  }
  if (type !== getPasswordTypeId(input)) {
    onRemoved(await removeStoredPassword(use, FingerprintStatusError.TYPE_CHANGED, input));
    return;
  }
  saveDialogTexts(use);
  const verified = await verifyEntry(getInstance().getSecretName(use), use);
  if ('value' in verified) {
    getInstance().tidy(verified.value);
    const password = getInstance().extractSecret(use, verified.value);
    if (password) {
      AuthenticationHandler.installStore(secretStore);
      AuthenticationHandler.setBiometricState(use, onRemoved);
      onResult(password);
      return;
    }
  } else if (CANCELLED.includes(verified.error)) {
    return;
  } else if (host.isIos()) {
    onResult(null);
    return;
  }
  onRemoved(await removeStoredPassword(use, FingerprintStatusError.PERMANENTLY_INVALIDATED, input));
}

/**
 * Offers to store a password that the server has just accepted; resolves to whether it was stored. If the phone doesn't
 * answer soon, the application goes on behind its dialog, and a late answer still counts.
 */
async function storePassword(use: FingerprintType, input: Input, password: string | null): Promise<boolean> {
  if (!password || password.includes(DEVICE_CONFIRMATION_PREFIX) || !canStorePassword(input)) return false;
  const isPin = getCredentialAvailability(input, 'pin') === 'required';
  if (use === 'CONFIRMATION' && isPin) return false;
  if (isPasswordStored(use) || Configuration.getSettings().disabledFingerprintNotifications) return false;
  saveDialogTexts(use);
  return Promise.race([save(use, input, password), pause(LONGEST_OFFER).then(() => false)]);
}

async function save(use: FingerprintType, input: Input, password: string): Promise<boolean> {
  const userId = Configuration.getCurrentUserId();
  if (userId === null || !(await getInstance().saveSecret(use, userId, password))) return false;
  setStoredPasswordType(use, getPasswordTypeId(input), userId);
  return true;
}

/** Called after the user has changed the password: replaces the old one wherever the phone has stored it. */
async function updateStoredPasswords(input: Input, password: string): Promise<boolean> {
  const type = getPasswordTypeId(input);
  if (type === null || !canStorePassword(input)) return false;
  let isStored = false;
  for (const use of ['LOGIN', 'CONFIRMATION'] as const) {
    if (getStoredPasswordType(use) !== type) continue;
    const { quickLogin } = Configuration.getSettings();
    await removeStoredPassword(use);
    saveDialogTexts(use, getPasswordTypeName(input) ?? '');
    isStored = await save(use, input, password);
    if (isStored && quickLogin) Configuration.setQuickLogin(true);
  }
  return isStored;
}

/** @param status the reason for the removal, of which the user is told; null shows no notice */
async function removeStoredPassword(
  use: FingerprintType,
  status: FingerprintStatusError | null = null,
  input: Input = null,
): Promise<boolean> {
  setStoredPasswordType(use, null);
  if (use === 'LOGIN') Configuration.setQuickLogin(false);
  const isRemoved = await getInstance().removeSecret(use);
  if (status) shell().notices.showError(getText(status, getPasswordTypeName(input) ?? ''));
  return isRemoved;
}

/** Manages passwords that the phone stores, and releases when it recognises the user's finger or face. */
export const FingerprintHelper = {
  retrievePassword,
  storePassword,
  updateStoredPasswords,
  removeStoredPassword,
  removeUsers: (userIds: readonly string[]): void => getInstance().removeUsers(userIds),
  isPasswordStored,
  getStoredPasswordType,
  canStorePassword,
  isSupportedPasswordInput,
  getKey: (usage: BiometricTypeUsage) => BiometricTypeTranslationHandler.getKey(usage, getType()),
  getText,
  getIcon: (icon: Icon): Icon => (getType() === 'FACE' ? Icon.FACEID : icon),
};
