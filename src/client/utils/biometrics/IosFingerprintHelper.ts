import { Configuration } from '@/client/utils/store/Configuration';
import { backup } from '@/client/utils/store/documents';
import { toObject, toText } from '@/client/utils/store/values';
import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';
import {
  type Keychain,
  passwordTypeOf,
  removeEntry,
  saveEntry,
  type Verification,
  verifyEntry,
} from './Keychain';

const ENTRY = 'fingerprintKey';
/** Saved in place of the password until the user has passed a biometric check, as iOS saves a new entry without one. */
const NO_PASSWORD = '.';
/** What the phone answers for an entry that doesn't exist, or that it has lost. */
const NO_ENTRY: Verification = { value: '' };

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
    const open = () => verifyEntry(ENTRY, use);
    let entry = isInUse() ? await open() : NO_ENTRY;
    if ('value' in entry && !entry.value && (await save({}, NO_PASSWORD))) entry = await open();
    return 'value' in entry && entry.value !== '' && save(withoutRemoved(parse(entry.value)), password);
  },

  // Removing one of the passwords from the entry would need a biometric check: it is removed when the entry is opened the
  // next time. Once no user has a stored password any more, the whole entry is removed.
  removeSecret: async () => isInUse() || removeEntry(ENTRY),

  removeUsers() {
    if (!isInUse()) void removeEntry(ENTRY);
  },

  tidy(value) {
    const users = parse(value);
    const kept = withoutRemoved(users);
    if (JSON.stringify(kept) !== JSON.stringify(users)) void saveEntry(ENTRY, JSON.stringify(kept));
  },
};

/** While the stored users can't be read, the entry may hold the passwords of any of them. */
function isInUse(): boolean {
  return (
    !backup.isRead() ||
    Configuration.getUserEntries().some(({ settings }) => Configuration.hasStoredPasswordTypes(settings))
  );
}

/** Leaves out the passwords that aren't stored any more according to their users' settings. */
function withoutRemoved(users: JsonObject): JsonObject {
  if (!backup.isRead()) return users;
  const settings = new Map(Configuration.getUserEntries().map((entry) => [entry.userId, entry.settings]));
  const isKept = (userId: string, use: string) => {
    const known = settings.get(userId);
    return known !== undefined && passwordTypeOf(known, use) !== null;
  };
  const kept = Object.entries(users).map(([userId, passwords]) => [
    userId,
    Object.fromEntries(Object.entries(toObject(passwords) ?? {}).filter(([use]) => isKept(userId, use))),
  ]);
  return Object.fromEntries(kept);
}

function parse(value: string): JsonObject {
  return toObject(JSONUtils.parse(value, null)) ?? {};
}
