import type { DeviceCallback } from '../HostLibrary';
import { getAndroidVersion, isAndroid } from '../platform';
import { NOT_SUPPORTED } from './answerWith';

type Done = (value: string) => void;
type Failed = (error: unknown) => void;

/** Keeps secrets that the phone returns only after it has recognised the user's face or finger. */
interface KeychainPlugin {
  isAvailable(done: Done, failed: Failed): void;
  save(key: string, secret: string, userAuthenticationRequired: boolean, done: Done, failed: Failed): void;
  verify(key: string, message: string, done: Done, failed: Failed): void;
  /** Fails for a key that doesn't exist. */
  has(key: string, done: Done, failed: Failed): void;
  delete(key: string, done: Done, failed: Failed): void;
}

const shell = globalThis as unknown as { readonly plugins?: { readonly touchid?: KeychainPlugin } };

/** Gives the callback the kind of biometrics ("face", "touch", "ok"), or "false" if none can be used. */
export function isBiometricAvailable(callback: DeviceCallback): void {
  const keychain = shell.plugins?.touchid;
  const none = () => callback.success('false');
  if (!keychain || (isAndroid() && getAndroidVersion() < 6)) none();
  else keychain.isAvailable((kind) => callback.success(kind), none);
}

export function saveBiometricSecret(key: string, secret: string, callback: DeviceCallback): void {
  ask(callback, (keychain, done, failed) => keychain.save(key, secret, true, done, failed));
}

/**
 * Shows the message while the phone checks the user's face or finger, then gives the callback the secret: an empty text
 * if the phone has lost it.
 */
export function verifyBiometricSecret(key: string, message: string, callback: DeviceCallback): void {
  ask(callback, (keychain, done, failed) =>
    keychain.verify(key, message, done, (error) =>
      keychain.has(
        key,
        () => failed(error),
        () => done(''),
      ),
    ),
  );
}

export function removeBiometricSecret(key: string, callback: DeviceCallback): void {
  ask(callback, (keychain, done, failed) => keychain.delete(key, () => done('true'), failed));
}

function ask(
  callback: DeviceCallback,
  question: (keychain: KeychainPlugin, done: Done, failed: Failed) => void,
): void {
  const keychain = shell.plugins?.touchid;
  if (!keychain) callback.error(NOT_SUPPORTED);
  else {
    question(
      keychain,
      (value) => callback.success(value),
      (error) => callback.error(error),
    );
  }
}
