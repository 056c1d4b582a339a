/*
 * Lets the user verify the e-mail address or mobile number typed in another form, with a code
 * field and a command that requests the code. The medium selects one of two constant sets, which
 * supply the names of the watched profile field, its label, its style and the verified value. The
 * recipient is read from the profile form whenever it is needed, so a code goes to what is typed
 * at that moment. The owner has to report changed profile fields and reads the code itself when it
 * submits.
 */
import type { Page } from '@/client/ui/Page';
import { isValidationError } from '@/client/utils/errorQueries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { VerificationField } from '@/client/widgets/confirmation/inputs/VerificationField';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import type { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { CustomValueField } from '@/client/widgets/fields/custom/CustomValueField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { SendMediumEnum } from '@/rest/model/enums';
import type { WizardExecutionData } from '@/rest/model/operations/WizardExecutionData';
import { isBlank } from '@/utils/MobileUtils';
import { RegistrationForm } from '../../registration/form/RegistrationForm';
import { sendWizardCode } from './sendWizardCode';

const EMAIL = {
  fieldName: 'email',
  label: 'USERS.email',
  style: 'o-email',
  property: 'emailVerification',
  verified: 'verifiedEmail',
} as const;

const SMS = {
  fieldName: 'mobile',
  label: 'PHONES.phoneType.MOBILE',
  style: 'o-phone-mobile',
  property: 'smsVerification',
  verified: 'verifiedSms',
} as const;

/** Asks for the code that verifies the e-mail address or the mobile number in the form. */
export class InlineVerification extends AbstractWidget {
  private readonly field: VerificationField;
  private readonly subject: typeof EMAIL | typeof SMS;
  private readonly verified: string | undefined;

  constructor(
    page: Page,
    private readonly execution: WizardExecutionData,
    private readonly medium: SendMediumEnum,
    private readonly profile: CustomFieldForm,
  ) {
    super();
    // Every medium other than EMAIL gets the SMS set.
    this.subject = medium === SendMediumEnum.EMAIL ? EMAIL : SMS;
    this.verified = execution.step?.[this.subject.verified];
    const seconds = execution.step?.verificationCodeSeconds ?? 0;
    this.field = new VerificationField(medium, { seconds, isCountingAtStart: false });
    this.field.setSendCommand(() => this.sendVerificationCode(page));
    const panel = new FormPanel(page.inputs.registerField(this.field, this.subject.property, true));
    panel.addFormStyle('tinySpace');
    this.initWidget(panel);
    this.addStyleName(this.subject.style);
    // With a verified recipient in the step the widget starts hidden, and `follow` shows it once
    // the text in the form differs.
    this.setVisible(isBlank(this.verified));
  }

  getCode(): string {
    return this.field.getValue();
  }

  /** Hides the field for the code while the form contains the e-mail address or number that is already verified. */
  follow(changed: CustomValueField): void {
    // Compares objects, so a form without the watched field ignores every change.
    if (changed !== this.findProfileField()) return;
    // The texts must match exactly: with '0612345678' verified, typing '06 12345678' shows the
    // field again.
    this.setVisible(this.getRecipient() !== this.verified);
    ScriptBridge.refreshScroll(false);
  }

  private async sendVerificationCode(page: Page): Promise<void> {
    shell().notices.hideNotice();
    this.profile.clearValidationErrors();
    this.field.clearValidationError();
    const to = this.getRecipient();
    if (isBlank(to)) {
      this.refuse('GENERAL.error.required');
      return;
    }
    try {
      await sendWizardCode(page, this.execution, this.medium, to);
      // Reached only when the request has succeeded, so a refused request doesn't restart the
      // countdown.
      this.field.restartCountdown();
    } catch (error) {
      // Only a validation error is blamed on the recipient. Other errors go on to the caller.
      if (!isValidationError(error)) throw error;
      this.refuse('GENERAL.error.invalid');
    }
  }

  private refuse(key: 'GENERAL.error.required' | 'GENERAL.error.invalid'): void {
    RegistrationForm.markPropertyError(this.subject.fieldName, this.profile);
    shell().notices.showError(message(key, message(this.subject.label)));
  }

  private getRecipient(): string {
    // A missing field and a missing value both become '', which `sendVerificationCode` refuses as
    // required.
    return this.findProfileField()?.getValue().stringValue ?? '';
  }

  private findProfileField(): CustomValueField | undefined {
    return this.profile.findOwn(this.subject.fieldName);
  }
}
