/*
 * Turns the status fields of a transaction into text for the user. A ticket's own status is
 * weighed against the authorization of the transaction behind it, while the other payments get a
 * label, the raw status and its text in one object. The wording comes from translation handlers,
 * which give null for a missing status, so callers must expect a null text.
 */
import type { Transaction } from '@/rest/model/banking/Transaction';
import {
  ExternalPaymentStatusEnumTranslationHandler,
  InstallmentStatusEnumTranslationHandler,
  PaymentRequestStatusEnumTranslationHandler,
  RecurringPaymentStatusEnumTranslationHandler,
  ScheduledPaymentStatusEnumTranslationHandler,
} from './bankingTranslationHandlers';
import type { PlainKey } from './KeyArguments';
import { message } from './TranslationHelper';
import { type TranslationHandler, translationHandler } from './translationHandler';

const ticketPayment = translationHandler({
  approved: 'TICKETS.approved',
  canceled: 'TICKETS.paymentCanceled',
  expired: 'TICKETS.paymentCanceled',
  open: 'TICKETS.pendingPayment',
  processed: 'TICKETS.paymentDone',
});

/** The status of a ticket's payment; null if the transaction isn't a ticket. */
export function getTicketStatusText({ ticketStatus, transaction }: Transaction): string | null {
  // Without a transaction or an authorization status the payment counts as authorized, so the
  // ticket's own status decides.
  const authorization = transaction?.authorizationStatus ?? 'authorized';
  // Authorization matters only for a processed ticket: 'processed' with 'pending' reads as
  // awaiting authorization, not as paid, and any status besides 'pending' and 'authorized' reads
  // as canceled.
  if (ticketStatus !== 'processed' || authorization === 'authorized')
    return ticketPayment.translate(ticketStatus);
  return message(
    authorization === 'pending' ? 'TICKETS.paymentPendingAuthorization' : 'TICKETS.paymentCanceled',
  );
}

/** The status of a plan, a payment request or an external payment, with its label. Other payments have no such status. */
export function getStatusLine(transaction: Transaction) {
  const { scheduledPaymentStatus, recurringPaymentStatus, installments } = transaction;
  const { paymentRequestStatus, externalPaymentStatus } = transaction;
  const line = <Status extends string>(
    label: PlainKey,
    handler: TranslationHandler<Status>,
    status: Status | undefined,
  ) => ({ label, status, text: handler.translate(status) });
  // This must precede the general check for scheduled payments, which would otherwise hide the
  // status of a sole installment.
  if (scheduledPaymentStatus && installments?.length === 1) {
    return line('PAYMENTS.status', InstallmentStatusEnumTranslationHandler, installments[0]?.status);
  }
  if (scheduledPaymentStatus) {
    return line('PAYMENTS.status', ScheduledPaymentStatusEnumTranslationHandler, scheduledPaymentStatus);
  }
  if (paymentRequestStatus) {
    const handler = PaymentRequestStatusEnumTranslationHandler;
    return line('PAYMENTS.paymentRequestStatus', handler, paymentRequestStatus);
  }
  if (externalPaymentStatus) {
    const handler = ExternalPaymentStatusEnumTranslationHandler;
    return line('TRANSACTIONS.externalPaymentStatus', handler, externalPaymentStatus);
  }
  // The fallback still returns a label when there is no recurring status either; status is then
  // undefined and text null.
  return line('PAYMENTS.status', RecurringPaymentStatusEnumTranslationHandler, recurringPaymentStatus);
}
