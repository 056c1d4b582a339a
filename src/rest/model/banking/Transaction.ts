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
} from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { Account, AccountType } from './Account';
import type { Currency } from './Currency';

/** A transaction or transfer that something else names. */
export interface TransactionReference {
  readonly id?: string;
  readonly transactionNumber?: string;
  readonly display?: string;
}

export interface Installment {
  readonly status?: InstallmentStatusEnum;
}

export interface TransferType extends Entity {
  readonly from?: AccountType;
  readonly to?: AccountType;
}

/** Money that moved from one account to another. */
export interface Transfer extends TransactionReference {
  readonly from?: Account;
  readonly to?: Account;
  readonly type?: TransferType;
  readonly amount?: string;
  readonly currency?: Currency;
  readonly date?: string;
  readonly description?: string;

  // Rates of servers before 4.17
  readonly ARate?: string;
  readonly DRate?: string;
}

/** A payment in any form, or the wish for one: a request, a ticket, an external payment. */
export interface Transaction extends Transfer {
  readonly kind?: TransactionKind;
  readonly fromName?: string;
  readonly toName?: string;
  /** To whom an external payment goes. */
  readonly toPrincipalValue?: string;
  readonly by?: User;
  readonly receivedBy?: User;
  readonly expirationDate?: string;
  readonly dueAmount?: string;
  readonly installments?: readonly Installment[];
  readonly customValues?: readonly CustomFieldValue[];
  readonly ticketNumber?: string;
  readonly approveUrl?: string;
  /** What a request or a ticket was paid with. */
  readonly transaction?: Transaction;
  /** What moved the money. */
  readonly transfer?: TransactionReference;

  readonly authorizationStatus?: TransactionAuthorizationStatusEnum;
  readonly authorizationType?: TransactionAuthorizationTypeEnum;
  readonly authorizationLevelData?: {
    readonly allowPayer?: boolean;
    readonly allowReceiver?: boolean;
    readonly allowBroker?: boolean;
    readonly allowAdmin?: boolean;
    readonly brokers?: readonly User[];
  };
  readonly externalPaymentStatus?: ExternalPaymentStatusEnum;
  readonly paymentRequestStatus?: PaymentRequestStatusEnum;
  readonly recurringPaymentStatus?: RecurringPaymentStatusEnum;
  readonly scheduledPaymentStatus?: ScheduledPaymentStatusEnum;
  readonly ticketStatus?: TicketStatusEnum;
  /** Of a payment request. */
  readonly scheduling?: PaymentRequestSchedulingEnum;

  // In place of the accounts and the scheduling on old servers
  readonly fromUser?: User;
  readonly fromKind?: AccountKind;
  readonly toUser?: User;
  readonly toKind?: AccountKind;
  readonly scheduled?: boolean;
}

export interface PaymentRequestPermissions {
  readonly accept?: boolean;
  /** In place of `accept` before 4.12. */
  readonly authorize?: boolean;
}
