import type { Parameters } from '@/client/model/Parameters';
import type { PaymentToConfirm } from '../paymentToConfirm';
import type { Confirmation } from './Confirmation';
import type { ConfirmPaymentPage } from './ConfirmPaymentPage';
import type { Ending } from './sendConfirmed';

/** What was sent and not refused. */
export interface SentPayment {
  readonly confirmation: Confirmation;
  /** Tells how it ends: the page that has sent it, or the one that was built anew in its place since. */
  page: ConfirmPaymentPage;
  /** Null while the answer is out. */
  ending: Ending | 'unknown' | null;
}

/**
 * A confirmation that is built anew from the history says what is known, and doesn't send again. It finds its payment
 * by its hand-over or by its parameters: either may be gone by then.
 */
export const sentPayments = new WeakMap<PaymentToConfirm | Parameters, SentPayment | null>();
