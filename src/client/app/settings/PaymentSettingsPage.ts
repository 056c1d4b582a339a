import { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { Optional } from '@/client/widgets/core/parts';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { PaymentFlowTranslationHandler } from './PaymentFlowTranslationHandler';
import { SettingsFormPage } from './SettingsFormPage';

/** The default amount has no currency yet, so it allows as many decimals as any currency needs. */
const DECIMALS = 4;

/** How payments are received: what is asked first, and which amount is proposed. */
export class PaymentSettingsPage extends SettingsFormPage {
  protected override readonly hint = 'CONFIGURATION.receivePaymentHint';
  private readonly amount = new AmountField(DECIMALS);
  /** Null if the user can't choose the flow, because the build prescribes it. */
  private readonly flow = Configuration.getPaymentFlowOption()
    ? null
    : new RadioButtonGroupField<PaymentFlow>('paymentFlow', {
        label: message('CONFIGURATION.paymentFlowHint'),
        options: [PaymentFlow.AMOUNT_FIRST, PaymentFlow.USER_FIRST],
        resolver: optionResolver((flow) => PaymentFlowTranslationHandler.translate(flow)),
      });

  override getTitle(): string {
    return message('CONFIGURATION.paymentSettingsHeading');
  }

  protected override createFields(): Optional<Content>[] {
    const { paymentFlow, defaultPaymentAmount } = Configuration.getSettings();
    this.flow?.setValue(paymentFlow ?? PaymentFlow.AMOUNT_FIRST);
    this.amount.setLabel(message('CONFIGURATION.defaultAmount'));
    if (defaultPaymentAmount?.signum()) this.amount.setValue(defaultPaymentAmount);
    return [this.flow, this.amount];
  }

  protected override save(): void {
    Configuration.setPaymentSettings(this.amount.getValue(), this.flow?.getValue() ?? null);
    this.showSaved();
  }
}
