import { host } from '@/host/HostLibrary';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { getVersion } from './buildOptions';
import { OLD_ITEM } from './DataFile';
import { backup, getUserIds, noBackup } from './documents';
import { getItem } from './localItems';
import { memory } from './memory';
import type { OldData } from './migrations/OldData';
import { DATA_ITEMS, SETTING_ITEMS } from './migrations/oldItems';
import { adoptStoredData } from './mobileData';
import { startInStoredMode } from './posEntry';
import { toObject, toText } from './values';

/**
 * Reads the stored data once, before anything else uses them, and converts data of an older version to the current
 * format. Files that can't be read now stay as they are, and the application starts without them.
 */
export async function loadDataFiles(): Promise<void> {
  await Promise.all([backup.load(), noBackup.load()]);
  if (backup.isRead()) await carryOver();
  startInStoredMode();
  adoptStoredData();
  // Remove from the file, too, what older versions stored and this one doesn't.
  if (backup.isRead()) void backup.save();
}

async function carryOver(): Promise<void> {
  const version = getFormerVersion();
  if (version === getVersion()) {
    removeOldItems();
    return;
  }
  if (version !== null) await convert(version);
  backup.change((stored) => Object.assign(stored, { currentVersion: getVersion() }));
  // Remove the old items of the local storage only after the save, so that an interrupted start can be repeated.
  backup.save().then((saved) => saved && removeOldItems());
}

async function convert(version: string): Promise<void> {
  // Only the first start after an update needs this module.
  const { migrate } = await import('./migrations/migrate');
  const data: OldData = { backup: { ...backup.data }, noBackup: {}, getItem, biometricLoginRemoved: false };
  if (!migrate(data, version)) return;
  backup.change((stored) => replaceMembers(stored, data.backup));
  noBackup.change((stored) => replaceMembers(stored, withNewer(data.noBackup, stored)));
  memory.biometricLoginRemoved = data.biometricLoginRemoved;
  // The device's secrets move from `backup` to `noBackup`. Save `noBackup` first, so that none is lost.
  backup.saveAfter(noBackup);
}

/** The version that ran last. Data with a user but without a version have the format of 2.4.1. */
function getFormerVersion(): string | null {
  const { currentVersion, version, principal } = backup.data;
  const known = toText(currentVersion) ?? toText(getItem('currentVersion')) ?? toText(version);
  return known ?? (toText(principal) === null ? null : '2.4.1');
}

/** Prefers the data that an earlier, interrupted start had already migrated: they may have changed since then. */
function withNewer(migrated: JsonObject, stored: JsonObject): JsonObject {
  const { fcmDeviceToken } = stored;
  const posMode = typeof stored.posMode === 'boolean' ? stored.posMode : migrated.posMode;
  const pos = toObject(stored.pos) ?? migrated.pos;
  const entries = getUserIds({ ...migrated, ...stored }).map((id) => [
    id,
    { ...toObject(migrated[id]), ...toObject(stored[id]) },
  ]);
  return { posMode, fcmDeviceToken, pos, ...Object.fromEntries(entries) };
}

function replaceMembers(target: JsonObject, source: JsonObject): void {
  for (const member of Object.keys(target)) delete target[member];
  Object.assign(target, source);
}

function removeOldItems(): void {
  for (const key of [...SETTING_ITEMS, ...DATA_ITEMS, OLD_ITEM]) host.getLocalStorage().removeItem(key);
}
