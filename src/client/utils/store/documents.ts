import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { DataFile } from './DataFile';
import { StoredDocument } from './StoredDocument';
import { toText } from './values';

// `backup` and `noBackup` hold properties for the whole device, and an entry for each user under the user's id.

/** The data that a phone's backups may include. */
export const backup = new StoredDocument(
  new DataFile('backup', { backup: true }),
  { appUrl: null, currentVersion: null, rootUrl: null, currentUser: null, lastUser: null, guestData: null },
  (data) => !isOldFormat(data),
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

/** Before version 2.7.0, the entries of users, point of sale and guests were texts. */
export function isOldFormat(document: JsonObject): boolean {
  const entries = [...getUserIds(document), 'guestData', 'pos'];
  return isOfOneUser(document) || entries.some((member) => typeof document[member] === 'string');
}

/** Before version 2.6.0, users had no entries of their own. */
export function isOfOneUser(document: JsonObject): boolean {
  return toText(document.principal) !== null || toText(document.accessClientValue) !== null;
}
