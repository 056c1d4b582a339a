import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { Decimal } from '@/utils/Decimal';

// What is sent to buy, send, redeem and top up vouchers. The response to a preview contains the same data, completed.

interface VoucherPayment {
  readonly amount?: Decimal | string | null;
  readonly paymentCustomValues?: CustomValues | null;
}

export interface BuyVoucher extends VoucherPayment {
  readonly type?: string | null;
  readonly gift?: boolean | null;
  readonly count?: number | null;
  readonly voucherCustomValues?: CustomValues | null;
  /** Replaces `paymentCustomValues` on servers before 4.15. */
  readonly customValues?: CustomValues | null;
}

export interface SendVoucher extends VoucherPayment {
  readonly type?: string | null;
  readonly email?: string | null;
  readonly message?: string | null;
  readonly voucherCustomValues?: CustomValues | null;
}

export interface RedeemVoucher extends VoucherPayment {
  readonly pin?: string | null;
  /** Replaces `paymentCustomValues` on servers before 4.15. */
  readonly customValues?: CustomValues | null;
}

export interface TopUpVoucher extends VoucherPayment {
  readonly voucherCustomValues?: CustomValues | null;
  readonly pin?: string | null;
  readonly pinConfirmation?: string | null;
  readonly checkPinConfirmation?: boolean | null;
  readonly email?: string | null;
  readonly mobilePhone?: string | null;
}
