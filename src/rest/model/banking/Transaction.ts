import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { Entity } from '@/rest/model/common/Entity';
import type {
  AccountKind,
  ExternalPaymentStatusEnum,
  InstallmentStatusEnum,
  PaymentRequestSchedulingEnum,
  PaymentRequestStatusEnum,
  RecurringPaymentStatusEnum,
  ScheduledPaymentStatusEnum,
  TicketStatusEnum,
  TransactionAuthorizationStatusEnum,
  TransactionAuthorizationTypeEnum,
  TransactionKind,
  TransactionSubjectsEnum,
  VoucherTransactionKind,
} from '@/rest/model/enums';
import type { TimeInterval } from '@/rest/model/json/ranges';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { User } from '@/rest/model/users/User';
import type { Account, AccountType } from './Account';
import type { Currency } from './Currency';

/** A transaction or transfer to which other data refer. */
export interface TransactionReference {
  readonly id?: string;
  readonly transactionNumber?: string;
  readonly display?: string;
}

/** An installment of a scheduled payment, or an occurrence of a recurring one. */
export interface Installment {
  readonly id?: string;
  readonly number?: number;
  readonly dueDate?: string;
  readonly amount?: string;
  readonly status?: InstallmentStatusEnum;
  readonly canProcess?: boolean;
  readonly canSettle?: boolean;
  /** Present once the installment is processed. */
  readonly transferId?: string;
}

export interface TransferType extends Entity {
  readonly from?: AccountType;
  readonly to?: AccountType;
}

/** What transfers and transactions have in common. */
export interface Movement extends TransactionReference {
  readonly from?: Account;
  readonly to?: Account;
  readonly type?: TransferType;
  readonly amount?: string;
  readonly currency?: Currency;
  readonly date?: string;
  readonly description?: string;
  readonly confirmationPasswordInput?: PasswordInput;
  readonly usersWhichCanViewProfile?: TransactionSubjectsEnum;
}

/** Money that moved from one account to another. */
export interface Transfer extends Movement {
  /** Absent for fees. */
  readonly transaction?: Transaction;
  readonly canChargeback?: boolean;
  readonly chargedBackBy?: TransactionReference;
  readonly chargebackOf?: TransactionReference;
  readonly operations?: readonly CustomOperation[];

  // Rates that servers before 4.17 send
  readonly ARate?: string;
  readonly DRate?: string;
}

/** The status of a transaction. Each kind of transaction has a property of its own. */
export interface TransactionStatuses {
  readonly authorizationStatus?: TransactionAuthorizationStatusEnum;
  readonly externalPaymentStatus?: ExternalPaymentStatusEnum;
  readonly paymentRequestStatus?: PaymentRequestStatusEnum;
  readonly recurringPaymentStatus?: RecurringPaymentStatusEnum;
  readonly scheduledPaymentStatus?: ScheduledPaymentStatusEnum;
  readonly ticketStatus?: TicketStatusEnum;
}

/** A payment of any kind, or something that leads to one: a payment request, a ticket, an external payment. */
export interface Transaction extends Movement, TransactionStatuses {
  readonly kind?: TransactionKind;
  readonly fromName?: string;
  readonly toName?: string;
  /** The receiver of an external payment. */
  readonly toPrincipalValue?: string;
  readonly by?: User;
  readonly receivedBy?: User;
  readonly channel?: Entity;
  readonly customValues?: readonly CustomFieldValue[];
  readonly usersWhichCanAddToContacts?: TransactionSubjectsEnum;
  /** The transaction that paid a payment request, a ticket or an external payment. */
  readonly transaction?: Transaction;
  /** The transfer that moved the money. */
  readonly transfer?: Transfer;

  readonly authorizationType?: TransactionAuthorizationTypeEnum;
  readonly authorizationLevelData?: {
    readonly allowPayer?: boolean;
    readonly allowReceiver?: boolean;
    readonly allowBroker?: boolean;
    readonly allowAdmin?: boolean;
    readonly brokers?: readonly User[];
  };

  // Scheduled payments
  readonly dueAmount?: string;
  readonly installments?: readonly Installment[];
  readonly scheduledPaymentPermissions?: ScheduledPaymentPermissions;

  // Recurring payments
  readonly occurrences?: readonly Installment[];
  /** Without a count the payments go on until they are canceled. */
  readonly occurrencesCount?: number;
  readonly occurrenceInterval?: TimeInterval;
  readonly nextOccurrenceDate?: string;
  readonly recurringPaymentPermissions?: RecurringPaymentPermissions;

  // Payment requests
  readonly scheduling?: PaymentRequestSchedulingEnum;
  readonly installmentsCount?: number;
  readonly firstInstallmentIsImmediate?: boolean;
  readonly processDate?: string;
  readonly expirationDate?: string;
  readonly comments?: string;
  readonly changeExpirationDateComments?: string;
  readonly paymentRequestPermissions?: PaymentRequestPermissions;

  // Tickets
  readonly ticketNumber?: string;
  readonly approveUrl?: string;
  /** The page of the shop to which the customer returns after approving the ticket. */
  readonly successUrl?: string;

  readonly feedback?: { readonly id?: string };
  readonly feedbackPermissions?: { readonly give?: boolean };
  readonly boughtVouchers?: readonly { readonly id?: string }[];
  readonly voucherTransaction?: {
    readonly kind?: VoucherTransactionKind;
    readonly voucherId?: string;
    readonly token?: string;
    readonly type?: { readonly voucherTitle?: string };
  };

  // Sent by old servers in place of `from`, `to` and `scheduling`
  readonly fromUser?: User;
  readonly fromKind?: AccountKind;
  readonly toUser?: User;
  readonly toKind?: AccountKind;
  readonly scheduled?: boolean;
}

export interface RecurringPaymentPermissions {
  readonly block?: boolean;
  readonly unblock?: boolean;
  readonly cancel?: boolean;
}

export interface ScheduledPaymentPermissions extends RecurringPaymentPermissions {
  readonly settle?: boolean;
}

export interface PaymentRequestPermissions {
  readonly accept?: boolean;
  /** Sent by servers before 4.12 in place of `accept`. */
  readonly authorize?: boolean;
  readonly reject?: boolean;
  readonly cancel?: boolean;
  readonly changeExpiration?: boolean;
  readonly reschedule?: boolean;
}
