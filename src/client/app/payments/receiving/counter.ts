import type { GivenParameters } from '@/client/model/Parameters';
import { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import type { TokenData } from '@/client/utils/device/cardSteps';
import { getDecimalDigits } from '@/client/utils/format/getDecimalDigits';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Decimal } from '@/utils/Decimal';
import { type PaymentToReceive, paymentToReceive } from '../paymentToConfirm';

// What the pages for receiving a payment at the counter share.

export function isPayerFirst(): boolean {
  return Configuration.getPaymentFlow() === PaymentFlow.USER_FIRST;
}

/**
 * What was chosen for the payment. The amount only counts while the page where it was entered is in the history, so
 * that the next payer isn't charged an abandoned amount.
 */
export function getPaymentToReceive(): PaymentToReceive {
  const chosen = paymentToReceive.peek() ?? {};
  return shell().navigation.findInHistory(['RECEIVE_PAYMENT']) ? chosen : { accounts: chosen.accounts };
}

/** The default amount from the settings, unless it has more decimals than the currency. */
export function getDefaultAmount(currency: Currency | undefined): Decimal | null {
  const amount = Configuration.getSettings().defaultPaymentAmount;
  const inCurrency = amount?.setScale(getDecimalDigits(currency));
  return amount?.signum() && inCurrency?.compareTo(amount) === 0 ? inCurrency : null;
}

/** The parameters by which the payment form finds the holder of a card. */
export function cardParameters({ challenge, tokenTypeId, tokenValue }: TokenData): GivenParameters {
  return { nfcChallenge: challenge, tokenTypeId, tokenValue };
}
