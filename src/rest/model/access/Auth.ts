import type { CustomField } from '@/rest/model/common/CustomField';
import type {
  IdentityProviderNotLinkReasonEnum,
  PrincipalTypeKind,
  RoleEnum,
  TokenTypeEnum,
} from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { Permissions } from './Permissions';

export interface PrincipalType {
  readonly id?: string;
  readonly internalName?: string;
  readonly name?: string;
  readonly kind?: PrincipalTypeKind;
  readonly tokenType?: TokenTypeEnum;
  /** Whether a code that is meant to be scanned may be typed. */
  readonly allowManualInput?: boolean;
  /** Of account numbers, tokens and access clients. */
  readonly mask?: string;
  /** Of a phone number. */
  readonly example?: string;
  readonly customField?: CustomField;
}

/** Who uses the application, and what he may do. */
export interface Auth {
  readonly user?: User;
  /** With what the user identified himself. */
  readonly principal?: string;
  readonly principalType?: PrincipalType;
  readonly role?: RoleEnum;
  readonly global?: boolean;
  readonly permissions?: Permissions;
  readonly pendingAgreements?: boolean;
  readonly expiredPassword?: boolean;
  readonly passwordType?: { readonly id?: string; readonly name?: string };
  readonly pinInput?: { readonly maxLength?: number };
  /** At a point of sale. */
  readonly accessClient?: { readonly id?: string };
}

/** The answer to a login. */
export interface LoginResult extends Auth {
  readonly sessionToken?: string;
  readonly identityProviderNotLinkReason?: IdentityProviderNotLinkReasonEnum;
  /** Allows setting a device PIN right after the login. */
  readonly pinCreationToken?: string;
}
