/*
 * Explains refusals by business rules, such as limits on payments, vouchers and shopping carts.
 * The `kind` of the response body selects a handler in `byKind`, which in most cases looks up a
 * finer code in a table of its own and fills amounts, dates or names from the body into the text.
 * Payment and point-of-sale errors may also be nested in the body of another kind, and are then
 * unwrapped and passed to the same handlers. Handlers return true once they have shown a message,
 * and false if they have none to show.
 */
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
  // Amount and currency must come from the same body: for a nested payment error, that is the
  // nested one, not the response around it.
  return unbroken(formatter().formatCurrencyAmount(body.currency, JsonHelper.getBigDecimal(body, member)));
}

/**
 * Texts with one placeholder for the limit. The type accepts any of these keys in both helpers
 * below, so the tables must pair them: the `maxPayments` keys belong to `withCount`, the others to
 * `withAmount`.
 */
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
  payerInaccessiblePrincipal: 'PAYMENTS.error.payerInaccessiblePrincipal',
  payerNotInChannel: 'PAYMENTS.error.userNotInPosChannel',
  payerNotOperative: 'PAYMENTS.error.payerNotOperative',
  unexpected: null,
});

const handlePaymentError = byCode<typeof PaymentErrorCode, PaymentError>(PaymentErrorCode, {
  dailyAmountExceeded: withAmount('PAYMENTS.error.maxAmountPerDayExceeded'),
  weeklyAmountExceeded: withAmount('PAYMENTS.error.maxAmountPerWeekExceeded'),
  monthlyAmountExceeded: withAmount('PAYMENTS.error.maxAmountPerMonthExceeded'),
  yearlyAmountExceeded: withAmount('PAYMENTS.error.maxAmountPerYearExceeded'),
  paymentAmountExceeded: withAmount('PAYMENTS.error.paymentAmountExceeded'),
  dailyPaymentsExceeded: withCount('PAYMENTS.error.maxPaymentsPerDayExceeded'),
  weeklyPaymentsExceeded: withCount('PAYMENTS.error.maxPaymentsPerWeekExceeded'),
  monthlyPaymentsExceeded: withCount('PAYMENTS.error.maxPaymentsPerMonthExceeded'),
  destinationUpperLimitReached: 'PAYMENTS.error.upperCreditLimitReached',
  insufficientBalance: 'PAYMENTS.error.insufficientBalance',
  // Shows what the payer can spend at present, so it reads `maturedBalance` where the limits read
  // `maxAmount`.
  insufficientMaturedBalance: (error) =>
    showError('PAYMENTS.error.insufficientMaturedBalance', amountOf(error, 'maturedBalance')),
  timeBetweenPaymentsNotMet: 'PAYMENTS.error.minTimeBetweenPayments',
  pos: ({ posError }, context) => handlePosError(posError, context),
  unexpected: null,
});

/**
 * Passes on the inner error alone, because the payment code and the members for its text are read
 * from there. The context stays that of the whole request.
 */
const handleNestedPaymentError: Handler = ({ paymentError }, context) =>
  handlePaymentError(paymentError, context);

/**
 * The order of the arguments matters to the text: first the limit, then the amount that is open
 * now.
 */
const withOpenAmounts =
  (key: 'VOUCHERS.error.maxOpenAmountForUser' | 'VOUCHERS.error.maxTotalOpenAmount'): Handler =>
  (body) =>
    showError(key, amountOf(body, 'maxOpenAmount'), amountOf(body, 'currentOpenAmount'));

const handleBuyVoucherError = byCode(BuyVoucherErrorCode, {
  maxAmountForPeriod: (body) =>
    showError(
      'VOUCHERS.error.maxAmountPerPeriod',
      JsonHelper.getDateTime(body, 'dateAllowedAgain'),
      amountOf(body, 'amountLeftForBuying'),
    ),
  maxOpenAmount: withOpenAmounts('VOUCHERS.error.maxOpenAmountForUser'),
  maxTotalOpenAmount: withOpenAmounts('VOUCHERS.error.maxTotalOpenAmount'),
  notAllowedForUser: 'VOUCHERS.error.notAllowedUser',
  payment: handleNestedPaymentError,
  unexpected: null,
});

/**
 * Serves two codes, `payment` and `insufficientBalance`. A nested payment error comes first, as it
 * names the exact reason. Otherwise the text depends on the balance: if the body has one of 12.50,
 * the user sees that amount, and if the formatted balance is blank, the text without a placeholder
 * is used.
 */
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
  notAllowedForUser: 'VOUCHERS.error.redeemUser',
  notAllowedForVoucher: withVoucherStatus('VOUCHERS.error.redeemVoucherStatus'),
  // Without a list of days in the body, an empty one is formatted.
  notAllowedToday: ({ allowedDays = [] }) =>
    showError('VOUCHERS.error.redeemNotAllowedToday', formatter().formatWeekDays(allowedDays)),
  notAllowedYet: (body) =>
    showError('VOUCHERS.error.redeemNotAllowedYet', JsonHelper.getDateTime(body, 'redeemAfterDate')),
  userBlocked: 'VOUCHERS.error.redeemUserBlocked',
  payment: handleRedeemBalanceError,
  insufficientBalance: handleRedeemBalanceError,
  unexpected: null,
});

