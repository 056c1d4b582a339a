import type { BasicProfileFieldEnum } from '@/rest/model/enums';

export interface WizardStepField {
  readonly basicProfileField?: BasicProfileFieldEnum;
  /** The user proves with a code that the address or number is his. */
  readonly requireVerification?: boolean;
}

export interface WizardStep {
  readonly fields?: readonly WizardStepField[];

  // In place of the fields' verification before 4.16
  readonly validateEmail?: boolean;
  readonly validateSms?: boolean;
}

/** Where a user stands in a wizard. */
export interface WizardExecution {
  readonly step?: WizardStep;
}
