import type { Parameters } from '@/client/model/Parameters';
import type { PaymentToConfirm } from '../paymentToConfirm';
import type { Confirmation } from './Confirmation';
import type { Outcome } from './sendConfirmed';

/** What was sent and not refused. */
export interface SentPayment {
  readonly confirmation: Confirmation;
  /** Null while the answer is out, and when it is lost. */
  outcome: Outcome | null;
}

/**
 * A confirmation that is built anew from the history says what is known, and doesn't send again. It finds its payment
 * by its hand-over or by its parameters: either may be gone by then.
 */
export const sentPayments = new WeakMap<PaymentToConfirm | Parameters, SentPayment | null>();
