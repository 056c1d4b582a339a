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
  /** What the user pays for on the outside site before he goes on. */
  readonly checkout?: string;
  /** What it does can't be done again by going back. */
  readonly runsOnce?: boolean;
  readonly isConfirmed?: boolean;
  /** The part of the step that depends on the execution. */
  readonly describe?: (execution: Execution, context: Context) => WizardStep;
  /** Checks and keeps what is neither a wizard's field nor a code. */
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

/** Entries of a step's list for the wizard's own fields. */
export function ask(...names: string[]) {
  return names.map((wizardField) => ({ kind: 'wizardField', wizardField }) as const);
}
