import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { DataFile } from './DataFile';
import { StoredDocument } from './StoredDocument';
import { toText } from './values';

// `backup` and `noBackup` hold properties for the whole device, and an entry for each user under the user's id.
//
// All that the application stores, whose it is, and when it ends. A change to another server ends everything except what
// the phone can do. On a phone, what belongs to a tab is the phone's; in a browser, it also ends with the tab.
//
// `backup`
//   appUrl, rootUrl, isRootUrlFromHttp     phone    another server
//   currentVersion                         phone    the next version
//   guestData                              phone    newer data of the server
//   unwantedUsers                          phone    the server sends them no more messages here, or they log in again
//   currentUser                            tab      another user is chosen or logs in
//   lastUser                               tab      the till is left, and they are the current user again
//   principal, principalType, userData,
//   lastLogin, scaleFactor,
//   preferFrontCamera, quickLogin,
//   disabledFingerprintNotifications       member   removed from the phone
//   storedLoginPasswordType,
//   storedConfirmationPasswordType         member   the phone's key store has no such password any more
//   promptsWithoutKey                      member   removed from the phone
//   userPrintSettings, paymentFlow,
//   defaultPaymentAmount, lastUsedAccount  member   removed from the phone, unless it is their till
// `noBackup`
//   fcmDeviceToken                         phone    the phone gets another one
//   endingSessions                         tab      the server has ended the session, or has another address
//   posMode                                tab      the till is left
//   pos                                    till     unassigned; its scaleFactor when the till is left
//   deviceActivation,
//   autoLoginWithTrustedDevice             member   the phone is no longer trusted
//   loginWithTrustedDeviceMode             member   logout
//   pinResult                              member   the PIN is removed, or the server refuses it
//   deviceName, pinPrompt,
//   trustedDevicePrompt                    member   removed from the phone
// Items of the local storage
//   nfcSupport, cameraSupport,
//   bluetoothSupport, biometricType        phone    the next start asks the phone again
//   currentScaleFactor                     phone    a copy for the start: the text size of whoever is current
//   countries, guestAuth                   phone    newer data of the server
//   siteVisits, identityProviderFor        visitor  a day or half an hour after they went to the other site
//   customUrlScheme, customUrlUser,
//   customUrlInside, customUrlTime,
//   and with "backup"                      member   the link is followed, or would pay and is an hour old
//   followedPushMessages                   phone    twenty newer ones
//   defaultLessHash, cssCacheKey_          phone    nobody on the phone sees this theme any more
// Besides
//   backup-unreadable,
//   no-backup-unreadable                   phone    another server
//   reloadedFor                            tab      the server has a newer build

/** The data that a phone's backups may include. */
export const backup = new StoredDocument(
  new DataFile('backup', { backup: true }),
  { appUrl: null, currentVersion: null, rootUrl: null, currentUser: null, lastUser: null, guestData: null },
  (data) => !isOldFormat(data),
);

/** The data that must stay on this device, above all its secrets. */
export const noBackup = new StoredDocument(
  new DataFile('no-backup', { backup: false }),
  { posMode: false, pos: {} },
  undefined,
  backup,
);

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
