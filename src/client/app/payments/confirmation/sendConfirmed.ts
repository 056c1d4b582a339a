import { CircleStatus } from '@/client/model/CircleStatus';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { GivenParameters } from '@/client/model/Parameters';
import { PaymentAction } from '@/client/model/payments/PaymentAction';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { sendPayment } from '@/client/utils/compatibility/payments';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { getTicketStatusText } from '@/client/utils/text/paymentStatusTexts';
import { message } from '@/client/utils/text/TranslationHelper';
import { ExternalPaymentsApi } from '@/rest/api/banking/ExternalPaymentsApi';
import { PaymentRequestsApi } from '@/rest/api/banking/PaymentRequestsApi';
import { PosApi } from '@/rest/api/banking/PosApi';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import type { Transaction } from '@/rest/model/banking/Transaction';
import {
  PaymentSchedulingEnum,
  TicketStatusEnum,
  TransactionAuthorizationStatusEnum,
  TransactionKind,
} from '@/rest/model/enums';
import { nameOf } from '@/rest/model/enums/serverEnum';
import { UnknownOutcomeException } from '@/rest/model/errors/exceptions';
import type { DateTime } from '@/rest/model/json/DateTime';
import { isTrue } from '@/utils/MobileUtils';
import type { Confirmation } from './Confirmation';

/** A confirmation together with everything that the user has entered. */
export interface Order extends Confirmation {
  readonly confirmationPassword: string | null;
  readonly challenge: string | null;
  readonly comments: string;
  readonly date: DateTime | null;
}

export interface Destination {
  readonly anchor: MobilePageAnchor;
  readonly parameters?: GivenParameters;
}

/** The result of a confirmed payment or action, once the server has carried it out. */
export interface Ending {
  readonly status: CircleStatus;
  readonly text: string;
  /** Whether a notice must show the result, because the next page doesn't. */
  readonly needsNotice?: boolean;
  /** Whether a payment request or an external payment was only changed, and nothing was paid. */
  readonly isChangeOnly?: boolean;
  /** Null leads back to the previous page. */
  readonly destination: Destination | null;
}

/** Sends the one request that the user has confirmed. */
export async function sendConfirmed(order: Order): Promise<Ending> {
  if (order.kind === TransactionKind.PAYMENT_REQUEST) return actOnRequest(order);
  if (order.kind === TransactionKind.EXTERNAL_PAYMENT) return cancelExternalPayment(order);
  if (order.ticket && !order.isReceiving) return approveTicket(order, order.ticket);
  return describePayment(order, requireId(await pay(order)));
}

/** A response without the transaction doesn't say whether the money was moved. */
function requireId(transaction: Transaction): Transaction {
  if (!transaction.id) throw new UnknownOutcomeException('The answer lacks the transaction');
  return transaction;
}

function pay(order: Order): Promise<Transaction> {
  const { preview, confirmationPassword, isEasyInvoice } = order;
  const owner = 'self';
  if (order.mode === PaymentMode.EXTERNAL) {
    const performExternalPayment = preview?.payment ?? {};
    return ExternalPaymentsApi.performExternalPayment({
      owner,
      performExternalPayment,
      confirmationPassword,
    });
  }
  const performPayment = { ...preview?.payment, nfcChallence: order.challenge };
  if (!order.isReceiving) return sendPayment({ owner, performPayment, confirmationPassword, isEasyInvoice });
  const subject = EntityHelper.getUserKey(order.payer);
  return PosApi.receivePayment({ performPayment: { ...performPayment, subject }, confirmationPassword });
}

async function approveTicket(order: Order, ticket: string): Promise<Ending> {
  const { confirmationPassword } = order;
  const { ticketStatus, transaction } = await TicketsApi.approveTicket({ ticket, confirmationPassword });
  const paid = transaction?.id ? describePayment(order, transaction) : null;
  if (ticketStatus === TicketStatusEnum.APPROVED) {
    const destination = paid?.destination ?? { anchor: 'PAYMENT_DETAILS', parameters: { ticket } };
    const text = message('PAYMENTS.processingPayment');
    return { status: CircleStatus.WAITING, text, needsNotice: true, destination };
  }
  if (paid) return paid;
  const text = getTicketStatusText({ ticketStatus });
  if (!text) throw new UnknownOutcomeException('The answer lacks the status');
  const status = ticketStatus === TicketStatusEnum.PROCESSED ? CircleStatus.ACCEPTED : CircleStatus.WAITING;
  return { status, text, needsNotice: true, destination: null };
}

