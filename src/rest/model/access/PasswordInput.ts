import type { Entity } from '@/rest/model/common/Entity';
import type {
  AvailabilityEnum,
  CredentialTypeEnum,
  PasswordInputMethodEnum,
  PasswordModeEnum,
  PasswordStatusEnum,
  SendMediumEnum,
} from '@/rest/model/enums';

export interface PasswordType extends Entity {
  /** HTML that the administration wrote: what a valid password looks like. */
  readonly description?: string;
  readonly mode?: PasswordModeEnum;
  readonly inputMethod?: PasswordInputMethodEnum;
  readonly maxLength?: number;
  readonly onlyNumeric?: boolean;
  readonly buttonsPerRow?: number;
  readonly numberOfButtons?: number;
}

/**
 * The credential with which the user confirms. Servers before 4.16 send the properties of `passwordType` in this object
 * itself.
 */
export interface PasswordInput extends PasswordType {
  readonly passwordType?: PasswordType;
  readonly virtualKeyboardId?: string;
  /** The labels of a screen keyboard's keys: one list for each character of the password. */
  readonly buttons?: readonly (readonly string[])[];
  readonly pinInput?: { readonly maxLength?: number };
  readonly confirmationPasswordOncePerSession?: boolean;
  readonly allowedCredentials?: readonly CredentialTypeEnum[];
  readonly activeCredentials?: readonly CredentialTypeEnum[];
  readonly otpSendMediums?: readonly SendMediumEnum[];

  // Sent by servers before 4.16 in place of the lists of credentials
  readonly hasActivePassword?: boolean;
  readonly hasActiveDevice?: boolean;
  readonly deviceAvailability?: AvailabilityEnum;
  readonly passwordAvailability?: AvailabilityEnum;
  readonly pinAvailability?: AvailabilityEnum;
  readonly totpAvailability?: AvailabilityEnum;
}

/** Data for the form in which a user replaces a forgotten password. */
export interface DataForChangeForgottenPassword {
  readonly securityQuestion?: string;
  readonly passwordType?: PasswordType;
  /** Sent by servers before 4.15 in place of `passwordType.mode`. */
  readonly generated?: boolean;
}

/** One of a user's passwords. */
export interface PasswordData {
  readonly type?: PasswordType;
  readonly status?: PasswordStatusEnum;
  /** True if absent. */
  readonly requireOldPasswordForChange?: boolean;
  readonly permissions?: {
    readonly generate?: boolean;
    readonly changeGenerated?: boolean;
    readonly change?: boolean;
  };
}

export interface PasswordsListData {
  readonly passwords?: readonly PasswordData[];
  readonly confirmationPasswordInput?: PasswordInput;
}
