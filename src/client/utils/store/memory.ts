import type { AppCompatibility } from '@/client/model/AppCompatibility';
import type { TokenData } from '@/client/utils/device/cardSteps';
import type { Account } from '@/rest/model/banking/Account';

const atStart = {
  /** The logged user's own accounts. */
  accounts: null as readonly Account[] | null,
  compatibility: null as AppCompatibility | null,
  /** The user chose another language: what is translated is asked for again in full. */
  languageChanged: false,
  /** The address of the picture behind the login page. */
  loginImageUrl: null as string | null,
  /** The card that started the application; whoever uses it clears it. */
  cardStartData: null as TokenData | null,
  /** Why the user was logged out, until the login page has told him. */
  sessionExpiredNotice: false,
  pinInactiveNotice: false,
  /** A biometric login of an old version is gone; the login page tells it once. */
  biometricLoginRemoved: false,
  /** The login page has told that the server's address is no secure one. */
  warnedOfInsecureUrl: false,
};

/** What the application knows only while it runs. */
export const memory = { ...atStart };

export function clearMemory(): void {
  Object.assign(memory, atStart);
}
