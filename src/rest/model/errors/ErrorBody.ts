import type { Currency } from '@/rest/model/banking/Currency';
import type {
  ErrorKind,
  InvalidDeviceConfirmationEnum,
  OutboundSmsStatusEnum,
  PasswordStatusEnum,
  PaymentErrorCode,
  PosErrorCode,
  UserStatusEnum,
  VoucherStatusEnum,
  WeekDayEnum,
} from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';

export interface PosError {
  readonly code?: PosErrorCode;
}

/** Why a payment was refused, with the limit that it exceeded. */
export interface PaymentError {
  readonly code?: PaymentErrorCode;
  readonly currency?: Currency;
  readonly maxAmount?: string;
  readonly maxPayments?: number;
  readonly maturedBalance?: string;
  readonly posError?: PosError;
}

/** The body of an error response. The meaning of `code` depends on the status, and for status 500 on `kind`. */
export interface ErrorBody {
  readonly code?: string;
  readonly kind?: ErrorKind;
  /** The class of the exception inside the server. */
  readonly exceptionType?: string;

  // General errors, and those of logins, passwords and devices
  readonly passwordStatus?: PasswordStatusEnum;
  readonly userStatus?: UserStatusEnum;
  readonly maxDeviceActivationReached?: boolean;
  readonly invalidDeviceConfirmation?: InvalidDeviceConfirmationEnum;
  /** Whether too many wrong answers to the security question have ended the recovery of a password. */
  readonly keyInvalidated?: boolean;
  readonly smsStatus?: OutboundSmsStatusEnum;
  readonly entityType?: string;

  // Payments, vouchers and the marketplace
  readonly paymentError?: PaymentError;
  readonly posError?: PosError;
  readonly currency?: Currency;
  readonly amountLeftForBuying?: string;
  readonly maxOpenAmount?: string;
  readonly currentOpenAmount?: string;
  readonly balance?: string;
  readonly dateAllowedAgain?: string;
  readonly redeemAfterDate?: string;
  readonly voucherStatus?: VoucherStatusEnum;
  readonly allowedDays?: readonly WeekDayEnum[];
  readonly token?: { readonly user?: User };
  readonly ad?: { readonly stockQuantity?: string };
}
