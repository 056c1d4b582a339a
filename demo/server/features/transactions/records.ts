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

// What the store of transactions holds. In every kind the money goes, or would go, from "from" to "to".

/** What is said about a transaction of any kind. */
export interface Details {
  readonly amount: Decimal | string;
  readonly type?: PaymentType;
  readonly description?: string | null;
  readonly customValues?: Values;
  /** Who made it, where that isn't the owner of the account. */
  readonly by?: Member;
  /** Who took it at a point of sale. */
  readonly receivedBy?: Member;
  readonly creationType?: PaymentCreationTypeEnum;
  /** "mobile" unless it is said. */
  readonly channel?: string;
  /** For first data. What has a date is booked whatever the limits, and nobody is told. */
  readonly date?: Date;
}

export interface Order extends Details {
  readonly from: LedgerAccount;
  readonly to: LedgerAccount;
  /** What was set aside for it. */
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
  /** Absent when it needed no authorization. */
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

/** The amount of a scheduled payment is that of all its installments, that of a recurring one is paid each time. */
export interface Plan extends Between {
  readonly kind: 'scheduledPayment' | 'recurringPayment';
  status: ScheduledPaymentStatusEnum;
  /** Of a recurring payment those so far and the next one. */
  readonly installments: PlanInstallment[];
  readonly occurrencesCount?: number;
  readonly occurrenceInterval?: TimeInterval;
}

/** How a request wants to be paid. */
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
  /** Once the receiver has joined. */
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
  /** Without it anybody may pay. */
  from?: LedgerAccount;
  readonly to: LedgerAccount;
  readonly ticketNumber: string;
  status: TicketStatusEnum;
  readonly expirationDate: Date;
  /** A web shop's ticket has one, and stays approved until the shop processes it. */
  readonly successUrl?: string;
  paidWith?: Payment;
}

export type BankTransaction = Payment | Plan | PaymentRequest | ExternalPayment | Ticket;

export const isPayment = (one: BankTransaction): one is Payment =>
  one.kind === 'payment' || one.kind === 'chargeback';

export const isPlan = (one: BankTransaction): one is Plan =>
  one.kind === 'scheduledPayment' || one.kind === 'recurringPayment';

/** What is handed on when one transaction leads to another. */
export function detailsOf({ amount, type, description, customValues, channel }: Recorded): Details {
  return { amount, type, description, customValues, channel };
}
