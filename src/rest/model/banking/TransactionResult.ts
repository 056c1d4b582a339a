import type { TransactionKind } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { Account } from './Account';
import type { Installment, TransactionReference, TransactionStatuses, TransferType } from './Transaction';

/** A transaction as searches list it for one of its parties. */
export interface TransactionResult extends TransactionReference, TransactionStatuses {
  readonly kind?: TransactionKind;
  readonly date?: string;
  /** Negative for money that leaves. */
  readonly amount?: string;
  /** Its id or internal name. */
  readonly currency?: string;
  readonly type?: TransferType;
  readonly description?: string;
  /** The account on the other side. */
  readonly related?: Account;
  /** In place of that account before 4.13. */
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
