import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { Parameters } from '@/client/model/Parameters';
import { PaymentAction } from '@/client/model/payments/PaymentAction';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { TransactionKind } from '@/rest/model/enums';
import type { PaymentToConfirm } from '../paymentToConfirm';

/** What is to be confirmed, as far as the page's anchor and parameters say it. */
export interface Purpose {
  readonly isReceiving: boolean;
  readonly mode: PaymentMode | null;
  readonly isSelf: boolean;
  readonly isEasyInvoice: boolean;
  readonly ticket: string | null;
  /** Of the payment request or external payment that is acted upon. */
  readonly kind: TransactionKind | null;
  readonly transactionId: string;
  /** Without one, a request gets another expiration date. */
  readonly action: PaymentAction | null;
}

export type Confirmation = Purpose & PaymentToConfirm;

const KINDS: readonly TransactionKind[] = [TransactionKind.PAYMENT_REQUEST, TransactionKind.EXTERNAL_PAYMENT];

export function readPurpose(anchor: MobilePageAnchor, parameters: Parameters): Purpose {
  const kind = KINDS.find((one) => one === parameters.getEnum('kind', TransactionKind)) ?? null;
  const isReceiving = anchor === 'CONFIRM_RECEIVE_PAYMENT';
  return {
    isReceiving,
    // A payer who was typed, scanned or read from a card comes without the mode.
    mode: isReceiving ? PaymentMode.RECEIVE : parameters.getEnum('paymentMode', PaymentMode),
    isSelf: parameters.getChoice('isSelf'),
    isEasyInvoice: parameters.getText('url') !== '',
    ticket: parameters.getText('ticket') || null,
    kind,
    transactionId: parameters.getText('transactionId'),
    // The form passes a link's parameters on: no payment may be headed as a denial.
    action: kind && parameters.getEnum('paymentAction', PaymentAction),
  };
}

/** Whether what was handed over is what the parameters speak of: the user has to see what he confirms. */
export function isComplete({ kind, action, transactionId, transaction, preview }: Confirmation): boolean {
  if (!kind) return Boolean(preview);
  if (!transaction || transaction.id !== transactionId) return false;
  if (action === PaymentAction.CANCEL) return true;
  return kind === TransactionKind.PAYMENT_REQUEST && (action === null || Boolean(preview));
}
