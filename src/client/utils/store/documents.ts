import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { getVersion } from './buildOptions';
import { DataFile } from './DataFile';
import { StoredDocument } from './StoredDocument';

// `backup` and `noBackup` hold properties for the whole device, and an entry for each user under the user's id.

const isCurrent = (data: JsonObject) =>
  Object.keys(data).length === 0 || data.currentVersion === getVersion();

/** The data that a phone's backups may include. */
export const backup = new StoredDocument(
  new DataFile('backup', { backup: true }),
  { appUrl: null, currentVersion: null, rootUrl: null, currentUser: null, lastUser: null, guestData: null },
  isCurrent,
);

/** The data that must stay on this device, above all its secrets. */
export const noBackup = new StoredDocument(new DataFile('no-backup', { backup: false }), {
  posMode: false,
  pos: {},
});

/** The id under which older versions stored a user whose real id they didn't know. */
export const UNKNOWN_ID = '-1';

/** The ids of the users who have an entry in the document. All other properties are for the whole device. */
export function getUserIds(document: JsonObject): string[] {
  return Object.keys(document).filter((key) => /^[+-]?\d+$/.test(key));
}
