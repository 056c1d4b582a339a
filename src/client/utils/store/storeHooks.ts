import type { DateTime } from '@/rest/model/json/DateTime';

/** Functions of the layers above that the store calls. `main.ts` installs them. */
export interface StoreHooks {
  /** Called when the formats of numbers, dates and times may have changed. */
  formatsChanged(): void;
  formatDateTime(value: DateTime): string;
  /** Switches to another language. Texts that the server has sent for it replace the application's own. */
  applyLanguage(locale: string): void;
  /** Makes the server stop sending these users' push messages to this phone. Also resolves if the request fails. */
  removePushTokens(userIds: readonly string[]): Promise<void>;
  /** Removes these users' passwords from the phone's key store. */
  removePasswords(userIds: readonly string[]): void;
}

const nothing = () => {};

export const storeHooks: StoreHooks = {
  formatsChanged: nothing,
  formatDateTime: String,
  applyLanguage: nothing,
  removePushTokens: async () => {},
  removePasswords: nothing,
};