function describePayment(order: Order, transaction: Transaction): Ending {
  const { id } = transaction;
  const settings = Configuration.getUserPrintSettings();
  const print = isTrue(order.isReceiving ? settings.autoPrintOnReceive : settings.autoPrintOnPayment);
  const parameters = { id, paymentMode: order.mode, print };
  return {
    ...describeStatus(order, transaction),
    destination: { anchor: 'PAYMENT_DETAILS', parameters },
  };
}

function describeStatus({ mode, preview }: Order, transaction: Transaction): Pick<Ending, 'status' | 'text'> {
  if (transaction.authorizationStatus === TransactionAuthorizationStatusEnum.PENDING) {
    return { status: CircleStatus.WAITING, text: message('PAYMENTS.successfulPayment.pending') };
  }
  const isDirect =
    (preview?.payment?.scheduling ?? PaymentSchedulingEnum.DIRECT) === PaymentSchedulingEnum.DIRECT;
  const paid = mode === PaymentMode.EXTERNAL ? 'external' : 'processed';
  const text = message(isDirect ? `PAYMENTS.successfulPayment.${paid}` : 'PAYMENTS.scheduled');
  return { status: CircleStatus.ACCEPTED, text };
}

async function actOnRequest(order: Order): Promise<Ending> {
  const { action, transactionId: key, confirmationPassword, comments, date } = order;
  const api = PaymentRequestsApi;
  if (action === PaymentAction.DENY) {
    await api.rejectPaymentRequest({ key, body: comments, confirmationPassword });
    return changed('PAYMENTS.paymentRequestDenied');
  }
  if (action === PaymentAction.CANCEL) {
    await api.cancelPaymentRequest({ key, body: comments, confirmationPassword });
    return changed('PAYMENTS.paymentRequestCanceled');
  }
  if (!action) {
    const changePaymentRequestExpirationDate = { comments, newExpirationDate: date };
    await api.changePaymentRequestExpirationDate({
      key,
      changePaymentRequestExpirationDate,
      confirmationPassword,
    });
    return changed('PAYMENTS.paymentRequestExpirationDateChanged');
  }
  const isReschedule = action === PaymentAction.RESCHEDULE;
  const answer = await (isReschedule ? api.reschedulePaymentRequest : api.acceptPaymentRequest)({
    key,
    acceptOrReschedulePaymentRequest: { comments, processDate: date },
    confirmationPassword,
  });
  if (isReschedule && date) return changed('PAYMENTS.paymentRequestRescheduled');
  const transaction = requireId(answer);
  const parameters = { id: key, kind: nameOf(TransactionKind, TransactionKind.PAYMENT_REQUEST) };
  const ending = date
    ? {
        status: CircleStatus.ACCEPTED,
        text: message('PAYMENTS.paymentRequestScheduled', formatter().formatDate(date)),
      }
    : describeStatus(order, transaction);
  // The request's own page doesn't say that its payment still needs an authorization.
  const needsNotice = ending.status === CircleStatus.WAITING;
  return { ...ending, needsNotice, destination: { anchor: 'TRANSACTION_DETAILS', parameters } };
}

async function cancelExternalPayment({
  transactionId,
  comments,
  confirmationPassword,
}: Order): Promise<Ending> {
  await ExternalPaymentsApi.cancelExternalPayment({
    key: transactionId,
    body: comments,
    confirmationPassword,
  });
  return changed('PAYMENTS.externalPaymentCanceled');
}

function changed(key: PlainKey): Ending {
  return {
    status: CircleStatus.ACCEPTED,
    text: message(key),
    needsNotice: true,
    isChangeOnly: true,
    destination: null,
  };
}
