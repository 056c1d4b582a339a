import { cardParameters, getPaymentToReceive } from '@/client/app/payments/receiving/counter';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { NfcHelper } from '@/client/widgets/cards/NfcHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { AbstractNfcStartPage } from './AbstractNfcStartPage';

/** Identifies the other party of a payment by their card. */
export class NfcPaymentPage extends AbstractNfcStartPage {
  protected override readonly title = 'PAYMENTS.nfcIdentificationHeading';

  private get isReceiving(): boolean {
    return this.parameters.getEnum('paymentMode', PaymentMode) === PaymentMode.RECEIVE;
  }

  /** Shows the customer whom they are about to pay. */
  protected override createTopContent(): Content | null {
    const receiver = Configuration.getCurrentUser();
    if (!this.isReceiving || !receiver) return null;
    const { account, amount } = getPaymentToReceive();
    const heading = amount
      ? message('PAYMENTS.initializePaymentOf', formatMoney(account?.currency, amount))
      : message('PAYMENTS.initializePaymentTo');
    return this.createUserHead(heading, receiver);
  }

  protected override async onTagRead(): Promise<void> {
    const card = await NfcHelper.getInstance().startExternalAuthentication({ retry: true, quiet: true });
    if (card) {
      this.navigation.open(
        this.isReceiving ? 'FINISH_RECEIVE_PAYMENT' : 'MAKE_PAYMENT',
        cardParameters(card),
      );
    }
    // If the payment's page fails to open, this page stays on screen and must be able to read another card.
    this.listenAgain();
  }
}
