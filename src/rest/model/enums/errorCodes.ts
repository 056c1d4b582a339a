/*
 * Defines the texts that identify an error: some tables group codes by the general sort of
 * failure, others by the operation that failed. ErrorKind names the operation, and for many of its
 * constants a table here lists the matching codes. Codes such as "unexpected" and "payment" occur
 * in several tables, so a code has to be read together with its kind. The types are unions of the
 * same texts, which allows the compiler to check a switch over them.
 */
import { type ConstantOf, serverEnum } from './serverEnum';

export const UnauthorizedErrorCode = serverEnum(
  'BLOCKED_ACCESS_CLIENT',
  'INVALID_ACCESS_CLIENT',
  'INVALID_ACCESS_TOKEN',
  'INVALID_CHANNEL_USAGE',
  'INVALID_NETWORK',
  'LOGGED_OUT',
  'LOGIN',
  'MISSING_AUTHORIZATION',
  'REMOTE_ADDRESS_BLOCKED',
  'UNAUTHORIZED_ADDRESS',
  'UNAUTHORIZED_URL',
);
export type UnauthorizedErrorCode = ConstantOf<typeof UnauthorizedErrorCode>;

/**
 * INDEFINITELY_BLOCKED and TEMPORARILY_BLOCKED are separate codes, as are PENDING_AGREEMENTS and
 * OPERATOR_WITH_PENDING_AGREEMENTS. Handling one of a pair leaves the other to the fallback.
 * Acronyms are treated as ordinary words: INVALID_TOTP is "invalidTotp".
 */
export const ForbiddenErrorCode = serverEnum(
  'BLOCKED_BY_TOTP',
  'DEVICE_PIN_REMOVED',
  'DISABLED_PASSWORD',
  'EXPIRED_PASSWORD',
  'ILLEGAL_ACTION',
  'INACCESSIBLE_CHANNEL',
  'INACCESSIBLE_GROUP',
  'INACCESSIBLE_NETWORK',
  'INACCESSIBLE_PRINCIPAL',
  'INDEFINITELY_BLOCKED',
  'INVALID_DEVICE_ACTIVATION_CODE',
  'INVALID_DEVICE_CONFIRMATION',
  'INVALID_PASSWORD',
  'INVALID_TOTP',
  'LOGIN_CONFIRMATION',
  'OPERATOR_WITH_PENDING_AGREEMENTS',
  'OTP_INVALIDATED',
  'PENDING_AGREEMENTS',
  'PERMISSION_DENIED',
  'RESET_PASSWORD',
  'TEMPORARILY_BLOCKED',
);
export type ForbiddenErrorCode = ConstantOf<typeof ForbiddenErrorCode>;

export const ConflictErrorCode = serverEnum('CONSTRAINT_VIOLATED_ON_REMOVE', 'STALE_ENTITY');
export type ConflictErrorCode = ConstantOf<typeof ConflictErrorCode>;

export const UnavailableErrorCode = serverEnum('EMAIL_SENDING', 'SMS_SENDING');
export type UnavailableErrorCode = ConstantOf<typeof UnavailableErrorCode>;

export const InputErrorCode = serverEnum(
  'AGGREGATED',
  'DATA_CONVERSION',
  'FILE_UPLOAD_SIZE',
  'MAX_ITEMS',
  'MISSING_PARAMETER',
  'QUERY_PARSE',
  'VALIDATION',
);
export type InputErrorCode = ConstantOf<typeof InputErrorCode>;

/**
 * Most constants have a table of codes here, for example TOP_UP_VOUCHER with
 * TopUpVoucherErrorCode. GENERAL, NESTED, OIDC and TOKEN_ACTIVATION have none, so code that picks
 * a table by kind needs a path without one.
 */
export const ErrorKind = serverEnum(
  'BUY_VOUCHER',
  'FORGOTTEN_PASSWORD',
  'GENERAL',
  'INITIALIZE_NFC',
  'NESTED',
  'NFC_AUTH',
  'OIDC',
  'PAYMENT',
  'PERSONALIZE_NFC',
  'POS',
  'REDEEM_VOUCHER',
  'SHOPPING_CART',
  'SHOPPING_CART_CHECKOUT',
  'TOKEN_ACTIVATION',
  'TOP_UP_VOUCHER',
);
export type ErrorKind = ConstantOf<typeof ErrorKind>;

/**
 * Daily, weekly and monthly limits come in two forms, by amount and by number of payments. The
 * yearly limit exists by amount only, so don't derive these names from a period and a suffix.
 */
