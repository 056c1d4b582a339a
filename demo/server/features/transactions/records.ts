import type {
  ExternalPaymentStatusEnum,
  InstallmentStatusEnum,
  PaymentCreationTypeEnum,
  PaymentRequestSchedulingEnum,
  PaymentRequestStatusEnum,
  ScheduledPaymentStatusEnum,
  TicketStatusEnum,
  TransactionAuthorizationStatusEnum,
} from '@/rest/model/enums';
import type { TimeInterval } from '@/rest/model/json/ranges';
import type { Decimal } from '@/utils/Decimal';
import type { LedgerAccount, LedgerTransfer, PaymentType, Reservation } from '../../bank/accounts';
import type { Values } from '../../bank/customFields';
import type { Member } from '../../bank/Members';

// The kinds of transactions. In each of them the money goes, or would go, from `from` to `to`.

/** What can be specified for a transaction of any kind. */
export interface Details {
  readonly amount: Decimal | string;
  readonly type?: PaymentType;
  readonly description?: string | null;
  readonly customValues?: Values;
  /** Who made the transaction for the owner of the account, such as a broker; absent if the owner did. */
  readonly by?: Member;
  /** Who received the payment at a point of sale. */
  readonly receivedBy?: Member;
  readonly creationType?: PaymentCreationTypeEnum;
  /** The id of the point of sale where the transaction was made; absent if it was made elsewhere. */
  readonly till?: string;
  /** Only for initial data: with a date, limits aren't checked and nobody is notified. */
  readonly date?: Date;
}

export interface Order extends Details {
  readonly from: LedgerAccount;
  readonly to: LedgerAccount;
  /** The money that was reserved for this payment. */
  readonly reservation?: Reservation;
}

export interface Recorded extends Details {
  readonly id: string;
  readonly transactionNumber: string;
  readonly date: Date;
  readonly amount: Decimal;
  readonly type: PaymentType;
  readonly customValues: Values;
}

interface Between extends Recorded {
  readonly from: LedgerAccount;
  readonly to: LedgerAccount;
}

export interface Payment extends Between {
  readonly kind: 'payment' | 'chargeback';
  /** Absent when the payment needed no authorization. */
  authorizationStatus?: TransactionAuthorizationStatusEnum;
  reservation?: Reservation;
  transfer?: LedgerTransfer;
}

export interface PlanInstallment {
  readonly id: string;
  readonly plan: Plan;
  readonly number: number;
  readonly dueDate: Date;
  readonly amount: Decimal;
  status: InstallmentStatusEnum;
  transfer?: LedgerTransfer;
}

/**
 * The inherited `amount` is the sum of all installments of a scheduled payment. For a recurring payment, it is what is
 * paid each time.
 */
export interface Plan extends Between {
  readonly kind: 'scheduledPayment' | 'recurringPayment';
  status: ScheduledPaymentStatusEnum;
  /** A recurring payment lists only the installments that were due so far, and the next one. */
  readonly installments: PlanInstallment[];
  readonly occurrencesCount?: number;
  readonly occurrenceInterval?: TimeInterval;
}

/** How a payment request is to be paid. */
export interface RequestTerms {
  readonly scheduling?: PaymentRequestSchedulingEnum;
  readonly installmentsCount?: number;
  readonly firstInstallmentIsImmediate?: boolean;
  readonly occurrencesCount?: number;
  readonly occurrenceInterval?: TimeInterval;
}

export interface PaymentRequest extends Between, RequestTerms {
  readonly kind: 'paymentRequest';
  status: PaymentRequestStatusEnum;
  expirationDate: Date;
  processDate?: Date;
  comments?: string;
  changeExpirationDateComments?: string;
  paidWith?: Payment | Plan;
}

export interface ExternalPayment extends Recorded {
  readonly kind: 'externalPayment';
  readonly from: LedgerAccount;
  /** Set once the receiver has become a member. */
  to?: LedgerAccount;
  readonly toPrincipalValue: string;
  status: ExternalPaymentStatusEnum;
  readonly expirationDate: Date;
  readonly reservation: Reservation;
  comments?: string;
  paidWith?: Payment;
}

export interface Ticket extends Recorded {
  readonly kind: 'ticket';
  /** Without a payer, anybody may pay the ticket. */
  from?: LedgerAccount;
  readonly to: LedgerAccount;
  readonly ticketNumber: string;
  status: TicketStatusEnum;
  readonly expirationDate: Date;
  /** Only the ticket of an external web shop has this address. Such a ticket is paid when the shop processes it. */
  readonly successUrl?: string;
  paidWith?: Payment;
}

export type BankTransaction = Payment | Plan | PaymentRequest | ExternalPayment | Ticket;

export const isPayment = (one: BankTransaction): one is Payment =>
  one.kind === 'payment' || one.kind === 'chargeback';

export const isPlan = (one: BankTransaction): one is Plan =>
  one.kind === 'scheduledPayment' || one.kind === 'recurringPayment';

/** The details that a payment takes over from the ticket, the payment request or the plan that it pays. */
export function detailsOf({ amount, type, description, customValues, till }: Recorded): Details {
  return { amount, type, description, customValues, till };
}
