import { getHostUrl, isHttps } from '@/rest/rootAddress';
import type { Turn } from '../Turn';
import { isPushMessagingEnabled } from './buildOptions';
import { backup, getUserIds, noBackup } from './documents';
import { clearItems } from './localItems';
import { clearMemory } from './memory';
import { adoptStoredData } from './mobileData';
import { startInStoredMode } from './posEntry';
import { saveBackupData, saveNoBackupData, setScaleFactor } from './scaleFactor';
import { storeHooks } from './storeHooks';
import { forgetUnknownUser } from './userSettings';
import { toFlag, toText } from './values';

/** The server's address as the user typed it. */
export function getAppUrl(): string | null {
  return toText(backup.data.appUrl);
}

/** The base address of all requests. If the build names a server, the user can't choose another. */
export function getRootUrl(): string | null {
  return getHostUrl() ?? toText(backup.data.rootUrl);
}

export function hasRootUrl(): boolean {
  return getRootUrl() !== null;
}

/** False if http led to the server, at the address itself or in a redirect file: then anybody can have named it. */
export function isServerSecure(): boolean {
  const isNamedByHttp = getHostUrl() === null && toFlag(backup.data.isRootUrlFromHttp);
  return isHttps(getRootUrl() ?? '') && !isNamedByHttp;
}

/**
 * The address of the server that the stored data belong to. If the data file couldn't be read at the start,
 * `saveBackupData` first tries to read it again.
 */
export async function findKeptServer(): Promise<string | null> {
  if (!backup.isRead()) await saveBackupData();
  return getRootUrl();
}

export function setAppUrl(appUrl: string | null, rootUrl: string | null, isSecure = true): void {
  change({ appUrl, rootUrl, isRootUrlFromHttp: !isSecure });
}

/** Called when the same server has moved to another address: its data stay. */
export function setRootUrl(rootUrl: string | null, isSecure = true): void {
  change({ rootUrl, isRootUrlFromHttp: !isSecure });
}

/** The version of the application that ran last. */
export function getCurrentVersion(): string | null {
  return toText(backup.data.currentVersion);
}

export function setCurrentVersion(currentVersion: string | null): void {
  change({ currentVersion });
}

export function getFcmDeviceToken(): string | null {
  return toText(noBackup.data.fcmDeviceToken);
}

/** Stores the token under which push messages reach this phone. */
export function setFcmDeviceToken(token: string | null): void {
  if (!isPushMessagingEnabled()) return;
  noBackup.set({ fcmDeviceToken: token });
  saveNoBackupData();
}

/**
 * Prepares for a new server: removes the phone's push tokens from the old server, then clears the stored data.
 * @param page nothing is cleared if the user leaves it before the old server responds
 */
export async function clearAllData(page: Pick<Turn, 'wait'>): Promise<void> {
  const users = getUserIds(backup.data);
  await page.wait(storeHooks.removePushTokens(users));
  resetAll();
}

export function resetAll(): void {
  const currentVersion = getCurrentVersion();
  const users = getUserIds(backup.data);
  clearItems();
  clearMemory();
  forgetUnknownUser();
  noBackup.startAnew({});
  // A member of the new server can have the same id as one of the old, whose secrets must be gone by then.
  backup.startAnew({ currentVersion }, noBackup);
  startInStoredMode();
  adoptStoredData();
  storeHooks.formatsChanged();
  saveBackupData();
  setScaleFactor(null);
  storeHooks.removePasswords(users);
}

function change(members: Readonly<Record<string, string | boolean | null>>): void {
  backup.set(members);
  saveBackupData();
}
