import { HandOver } from '@/client/model/HandOver';
import type { DetailsHeadOptions } from '@/client/widgets/display/DetailsHead';
import type { PerformPayment } from '@/rest/api/banking/PaymentsApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { Account } from '@/rest/model/banking/Account';
import type { Currency } from '@/rest/model/banking/Currency';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { Transaction, TransferType } from '@/rest/model/banking/Transaction';
import type { DateTime } from '@/rest/model/json/DateTime';
import type { User } from '@/rest/model/users/User';
import type { Decimal } from '@/utils/Decimal';

/** What the confirmation page gets from the page that opens it. */
export interface PaymentToConfirm {
  /** Absent if a request or an external payment is canceled, or if only the expiration date of a request changes. */
  readonly preview?: PaymentPreview | null;
  readonly currency?: Currency | null;
  readonly paymentType?: TransferType | null;
  /** The data from which the payment form was built. */
  readonly paymentData?: PaymentData | null;
  /** True if the user hasn't seen yet what will be paid: they must confirm even if the preview allows skipping that. */
  readonly needsTap?: boolean;

  /** The payment request or external payment on which the user acts. */
  readonly transaction?: Transaction | null;
  /** Names that request or payment on other pages. */
  readonly name?: string;
  /** Names its payer and its payee. Null if the user is one of them. */
  readonly describeOthers?: (() => DetailsHeadOptions) | null;
  /** The credential to ask for if there is no preview. */
  readonly confirmationPasswordInput?: PasswordInput | null;
  /** The process date of a payment request that is already scheduled. */
  readonly processDate?: DateTime | null;

  /** The payer at a point of sale. */
  readonly payer?: User | null;
  /** The payment for which the point of sale requested the preview. */
  readonly performPayment?: PerformPayment | null;
}

/** What a point of sale has chosen before it knows the payer. */
export interface PaymentToReceive {
  readonly accounts?: readonly Account[] | null;
  readonly account?: Account | null;
  readonly amount?: Decimal | null;
}

export const paymentToConfirm = new HandOver<PaymentToConfirm>();

export const paymentToReceive = new HandOver<PaymentToReceive>();

/**
 * Runs when a payment begins, so that no page takes the data of an earlier payment. Pages in the history keep the data
 * that they took, because the user may return to an unfinished payment.
 */
export function withdrawHandOver(): void {
  paymentToConfirm.withdraw();
  paymentToReceive.withdraw();
}

/**
 * Runs when a payment has been made. `selectedParty` isn't cleared, because a form in the history reads it again if the
 * user returns there.
 */
export function clearHandOver(): void {
  paymentToConfirm.clear();
  paymentToReceive.clear();
}
