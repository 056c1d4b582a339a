/*
 * Lets the user choose how the activation code is to reach them and, for a text message, which of
 * several phones gets it. The phone field is shown only while that choice matters, and getChoice
 * uses its visibility to decide whether the request names a phone. What happens next is up to the
 * buttons that the caller passes in.
 */
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { getKnownMediums } from '@/client/utils/compatibility/passwords';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { OfferedButton } from '@/client/widgets/buttons/createButtons';
import { createMediumField } from '@/client/widgets/confirmation/createMediumField';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import type { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { entityChoice } from '@/client/widgets/fields/selection/entityChoice';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { SendActivationCode } from '@/rest/api/access/DevicesApi';
import type { DataForSendingOtp } from '@/rest/model/access/DeviceActivation';
import { SendMediumEnum } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';

/** Asks where to send the code for trusting this phone. */
export class MediumStep extends AbstractWidget {
  readonly phone: SingleSelectionField<Phone>;
  private readonly medium: RadioButtonGroupField<SendMediumEnum>;

  /**
   * Lists that the server leaves out count as empty, so the fields can be built without further
   * checks.
   */
  constructor({ mediums = [], phones = [] }: DataForSendingOtp, ...buttons: readonly OfferedButton[]) {
    super();
    this.medium = createMediumField('receiveBy', getKnownMediums(mediums));
    this.phone = new SingleSelectionField<Phone>(entityChoice(message('PHONES.phone'), phones));
    const showPhone = () =>
      this.phone.setVisible(this.medium.getValue() === SendMediumEnum.SMS && phones.length > 1);
    this.medium.addChangeHandler(showPhone);

    // Sets the visibility for the medium selected at the start. The handler above takes care of
    // later changes.
    showPhone();
    this.initWidget(
      column(
        pageHint(message('CONFIGURATION.activateTrustedDevice.hint')),
        new FormPanel(this.medium, this.phone).addFormStyle('mediumSpace'),
        new ActionPanel(...buttons).addFormStyle('smallSpace'),
      ),
    );
  }

  /** If the user has only one phone, the request doesn't name it: the server knows it. */
  getChoice(): SendActivationCode {
    const choice: SendActivationCode = { medium: this.medium.getValue() };
    // A phone that was picked before the user switched to another medium is ignored, because its
    // field is hidden by then.
    const phone = this.phone.isVisible() ? this.phone.getValue()?.id : null;
    if (phone) CompatibilityHelper.setActivationPhone(choice, phone);
    return choice;
  }
}
