import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { Account } from '@/rest/model/banking/Account';
import type { Currency } from '@/rest/model/banking/Currency';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { VoucherPinOnActivationEnum, WeekDayEnum } from '@/rest/model/enums';
import type { NumberRange, TimeInterval } from '@/rest/model/json/ranges';
import type { User } from '@/rest/model/users/User';
import type { DataForVoucher, VoucherCategory, VoucherType } from './Voucher';
import type { BuyVoucher, RedeemVoucher, SendVoucher, TopUpVoucher } from './voucherOrders';

// What the server sends for buying, sending, redeeming and topping up vouchers.

export interface InitialVoucherData {
  /** The input mask of voucher codes. */
  readonly mask?: string;
}

/**
 * Data for buying or sending vouchers. If requested without a type, only the types and their categories are present.
 */
export interface DataForBuy extends DataForVoucher {
  readonly types?: readonly VoucherType[];
  readonly categories?: readonly VoucherCategory[];

  readonly account?: Account;
  readonly minimumTimeToRedeem?: TimeInterval;
  readonly redeemAfterDate?: string;
  readonly expirationDate?: string;
  readonly redeemOnWeekDays?: readonly WeekDayEnum[];
  readonly fixedAmount?: string;
  readonly amountRange?: NumberRange;
}

export interface BuyVoucherPreview {
  readonly type?: VoucherType;
  readonly paymentPreview?: { readonly totalAmount?: string; readonly currency?: Currency };
  readonly buyVoucher?: BuyVoucher;
  readonly sendVoucher?: SendVoucher;
  /** The user who has the e-mail address to which the voucher is sent. */
  readonly owner?: User;
  readonly confirmationPasswordInput?: PasswordInput;
}

interface AsksForPin {
  readonly pinInput?: PasswordInput;
  readonly canSendPin?: boolean;
}

export interface DataForRedeem extends DataForVoucher, AsksForPin {
  readonly token?: string;
  readonly amount?: string;
  readonly balance?: string;
  readonly shouldPreview?: boolean;
}

interface VoucherPreview {
  readonly token?: string;
  readonly amount?: string;
  readonly type?: VoucherType;
  readonly paymentCustomValues?: readonly CustomFieldValue[];
}

export interface RedeemPreview extends VoucherPreview, AsksForPin {
  /** The user who gets the money. */
  readonly user?: User;
  readonly redeem?: RedeemVoucher;
}

export interface DataForTopUp extends DataForVoucher {
  /** Present if no other amount is allowed. */
  readonly amount?: string;
  readonly isActivation?: boolean;
  readonly pinOnActivation?: VoucherPinOnActivationEnum;
  /** Present if notifications can be sent to a mobile phone. */
  readonly phoneConfiguration?: { readonly mobileExample?: string };
  readonly shouldPreview?: boolean;
}

export interface TopUpPreview extends VoucherPreview {
  readonly topUp?: TopUpVoucher;
  readonly formattedMobilePhone?: string;
  readonly voucherCustomValues?: readonly CustomFieldValue[];
  readonly confirmationPasswordInput?: PasswordInput;
}
