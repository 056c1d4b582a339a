/*
 * Extends the registration form to show one wizard step and to turn the input into the parameters
 * of the next transition. The step's list of fields decides which phones and contact info appear,
 * what is read-only and in which order the blocks stand. Building adds the order rules, then the
 * registration parts, then a code field for each medium that needs verification. On submission the
 * base class supplies the user, and the wizard's own values, codes and confirmation password are
 * added. Values from earlier steps are carried along, so that those not shown in this step aren't
 * lost.
 */
import type { Page } from '@/client/ui/Page';
import { requiresEmailVerification, requiresPhoneVerification } from '@/client/utils/compatibility/users';
import { getUnshownValues, toCustomFieldValues } from '@/client/utils/customFields/valueMaps';
import { isEmpty } from '@/client/utils/customFields/valueTexts';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { element } from '@/client/widgets/core/element';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { CustomValueField } from '@/client/widgets/fields/custom/CustomValueField';
import { keepStored } from '@/client/widgets/fields/storedFields';
import type { HasUpload } from '@/client/widgets/upload/HasUpload';
import type { UserNew } from '@/rest/api/users/UsersApi';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import { WizardStepFieldKind as Kind, PhoneKind, SendMediumEnum } from '@/rest/model/enums';
import type {
  WizardExecutionData,
  WizardStep,
  WizardStepField,
  WizardTransitionParams,
} from '@/rest/model/operations/WizardExecutionData';
import { markAsBlock } from '../../registration/form/blocks';
import { RegistrationForm, type RegistrationFormOptions } from '../../registration/form/RegistrationForm';
import { ContactInfoForm } from './ContactInfoForm';
import { createOrderRules } from './createOrderRules';
import { InlineVerification } from './InlineVerification';

/** The form of a step: parts of the registration and the wizard's own fields, in the order that the step asks for. */
export class WizardRegistrationForm extends RegistrationForm {
  private readonly step: WizardStep;
  private contactInfoForm: ContactInfoForm | null = null;
  private wizardFieldsForm: CustomFieldForm | null = null;
  private emailVerification: InlineVerification | null = null;
  private smsVerification: InlineVerification | null = null;

  /** @param scanAction runs after a scan into a field that submits after scanning */
  constructor(
    page: Page,
    private readonly execution: WizardExecutionData,
    private readonly scanAction: (() => void) | null,
  ) {
    super(page, toOptions(execution));
    // Set only after the base constructor has returned. An override that reads the step, such as
    // `isMobileEnabled`, would fail if it ran earlier.
    this.step = execution.step ?? {};
  }

  override build(): void {
    // The blocks are ordered by style alone, so the sequence in which they are added to the page
    // can differ from what the user sees.
    this.element.append(element('style', '', createOrderRules(this.step)));
    super.build();
    if (requiresEmailVerification(this.execution)) {
      this.emailVerification = this.addVerification(SendMediumEnum.EMAIL);
    }
    if (requiresPhoneVerification(this.execution)) {
      this.smsVerification = this.addVerification(SendMediumEnum.SMS);
    }
  }

  /** Passes the values to `next` once the captcha or credential is entered and all uploads have ended. */
  collect(next: (values: WizardTransitionParams) => Promise<void>): void {
    // The codes and wizard values are read when `submit` hands over the user, not when `collect`
    // is called. A verification that the step doesn't require gives null instead of a code.
    this.submit((user) =>
      next({
        user,
        customValues: this.getWizardValues(),
        emailVerification: this.emailVerification?.getCode() ?? null,
        smsVerification: this.smsVerification?.getCode() ?? null,
        confirmationPassword: this.getConfirmationPassword(),
      }),
    );
  }

  protected override createExtraFields(): void {
    this.addContactInfo();
    this.addWizardFields();
    this.addConfirmationForm(this.execution.confirmationPasswordInput);
  }

  protected override buildUser(): UserNew | null {
    const user = super.buildUser();
    if (!user) return null;
    const { data, user: former } = this.options;
    // Collects the former values of custom fields that this form doesn't show, since the user
    // built by the base class doesn't cover them.
    const unshown = getUnshownValues(
      data?.customFields,
      this.fieldForm.getCustomValues(),
      former?.customValues,
    );
    const contactInfo = this.contactInfoForm?.getContactInfo();
    // The user's own values are spread last and win: unshown { a: '1', b: '2' } and entered { b:
    // '3' } give { a: '1', b: '3' }.
    return {
      ...user,
      customValues: { ...unshown, ...user.customValues },
      contactInfos: contactInfo ? [contactInfo] : undefined,
    };
  }

