/*
 * Maps the statuses of transactions and installments to the tones of a chip through one table. Its
 * `Record` type demands an entry for every status, so a status added to either type doesn't
 * compile until it has a tone.
 */
import type { TransactionStatuses } from '@/rest/model/banking/Transaction';
import type { InstallmentStatusEnum } from '@/rest/model/enums';
import type { StatusTone } from './createStatus';

export type BankingStatus =
  NonNullable<TransactionStatuses[keyof TransactionStatuses]> | InstallmentStatusEnum;

const TONES: Readonly<Record<BankingStatus, StatusTone>> = {
  authorized: 'accepted',
  processed: 'accepted',
  settled: 'accepted',
  approved: 'waiting',
  open: 'waiting',
  pending: 'waiting',
  scheduled: 'waiting',
  blocked: 'canceled',
  denied: 'canceled',
  failed: 'canceled',
  canceled: 'neutral',
  closed: 'neutral',
  expired: 'neutral',
};

/** The colour of a status of any kind of transaction, or of an installment. */
export function toneOfStatus(status: BankingStatus | null | undefined): StatusTone {
  // Null, undefined and an empty status end up neutral.
  return (status && TONES[status]) || 'neutral';
}
