import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { SendMediumEnumTranslationHandler } from '@/client/utils/text/SendMediumEnumTranslationHandler';
import { message } from '@/client/utils/text/TranslationHelper';
import type { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import type { Optional } from '@/client/widgets/core/parts';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { SendActivationCode } from '@/rest/api/access/DevicesApi';
import type { DataForSendingOtp } from '@/rest/model/access/DeviceActivation';
import { SendMediumEnum } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';

/** Asks where the code for trusting this phone is to go. */
export class MediumStep extends AbstractWidget {
  readonly phone: SingleSelectionField<Phone>;
  private readonly medium: RadioButtonGroupField<SendMediumEnum>;

  constructor(
    { mediums = [], phones = [] }: DataForSendingOtp,
    ...buttons: readonly Optional<ActionButton>[]
  ) {
    super();
    this.medium = new RadioButtonGroupField<SendMediumEnum>('receiveBy', {
      label: message('CONFIGURATION.receiveCodeBy'),
      resolver: optionResolver((medium) =>
        SendMediumEnumTranslationHandler.translate('RECEIVE_CODE_BY', medium),
      ),
      options: mediums,
    });
    this.phone = new SingleSelectionField<Phone>({
      label: message('PHONES.phone'),
      resolver: optionResolver(({ name = '' }) => name),
      comparator: EntityHelper.areEquals,
      options: phones,
    });
    const showPhone = () =>
      this.phone.setVisible(this.medium.getValue() === SendMediumEnum.SMS && phones.length > 1);
    this.medium.addChangeHandler(showPhone);
    this.medium.setValue(mediums[0] ?? null);
    showPhone();
    this.initWidget(
      column(
        pageHint(message('CONFIGURATION.activateTrustedDevice.hint')),
        new FormPanel(this.medium, this.phone),
        new ActionPanel(...buttons),
      ),
    );
  }

  /** A member's only phone isn't named: the server knows it. */
  getChoice(): SendActivationCode {
    const choice: SendActivationCode = { medium: this.medium.getValue() };
    const phone = this.phone.isVisible() ? this.phone.getValue()?.id : null;
    if (phone) CompatibilityHelper.setActivationPhone(choice, phone);
    return choice;
  }
}
