/*
 * Turns an execution into the data that the application receives after starting, moving or reading
 * a wizard. A running execution yields its current step, the ways onward, the path so far and the
 * values entered; an ended one yields its result. The step's fixed definition is merged with what
 * its describe function adds for this run.
 */
import type { WizardExecutionData, WizardStep } from '@/rest/model/operations/WizardExecutionData';
import type { Context } from '../../bank/Context';
import { binaryValuesView } from '../../bank/customFields';
import type { Execution } from './Execution';

export function executionView(execution: Execution, context: Context): WizardExecutionData {
  const { key, definition, action, step, path, values, newUser, medium, customFields } = execution;
  const { wizard, steps } = definition;
  // The action is null exactly when a result is set, so the result's properties take the place of
  // everything about steps.
  if (!action) return { key, wizard, ...execution.result };
  // Passwords are never sent back to the application.
  const { passwords: _, ...user } = newUser;
  // stepNumber is the position in the definition, not the number of steps taken. In the market
  // stall, going straight from 'stall' to 'summary' gives step 4 of 4 with a path of one entry.
  return {
    key,
    wizard,
    action,
    step: stepView(execution, context),
    transitions: Object.entries(step.ways ?? {}).map(([id, label]) => ({ id, label })),
    path: path.map(({ internalName }) => internalName),
    stepNumber: steps.indexOf(step) + 1,
    stepCount: steps.length,
    params: {
      customValues: values,
      ...(wizard.kind === 'registration' && { user: JSON.parse(JSON.stringify(user, withoutNulls)) }),
    },
    binaryValues: binaryValuesView(context.bank, customFields, values),
    ...(step.isConfirmed && { confirmationPasswordInput: context.confirmationInput() }),
    ...(medium === 'email' && { codeSentToEmail: execution.recipient(medium) }),
    ...(medium === 'sms' && { codeSentToPhone: execution.recipient(medium) }),
  };
}

/**
 * JSON.stringify omits properties for which this returns undefined, so { name: 'A', email: null }
 * becomes { name: 'A' }.
 */
const withoutNulls = (_name: string, value: unknown) => value ?? undefined;

function stepView(execution: Execution, context: Context): WizardStep {
  const { internalName, title, kind, informationText, fields = [], describe } = execution.step;
  const verifies = (name: string) =>
    fields.some(
      ({ basicProfileField, requireVerification }) => basicProfileField === name && requireVerification,
    );
  // Before 4.16 the need for verification is told by flags on the step instead of by its fields.
  // What describe returns is spread last and so overrides the fixed properties.
  return {
    internalName,
    title,
    kind,
    informationText,
    customFields: execution.customFields,
    verificationCodeSeconds: 30,
    verifiedEmail: execution.verified.email,
    verifiedSms: execution.verified.sms,
    ...(context.bank.isOlderThan('4.16')
      ? {
          fields: fields.map(({ requireVerification: _, ...field }) => field),
          validateEmail: verifies('email'),
          validateSms: verifies('phone'),
        }
      : { fields }),
    ...describe?.(execution, context),
  };
}
