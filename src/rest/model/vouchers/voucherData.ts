import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { Account } from '@/rest/model/banking/Account';
import type { Currency } from '@/rest/model/banking/Currency';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { VoucherPinOnActivationEnum, WeekDayEnum } from '@/rest/model/enums';
import type { NumberRange, TimeInterval } from '@/rest/model/json/ranges';
import type { User } from '@/rest/model/users/User';
import type { DataForVoucher, VoucherCategory, VoucherType } from './Voucher';
import type { BuyVoucher, RedeemVoucher, SendVoucher, TopUpVoucher } from './voucherOrders';

// What the server tells on the way to a purchase, a redeem or a top-up.

export interface InitialVoucherData {
  /** Of the voucher codes. */
  readonly mask?: string;
}

/** For buying and for sending. Asked without a type, it holds only the types and their categories. */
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
  /** The user to whom the e-mail address belongs. */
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
  /** Who gets the money. */
  readonly user?: User;
  readonly redeem?: RedeemVoucher;
}

export interface DataForTopUp extends DataForVoucher {
  /** Present when no other amount is allowed. */
  readonly amount?: string;
  readonly isActivation?: boolean;
  readonly pinOnActivation?: VoucherPinOnActivationEnum;
  /** Present when a mobile phone can get the notifications. */
  readonly phoneConfiguration?: { readonly mobileExample?: string };
  readonly shouldPreview?: boolean;
}

export interface TopUpPreview extends VoucherPreview {
  readonly topUp?: TopUpVoucher;
  readonly formattedMobilePhone?: string;
  readonly voucherCustomValues?: readonly CustomFieldValue[];
  readonly confirmationPasswordInput?: PasswordInput;
}
