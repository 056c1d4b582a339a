import { OLD_ITEM } from '@/client/utils/store/DataFile';
import { backup, getUserIds, isOldFormat, noBackup } from '@/client/utils/store/documents';
import { getItem } from '@/client/utils/store/localItems';
import { memory } from '@/client/utils/store/memory';
import { toObject } from '@/client/utils/store/values';
import { host } from '@/host/HostLibrary';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { migrateToFileBackup } from './migrateToFileBackup';
import { migrateToMultiUser } from './migrateToMultiUser';
import {
  migrateFileToTypedJSON,
  migrateToFileBackupSplit,
  migrateToRemoveCountryList,
} from './migrateToSplitFiles';
import type { OldData } from './OldData';
import { DATA_ITEMS, SETTING_ITEMS } from './oldItems';

/** The steps in their order. Each leaves data as they are that have its format already. */
const STEPS: Readonly<Record<string, (data: OldData) => void>> = {
  migrateToFileBackup,
  migrateToMultiUser,
  migrateToFileBackupSplit,
  migrateFileToTypedJSON,
  migrateToRemoveCountryList,
};

/** Converts the data of a version before 2.7.0 to the current format. */
export function migrate(): void {
  // The data are current if a former start has converted them, and ended before it removed the old items.
  if (Object.keys(backup.data).length === 0 || isOldFormat(backup.data)) convert();
  // Remove the old items only after the save, so that an interrupted start can be repeated.
  backup.save().then((saved) => saved && removeOldItems());
}

function convert(): void {
  const data: OldData = { backup: { ...backup.data }, noBackup: {}, getItem, biometricLoginRemoved: false };
  for (const [name, run] of Object.entries(STEPS)) {
    host.log(`Running migration '${name}'...`);
    run(data);
  }
  backup.change((stored) => replaceMembers(stored, data.backup));
  noBackup.change((stored) => replaceMembers(stored, withNewer(data.noBackup, stored)));
  memory.biometricLoginRemoved = data.biometricLoginRemoved;
  // The device's secrets move from `backup` to `noBackup`. Save `noBackup` first, so that none is lost.
  backup.saveAfter(noBackup);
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
