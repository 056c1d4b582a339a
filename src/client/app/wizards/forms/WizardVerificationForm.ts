/*
 * Tells the user where a code was sent, asks for it and passes it on to the next transition. The
 * medium decides the icon, the text and the property under which the code is registered and later
 * handed over. A new code can be requested from the field itself, independently of `collect`.
 */
import { Icon } from '@/client/model/Icon';
import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { VerificationField } from '@/client/widgets/confirmation/inputs/VerificationField';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { IconMessage } from '@/client/widgets/display/IconMessage';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { SendMediumEnum } from '@/rest/model/enums';
import type {
  WizardExecutionData,
  WizardTransitionParams,
} from '@/rest/model/operations/WizardExecutionData';
import { isBlank } from '@/utils/MobileUtils';
import { sendWizardCode } from './sendWizardCode';

/** A step that asks for the code which the server has just sent. */
export class WizardVerificationForm extends AbstractWidget {
  private readonly field: VerificationField;
  private readonly property: 'emailVerification' | 'smsVerification';

  constructor(page: Page, execution: WizardExecutionData, medium: SendMediumEnum, sentTo = '') {
    super();
    const isEmail = medium === SendMediumEnum.EMAIL;
    const sent = isEmail
      ? new IconMessage(Icon.ENVELOPE, messageHtml('WIZARDS.verificationSent.email', sentTo))
      : new IconMessage(Icon.MOBILE, messageHtml('WIZARDS.verificationSent.sms', sentTo));
    sent.addStyleName('iconMessage-spaced');
    this.property = isEmail ? 'emailVerification' : 'smsVerification';
    this.field = page.inputs.registerField(new VerificationField(medium), this.property, true);
    // No recipient is passed, so the new code goes where the previous one went. The countdown
    // restarts only after the request has succeeded.
    this.field.setSendCommand(async () => {
      await sendWizardCode(page, execution, medium);
      this.field.restartCountdown();
    });
    this.initWidget(new FormPanel(sent, this.field));
  }

  /** Without a code, shows an error and doesn't continue. */
  collect(next: (values: WizardTransitionParams) => Promise<void>): void {
    const code = this.field.getValue();
    if (isBlank(code)) {
      shell().notices.showError(message('WIZARDS.error.verificationCodeRequired'));
      this.field.markAsError();
      return;
    }
    // The property name becomes the key, as in { smsVerification: '123456' }. No other parameters
    // are sent from this step.
    next({ [this.property]: code });
  }
}