const handleTopUpVoucherError = byCode(TopUpVoucherErrorCode, {
  // The text has a placeholder for a date, but the server doesn't send one.
  activationExpired: () => showError('VOUCHERS.error.topupActivationExpired', ''),
  alreadyActivated: 'VOUCHERS.error.topupAlreadyActivated',
  maxBalanceReached: 'VOUCHERS.error.topupMaxVoucherBalance',
  notAllowedForVoucher: withVoucherStatus('VOUCHERS.error.topupNotAllowed'),
  payment: handleNestedPaymentError,
  unexpected: null,
});

const showTokenOwner: Handler = ({ token }) =>
  showError('GENERAL.error.tokenAlreadyInUse', formatter().formatDisplayName(token?.user));

/**
 * Any other status, also a missing one, gets the general text for a message that couldn't be sent.
 */
export const showSmsError = (smsStatus: unknown): true =>
  showError<PlainKey>(
    smsStatus === OutboundSmsStatusEnum.MAX_MESSAGES_REACHED
      ? 'PHONES.errorSendingSmsLimitReached'
      : 'PHONES.errorSendingSms',
  );

/**
 * For any other code the result is false: nothing has been shown, and the caller has to tell the
 * user.
 */
function handleOtpError({ code, smsStatus }: ErrorBody): boolean {
  if (code === 'errorSendingSms') return showSmsError(smsStatus);
  return code === 'errorSendingMail' && showError('GENERAL.error.cannotSendEmail');
}

/**
 * The last argument makes `kind` the member that selects the entry. Handlers named directly in
 * this table are read while it is built, so their constants must be declared above it.
 */
const byKind = byCode<typeof ErrorKind, ErrorBody>(
  ErrorKind,
  {
    // The context decides first: for a ticket, the user reads that the data is invalid, whatever
    // the exception was. Otherwise only the name of the exception is left to go by, and it is
    // searched for a part, not compared as a whole. Without a name, the result is false.
    general: ({ exceptionType }, context) => {
      if (context === ContextAction.TICKET) return showError('PAYMENTS.error.invalidData');
      return (
        (exceptionType ?? '').includes(INSUFFICIENT_BALANCE) &&
        showError('PAYMENTS.error.insufficientBalance')
      );
    },
    // The kind tells which shape the body has, but the compiler can't conclude that, hence the
    // cast. Here the body itself is the payment error, whereas vouchers carry it in
    // `paymentError`.
    payment: (body, context) => handlePaymentError(body as PaymentError, context),
    pos: (body, context) => handlePosError(body as PosError, context),
    buyVoucher: handleBuyVoucherError,
    redeemVoucher: handleRedeemVoucherError,
    topUpVoucher: handleTopUpVoucherError,
    initializeNfc: byCode(InitializeNfcErrorCode, {
      tokenInUse: showTokenOwner,
      unexpected: null,
    }),
    personalizeNfc: byCode(PersonalizeNfcErrorCode, {
      tokenInUse: showTokenOwner,
      unexpected: null,
    }),
    nfcAuth: byCode(NfcAuthErrorCode, {
      // Here the point-of-sale error is nested, unlike for the kind `pos`, where the body itself
      // is that error.
      pos: ({ posError }, context) => handlePosError(posError, context),
      unexpected: null,
    }),
    shoppingCart: byCode(ShoppingCartErrorCode, {
      canNotBuyFromSeller: 'MARKETPLACE.error.cannotBuyFromSeller',
      // The quantity left is a member of the ad, not of the body.
      notEnoughStock: ({ ad }) =>
        showError('MARKETPLACE.error.notEnoughStock', JsonHelper.getBigDecimal(ad, 'stockQuantity')),
      unexpected: null,
    }),
    shoppingCartCheckout: byCode(ShoppingCartCheckoutErrorCode, {
      insufficientBalance: 'MARKETPLACE.error.insufficientBalance',
      products: 'MARKETPLACE.error.cannotProceedToCheckout',
      unexpected: null,
    }),
    forgottenPassword: null,
    nested: null,
    oidc: null,
    tokenActivation: null,
  },
  'kind',
);

/**
 * Shows why a request was refused by a business rule, such as a payment limit. The server sends these refusals with
 * status 500.
 */
export const handleInternalServerRestError: typeof byKind = (body, context) => {
  // The kind `OTP` is compared as a plain string and handled before the table of `ErrorKind` is
  // asked. A missing body also goes to `byKind`, so the check for it must come before `kind` is
  // read.
  if (!body || (body.kind as string | undefined) !== OTP) return byKind(body, context);
  return handleOtpError(body);
};
