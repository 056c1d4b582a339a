import { host } from '@/host/HostLibrary';
import { askHost } from './askHost';
import { noBackup } from './documents';

// Browsers store secrets like any other data: `canKeepSecrets` and `areSecretsKept` are always true there.

/**
 * Whether this device can store secrets, such as those of a PIN or a trusted device. Android can't without a screen
 * lock.
 */
export async function canKeepSecrets(): Promise<boolean> {
  if (!host.isMobile) return true;
  return askHost((callback) => host.checkSecrets(callback)).then(
    () => true,
    () => false,
  );
}

/** Whether the last attempt to store the secrets succeeded. */
export function areSecretsKept(): boolean {
  return !host.isMobile || noBackup.isSaved();
}

/**
 * Writes the settings to the device after the caller has changed a secret in them.
 * @param secret the new secret, or null if it was removed
 */
export function saveSecret(secret: unknown): Promise<boolean> {
  return secret === null ? noBackup.save() : noBackup.saveSecret();
}