  protected override isLandLineEnabled(): boolean {
    // Both conditions must hold: the registration settings allow a land line, and the step lists
    // one. A land line that is allowed but not listed stays out of the form.
    return super.isLandLineEnabled() && this.lists(({ phoneKind }) => phoneKind === PhoneKind.LAND_LINE);
  }

  protected override isMobileEnabled(): boolean {
    return super.isMobileEnabled() && this.lists(({ phoneKind }) => phoneKind === PhoneKind.MOBILE);
  }

  protected override onCustomFieldChanged(field: CustomValueField): void {
    // Both verifications get every change, and each one ignores fields other than its own. Before
    // they are created, or when they aren't required, nothing happens.
    this.emailVerification?.follow(field);
    this.smsVerification?.follow(field);
  }

  protected override getUploads(): (HasUpload | null)[] {
    // The added forms can hold uploads of their own, so they must be in this list for `collect` to
    // wait for them. A section that the step lacks gives null.
    return [...super.getUploads(), this.contactInfoForm, this.wizardFieldsForm];
  }

  private getWizardValues(): CustomValues {
    // Starts from the values of earlier steps and lets the form merge its own into them. In a step
    // without wizard fields, the kept values are sent alone.
    const kept = getUnshownValues(this.step.customFields, null, this.execution.params?.customValues);
    return this.wizardFieldsForm?.mergeInto(kept) ?? kept;
  }

  private addContactInfo(): void {
    if (!this.lists(({ kind }) => kind === Kind.CONTACT_INFO)) return;
    const { data, user } = this.options;
    // Contact info from an earlier step wins over the server's template, and only the first entry
    // of either is used.
    const contactInfo = user?.contactInfos?.[0] ?? data?.user?.contactInfos?.[0];
    const form = this.inputs.registerForm(new ContactInfoForm(this.container, data ?? {}, contactInfo));
    // A single read-only entry for contact info locks the whole form.
    if (this.lists(({ kind, readOnly }) => kind === Kind.CONTACT_INFO && readOnly)) form.setReadOnly();
    this.contactInfoForm = form;
  }

  private addWizardFields(): void {
    const { customFields } = this.step;
    if (!customFields?.length) return;
    const { params, binaryValues } = this.execution;
    const form = this.inputs.registerForm(new CustomFieldForm(this.container, this.scanAction));
    // Set before `setFields`, so that it is in place when the fields are added. The name must be
    // formed as in `createOrderRules`, or the order rule won't match the block.
    form.setFieldAddedHandler((field) =>
      markAsBlock(field, EntityHelper.getInternalNameOrId(field.definition) ?? ''),
    );
    form.setFields(customFields);
    const values = toCustomFieldValues(customFields, params?.customValues, binaryValues);
    form.setCustomValues(values);
    // A value that the server sent is sent back as it came, unless the user changes it. A field for which it sent no
    // value sends what is shown, such as the default value.
    const given = values.filter((value) => !isEmpty(value)).map(({ field }) => field);
    // `includes` compares objects, so this relies on the values and the form's fields sharing the
    // same definition objects.
    keepStored(...form.getFields().filter(({ definition }) => given.includes(definition)));
    for (const field of form.getFields()) {
      const isReadOnly = this.lists(
        ({ kind, readOnly, wizardField }) =>
          kind === Kind.WIZARD_FIELD && readOnly && EntityHelper.matches(wizardField, field.definition),
      );
      if (isReadOnly) form.showAsReadOnly(field);
    }
    this.wizardFieldsForm = form;
  }

  private addVerification(medium: SendMediumEnum): InlineVerification {
    const verification = new InlineVerification(this.page, this.execution, medium, this.fieldForm);
    this.add(verification);
    return verification;
  }

  /**
   * False when the step has no list of fields, so neither phones nor contact info are shown then.
   */
  private lists(matches: (entry: WizardStepField) => boolean | undefined): boolean {
    return this.step.fields?.some(matches) ?? false;
  }
}

/** What the user entered in earlier steps takes precedence over the server's templates for a new user. */
function toOptions({ step, params }: WizardExecutionData): RegistrationFormOptions {
  // Only the first address and the first phone of each kind are taken over. Without a source, the
  // option stays undefined and the form starts without that value.
  const data = step?.dataForNew;
  const user = params?.user;
  return {
    data,
    user,
    acceptedAgreements: user?.acceptAgreements,
    address: user?.addresses?.[0] ?? data?.addressConfiguration?.address,
    mobilePhone: user?.mobilePhones?.[0] ?? data?.phoneConfiguration?.mobilePhone,
    landLinePhone: user?.landLinePhones?.[0] ?? data?.phoneConfiguration?.landLinePhone,
  };
}
