import { INSUFFICIENT_BALANCE, OTP } from '@/client/utils/errorQueries';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { VoucherStatusEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { unbroken } from '@/client/utils/text/unbroken';
import {
  BuyVoucherErrorCode,
  ErrorKind,
  InitializeNfcErrorCode,
  NfcAuthErrorCode,
  OutboundSmsStatusEnum,
  PaymentErrorCode,
  PersonalizeNfcErrorCode,
  PosErrorCode,
  RedeemVoucherErrorCode,
  ShoppingCartCheckoutErrorCode,
  ShoppingCartErrorCode,
  TopUpVoucherErrorCode,
} from '@/rest/model/enums';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import type { ErrorBody, PaymentError, PosError } from '@/rest/model/errors/ErrorBody';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Html } from '@/utils/Html';
import { byCode, type Handler, showError } from './rules';

/** Formats an amount of the response body in the currency that the body names. */
function amountOf<Body extends PaymentError | ErrorBody>(body: Body, member: keyof Body & string): Html {
  return unbroken(formatter().formatCurrencyAmount(body.currency, JsonHelper.getBigDecimal(body, member)));
}

type LimitKey =
  | 'PAYMENTS.error.maxAmountPerDayExceeded'
  | 'PAYMENTS.error.maxAmountPerMonthExceeded'
  | 'PAYMENTS.error.maxAmountPerWeekExceeded'
  | 'PAYMENTS.error.maxAmountPerYearExceeded'
  | 'PAYMENTS.error.maxPaymentsPerDayExceeded'
  | 'PAYMENTS.error.maxPaymentsPerMonthExceeded'
  | 'PAYMENTS.error.maxPaymentsPerWeekExceeded'
  | 'PAYMENTS.error.paymentAmountExceeded';

const withAmount =
  (key: LimitKey): Handler<PaymentError> =>
  (error) =>
    showError(key, amountOf(error, 'maxAmount'));

const withCount =
  (key: LimitKey): Handler<PaymentError> =>
  (error) =>
    showError(key, JsonHelper.getInteger(error, 'maxPayments'));

const handlePosError = byCode<typeof PosErrorCode, PosError>(PosErrorCode, {
  [PosErrorCode.PAYER_INACCESSIBLE_PRINCIPAL]: 'PAYMENTS.error.payerInaccessiblePrincipal',
  [PosErrorCode.PAYER_NOT_IN_CHANNEL]: 'PAYMENTS.error.userNotInPosChannel',
  [PosErrorCode.PAYER_NOT_OPERATIVE]: 'PAYMENTS.error.payerNotOperative',
  [PosErrorCode.UNEXPECTED]: null,
});

const handlePaymentError = byCode<typeof PaymentErrorCode, PaymentError>(PaymentErrorCode, {
  [PaymentErrorCode.DAILY_AMOUNT_EXCEEDED]: withAmount('PAYMENTS.error.maxAmountPerDayExceeded'),
  [PaymentErrorCode.WEEKLY_AMOUNT_EXCEEDED]: withAmount('PAYMENTS.error.maxAmountPerWeekExceeded'),
  [PaymentErrorCode.MONTHLY_AMOUNT_EXCEEDED]: withAmount('PAYMENTS.error.maxAmountPerMonthExceeded'),
  [PaymentErrorCode.YEARLY_AMOUNT_EXCEEDED]: withAmount('PAYMENTS.error.maxAmountPerYearExceeded'),
  [PaymentErrorCode.PAYMENT_AMOUNT_EXCEEDED]: withAmount('PAYMENTS.error.paymentAmountExceeded'),
  [PaymentErrorCode.DAILY_PAYMENTS_EXCEEDED]: withCount('PAYMENTS.error.maxPaymentsPerDayExceeded'),
  [PaymentErrorCode.WEEKLY_PAYMENTS_EXCEEDED]: withCount('PAYMENTS.error.maxPaymentsPerWeekExceeded'),
  [PaymentErrorCode.MONTHLY_PAYMENTS_EXCEEDED]: withCount('PAYMENTS.error.maxPaymentsPerMonthExceeded'),
  [PaymentErrorCode.DESTINATION_UPPER_LIMIT_REACHED]: 'PAYMENTS.error.upperCreditLimitReached',
  [PaymentErrorCode.INSUFFICIENT_BALANCE]: 'PAYMENTS.error.insufficientBalance',
  [PaymentErrorCode.INSUFFICIENT_MATURED_BALANCE]: (error) =>
    showError('PAYMENTS.error.insufficientMaturedBalance', amountOf(error, 'maturedBalance')),
  [PaymentErrorCode.TIME_BETWEEN_PAYMENTS_NOT_MET]: 'PAYMENTS.error.minTimeBetweenPayments',
  [PaymentErrorCode.POS]: ({ posError }, context) => handlePosError(posError, context),
  [PaymentErrorCode.UNEXPECTED]: null,
});

