import type { Auth } from '@/rest/model/access/Auth';
import type { IdentityProviderNotLinkReasonEnum } from '@/rest/model/enums';

export interface SessionState {
  /** What the server tells about the logged user; null while nobody is logged in. */
  data: Auth | null;
  /** With what the user logged in. */
  principal: string | null;
  principalType: string | null;
  /** Only while a login with a password runs. */
  password: string | null;
  /** Why a login through an identity provider didn't link the account; the home page tells it once. */
  identityProviderNotLinkReason: IdentityProviderNotLinkReasonEnum | null;
  /** Allows setting a device PIN right after the login. */
  pinCreationToken: string | null;
  /** Why the last session ended, until the next login. */
  expired: boolean;
  pinInactive: boolean;
}

/** The session of the logged user. The login writes it, all others read. */
export const Session: SessionState = {
  data: null,
  principal: null,
  principalType: null,
  password: null,
  identityProviderNotLinkReason: null,
  pinCreationToken: null,
  expired: false,
  pinInactive: false,
};