export const PaymentErrorCode = serverEnum(
  'DAILY_AMOUNT_EXCEEDED',
  'DAILY_PAYMENTS_EXCEEDED',
  'DESTINATION_UPPER_LIMIT_REACHED',
  'INSUFFICIENT_BALANCE',
  'INSUFFICIENT_MATURED_BALANCE',
  'MONTHLY_AMOUNT_EXCEEDED',
  'MONTHLY_PAYMENTS_EXCEEDED',
  'PAYMENT_AMOUNT_EXCEEDED',
  'POS',
  'TIME_BETWEEN_PAYMENTS_NOT_MET',
  'UNEXPECTED',
  'WEEKLY_AMOUNT_EXCEEDED',
  'WEEKLY_PAYMENTS_EXCEEDED',
  'YEARLY_AMOUNT_EXCEEDED',
);
export type PaymentErrorCode = ConstantOf<typeof PaymentErrorCode>;

/**
 * UNEXPECTED has the same text in the other operation tables, so "unexpected" alone does not show
 * which operation failed.
 */
export const PosErrorCode = serverEnum(
  'PAYER_INACCESSIBLE_PRINCIPAL',
  'PAYER_NOT_IN_CHANNEL',
  'PAYER_NOT_OPERATIVE',
  'UNEXPECTED',
);
export type PosErrorCode = ConstantOf<typeof PosErrorCode>;

/**
 * PAYMENT occurs here and in the redeem and top-up tables. It is the text "payment", the same as
 * the PAYMENT of ErrorKind, although one is a code and the other a kind.
 */
export const BuyVoucherErrorCode = serverEnum(
  'MAX_AMOUNT_FOR_PERIOD',
  'MAX_OPEN_AMOUNT',
  'MAX_TOTAL_OPEN_AMOUNT',
  'NOT_ALLOWED_FOR_USER',
  'PAYMENT',
  'UNEXPECTED',
);
export type BuyVoucherErrorCode = ConstantOf<typeof BuyVoucherErrorCode>;

/**
 * NOT_ALLOWED_TODAY and NOT_ALLOWED_YET are different refusals, "notAllowedToday" and
 * "notAllowedYet", and need messages of their own.
 */
export const RedeemVoucherErrorCode = serverEnum(
  'INSUFFICIENT_BALANCE',
  'NOT_ALLOWED_FOR_USER',
  'NOT_ALLOWED_FOR_VOUCHER',
  'NOT_ALLOWED_TODAY',
  'NOT_ALLOWED_YET',
  'PAYMENT',
  'UNEXPECTED',
  'USER_BLOCKED',
);
export type RedeemVoucherErrorCode = ConstantOf<typeof RedeemVoucherErrorCode>;

export const TopUpVoucherErrorCode = serverEnum(
  'ACTIVATION_EXPIRED',
  'ALREADY_ACTIVATED',
  'MAX_BALANCE_REACHED',
  'NOT_ALLOWED_FOR_VOUCHER',
  'PAYMENT',
  'UNEXPECTED',
);
export type TopUpVoucherErrorCode = ConstantOf<typeof TopUpVoucherErrorCode>;

export const InitializeNfcErrorCode = serverEnum('TOKEN_IN_USE', 'UNEXPECTED');
export type InitializeNfcErrorCode = ConstantOf<typeof InitializeNfcErrorCode>;

/**
 * The same two codes as InitializeNfcErrorCode, so the compiler accepts either type for the other.
 * Only the ErrorKind tells the operations apart.
 */
export const PersonalizeNfcErrorCode = serverEnum('TOKEN_IN_USE', 'UNEXPECTED');
export type PersonalizeNfcErrorCode = ConstantOf<typeof PersonalizeNfcErrorCode>;

export const NfcAuthErrorCode = serverEnum('POS', 'UNEXPECTED');
export type NfcAuthErrorCode = ConstantOf<typeof NfcAuthErrorCode>;

/**
 * CAN_NOT is two words here, which gives "canNotBuyFromSeller" and not "cannotBuyFromSeller".
 */
export const ShoppingCartErrorCode = serverEnum('CAN_NOT_BUY_FROM_SELLER', 'NOT_ENOUGH_STOCK', 'UNEXPECTED');
export type ShoppingCartErrorCode = ConstantOf<typeof ShoppingCartErrorCode>;

export const ShoppingCartCheckoutErrorCode = serverEnum('INSUFFICIENT_BALANCE', 'PRODUCTS', 'UNEXPECTED');
export type ShoppingCartCheckoutErrorCode = ConstantOf<typeof ShoppingCartCheckoutErrorCode>;

export const ForgottenPasswordErrorCode = serverEnum('INVALID_SECURITY_ANSWER', 'UNEXPECTED');
export type ForgottenPasswordErrorCode = ConstantOf<typeof ForgottenPasswordErrorCode>;
