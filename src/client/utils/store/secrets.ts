import { host } from '@/host/HostLibrary';
import { askHost } from './askHost';
import { noBackup } from './documents';

// Browsers store secrets like everything else: for them both count as given.

/** Whether this device can keep a PIN, its trust or a point of sale; an Android without a screen lock can't. */
export async function canKeepSecrets(): Promise<boolean> {
  if (!host.isMobile) return true;
  return askHost((callback) => host.checkSecrets(callback)).then(
    () => true,
    () => false,
  );
}

/** Whether it keeps what it was given last. */
export function areSecretsKept(): boolean {
  return !host.isMobile || noBackup.isSaved();
}

/** @param secret that the device has just got; null when it has lost one */
export function saveSecret(secret: unknown): Promise<boolean> {
  return secret === null ? noBackup.save() : noBackup.saveSecret();
}
