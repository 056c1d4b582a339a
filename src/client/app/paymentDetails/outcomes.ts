import { CircleStatus } from '@/client/model/CircleStatus';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Transaction } from '@/rest/model/banking/Transaction';
import {
  ExternalPaymentStatusEnum,
  InstallmentStatusEnum,
  ScheduledPaymentStatusEnum,
  TicketStatusEnum,
  TransactionAuthorizationStatusEnum,
  TransactionKind,
} from '@/rest/model/enums';
import { isBlank } from '@/utils/MobileUtils';
import type { LoadedPayment } from './ShownPayment';

/** What the large circle at the top of the page shows. */
export interface Outcome {
  readonly status: CircleStatus;
  readonly text: string;
}

const { ACCEPTED, WAITING, CANCELED } = CircleStatus;

const { CANCELED: CANCELLED_PART, SETTLED } = InstallmentStatusEnum;

const UNDELIVERED: readonly (ExternalPaymentStatusEnum | undefined)[] = [
  ExternalPaymentStatusEnum.CANCELED,
  ExternalPaymentStatusEnum.EXPIRED,
  ExternalPaymentStatusEnum.FAILED,
];

/** What counts for a ticket is the payment inside it. */
const getAuthorizationStatus = ({ ticketStatus, transaction, authorizationStatus }: Transaction = {}) =>
  ticketStatus ? transaction?.authorizationStatus : authorizationStatus;

export function awaitsAuthorization(transaction: Transaction | undefined): boolean {
  return getAuthorizationStatus(transaction) === TransactionAuthorizationStatusEnum.PENDING;
}

export function getPaymentStatus(transaction: Transaction): CircleStatus {
  const authorizationStatus = getAuthorizationStatus(transaction);
  const { externalPaymentStatus } = transaction;
  if (UNDELIVERED.includes(externalPaymentStatus)) return CANCELED;
  if (awaitsAuthorization(transaction)) return WAITING;
  return !authorizationStatus || authorizationStatus === TransactionAuthorizationStatusEnum.AUTHORIZED
    ? ACCEPTED
    : CANCELED;
}

/** Null for a payment request and a canceled plan: "successful" would be wrong, and no other text fits. */
export function getPaymentOutcome(
  transaction: Transaction,
  kind: TransactionKind | undefined,
): Outcome | null {
  const status = getPaymentStatus(transaction);
  const isExternal = kind === TransactionKind.EXTERNAL_PAYMENT;
  if (status === WAITING) return { status, text: message('PAYMENTS.successfulPayment.pending') };
  if (status === CANCELED) {
    return {
      status,
      text: message(
        isExternal ? 'PAYMENTS.canceledPaymentExternal' : 'PAYMENTS.rejectedPaymentAuthorization',
      ),
    };
  }
  const { scheduledPaymentStatus, recurringPaymentStatus } = transaction;
  const plan = scheduledPaymentStatus ?? recurringPaymentStatus;
  if (kind === TransactionKind.PAYMENT_REQUEST || plan === ScheduledPaymentStatusEnum.CANCELED) return null;
  if (plan === ScheduledPaymentStatusEnum.OPEN) {
    return { status, text: message('PAYMENTS.unblockSchedulingDone') };
  }
  if (plan === ScheduledPaymentStatusEnum.BLOCKED) {
    const text = message(
      scheduledPaymentStatus ? 'PAYMENTS.blockSchedulingDone' : 'PAYMENTS.blockRecurringDone',
    );
    return { status: WAITING, text };
  }
  return {
    status,
    text: isExternal ? getExternalText(transaction) : message('PAYMENTS.successfulPayment.processed'),
  };
}

/** Whether at least a part has been paid. Only then what is printed is a receipt. */
export function hasMovedMoney({ transaction = {}, transfer }: LoadedPayment): boolean {
  const { installments, occurrences, ticketStatus, externalPaymentStatus } = transaction;
  const parts = installments ?? occurrences;
  if (transfer) return true;
  // The amount of a plan is that of all parts, also of those that nobody will pay any more.
  if (parts?.some(({ status }) => status === CANCELLED_PART || status === SETTLED)) return false;
  if (parts) return parts.some(({ transferId }) => transferId);
  if (ticketStatus && ticketStatus !== TicketStatusEnum.PROCESSED) return false;
  if (externalPaymentStatus) return externalPaymentStatus === ExternalPaymentStatusEnum.PROCESSED;
  return getPaymentStatus(transaction) === ACCEPTED;
}

/** What becomes of a processed ticket, by the status of its payment. */
const PROCESSED_TICKET = {
  [ACCEPTED]: 'TICKETS.accepted',
  [WAITING]: 'PAYMENTS.successfulPayment.pending',
  [CANCELED]: 'PAYMENTS.rejectedPaymentAuthorization',
} as const;

export function getTicketOutcome(ticket: Transaction): Outcome {
  const status = getPaymentStatus(ticket);
  switch (ticket.ticketStatus) {
    case TicketStatusEnum.PROCESSED:
      return { status, text: message(PROCESSED_TICKET[status]) };
    case TicketStatusEnum.APPROVED:
      return { status: WAITING, text: message('TICKETS.approved') };
    case TicketStatusEnum.OPEN:
      return { status: WAITING, text: message('TICKETS.pendingPayment') };
    default:
      return { status: CANCELED, text: message('TICKETS.canceled') };
  }
}

/** Whether the ticket can still be paid. */
export function isLiveTicket(ticket: Transaction | undefined): boolean {
  return ticket?.ticketStatus === TicketStatusEnum.OPEN || ticket?.ticketStatus === TicketStatusEnum.APPROVED;
}

/** Whether the payment is still pending in the server's answer, although its outcome is known already. */
export function isOutdated(
  { transaction: answer }: LoadedPayment,
  { transaction: known }: LoadedPayment,
): boolean {
  if (isLiveTicket(answer) && !isLiveTicket(known)) return true;
  // What an event says of a ticket may leave out the authorization of its payment.
  return awaitsAuthorization(answer) && !awaitsAuthorization(known) && Boolean(getAuthorizationStatus(known));
}

function getExternalText({ transactionNumber }: Transaction): string {
  return isBlank(transactionNumber)
    ? message('PAYMENTS.successfulPayment.external')
    : message('PAYMENTS.successfulPayment.externalWithNumber', transactionNumber);
}
