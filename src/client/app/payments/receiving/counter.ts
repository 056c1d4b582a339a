import { Parameters } from '@/client/model/Parameters';
import { PaymentFlow } from '@/client/model/PaymentFlow';
import type { TokenData } from '@/client/utils/device/cardSteps';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { type PaymentToReceive, paymentToReceive } from '../paymentToConfirm';

// What the pages that receive a payment know of the customer at the counter.

export function isPayerFirst(): boolean {
  return Configuration.getPaymentFlow() === PaymentFlow.USER_FIRST;
}

/** An amount counts only while its page stands in the history: one that was given up is never charged to the next payer. */
export function getPaymentToReceive(): PaymentToReceive {
  const chosen = paymentToReceive.peek() ?? {};
  return shell().navigation.findInHistory(['RECEIVE_PAYMENT']) ? chosen : { accounts: chosen.accounts };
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
