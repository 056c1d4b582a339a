/*
 * Lets a shop redeem vouchers that customers present. The steps are to find the voucher by its
 * token, optionally to preview, and then to redeem, and each step checks anew whether the voucher
 * can be used at this shop today. Preview and redemption share read for the amount and the custom
 * fields, and the PIN is checked in the last step alone. After that the store moves the money and
 * the owner is told.
 */
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { PasswordInput, PasswordType } from '@/rest/model/access/PasswordInput';
import type { WeekDayEnum } from '@/rest/model/enums';
import type { RedeemVoucher } from '@/rest/model/vouchers/voucherOrders';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { valueViews } from '../../bank/customFields';
import { iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { isShop } from '../../bank/rights';
import { userView } from '../../bank/views';
import type { Routes } from '../../http/Routes';
import { failure, forbidden, permit } from '../../http/refusals';
import { Validation } from '../../http/Validation';
import { readPaymentValues } from './buying';
import { notifyOwner, sendPin } from './letters';
import { CODE_MASK, firstDayOf, type IssuedVoucher, isPinBlocked, Vouchers } from './Vouchers';
import { kindView, movementView, paymentFieldsView } from './views';

/**
 * The order follows Date.getDay(), which counts from 0 for Sunday.
 */
const WEEK: readonly WeekDayEnum[] = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'];

const PIN_TYPE: PasswordType = {
  id: 'voucherPin',
  name: 'Voucher PIN',
  mode: 'manual',
  inputMethod: 'textBox',
  onlyNumeric: true,
};

/**
 * Returns the shop for which the member acts, so an operator can work at its counter. The test
 * applies to that shop and not to the operator.
 */
export function getShop({ actFor }: Context, user: string): Member {
  const shop = actFor(user);
  permit(isShop(shop));
  return shop;
}

export function serveRedeeming(bank: Bank, routes: Routes): void {
  routes.on(VouchersApi.getVoucherInitialDataForRedeem, ({ user }, context) => {
    getShop(context, user);
    return { mask: CODE_MASK };
  });

  routes.on(VouchersApi.getVoucherDataForRedeem, ({ user, token }, context) => {
    const voucher = findRedeemable(bank, getShop(context, user), token);
    const { kind } = voucher;
    // Before 4.15 there is no preview, so the value is left out and the PIN is asked for at once.
    const shouldPreview = bank.isOlderThan('4.15') ? undefined : kind.hasPreview;
    const { pinInput, ...description } = describe(bank, voucher);
    return {
      ...paymentFieldsView(bank, kind),
      ...description,
      // With a preview, the PIN is asked for only there, when the amount is known.
      pinInput: shouldPreview ? undefined : pinInput,
      amount: voucher.amount.toPlainString(),
      balance: voucher.balance.toPlainString(),
      allowPartialRedeems: bank.isOlderThan('4.17') ? undefined : kind.isPartial,
      shouldPreview,
    };
  });

  routes.on(
    VouchersApi.previewVoucherRedeem,
    ({ user, token, redeemVoucher }, context) => {
      const shop = getShop(context, user);
      // A missing body counts as an empty one. That is enough for a voucher that is redeemed as a
      // whole, because its amount comes from the balance.
      const { voucher, amount, customValues } = read(bank, shop, token, redeemVoucher ?? {});
      return {
        ...describe(bank, voucher),
        user: userView(shop),
        amount: amount.toPlainString(),
        paymentCustomValues: valueViews(bank, voucher.kind.paymentFields ?? [], customValues),
        redeem: { amount: amount.toPlainString(), paymentCustomValues: customValues },
      };
    },
    { since: '4.15' },
  );

  routes.on(VouchersApi.redeemVoucher, ({ user, token, redeemVoucher }, context) => {
    const shop = getShop(context, user);
    // The request is read before the PIN is checked, so a mistake in the amount doesn't use up an
    // attempt.
    const { voucher, amount, customValues } = read(bank, shop, token, redeemVoucher ?? {});
    checkPin(voucher, redeemVoucher?.pin);
    // The shop takes the payment, while the movement also records who was at the counter.
    const movement = bank.use(Vouchers).redeem(voucher, shop, amount, { by: context.member, customValues });
    notifyOwner(bank, movement);
    return bank.isOlderThan('4.15') ? { voucherId: voucher.id } : movementView(bank, movement);
  });

  routes.on(
    VouchersApi.resendVoucherPin,
    ({ key }, context) => {
      // This request names no shop, so the member acts for 'self'. A voucher that can't be
      // redeemed here now gets no PIN sent either.
      const voucher = findRedeemable(bank, getShop(context, 'self'), key);
      permit(describe(bank, voucher).canSendPin);
      return sendPin(bank, voucher);
    },
    { since: '4.15' },
  );
}

function describe(bank: Bank, { token, kind, pin, email, mobilePhone }: IssuedVoucher) {
  // The description of a password changed its shape with 4.16: before, its type was spread into
  // the object, now it is nested.
  const pinInput: PasswordInput = bank.isOlderThan('4.16')
    ? { ...PIN_TYPE, hasActivePassword: true }
    : { passwordType: PIN_TYPE, allowedCredentials: ['password'], activeCredentials: ['password'] };
  return {
    token,
    type: kindView(bank, kind),
    pinInput: pin ? pinInput : undefined,
    canSendPin: !bank.isOlderThan('4.15') && Boolean(pin && (email || mobilePhone)),
  };
}

/**
 * Finds a voucher and refuses it unless this shop can redeem it today. The first rule that fails
 * decides the error: the status, then the shop, the waiting time and the weekday.
 */
function findRedeemable(bank: Bank, shop: Member, token: string): IssuedVoucher {
  const voucher = bank.use(Vouchers).get(token);
  const { kind, status } = voucher;
  const firstDay = firstDayOf(voucher);
  if (status !== 'open') throw failure('redeemVoucher', 'notAllowedForVoucher', { voucherStatus: status });
  // Compared with false because a kind without a list yields undefined, and then any shop is
  // accepted.
  if (kind.redeemers?.includes(shop) === false) throw failure('redeemVoucher', 'notAllowedForUser');
  if (firstDay > new Date())
    throw failure('redeemVoucher', 'notAllowedYet', { redeemAfterDate: iso(firstDay) });
  // The weekday is that of the server's time zone. On a Tuesday getDay() gives 2, hence 'tue', and
  // a bicycle check is refused with 'mon' and 'fri' as the allowed days.
  if (kind.weekDays && !kind.weekDays.some((day) => day === WEEK[new Date().getDay()])) {
    throw failure('redeemVoucher', 'notAllowedToday', { allowedDays: kind.weekDays });
  }
  return voucher;
}

/** Reads a request to redeem a voucher. Throws an error if it must be refused. Moves no money. */
function read(bank: Bank, shop: Member, token: string, body: RedeemVoucher) {
  const voucher = findRedeemable(bank, shop, token);
  const { kind, balance } = voucher;
  const validation = new Validation();
  // For a voucher that can't be split, an amount in the request is ignored.
  const amount = kind.isPartial ? validation.amount('amount', body.amount) : balance;
  const customValues = readPaymentValues(bank, kind, body, validation);
  validation.done();
  // An amount equal to the balance passes and empties the voucher. With 15.80 left, 15.81 is
  // refused, and the error tells the balance.
  if (amount.compareTo(balance) > 0) {
    const currency = kindView(bank, kind).configuration?.currency;
    throw failure('redeemVoucher', 'insufficientBalance', { balance: balance.toPlainString(), currency });
  }
  return { voucher, amount, customValues };
}

/**
 * Throws unless the PIN is right. A voucher without a PIN passes.
 */
function checkPin(voucher: IssuedVoucher, pin: string | null | undefined): void {
  if (!voucher.pin) return;
  // Tested before the PIN is compared, so even the right one doesn't help while the voucher is
  // blocked.
  if (isPinBlocked(voucher)) throw forbidden('temporarilyBlocked');
  // The count is stored before the error is thrown, or else the wrong attempts would never add up
  // to a block. A missing PIN counts as a wrong one. After two failures, a third makes 3, whereas
  // the right PIN resets the count to 0.
  voucher.wrongPins = pin === voucher.pin ? 0 : voucher.wrongPins + 1;
  if (voucher.wrongPins > 0) throw forbidden('invalidPassword');
}
