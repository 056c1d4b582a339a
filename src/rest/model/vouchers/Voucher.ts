import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { Currency } from '@/rest/model/banking/Currency';
import type { TransactionReference } from '@/rest/model/banking/Transaction';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { Entity } from '@/rest/model/common/Entity';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type {
  VoucherCreationTypeEnum,
  VoucherGiftEnum,
  VoucherPinStatusForRedeemEnum,
  VoucherStatusEnum,
  VoucherTransactionKind,
  WeekDayEnum,
} from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';

export interface VoucherCategory extends Entity {
  readonly image?: StoredFile;
}

export interface VoucherType extends Entity {
  readonly voucherTitle?: string;
  readonly voucherDescription?: string;
  readonly category?: VoucherCategory;
  readonly gift?: VoucherGiftEnum;
  readonly maxVouchersPerBuy?: number;
  readonly image?: StoredFile;
  readonly allowPartialRedeems?: boolean;
  readonly configuration?: Entity & { readonly currency?: Currency };
}

export interface VoucherRedeem {
  readonly amount?: string;
  readonly date?: string;
  /** The user, such as a shop, who redeemed the voucher. */
  readonly user?: User;
  readonly by?: User;
  readonly payment?: TransactionReference;
}

export interface Voucher {
  readonly id?: string;
  readonly title?: string;
  readonly token?: string;
  readonly type?: VoucherType;
  readonly status?: VoucherStatusEnum;
  readonly amount?: string;
  readonly balance?: string;
  readonly creationDate?: string;
  readonly creationType?: VoucherCreationTypeEnum;
  readonly owner?: User;
  readonly buyer?: User;
  readonly email?: string;
  readonly mobilePhone?: string;
  readonly enableNotifications?: boolean;
  readonly description?: string;
  readonly gift?: boolean;
  readonly buy?: TransactionReference;
  readonly refund?: TransactionReference;
  readonly refundDate?: string;
  readonly expirationDate?: string;
  readonly expirationDateComments?: string;
  readonly customValues?: readonly CustomFieldValue[];

  readonly pin?: string;
  readonly pinStatusForRedeem?: VoucherPinStatusForRedeemEnum;
  readonly allowPartialRedeems?: boolean;
  readonly redeemAllowedUsers?: readonly User[];
  readonly redeemAfterDate?: string;
  readonly redeemAfterDateReached?: boolean;
  readonly redeemOnWeekDays?: readonly WeekDayEnum[];
  readonly singleRedeem?: VoucherRedeem;

  readonly showQrCode?: boolean;
  readonly showConfiguration?: boolean;
  readonly showType?: boolean;
  readonly hasTransactions?: boolean;
  readonly topUpEnabled?: boolean;
  readonly canUnblockPin?: boolean;
  readonly canResendEmail?: boolean;

  // Sent by servers before 4.15 in place of the balance and of the list of redeems
  readonly remainingAmount?: string;
  readonly redeem?: TransactionReference;
  readonly redeemer?: User;
  readonly redeemDate?: string;
}

/** A redeem or a top-up of a voucher, or the chargeback of one. */
export interface VoucherTransaction {
  readonly id?: string;
  readonly kind?: VoucherTransactionKind;
  readonly date?: string;
  /** Negative if the voucher's balance was reduced. */
  readonly amount?: string;
  readonly type?: VoucherType;
  readonly token?: string;
  readonly voucherId?: string;
  readonly user?: User;
  readonly by?: User;
  readonly payment?: TransactionReference;
  readonly chargedBackBy?: { readonly id?: string };
}

/** The result of buying vouchers: their ids, and the status that they all have. */
export interface VoucherPurchase {
  readonly vouchers?: readonly string[];
  /** Pending until the payment is authorized. */
  readonly voucherStatus?: VoucherStatusEnum;
}

/** Data for the forms in which a voucher is bought, sent, redeemed or topped up. */
export interface DataForVoucher {
  readonly type?: VoucherType;
  readonly canBuyMultiple?: boolean;
  readonly allowPartialRedeems?: boolean;
  readonly paymentCustomFields?: readonly CustomField[];
  readonly voucherCustomFields?: readonly CustomField[];
  readonly confirmationPasswordInput?: PasswordInput;
  /** Sent by servers before 4.15 in place of `paymentCustomFields`. */
  readonly customFields?: readonly CustomField[];
}
