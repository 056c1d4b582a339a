import { randomUUID } from 'node:crypto';
import type { UserNew } from '@/rest/api/users/UsersApi';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { SendMediumEnum, WizardActionEnum } from '@/rest/model/enums';
import type {
  WizardExecutionData,
  WizardTransitionParams,
} from '@/rest/model/operations/WizardExecutionData';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { checkValues, type Values } from '../../bank/customFields';
import type { Member } from '../../bank/Members';
import { findByKey, getByKey } from '../../bank/search';
import { permit } from '../../http/refusals';
import { Validation } from '../../http/Validation';
import type { Definition, StepDefinition } from './Definition';

const CODE_PROPERTIES = { email: 'emailVerification', sms: 'smsVerification' } as const;

/** One run of a wizard. */
export class Execution {
  readonly key = randomUUID();
  step: StepDefinition;
  readonly path: StepDefinition[] = [];
  values: Values = {};
  /** What the user has entered for their registration so far. */
  newUser: UserNew = {};
  readonly verified: Partial<Record<SendMediumEnum, string>> = {};
  result: WizardExecutionData | null = null;
  private readonly codes: Partial<Record<SendMediumEnum, { to: string; code: string }>> = {};
  private readonly executed = new Set<StepDefinition>();

  /**
   * @param runner null for a guest
   * @param subject whom the wizard is about
   */
  constructor(
    private readonly bank: Bank,
    readonly definition: Definition,
    readonly runner: Member | null,
    readonly subject = runner,
  ) {
    this.step = definition.steps[0];
  }

  /** How the current step is completed; null once the wizard has ended. */
  get action(): WizardActionEnum | null {
    if (this.result) return null;
    if (this.executed.has(this.step)) return 'alreadyExecuted';
    if (this.step.checkout) return 'externalRedirect';
    return this.step.ways ? 'step' : 'finish';
  }

  /** The wizard's custom fields that the current step asks for. */
  get customFields(): CustomField[] {
    return (this.step.fields ?? []).flatMap(
      ({ wizardField }) => findByKey(this.definition.customFields, wizardField) ?? [],
    );
  }

  /** The medium by which the current step sends its code, if the whole step is a verification; otherwise null. */
  get medium(): SendMediumEnum | null {
    const { kind } = this.step;
    return kind === 'emailVerification' ? 'email' : kind === 'phoneVerification' ? 'sms' : null;
  }

  recipient(medium: SendMediumEnum): string {
    const { email, mobilePhones } = this.newUser;
    return (medium === 'email' ? (this.subject?.email ?? email) : mobilePhones?.[0]?.number) ?? '';
  }

  sendCode(medium: SendMediumEnum, to = this.recipient(medium)): void {
    this.codes[medium] = { to, code: this.bank.outbox.sendCode(medium, [to], 'Your verification code') };
  }

  verify(medium: SendMediumEnum, to: string, params: WizardTransitionParams, validation: Validation): void {
    const property = CODE_PROPERTIES[medium];
    const sent = this.codes[medium];
    if (sent?.to === to && sent.code === params[property]) this.verified[medium] = to;
    validation.check(this.verified[medium] === to, property, 'The verification code is wrong.');
  }

  /** Checks and stores the values of the current step. */
  take(params: WizardTransitionParams, context: Context): void {
    const { step, medium } = this;
    const validation = new Validation();
    const isReadOnly = (field: CustomField) =>
      step.fields?.some(({ wizardField, readOnly }) => readOnly && findByKey([field], wizardField));
    const editable = this.customFields.filter((field) => !isReadOnly(field));
    const values = checkValues(this.bank, editable, params.customValues, validation, this.values);
    if (medium) this.verify(medium, this.recipient(medium), params, validation);
    step.take?.(this, params, validation, context);
    validation.done();
    if (step.isConfirmed) context.confirm(context.member, params.confirmationPassword ?? undefined);
    this.values = values;
  }

  /** @param way the name of the next step; by default the first that the current step offers */
  goOn(way = Object.keys(this.step.ways ?? {})[0]): void {
    permit(way !== undefined && way in (this.step.ways ?? {}));
    if (this.step.runsOnce || this.step.checkout) this.executed.add(this.step);
    this.path.push(this.step);
    this.step = getByKey(this.definition.steps, way, 'WizardStep');
    const { medium } = this;
    if (medium && this.action !== 'alreadyExecuted') this.sendCode(medium);
  }

  goBack(): void {
    const former = this.result ? undefined : this.path.pop();
    permit(former !== undefined);
    this.step = former;
  }
}
