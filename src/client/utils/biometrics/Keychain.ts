import { FingerprintType } from '@/client/model/access/FingerprintType';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { askDevice, succeeds } from '../device/askDevice';

/** How a platform stores the passwords in its keychain. */
export interface Keychain {
  getSecretName(use: FingerprintType): string;
  /** Finds the current user's password in the value of a keychain entry, which may hold those of other users too. */
  extractSecret(use: FingerprintType, value: string): string | null;
  saveSecret(use: FingerprintType, userId: string, password: string): Promise<boolean>;
  removeSecret(use: FingerprintType): Promise<boolean>;
}

export type Verification = { readonly value: string } | { readonly error: string };

/** Reads an entry of the keychain, after the phone has checked the user's fingerprint or face. */
export function verifyEntry(name: string, use: FingerprintType): Promise<Verification> {
  const prompt = message(
    use === FingerprintType.LOGIN ? 'LOGIN.fingerprintDescription' : 'USERS.fingerprintDescription',
  );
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
