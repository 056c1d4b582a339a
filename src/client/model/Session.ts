import type { Auth } from '@/rest/model/access/Auth';
import type { IdentityProviderNotLinkReasonEnum } from '@/rest/model/enums';

export interface SessionState {
  /** The server's data about the logged user; null while nobody is logged in. */
  data: Auth | null;
  /** Why a login through an identity provider didn't link the account; the home page shows it once. */
  identityProviderNotLinkReason: IdentityProviderNotLinkReasonEnum | null;
  /** Allows setting a device PIN right after the login. */
  pinCreationToken: string | null;
  /** `expired` and `pinInactive` say why the last session ended, until the next login. */
  expired: boolean;
  pinInactive: boolean;
}

/** The data of the current session. `LoggedUser` replaces them when a user logs in or out. */
export const Session: SessionState = {
  data: null,
  identityProviderNotLinkReason: null,
  pinCreationToken: null,
  expired: false,
  pinInactive: false,
};
