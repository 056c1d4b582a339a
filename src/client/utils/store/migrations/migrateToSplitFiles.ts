import { getUserIds } from '@/client/utils/store/documents';
import { toInteger, toObject, toText } from '@/client/utils/store/values';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { type OldData, readObject } from './OldData';

/** What a user's entry held of this very device, and how it reads today. */
const DEVICE_MEMBERS: Readonly<Record<string, (value: unknown) => unknown>> = {
  pinPrompt: readInteger,
  trustedDevicePrompt: readInteger,
  deviceName: toText,
  deviceActivation: readObject,
  pinResult: readObject,
};

const OBJECT_MEMBERS = ['lastUsedAccount', 'userPrintSettings', 'lastLogin', 'userData'];

/** What belongs to this very device goes into a file of its own, which no backup takes along. */
export function migrateToFileBackupSplit({ backup, noBackup }: OldData): void {
  noBackup.posMode = Boolean(backup.posMode) && backup.posMode !== 'false';
  const pos = readObject(backup.pos);
  if (pos) noBackup.pos = { ...pos, posData: readObject(pos.posData) };
  delete backup.posMode;
  delete backup.pos;
  for (const id of getUserIds(backup)) {
    const entry = { ...readObject(backup[id]) };
    const members = Object.entries(DEVICE_MEMBERS).map(([member, read]) => [member, read(entry[member])]);
    noBackup[id] = Object.fromEntries(members.filter(([, value]) => value !== null));
    for (const member of Object.keys(DEVICE_MEMBERS)) delete entry[member];
    backup[id] = entry;
  }
}

/** Objects are no longer stored as texts. */
export function migrateFileToTypedJSON({ backup }: OldData): void {
  if ('guestData' in backup) backup.guestData = readObject(backup.guestData);
  for (const entry of getEntries(backup)) {
    for (const member of OBJECT_MEMBERS) {
      if (member in entry) entry[member] = readObject(entry[member]);
    }
  }
}

/** Countries are kept by themselves now. */
export function migrateToRemoveCountryList({ backup, noBackup }: OldData): void {
  const userData = getEntries(backup).map((entry) => entry.userData);
  for (const data of [backup.guestData, toObject(noBackup.pos)?.posData, ...userData]) {
    delete toObject(toObject(data)?.translations)?.countries;
  }
}

function getEntries(backup: JsonObject): JsonObject[] {
  return getUserIds(backup).flatMap((id) => toObject(backup[id]) ?? []);
}

function readInteger(value: unknown): number | null {
  return toText(value) === null ? null : toInteger(Number(value));
}
