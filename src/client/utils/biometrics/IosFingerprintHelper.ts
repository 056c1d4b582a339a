import { Configuration } from '@/client/utils/store/Configuration';
import { toObject, toText } from '@/client/utils/store/values';
import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';
import { type Keychain, removeEntry, saveEntry, verifyEntry } from './Keychain';

const ENTRY = 'fingerprintKey';
/** Saved in place of the password until the user has passed a biometric check, as iOS saves a new entry without one. */
const NO_PASSWORD = '.';

/** On iOS a single keychain entry holds the passwords of all users, for logins and confirmations, as JSON text. */
export const IosFingerprintHelper: Keychain = {
  getSecretName: () => ENTRY,

  extractSecret(use, value) {
    const password = toText(toObject(parse(value)[Configuration.getCurrentUserId() ?? ''])?.[use]);
    return password === NO_PASSWORD ? null : password;
  },

  async saveSecret(use, userId, password) {
    const save = (users: JsonObject, secret: string) =>
      saveEntry(ENTRY, JSON.stringify({ ...users, [userId]: { ...toObject(users[userId]), [use]: secret } }));
    if (!isInUse() && !(await save({}, NO_PASSWORD))) return false;
    const verified = await verifyEntry(ENTRY, use);
    return 'value' in verified && save(parse(verified.value), password);
  },

  // Removing one of the passwords from the entry would need a biometric check. So the whole entry is removed, once no
  // user has a stored password any more.
  removeSecret: async () => isInUse() || removeEntry(ENTRY),
};

function isInUse(): boolean {
  return Configuration.getUserEntries().some(({ settings }) =>
    Configuration.hasStoredPasswordTypes(settings),
  );
}

function parse(value: string): JsonObject {
  return toObject(JSONUtils.parse(value, null)) ?? {};
}
