/*
 * Builds the translations of the payment flows from message keys with a common prefix.
 */
import { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';

export const PaymentFlowTranslationHandler = translationHandler(
  keysByName(PaymentFlow, 'CONFIGURATION.paymentFlow.'),
);
