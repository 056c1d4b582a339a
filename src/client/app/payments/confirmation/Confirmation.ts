import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { Parameters } from '@/client/model/Parameters';
import { PaymentAction } from '@/client/model/payments/PaymentAction';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { TransactionKind } from '@/rest/model/enums';
import type { PaymentToConfirm } from '../paymentToConfirm';

/** What is to be confirmed, according to the page's anchor and parameters. */
export interface Purpose {
  readonly isReceiving: boolean;
  readonly mode: PaymentMode | null;
  readonly isSelf: boolean;
  readonly isEasyInvoice: boolean;
  readonly ticket: string | null;
  /** The kind of the payment request or external payment on which the user acts. */
  readonly kind: TransactionKind | null;
  readonly transactionId: string;
  /** Null for a new payment, and if only the expiration date of a payment request changes. */
  readonly action: PaymentAction | null;
}

export type Confirmation = Purpose & PaymentToConfirm;

const KINDS: readonly TransactionKind[] = [TransactionKind.PAYMENT_REQUEST, TransactionKind.EXTERNAL_PAYMENT];

export function readPurpose(anchor: MobilePageAnchor, parameters: Parameters): Purpose {
  const kind = KINDS.find((one) => one === parameters.getEnum('kind', TransactionKind)) ?? null;
  const isReceiving = anchor === 'CONFIRM_RECEIVE_PAYMENT';
  return {
    isReceiving,
    // When receiving, don't rely on the parameters: they lack the mode if the payer was typed, scanned or read from a
    // card.
    mode: isReceiving ? PaymentMode.RECEIVE : parameters.getEnum('paymentMode', PaymentMode),
    isSelf: parameters.getChoice('isSelf'),
    isEasyInvoice: parameters.getText('url') !== '',
    ticket: parameters.getText('ticket') || null,
    kind,
    transactionId: parameters.getText('transactionId'),
    // A new payment has no kind. Ignore an action then: it can only come from a link, and would give the page a wrong
    // title, such as "Cancel external payment".
    action: kind && parameters.getEnum('paymentAction', PaymentAction),
  };
}

/** Whether the payment that the parameters name was handed over. If not, the page couldn't show what is confirmed. */
export function isComplete({ kind, action, transactionId, transaction, preview }: Confirmation): boolean {
  if (!kind) return Boolean(preview);
  if (!transaction || transaction.id !== transactionId) return false;
  if (action === PaymentAction.CANCEL) return true;
  return kind === TransactionKind.PAYMENT_REQUEST && (action === null || Boolean(preview));
}
