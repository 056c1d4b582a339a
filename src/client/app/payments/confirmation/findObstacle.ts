import { PaymentAction } from '@/client/model/payments/PaymentAction';
import { isStatus } from '@/client/utils/errorQueries';
import { TicketStatusEnumTranslationHandler } from '@/client/utils/text/bankingTranslationHandlers';
import { getStatusLine } from '@/client/utils/text/paymentStatusTexts';
import { message } from '@/client/utils/text/TranslationHelper';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import { ExternalPaymentStatusEnum, PaymentRequestStatusEnum, TicketStatusEnum } from '@/rest/model/enums';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import type { Confirmation } from './Confirmation';

const { DENIED, CANCELED, SCHEDULED, PROCESSED } = PaymentRequestStatusEnum;

/** The statuses that each action can bring about. */
const RESULTS: Readonly<Record<PaymentAction, readonly string[]>> = {
  [PaymentAction.ACCEPT]: [PROCESSED, SCHEDULED],
  [PaymentAction.RESCHEDULE]: [PROCESSED, SCHEDULED],
  [PaymentAction.DENY]: [DENIED],
  [PaymentAction.CANCEL]: [CANCELED],
};

/** Tells what somebody else has done meanwhile. Null if it may have been this confirmation itself. */
export async function findObstacle(confirmation: Confirmation): Promise<string | null> {
  const { ticket, kind, transactionId, action } = confirmation;
  if (ticket) return findTicketObstacle(ticket);
  if (!kind) return null;
  const transaction = await TransactionsApi.viewTransaction({ key: transactionId });
  const { label, text, status = '' } = getStatusLine(transaction);
  const isOpen = status === PaymentRequestStatusEnum.OPEN || status === ExternalPaymentStatusEnum.PENDING;
  return isOpen || (action && RESULTS[action].includes(status)) ? null : `${message(label)}: ${text}`;
}

async function findTicketObstacle(ticket: string): Promise<string | null> {
  try {
    const { ticketStatus } = await TicketsApi.viewTicket({ ticket });
    const isUnpaid = ticketStatus === TicketStatusEnum.CANCELED || ticketStatus === TicketStatusEnum.EXPIRED;
    if (!isUnpaid) return null;
    return `${message('TICKETS.detailsHeading')}: ${TicketStatusEnumTranslationHandler.translate(ticketStatus)}`;
  } catch (error) {
    // Only the payer and the payee can see a paid ticket.
    if (isStatus(error, ResponseHttpStatus.FORBIDDEN)) return message('TICKETS.paidByOther');
    throw error;
  }
}
