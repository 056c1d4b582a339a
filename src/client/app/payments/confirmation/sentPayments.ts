import type { HistoryEntry } from '@/client/ui/HistoryEntry';
import type { Confirmation } from './Confirmation';
import type { Ending } from './sendConfirmed';

/** A payment that was sent and not refused. */
export interface SentPayment {
  readonly confirmation: Confirmation;
  /** When the day began on which it was sent. */
  readonly dayBegin: string | null;
  readonly ending: Ending | 'unknown';
}

/** Lets a confirmation page that is rebuilt from the history show the outcome instead of sending again. */
export const sentPayments = new WeakMap<HistoryEntry, SentPayment>();
