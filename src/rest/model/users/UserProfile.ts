import type { TokenPermissions, TokenType } from '@/rest/model/access/Permissions';
import type { User } from './User';

/** What the viewer may do with the user. */
export interface UserProfilePermissions {
  readonly tokens?: readonly TokenPermissions[];
  /** In place of the tokens before 4.12.1. */
  readonly personalizeNfcTokens?: readonly TokenType[];
}

export interface UserProfile extends User {
  readonly permissions?: UserProfilePermissions;
  readonly brokers?: readonly { readonly broker?: User }[];
}
