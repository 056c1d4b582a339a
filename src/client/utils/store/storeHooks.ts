import type { DateTime } from '@/rest/model/json/DateTime';

/** What the store tells and asks those above it. `main.ts` installs the real ones. */
export interface StoreHooks {
  /** Numbers, dates and times may look different from now on. */
  formatsChanged(): void;
  formatDateTime(value: DateTime): string;
  /** Shows the application in another language, with the server's texts of the current data. */
  applyLanguage(locale: string): void;
  /** Ends the live channel for good: nothing reopens it on resume. */
  closePushChannel(): void;
  /** The server forgets this phone for these users. Calls back also when it can't. */
  removePushTokens(userIds: readonly string[], done: () => void): void;
}

const nothing = () => {};

export const storeHooks: StoreHooks = {
  formatsChanged: nothing,
  formatDateTime: String,
  applyLanguage: nothing,
  closePushChannel: nothing,
  removePushTokens: (_, done) => done(),
};
