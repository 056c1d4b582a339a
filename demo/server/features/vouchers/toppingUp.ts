/*
 * Serves the routes through which a shop puts money on a voucher, from the first form to the
 * finished payment. Preview and top-up both go through `read`, so the same checks of status,
 * input, balance limit and funds apply to both. Topping up an inactive voucher also activates it,
 * which sets its contact data, its PIN and its own custom fields. The last route books the money
 * first, then stores the activation, and sends the letters at the end.
 */
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { TopUpVoucher } from '@/rest/model/vouchers/voucherOrders';
import { Decimal } from '@/utils/Decimal';
import type { Bank } from '../../bank/Bank';
import { checkValues, valueViews } from '../../bank/customFields';
import type { Member } from '../../bank/Members';
import type { Routes } from '../../http/Routes';
import { failure } from '../../http/refusals';
import { isEmail, isPhoneNumber, Validation } from '../../http/Validation';
import { readPaymentValues } from './buying';
import type { VoucherKind } from './kinds';
import { notifyOwner, sendPin } from './letters';
import { getShop } from './redeeming';
import { CODE_MASK, checkFunds, drawFourDigits, type IssuedVoucher, Vouchers } from './Vouchers';
import { kindView, movementView } from './views';

export function serveToppingUp(bank: Bank, routes: Routes): void {
  const since = { since: '4.15' } as const;

  routes.on(
    VouchersApi.getVoucherInitialDataForTopUp,
    ({ user }, context) => {
      getShop(context, user);
      return { mask: CODE_MASK };
    },
    since,
  );

  routes.on(
    VouchersApi.getVoucherDataForTopUp,
    ({ user, token }, context) => {
      getShop(context, user);
      // A voucher that can't be topped up is refused here already, before the shop fills in the
      // form.
      const { kind, status } = findLoadable(bank, token);
      const isActivation = status === 'inactive';
      // The voucher's own fields are asked for only at activation. If the kind has a preview, the
      // confirmation password is left to that step.
      return {
        type: kindView(bank, kind),
        amount: kind.fixedTopUp,
        isActivation,
        pinOnActivation: kind.pinOnActivation,
        phoneConfiguration: { mobileExample: '06 12345678' },
        paymentCustomFields: kind.paymentFields,
        voucherCustomFields: isActivation ? kind.voucherFields : undefined,
        shouldPreview: kind.hasPreview,
        confirmationPasswordInput: kind.hasPreview ? undefined : context.confirmationInput(),
      };
    },
    since,
  );

  routes.on(
    VouchersApi.previewVoucherTopUp,
    ({ user, token, topUpVoucher }, context) => {
      // If an activation draws a PIN here, it is dropped: the answer doesn't contain it, and the
      // real top-up calls `read` again.
      const { voucher, amount, customValues, activation } = read(
        bank,
        getShop(context, user),
        token,
        topUpVoucher ?? {},
      );
      const { kind } = voucher;
      return {
        token: voucher.token,
        type: kindView(bank, kind),
        amount: amount.toPlainString(),
        topUp: topUpVoucher ?? {},
        formattedMobilePhone: activation?.mobilePhone,
        paymentCustomValues: valueViews(bank, kind.paymentFields ?? [], customValues),
        voucherCustomValues: valueViews(bank, kind.voucherFields ?? [], activation?.customValues ?? {}),
        confirmationPasswordInput: context.confirmationInput(),
      };
    },
    since,
  );

  routes.on(
    VouchersApi.topUpVoucher,
    ({ user, token, topUpVoucher }, context) => {
      const shop = getShop(context, user);
      const { voucher, amount, customValues, activation } = read(bank, shop, token, topUpVoucher ?? {});
      // Comes before the voucher's data is changed, so a top-up that throws leaves the old contact
      // data and PIN in place.
      const movement = bank.use(Vouchers).topUp(voucher, shop, amount, { by: context.member, customValues });
      // `activation` is null for a voucher that was already active, and then nothing is copied.
      // Otherwise its four fields replace those of the voucher, even where they are undefined.
      Object.assign(voucher, activation);
      // `sendPin` gets only the voucher, so the new PIN and address must be stored on it before
      // this call.
      if (activation?.pin) sendPin(bank, voucher);
      notifyOwner(bank, movement);
      return movementView(bank, movement);
    },
    since,
  );
}

