import type { AppCompatibility } from '@/client/model/AppCompatibility';
import type { TokenData } from '@/client/utils/device/cardSteps';
import type { Account } from '@/rest/model/banking/Account';

const atStart = {
  /** The logged-in user's own accounts. */
  accounts: null as readonly Account[] | null,
  compatibility: null as AppCompatibility | null,
  /** True after the user chose another language: all translated data must be requested again. */
  languageChanged: false,
  /** True after a request that may have changed what the home menu offers, until the user's data are loaded again. */
  isMenuOutdated: false,
  /** False after a failed start: without the server's data, the pages for guests have no choices and no texts. */
  isReadyForGuests: false,
  /** The address of the picture behind the login page. */
  loginImageUrl: null as string | null,
  /** The data of the card that the customer held to the phone to start a payment, until the payment uses them. */
  cardStartData: null as TokenData | null,
  /** True after a session has expired, until the login page has told the user so, or somebody logs in. */
  sessionExpiredNotice: false,
  /** The member whose PIN the server has dropped, until the login page has told them so. */
  pinInactiveNotice: undefined as string | null | undefined,
  /** True if the biometric login of an old version was removed, until the login page has shown that. */
  biometricLoginRemoved: false,
  /** True once the login page has warned that the server's address isn't secure. */
  warnedOfInsecureUrl: false,
};

/** Values that are kept only while the application runs. */
export const memory = { ...atStart };

export function clearMemory(): void {
  Object.assign(memory, atStart);
}
