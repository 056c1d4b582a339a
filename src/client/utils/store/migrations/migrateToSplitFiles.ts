import { getUserIds } from '@/client/utils/store/documents';
import { toInteger, toObject, toText } from '@/client/utils/store/values';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { type OldData, readObject } from './OldData';

/** The properties of a stored user that must stay on this device, each with a function that converts its old value. */
const DEVICE_MEMBERS: Readonly<Record<string, (value: unknown) => unknown>> = {
  pinPrompt: readInteger,
  trustedDevicePrompt: readInteger,
  deviceName: toText,
  deviceActivation: readObject,
  pinResult: readObject,
};

const OBJECT_MEMBERS = ['lastUsedAccount', 'userPrintSettings', 'lastLogin', 'userData'];

/** Moves the data that must stay on this device to a file of their own, which backups don't include. */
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

/** Parses the objects that older versions stored as JSON texts. */
export function migrateFileToTypedJSON({ backup }: OldData): void {
  if ('guestData' in backup) backup.guestData = readObject(backup.guestData);
  for (const entry of getEntries(backup)) {
    for (const member of OBJECT_MEMBERS) {
      if (member in entry) entry[member] = readObject(entry[member]);
    }
  }
}

/** Removes the countries, which are stored separately now. */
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
