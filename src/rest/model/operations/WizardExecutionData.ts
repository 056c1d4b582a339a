import type { UserNew } from '@/rest/api/users/UsersApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { CustomField, FilesAndImages } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { Entity } from '@/rest/model/common/Entity';
import type { IdentityProvider } from '@/rest/model/common/MobileData';
import type {
  BasicProfileFieldEnum,
  NotificationLevelEnum,
  PhoneKind,
  WizardActionEnum,
  WizardResultTypeEnum,
  WizardStepFieldKind,
  WizardStepKind,
} from '@/rest/model/enums';
import type { Group } from '@/rest/model/users/Group';
import type { PrefilledUser, UserDataForNew } from '@/rest/model/users/UserDataForNew';
import type { UserRegistrationResult } from '@/rest/model/users/UserRegistrationResult';
import type { Wizard } from './Wizard';

/** One part of the form in a wizard's step: a field, or several that belong together, such as the passwords. */
export interface WizardStepField {
  readonly kind?: WizardStepFieldKind;
  readonly basicProfileField?: BasicProfileFieldEnum;
  readonly phoneKind?: PhoneKind;
  readonly customProfileField?: string;
  /** Internal name or id of one of the step's custom fields. */
  readonly wizardField?: string;
  readonly readOnly?: boolean;
  /** Whether the user must prove with a code that the e-mail address or phone number is theirs. */
  readonly requireVerification?: boolean;
}

export interface WizardStep extends Entity {
  readonly title?: string;
  readonly kind?: WizardStepKind;
  readonly informationText?: string;
  readonly groups?: readonly Group[];
  readonly identityProviders?: readonly IdentityProvider[];

  // Sent only for a step with a form
  readonly dataForNew?: UserDataForNew;
  /** The parts of the form, in the order in which they are shown. */
  readonly fields?: readonly WizardStepField[];
  /** The fields that the administration defined for the wizard. */
  readonly customFields?: readonly CustomField[];
  readonly verificationCodeSeconds?: number;
  readonly verifiedEmail?: string;
  readonly verifiedSms?: string;

  // Sent by servers before 4.16 in place of `requireVerification` of the fields
  readonly validateEmail?: boolean;
  readonly validateSms?: boolean;
}

/** A choice of the user that leads from one step to the next. */
export interface WizardTransition {
  readonly id?: string;
  readonly label?: string;
}

/** What the user has entered in the wizard so far. The server may add properties, which are sent back to it. */
export interface WizardTransitionParams {
  readonly group?: string | null;
  readonly customValues?: CustomValues | null;
  readonly emailVerification?: string | null;
  readonly smsVerification?: string | null;
  readonly confirmationPassword?: string | null;
  readonly user?: UserNew | null;
}

/** The state of a wizard that the user has started. */
export interface WizardExecutionData {
  readonly key?: string;
  readonly wizard?: Wizard;
  readonly notification?: string;
  readonly notificationLevel?: NotificationLevelEnum;

  // Sent while the wizard runs
  readonly step?: WizardStep;
  readonly action?: WizardActionEnum;
  readonly transitions?: readonly WizardTransition[];
  /** The steps that the user has completed. */
  readonly path?: readonly unknown[];
  readonly params?: Omit<WizardTransitionParams, 'user'> & { readonly user?: PrefilledUser | null };
  readonly binaryValues?: FilesAndImages;
  readonly confirmationPasswordInput?: PasswordInput;
  readonly stepNumber?: number;
  readonly stepCount?: number;
  readonly codeSentToEmail?: string;
  readonly codeSentToPhone?: string;

  // Sent once the wizard has ended
  readonly resultType?: WizardResultTypeEnum;
  readonly resultTitle?: string;
  readonly result?: string;
  readonly registrationResult?: UserRegistrationResult;
}
