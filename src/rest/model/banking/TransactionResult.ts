import type { TransactionKind } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { Account } from './Account';
import type { Installment, TransactionReference, TransactionStatuses, TransferType } from './Transaction';

/** A transaction as a search returns it, seen by one of its parties. */
export interface TransactionResult extends TransactionReference, TransactionStatuses {
  readonly kind?: TransactionKind;
  readonly date?: string;
  /** Negative if the money leaves the user's account. */
  readonly amount?: string;
  /** The currency's id or internal name. */
  readonly currency?: string;
  readonly type?: TransferType;
  readonly description?: string;
  /** The account of the other party. */
  readonly related?: Account;
  /** Sent by servers before 4.13 in place of `related`. */
  readonly relatedUser?: User;
  readonly relatedName?: string;
  readonly toPrincipalValue?: string;
  readonly expirationDate?: string;
  readonly ticketNumber?: string;
}

export interface InstallmentResult extends Installment {
  readonly totalInstallments?: number;
  readonly transaction?: TransactionResult;
}