/**
 * Finds a voucher that may be topped up. A kind without `pinOnActivation` is refused, while a
 * voucher that is already redeemed may be loaded again. The expired activation is tested first
 * because the general check would also catch it, with a less exact error.
 */
function findLoadable(bank: Bank, token: string): IssuedVoucher {
  const voucher = bank.use(Vouchers).get(token);
  const { kind, status } = voucher;
  if (status === 'activationExpired') throw failure('topUpVoucher', 'activationExpired');
  if (!kind.pinOnActivation || !['inactive', 'open', 'redeemed'].includes(status)) {
    throw failure('topUpVoucher', 'notAllowedForVoucher', { voucherStatus: status });
  }
  return voucher;
}

/** Reads a top-up, and refuses one that isn't possible. Moves no money. */
function read(bank: Bank, shop: Member, token: string, body: TopUpVoucher) {
  const voucher = findLoadable(bank, token);
  const { kind, status, balance } = voucher;
  const validation = new Validation();
  // A fixed amount of the kind wins over whatever amount the body contains.
  const amount = validation.amount('amount', kind.fixedTopUp ?? body.amount);
  const customValues = readPaymentValues(bank, kind, body, validation);
  const activation = status === 'inactive' ? readActivation(bank, kind, body, validation) : null;
  // The amount, the payment fields and the activation share one validation, so this must follow
  // all three and precede the use of their values.
  validation.done();
  // Reaching the upper end of the range is allowed. If that is 100 and the balance is 80, a top-up
  // of 20 passes and one of 20.01 is refused.
  if (balance.add(amount).compareTo(Decimal.parse(kind.range[1])) > 0)
    throw failure('topUpVoucher', 'maxBalanceReached');
  checkFunds(bank, bank.use(Vouchers).order(kind, shop, amount, 'Voucher top-up'), 'topUpVoucher');
  return { voucher, amount, customValues, activation };
}

function readActivation(bank: Bank, kind: VoucherKind, body: TopUpVoucher, validation: Validation) {
  const email = body.email?.trim() || undefined;
  const mobilePhone = body.mobilePhone?.trim() || undefined;
  // Blank input has become undefined above, so a field with only spaces doesn't count as an
  // address.
  const hasAddress = (email ?? mobilePhone) !== undefined;
  // The PIN must be typed if the kind wants it as input and the client asks for the check, or if
  // there is no address at all.
  const typesPin = kind.pinOnActivation === 'input' && (body.checkPinConfirmation === true || !hasAddress);
  // Each check passes when its condition doesn't apply. For a kind that sends the PIN, a mobile
  // phone without an e-mail is enough for the first one.
  validation
    .check(kind.pinOnActivation !== 'send' || hasAddress, 'email', 'E-mail is required.')
    .check(!email || isEmail(email), 'email', 'E-mail is invalid.')
    .check(!mobilePhone || isPhoneNumber(mobilePhone), 'mobilePhone', 'Mobile phone is invalid.')
    .check(!typesPin || /^\d{4}$/.test(body.pin ?? ''), 'pin', 'The PIN must have four digits.')
    .check(!typesPin || body.pin === body.pinConfirmation, 'pinConfirmation', 'The two PINs differ.');
  // An empty PIN counts as none, so four digits are drawn, but only if the kind uses PINs.
  return {
    email,
    mobilePhone,
    pin: kind.hasPin ? body.pin || drawFourDigits() : undefined,
    customValues: checkValues(bank, kind.voucherFields ?? [], body.voucherCustomValues, validation),
  };
}
