import { host } from '@/host/HostLibrary';
import { noBackup } from './documents';

/** Whether the last attempt to store the secrets succeeded. Always true in browsers, which store them like other data. */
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
