import type { Auth } from '@/rest/model/access/Auth';
import type { IdentityProviderNotLinkReasonEnum } from '@/rest/model/enums';

/** The data of the current session. Only `LoggedUser` replaces them; `Actor.current` tells who uses the application. */
export const Session = {
  /** The server's data about the logged user; null while nobody is logged in. */
  data: null as Auth | null,
  /** Why a login through an identity provider didn't link the account; the home page shows it once. */
  identityProviderNotLinkReason: null as IdentityProviderNotLinkReasonEnum | null,
  /** Allows setting a device PIN right after the login. */
  pinCreationToken: null as string | null,
  /** False until the time of the login is stored, which is known only when the first data have been loaded. */
  isLoginRecorded: false,
};
