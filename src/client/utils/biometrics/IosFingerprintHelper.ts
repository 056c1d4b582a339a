import { Configuration } from '@/client/utils/store/Configuration';
import { toObject, toText } from '@/client/utils/store/values';
import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';
import { type Keychain, removeEntry, saveEntry, verifyEntry } from './Keychain';

const ENTRY = 'fingerprintKey';
/** iOS saves without asking for a finger: this stands in the entry until the user has shown his. */
const NO_PASSWORD = '.';

/** One entry for all: a JSON text with the passwords of each user by their use. */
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

  // Taking one password out would ask for a finger: the entry goes whole, with the last password.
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
