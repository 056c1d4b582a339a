import type { IdentityProviderCallbackStatusEnum } from '@/rest/model/enums';

/** What a link brings back from an identity provider's site. */
export interface IdentityProviderResult {
  readonly status?: IdentityProviderCallbackStatusEnum;
  /** If it is sent with a login or a registration, the server links the account to the provider. */
  readonly requestId?: string;
  readonly sessionToken?: string;
  readonly pinCreationToken?: string;
  readonly errorMessage?: string;
  readonly identityProvider?: { readonly name?: string };
  readonly name?: string;
  readonly email?: string;
  /** The wizard that the user continues. Only its key is read: a link may hold false data, so the rest is loaded. */
  readonly wizardExecutionData?: { readonly key?: unknown };
}
