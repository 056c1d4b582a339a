import { FingerprintType } from '@/client/model/access/FingerprintType';
import { Configuration } from '@/client/utils/store/Configuration';
import { type Keychain, removeEntry, saveEntry } from './Keychain';

const nameOf = (use: FingerprintType, userId = Configuration.getCurrentUserId()) => `${userId}:${use}`;

/** On Android the keychain has two entries for each user: the password for logins and that for confirmations. */
export const AndroidFingerprintHelper: Keychain = {
  getSecretName: (use) => nameOf(use),
  extractSecret: (_use, value) => value,
  saveSecret: (use, userId, password) => saveEntry(nameOf(use, userId), password),
  removeSecret: (use) => removeEntry(nameOf(use)),
  removeUsers(userIds) {
    for (const userId of userIds) {
      for (const use of Object.values(FingerprintType)) void removeEntry(nameOf(use, userId));
    }
  },
  tidy() {},
};
