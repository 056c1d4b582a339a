import type { Transaction } from '@/rest/model/banking/Transaction';
import { TicketStatusEnum, TransactionAuthorizationStatusEnum } from '@/rest/model/enums';
import { message } from './TranslationHelper';
import { translationHandler } from './translationHandler';

const ticketPayment = translationHandler({
  [TicketStatusEnum.APPROVED]: 'TICKETS.approved',
  [TicketStatusEnum.CANCELED]: 'TICKETS.paymentCanceled',
  [TicketStatusEnum.EXPIRED]: 'TICKETS.paymentCanceled',
  [TicketStatusEnum.OPEN]: 'TICKETS.pendingPayment',
  [TicketStatusEnum.PROCESSED]: 'TICKETS.paymentDone',
});

/** The status of a ticket's payment; null if the transaction isn't a ticket. */
export function getTicketStatusText({ ticketStatus, transaction }: Transaction): string | null {
  const isPending = transaction?.authorizationStatus === TransactionAuthorizationStatusEnum.PENDING;
  return ticketStatus === TicketStatusEnum.PROCESSED && isPending
    ? message('TICKETS.paymentPendingAuthorization')
    : ticketPayment.translate(ticketStatus);
}
