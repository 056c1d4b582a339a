import { Parameters } from '@/client/model/Parameters';
import { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import type { TokenData } from '@/client/utils/device/cardSteps';
import { getDecimalDigits } from '@/client/utils/format/getDecimalDigits';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Decimal } from '@/utils/Decimal';
import { type PaymentToReceive, paymentToReceive } from '../paymentToConfirm';

// What the pages that receive a payment know of the customer at the counter.

export function isPayerFirst(): boolean {
  return Configuration.getPaymentFlow() === PaymentFlow.USER_FIRST;
}

/** The amount counts only while its page is in the history, so that an abandoned one isn't charged to the next payer. */
export function getPaymentToReceive(): PaymentToReceive {
  const chosen = paymentToReceive.peek() ?? {};
  return shell().navigation.findInHistory(['RECEIVE_PAYMENT']) ? chosen : { accounts: chosen.accounts };
}

/** What the shop charges most often, with all the decimals of the currency. */
export function getDefaultAmount(currency: Currency | undefined): Decimal | null {
  const amount = Configuration.getSettings().defaultPaymentAmount;
  return amount?.signum() ? amount.setScale(Math.max(amount.scale, getDecimalDigits(currency))) : null;
}

/** The card that began the payment. It serves once: the home page would open the payment again and again. */
export function takeCardStart(): TokenData | null {
  const card = host.cardStart ? Configuration.cardStartData : null;
  Configuration.cardStartData = null;
  host.cardStart = false;
  return card;
}

/** Names the holder of a card to the form of a payment. */
export function cardParameters({ challenge, tokenTypeId, tokenValue }: TokenData): Parameters {
  return Parameters.of({ nfcChallenge: challenge, tokenTypeId, tokenValue });
}