const handleNestedPaymentError: Handler = ({ paymentError }, context) =>
  handlePaymentError(paymentError, context);

const withOpenAmounts =
  (key: 'VOUCHERS.error.maxOpenAmountForUser' | 'VOUCHERS.error.maxTotalOpenAmount'): Handler =>
  (body) =>
    showError(key, amountOf(body, 'maxOpenAmount'), amountOf(body, 'currentOpenAmount'));

const handleBuyVoucherError = byCode(BuyVoucherErrorCode, {
  [BuyVoucherErrorCode.MAX_AMOUNT_FOR_PERIOD]: (body) =>
    showError(
      'VOUCHERS.error.maxAmountPerPeriod',
      JsonHelper.getDateTime(body, 'dateAllowedAgain'),
      amountOf(body, 'amountLeftForBuying'),
    ),
  [BuyVoucherErrorCode.MAX_OPEN_AMOUNT]: withOpenAmounts('VOUCHERS.error.maxOpenAmountForUser'),
  [BuyVoucherErrorCode.MAX_TOTAL_OPEN_AMOUNT]: withOpenAmounts('VOUCHERS.error.maxTotalOpenAmount'),
  [BuyVoucherErrorCode.NOT_ALLOWED_FOR_USER]: 'VOUCHERS.error.notAllowedUser',
  [BuyVoucherErrorCode.PAYMENT]: handleNestedPaymentError,
  [BuyVoucherErrorCode.UNEXPECTED]: null,
});

const handleRedeemBalanceError: Handler = (body, context) => {
  if (body.paymentError) return handleNestedPaymentError(body, context);
  const balance = amountOf(body, 'balance');
  return balance.isBlank()
    ? showError('VOUCHERS.error.insufficientBalance')
    : showError('VOUCHERS.error.insufficientBalance.balance', balance);
};

const withVoucherStatus =
  (key: 'VOUCHERS.error.redeemVoucherStatus' | 'VOUCHERS.error.topupNotAllowed'): Handler =>
  ({ voucherStatus }) =>
    showError(key, VoucherStatusEnumTranslationHandler.translate(voucherStatus));

const handleRedeemVoucherError = byCode(RedeemVoucherErrorCode, {
  [RedeemVoucherErrorCode.NOT_ALLOWED_FOR_USER]: 'VOUCHERS.error.redeemUser',
  [RedeemVoucherErrorCode.NOT_ALLOWED_FOR_VOUCHER]: withVoucherStatus('VOUCHERS.error.redeemVoucherStatus'),
  [RedeemVoucherErrorCode.NOT_ALLOWED_TODAY]: ({ allowedDays = [] }) =>
    showError('VOUCHERS.error.redeemNotAllowedToday', formatter().formatWeekDays(allowedDays)),
  [RedeemVoucherErrorCode.NOT_ALLOWED_YET]: (body) =>
    showError('VOUCHERS.error.redeemNotAllowedYet', JsonHelper.getDateTime(body, 'redeemAfterDate')),
  [RedeemVoucherErrorCode.USER_BLOCKED]: 'VOUCHERS.error.redeemUserBlocked',
  [RedeemVoucherErrorCode.PAYMENT]: handleRedeemBalanceError,
  [RedeemVoucherErrorCode.INSUFFICIENT_BALANCE]: handleRedeemBalanceError,
  [RedeemVoucherErrorCode.UNEXPECTED]: null,
});

const handleTopUpVoucherError = byCode(TopUpVoucherErrorCode, {
  // The text has a placeholder for a date, but the server doesn't send one.
  [TopUpVoucherErrorCode.ACTIVATION_EXPIRED]: () => showError('VOUCHERS.error.topupActivationExpired', ''),
  [TopUpVoucherErrorCode.ALREADY_ACTIVATED]: 'VOUCHERS.error.topupAlreadyActivated',
  [TopUpVoucherErrorCode.MAX_BALANCE_REACHED]: 'VOUCHERS.error.topupMaxVoucherBalance',
  [TopUpVoucherErrorCode.NOT_ALLOWED_FOR_VOUCHER]: withVoucherStatus('VOUCHERS.error.topupNotAllowed'),
  [TopUpVoucherErrorCode.PAYMENT]: handleNestedPaymentError,
  [TopUpVoucherErrorCode.UNEXPECTED]: null,
});

