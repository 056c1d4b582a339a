import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { getVersion } from './buildOptions';
import { DataFile } from './DataFile';
import { StoredDocument } from './StoredDocument';

// Both documents hold members for the whole device and, under each user's id, an entry of his own.

const isCurrent = (data: JsonObject) =>
  Object.keys(data).length === 0 || data.currentVersion === getVersion();

/** What a phone's backups may take along. */
export const backup = new StoredDocument(
  new DataFile('backup', { backup: true }),
  { appUrl: null, currentVersion: null, rootUrl: null, currentUser: null, lastUser: null, guestData: null },
  isCurrent,
);

/** What belongs to this very device, its secrets above all. */
export const noBackup = new StoredDocument(new DataFile('no-backup', { backup: false }), {
  posMode: false,
  pos: {},
});

/** Under this id older versions kept a user whose real one they hadn't learnt. */
export const UNKNOWN_ID = '-1';

/** The ids under which a document holds an entry; all other members are the device's. */
export function getUserIds(document: JsonObject): string[] {
  return Object.keys(document).filter((key) => /^[+-]?\d+$/.test(key));
}
