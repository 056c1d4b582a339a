import type { HistoryEntry } from '@/client/ui/HistoryEntry';
import type { Subject } from '@/client/utils/Subject';
import type { Confirmation } from './Confirmation';
import type { ConfirmPaymentPage } from './ConfirmPaymentPage';
import type { Ending } from './sendConfirmed';

/** A payment that was sent and hasn't been refused. */
export interface SentPayment {
  readonly confirmation: Confirmation;
  readonly subject: Subject;
  /** When the day began on which it was sent. */
  readonly dayBegin: string | null;
  /**
   * The page that shows the outcome: the one that sent the payment, or the one that has been rebuilt in its place.
   */
  page: ConfirmPaymentPage;
  /** Null while the request is in flight. */
  ending: Ending | 'unknown' | null;
}

/** Lets a confirmation page that is rebuilt from the history show the known outcome instead of sending again. */
export const sentPayments = new WeakMap<HistoryEntry, SentPayment | null>();