const showTokenOwner: Handler = ({ token }) =>
  showError('GENERAL.error.tokenAlreadyInUse', formatter().formatDisplayName(token?.user));

export const showSmsError = (smsStatus: unknown): true =>
  showError<PlainKey>(
    smsStatus === OutboundSmsStatusEnum.MAX_MESSAGES_REACHED
      ? 'PHONES.errorSendingSmsLimitReached'
      : 'PHONES.errorSendingSms',
  );

function handleOtpError({ code, smsStatus }: ErrorBody): boolean {
  if (code === 'errorSendingSms') return showSmsError(smsStatus);
  return code === 'errorSendingMail' && showError('GENERAL.error.cannotSendEmail');
}

const byKind = byCode<typeof ErrorKind, ErrorBody>(
  ErrorKind,
  {
    [ErrorKind.GENERAL]: ({ exceptionType }, context) => {
      if (context === ContextAction.TICKET) return showError('PAYMENTS.error.invalidData');
      return (
        (exceptionType ?? '').includes(INSUFFICIENT_BALANCE) &&
        showError('PAYMENTS.error.insufficientBalance')
      );
    },
    [ErrorKind.PAYMENT]: (body, context) => handlePaymentError(body as PaymentError, context),
    [ErrorKind.POS]: (body, context) => handlePosError(body as PosError, context),
    [ErrorKind.BUY_VOUCHER]: handleBuyVoucherError,
    [ErrorKind.REDEEM_VOUCHER]: handleRedeemVoucherError,
    [ErrorKind.TOP_UP_VOUCHER]: handleTopUpVoucherError,
    [ErrorKind.INITIALIZE_NFC]: byCode(InitializeNfcErrorCode, {
      [InitializeNfcErrorCode.TOKEN_IN_USE]: showTokenOwner,
      [InitializeNfcErrorCode.UNEXPECTED]: null,
    }),
    [ErrorKind.PERSONALIZE_NFC]: byCode(PersonalizeNfcErrorCode, {
      [PersonalizeNfcErrorCode.TOKEN_IN_USE]: showTokenOwner,
      [PersonalizeNfcErrorCode.UNEXPECTED]: null,
    }),
    [ErrorKind.NFC_AUTH]: byCode(NfcAuthErrorCode, {
      [NfcAuthErrorCode.POS]: ({ posError }, context) => handlePosError(posError, context),
      [NfcAuthErrorCode.UNEXPECTED]: null,
    }),
    [ErrorKind.SHOPPING_CART]: byCode(ShoppingCartErrorCode, {
      [ShoppingCartErrorCode.CAN_NOT_BUY_FROM_SELLER]: 'MARKETPLACE.error.cannotBuyFromSeller',
      [ShoppingCartErrorCode.NOT_ENOUGH_STOCK]: ({ ad }) =>
        showError('MARKETPLACE.error.notEnoughStock', JsonHelper.getBigDecimal(ad, 'stockQuantity')),
      [ShoppingCartErrorCode.UNEXPECTED]: null,
    }),
    [ErrorKind.SHOPPING_CART_CHECKOUT]: byCode(ShoppingCartCheckoutErrorCode, {
      [ShoppingCartCheckoutErrorCode.INSUFFICIENT_BALANCE]: 'MARKETPLACE.error.insufficientBalance',
      [ShoppingCartCheckoutErrorCode.PRODUCTS]: 'MARKETPLACE.error.cannotProceedToCheckout',
      [ShoppingCartCheckoutErrorCode.UNEXPECTED]: null,
    }),
    [ErrorKind.FORGOTTEN_PASSWORD]: null,
    [ErrorKind.NESTED]: null,
    [ErrorKind.OIDC]: null,
    [ErrorKind.TOKEN_ACTIVATION]: null,
  },
  'kind',
);

/**
 * Shows why a request was refused by a business rule, such as a payment limit. The server sends these refusals with
 * status 500.
 */
export const handleInternalServerRestError: typeof byKind = (body, context) => {
  if (!body || (body.kind as string | undefined) !== OTP) return byKind(body, context);
  return handleOtpError(body);
};
