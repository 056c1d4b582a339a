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
  /** Whether a code that is meant to be scanned may also be typed. */
  readonly allowManualInput?: boolean;
  /** The input mask of account numbers, tokens and access clients. */
  readonly mask?: string;
  /** An example of a phone number. */
  readonly example?: string;
  readonly customField?: CustomField;
}

/** Who uses the application, and what they may do. */
export interface Auth {
  readonly user?: User;
  /** With what the user logged in, such as an e-mail address. */
  readonly principal?: string;
  readonly principalType?: PrincipalType;
  readonly role?: RoleEnum;
  readonly global?: boolean;
  readonly permissions?: Permissions;
  readonly pendingAgreements?: boolean;
  readonly expiredPassword?: boolean;
  readonly passwordType?: { readonly id?: string; readonly name?: string };
  readonly pinInput?: { readonly maxLength?: number };
  /** Present if this device is a point of sale. */
  readonly accessClient?: { readonly id?: string };
}

/** The response to a login. */
export interface LoginResult extends Auth {
  readonly sessionToken?: string;
  readonly identityProviderNotLinkReason?: IdentityProviderNotLinkReasonEnum;
  /** Allows setting a device PIN right after the login. */
  readonly pinCreationToken?: string;
}
