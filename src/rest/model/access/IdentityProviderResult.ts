import type { IdentityProviderCallbackStatusEnum } from '@/rest/model/enums';

/** What a link brings back from an identity provider's site. */
export interface IdentityProviderResult {
  readonly status?: IdentityProviderCallbackStatusEnum;
  /** Sent along with a login or a registration, it links the account to the provider. */
  readonly requestId?: string;
  readonly sessionToken?: string;
  readonly pinCreationToken?: string;
  readonly errorMessage?: string;
  readonly identityProvider?: { readonly name?: string };
  readonly name?: string;
  readonly email?: string;
  /** Of the wizard that has gone on, only the key is read. */
  readonly wizardExecutionData?: { readonly key?: unknown };
}
