import { HandOver } from '@/client/model/HandOver';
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
  /** Absent where a request or an external payment is cancelled, or gets another expiration date. */
  readonly preview?: PaymentPreview | null;
  readonly currency?: Currency | null;
  readonly paymentType?: TransferType | null;
  /** What the form was built from. */
  readonly paymentData?: PaymentData | null;
  /** A link led here and no form was shown: the user is asked, whatever the preview says. */
  readonly needsTap?: boolean;

  /** The payment request or external payment that is acted upon. */
  readonly transaction?: Transaction | null;
  /** Counts where there is no preview. */
  readonly confirmationPasswordInput?: PasswordInput | null;
  /** Of a request that is scheduled already. */
  readonly processDate?: DateTime | null;

  /** Who pays at a point of sale. */
  readonly payer?: User | null;
  /** What the point of sale had previewed. */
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

/** Runs when a payment begins. The user may still go back to an earlier one that he hasn't made. */
export function withdrawHandOver(): void {
  paymentToConfirm.withdraw();
  paymentToReceive.withdraw();
}

/** Runs when a payment is made. The chosen party stays: the form reads it afterwards. */
export function clearHandOver(): void {
  paymentToConfirm.clear();
  paymentToReceive.clear();
}
