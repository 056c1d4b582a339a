import type { FingerprintType } from '@/client/model/access/FingerprintType';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import type { BackedUpSettings } from '@/client/utils/store/userSettings';
import { message } from '@/client/utils/text/TranslationHelper';
import { askDevice, succeeds } from '../device/askDevice';

/** How a platform stores the passwords in its keychain. */
export interface Keychain {
  getSecretName(use: FingerprintType): string;
  /** Finds the current user's password in the value of a keychain entry, which may hold those of other users too. */
  extractSecret(use: FingerprintType, value: string): string | null;
  saveSecret(use: FingerprintType, userId: string, password: string): Promise<boolean>;
  removeSecret(use: FingerprintType): Promise<boolean>;
  /** Removes the passwords of users whom the phone has forgotten. */
  removeUsers(userIds: readonly string[]): void;
  /** Called with the value of an entry that is open: removes from it what couldn't be removed before. */
  tidy(value: string): void;
}

/** The type of the password that is stored for this use; null without one. */
export const passwordTypeOf = (settings: BackedUpSettings, use: string): string | null =>
  use === 'LOGIN' ? settings.storedLoginPasswordType : settings.storedConfirmationPasswordType;

export type Verification = { readonly value: string } | { readonly error: string };

/** Reads an entry of the keychain, after the phone has checked the user's fingerprint or face. Empty if there is none. */
export function verifyEntry(name: string, use: FingerprintType): Promise<Verification> {
  const prompt = message(use === 'LOGIN' ? 'LOGIN.fingerprintDescription' : 'USERS.fingerprintDescription');
  return new Promise((resolve) =>
    DeviceHelper.verifyBiometricSecret(name, prompt, {
      onSuccess: (value) => resolve({ value }),
      onFailure: (error) => resolve({ error }),
    }),
  );
}

export const saveEntry = (name: string, value: string): Promise<boolean> =>
  succeeds(askDevice((callback) => DeviceHelper.saveBiometricSecret(name, value, callback)));

export const removeEntry = (name: string): Promise<boolean> =>
  succeeds(askDevice((callback) => DeviceHelper.removeBiometricSecret(name, callback)));
