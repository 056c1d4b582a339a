/*
 * Collects the address and the PIN that go with a voucher's activation, and shows only the fields
 * that fit the current choices. The medium and the switch for a manual PIN drive everything: each
 * change runs showChosenFields, which sets the visibility of the other fields. getValues then
 * reads that visibility to decide what is sent, so the two methods must stay in step.
 */
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { SendMediumEnumTranslationHandler } from '@/client/utils/text/SendMediumEnumTranslationHandler';
import { message } from '@/client/utils/text/TranslationHelper';
import { PasswordField } from '@/client/widgets/confirmation/inputs/PasswordField';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { PlainTextField } from '@/client/widgets/fields/text/PlainTextField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import { SendMediumEnum, VoucherPinOnActivationEnum } from '@/rest/model/enums';
import type { DataForTopUp } from '@/rest/model/vouchers/voucherData';
import type { TopUpVoucher } from '@/rest/model/vouchers/voucherOrders';

/**
 * Null is the choice to get no notifications.
 */
type Medium = SendMediumEnum | null;

/**
 * If the server sends the PIN, the label asks how to send it, because the chosen medium then
 * carries the PIN and not just notifications.
 */
export function getMediumLabel({ pinOnActivation }: DataForTopUp): PlainKey {
  return pinOnActivation === VoucherPinOnActivationEnum.SEND
    ? 'VOUCHERS.topupSendPinBy'
    : 'VOUCHERS.topupSendNotificationsBy';
}

export function getMediumText(medium: Medium): string {
  return (
    SendMediumEnumTranslationHandler.translate('TOPUP_SEND_NOTIFICATIONS_BY', medium) ??
    message('VOUCHERS.topupSendNotificationsBy.NONE')
  );
}

/** What a blank voucher needs with its first top-up: an address for notifications, and a PIN. */
export class ActivationFields extends FormPanel {
  private readonly medium: RadioButtonGroupField<Medium>;
  private readonly email = new TextField(message('VOUCHERS.email'));
  /**
   * Null if the data has no phone configuration. The choice of SMS is missing then too.
   */
  private readonly mobilePhone: TextField | null;
  private readonly manualPin = new BooleanField({ label: message('VOUCHERS.topupManualPin') });
  private readonly pin = new PasswordField({ label: message('VOUCHERS.pin'), isOtherUser: true });
  private readonly pinConfirmation = new PasswordField({
    label: message('VOUCHERS.pinConfirm'),
    isOtherUser: true,
  });

  constructor(
    inputs: PageInputs,
    private readonly data: DataForTopUp,
  ) {
    super();
    this.medium = createMediumGroup(data);
    this.email.setInputType('email');
    this.mobilePhone = data.phoneConfiguration ? new PlainTextField(message('VOUCHERS.mobilePhone')) : null;
    this.mobilePhone?.setInputType('tel');
    this.mobilePhone?.setPlaceholder(data.phoneConfiguration?.mobileExample ?? null);
    this.addAll([
      this.medium,
      inputs.registerField(this.email, 'email', true),
      inputs.registerField(this.mobilePhone, 'mobilePhone', true),
      this.manualPin,
      inputs.registerField(this.pin, 'pin', true),
      inputs.registerField(this.pinConfirmation, 'pinConfirmation', true),
    ]);
    // Attached after the medium got its first value, so that value triggers no handler. The call
    // after the loop sets the first visibility instead.
    for (const choice of [this.medium, this.manualPin])
      choice.addChangeHandler(() => this.showChosenFields());
    this.showChosenFields();
  }

  /** Hidden fields are sent as empty texts, because the server sends the PIN to every address that it receives. */
  getValues(): TopUpVoucher {
    // A hidden PIN is left out altogether, unlike a hidden address. If the user types an email
    // address and then switches to SMS, the email goes out as an empty text and only the phone
    // number is filled.
    const { email, mobilePhone, pin, pinConfirmation } = this;
    const shownText = (field: TextField) => (field.isVisible() ? field.getText() : '');
    return {
      email: shownText(email),
      ...(mobilePhone && { mobilePhone: shownText(mobilePhone) }),
      ...(pin.isVisible() && {
        pin: pin.getValue(),
        pinConfirmation: pinConfirmation.getValue(),
        checkPinConfirmation: true,
      }),
    };
  }

  private showChosenFields(): void {
    const medium = this.medium.getValue();
    const takesPin = this.data.pinOnActivation === VoucherPinOnActivationEnum.INPUT;
    // If the PIN is to be entered, choosing no medium always shows the PIN fields, since there is
    // no address to send a PIN to. With EMAIL or SMS they appear only while the manual PIN is
    // switched on. With any other setting they stay hidden.
    const typesPin = takesPin && (medium === null || this.manualPin.getValue());
    this.email.setVisible(medium === SendMediumEnum.EMAIL);
    this.mobilePhone?.setVisible(medium === SendMediumEnum.SMS);
    this.manualPin.setVisible(takesPin && medium !== null);
    this.pin.setVisible(typesPin);
    this.pinConfirmation.setVisible(typesPin);
  }
}

/**
 * Builds the choices from the data. If the server sends the PIN, there is no choice of "none",
 * because the PIN needs an address. With a phone configuration and any other setting the order is
 * none, EMAIL, SMS.
 */
function createMediumGroup(data: DataForTopUp): RadioButtonGroupField<Medium> {
  const options: Medium[] = [SendMediumEnum.EMAIL];
  if (data.phoneConfiguration) options.push(SendMediumEnum.SMS);
  if (data.pinOnActivation !== VoucherPinOnActivationEnum.SEND) options.unshift(null);
  const label = message(getMediumLabel(data));
  const group = new RadioButtonGroupField('sendMedium', {
    label,
    resolver: optionResolver(getMediumText),
    options,
  });
  // Selects the first choice, which is "none" wherever that is offered, and EMAIL otherwise.
  group.setValue(options[0] ?? null);
  // Happens if the server sends the PIN and there is no phone configuration: EMAIL is all that is
  // left, so there is nothing to choose.
  if (options.length === 1) group.setReadOnly(true);
  return group;
}
