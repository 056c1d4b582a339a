/*
 * Looks up the translated heading of a payment page by its payment mode, and treats a missing mode
 * like MAKE.
 */
import type { PaymentMode } from '@/client/model/payments/PaymentMode';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';

const TITLES: Readonly<Record<PaymentMode, PlainKey>> = {
  MAKE: 'PAYMENTS.heading',
  RECEIVE: 'PAYMENTS.receivePaymentHeading',
  REQUEST: 'TRANSACTIONS.sendPaymentRequestHeading',
  EXTERNAL: 'TRANSACTIONS.payExternalUserHeading',
};

export function getFlowTitle(mode: PaymentMode | null): string {
  return message(TITLES[mode ?? 'MAKE']);
}
