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
  /** The labels of the buttons by the steps that they lead to. The last step has none. */
  readonly ways?: Readonly<Record<string, string>>;
  /** What the user has to pay for on the external site before the next step. */
  readonly checkout?: string;
  /** Whether the step runs only once, even when the user goes back to it. */
  readonly runsOnce?: boolean;
  readonly isConfirmed?: boolean;
  /** The part of the step that depends on the execution. */
  readonly describe?: (execution: Execution, context: Context) => WizardStep;
  /** Checks and stores what is neither a wizard field nor a verification code. */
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

/** The entries for these wizard fields in the `fields` of a step. */
export function ask(...names: string[]) {
  return names.map((wizardField) => ({ kind: 'wizardField', wizardField }) as const);
}
