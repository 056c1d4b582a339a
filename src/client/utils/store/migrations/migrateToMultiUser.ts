/*
 * Turns settings that lie at the top level of the backup into an entry under the user's id, and
 * adds the server's data from the local storage. The results may still be JSON texts, which the
 * later migration steps parse. Data that already have user entries stay as they are, unless old
 * data items remain in the local storage.
 */
import { isOfOneUser, UNKNOWN_ID } from '@/client/utils/store/documents';
import { toObject, toText } from '@/client/utils/store/values';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { type OldData, readObject } from './OldData';
import { DATA_ITEMS } from './oldItems';

const KEPT_SETTINGS = [
  'principal',
  'principalType',
  'lastUsedAccount',
  'paymentFlow',
  'userPrintSettings',
  'defaultPaymentAmount',
];

const REMOVED_MEMBERS = [
  ...KEPT_SETTINGS,
  'accessClientValue',
  'accessClientPrefix',
  'accessClientOwner',
  'fingerprintOwner',
  'fingerprintPrincipals',
  'loginFingerprintKey',
  'configurationFingerprintKey',
  'disabledFingerprintNotifications',
  'quickLogin',
  'storedLoginPasswordType',
  'storedConfirmationPasswordType',
];

/** Since version 2.6.0, each user has an entry of their own. Moves the data of the current user into such an entry. */
export function migrateToMultiUser(data: OldData): void {
  const { backup, getItem } = data;
  if (!isOfOneUser(backup) && !DATA_ITEMS.some(getItem)) return;
  const formerId = toText(backup.currentUser) ?? '';
  // Takes the current user's entry if there is one. Otherwise the backup itself holds the
  // settings, as with 2.4.0, which stored no `currentUser`.
  const former = readObject(backup[formerId]) ?? backup;
  const principal = toText(former.principal);

  backup.guestData = getItem('guestData') ?? backup.guestData;
  if (toText(backup.accessClientValue) !== null) {
    const { accessClientPrefix, accessClientValue } = backup;
    backup.pos = { accessClientPrefix, accessClientValue, posData: getItem('posData') };
  }
  if (principal !== null) {
    const userData = withUser(readObject(getItem('userData')), principal);
    const settings = Object.fromEntries(KEPT_SETTINGS.map((member) => [member, former[member]]));
    const userId = toText(toObject(toObject(userData.auth)?.user)?.id) ?? UNKNOWN_ID;
    // Deleted only after the settings were copied, and before the new entry is written, because
    // both ids can be the same.
    delete backup[formerId];
    backup[userId] = { ...settings, lastLogin: getItem('lastLogin'), userData };
    backup.currentUser = userId;
  }
  // Has to be read before the loop below deletes `fingerprintOwner`.
  data.biometricLoginRemoved = toText(backup.fingerprintOwner) !== null;
  for (const member of REMOVED_MEMBERS) delete backup[member];
}

/** If the stored data don't contain the user's id, a placeholder stands for it until the next login. */
function withUser(userData: JsonObject | null, principal: string): JsonObject {
  // An `auth` without a user id is kept as it is; the caller then falls back to the placeholder.
  if (toObject(userData?.auth)) return userData ?? {};
  return { ...userData, auth: { user: { id: UNKNOWN_ID, display: principal } } };
}
