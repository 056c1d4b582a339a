import { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import { getDecimalDigits } from '@/client/utils/format/getDecimalDigits';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { Optional } from '@/client/widgets/core/parts';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { PosApi } from '@/rest/api/banking/PosApi';
import { pause } from '@/utils/pause';
import { PaymentFlowTranslationHandler } from './PaymentFlowTranslationHandler';
import { SettingsFormPage } from './SettingsFormPage';

/** As many decimals as any currency needs. */
const DECIMALS = 4;

/** In ms. */
const LONGEST_WAIT = 2000;

/** How payments are received: what is asked first, and which amount is proposed. */
export class PaymentSettingsPage extends SettingsFormPage {
  protected override readonly title = 'CONFIGURATION.paymentSettingsHeading';
  protected override readonly hint = 'CONFIGURATION.receivePaymentHint';
  private amount = new AmountField();
  /** Null if the user can't choose the flow, because the build prescribes it. */
  private readonly flow = Configuration.getPaymentFlowOption()
    ? null
    : new RadioButtonGroupField<PaymentFlow>('paymentFlow', {
        label: message('CONFIGURATION.paymentFlowHint'),
        options: [PaymentFlow.AMOUNT_FIRST, PaymentFlow.USER_FIRST],
        resolver: optionResolver((flow) => PaymentFlowTranslationHandler.translate(flow)),
      });

  protected override async createWidget(): Promise<Content> {
    this.amount = new AmountField(await this.countDecimals());
    return super.createWidget();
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

  /**
   * The default amount must fit one of the currencies that the user receives. Offline or on a slow line, it is still
   * possible to set one.
   */
  private async countDecimals(): Promise<number> {
    const data = this.load(PosApi.getPosDataForPos, {}, { progress: false }).catch(() => {});
    const { accounts = [] } = (await Promise.race([data, pause(LONGEST_WAIT)])) ?? {};
    const decimals = accounts.map(({ currency }) => getDecimalDigits(currency));
    return decimals.length > 0 ? Math.max(...decimals) : DECIMALS;
  }
}
