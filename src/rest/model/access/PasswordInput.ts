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
  /** Markup of the administration: what a valid password looks like. */
  readonly description?: string;
  readonly mode?: PasswordModeEnum;
  readonly inputMethod?: PasswordInputMethodEnum;
  readonly maxLength?: number;
  readonly onlyNumeric?: boolean;
  readonly buttonsPerRow?: number;
  readonly numberOfButtons?: number;
}

/** What the user confirms with. Servers before 4.16 hold the members of the password type here. */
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

  // In place of the lists before 4.16
  readonly hasActivePassword?: boolean;
  readonly hasActiveDevice?: boolean;
  readonly deviceAvailability?: AvailabilityEnum;
  readonly passwordAvailability?: AvailabilityEnum;
  readonly pinAvailability?: AvailabilityEnum;
  readonly totpAvailability?: AvailabilityEnum;
}

/** What the server tells when a forgotten password is about to change. */
export interface DataForChangeForgottenPassword {
  readonly securityQuestion?: string;
  readonly passwordType?: PasswordType;
  /** In place of the type's mode before 4.15. */
  readonly generated?: boolean;
}

/** One of a user's passwords. */
export interface PasswordData {
  readonly type?: PasswordType;
  readonly status?: PasswordStatusEnum;
  /** Absent counts as true. */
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
