import type { CustomField } from '@/rest/model/common/CustomField';
import type { Wizard } from '@/rest/model/operations/Wizard';
import type {
  WizardExecutionData,
  WizardStep,
  WizardTransitionParams,
} from '@/rest/model/operations/WizardExecutionData';
import type { Context } from '../../bank/Context';
import type { Validation } from '../../http/Validation';
import type { Execution } from './Execution';

export interface StepDefinition extends WizardStep {
  readonly internalName: string;
  /** The labels of the step's buttons, by the names of the steps that they open. The last step has none. */
  readonly ways?: Readonly<Record<string, string>>;
  /** What the user has to pay for on the external site before the next step. */
  readonly checkout?: string;
  /** Whether the step runs only once, even when the user goes back to it. */
  readonly runsOnce?: boolean;
  readonly isConfirmed?: boolean;
  /** Returns those properties of the step that are known only while the wizard runs. */
  readonly describe?: (execution: Execution, context: Context) => WizardStep;
  /** Checks and stores the user's input that is neither a wizard field nor a verification code. */
  readonly take?: (
    execution: Execution,
    params: WizardTransitionParams,
    validation: Validation,
    context: Context,
  ) => void;
}

/** A wizard as an administration would define it. */
export interface Definition {
  readonly wizard: Wizard;
  readonly customFields: readonly CustomField[];
  readonly steps: readonly [StepDefinition, ...StepDefinition[]];
  readonly finish: (execution: Execution, context: Context) => WizardExecutionData;
}

/** Creates the entries of a step's `fields` that ask the user for these wizard fields. */
export function ask(...names: string[]) {
  return names.map((wizardField) => ({ kind: 'wizardField', wizardField }) as const);
}
