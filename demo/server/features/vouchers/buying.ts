/*
 * Lets a member buy vouchers, or send one to an e-mail address, against a payment from the
 * member's account. The routes for buying and sending share the same functions, and the flag
 * isSent tells the two cases apart. A preview and a purchase both pass through read, which checks
 * the request and builds the payment order, so a preview meets the same refusals as the purchase.
 * Only buy goes on to pay the order, and then it issues the vouchers and mails the sent ones.
 */
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { BuyVoucherPreview, DataForBuy } from '@/rest/model/vouchers/voucherData';
import type { BuyVoucher, RedeemVoucher, SendVoucher } from '@/rest/model/vouchers/voucherOrders';
import { Decimal } from '@/utils/Decimal';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { checkValues, type Values } from '../../bank/customFields';
import { inDays, iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { isShop } from '../../bank/rights';
import { isInRange } from '../../bank/search';
import { currencyView, ownAccountView, userView } from '../../bank/views';
import type { Routes } from '../../http/Routes';
import { permit } from '../../http/refusals';
import { isEmail, Validation } from '../../http/Validation';
import type { VoucherKind } from './kinds';
import { mailVoucher } from './letters';
import { checkFunds, VALID_DAYS, Vouchers } from './Vouchers';
import { kindView, paymentFieldsView } from './views';

/**
 * Joins both request bodies, so that one reader can serve them. Which fields count depends on
 * isSent: count and gift matter for a purchase, email and message for a sent voucher.
 */
type Wish = BuyVoucher & SendVoucher;

export function serveBuying(_bank: Bank, routes: Routes): void {
  const since = { since: '4.15' } as const;
  routes.on(VouchersApi.getVoucherDataForBuy, ({ user, type }, context) => dataForBuy(context, user, type));
  routes.on(
    VouchersApi.getVoucherDataForSend,
    ({ user, type }, context) => dataForBuy(context, user, type),
    since,
  );
  routes.on(
    VouchersApi.previewBuyVouchers,
    ({ user, buyVoucher }, context) => ({ ...preview(context, user, buyVoucher, false), buyVoucher }),
    since,
  );
  routes.on(
    VouchersApi.previewSendVoucher,
    ({ user, sendVoucher }, context) => ({ ...preview(context, user, sendVoucher, true), sendVoucher }),
    since,
  );
  routes.on(
    VouchersApi.buyVouchers,
    ({ user, buyVoucher }, context) => buy(context, user, buyVoucher, false),
    since,
  );
  routes.on(
    VouchersApi.sendVoucher,
    ({ user, sendVoucher }, context) => buy(context, user, sendVoucher, true),
    since,
  );
  // Clients before 4.15 expect the bare list of voucher ids, so the status is dropped from the
  // result.
  routes.on(
    VouchersApi.buyVouchersDeprecated,
    ({ user, buyVoucher }, context) => buy(context, user, buyVoucher, false).vouchers,
    { before: '4.15' },
  );
}

/**
 * A shop can have the role of a member, too, so the role alone doesn't decide. The permissions
 * view uses the same test, which keeps the shown rights in line with what getBuyer enforces.
 */
export const mayBuy = (member: Member): boolean => member.role === 'member' && !isShop(member);

/**
 * The right to buy is checked on the member for whom the voucher is bought, who may differ from
 * the one who is logged in.
 */
function getBuyer({ managed }: Context, user: string): Member {
  const buyer = managed(user);
  permit(mayBuy(buyer));
  return buyer;
}

function dataForBuy(context: Context, user: string, type: string | null | undefined): DataForBuy {
  const { bank } = context;
  const buyer = getBuyer(context, user);
  const store = bank.use(Vouchers);
  // Without a type the client still has to choose one, so it gets the list of kinds and no payment
  // data.
  if (!type) {
    // Kinds without a category add nothing. The Set compares objects by identity, which works
    // because kinds of one category share the same object: the gift card and the book token yield
    // one entry.
    const categories = [...new Set(store.kinds.flatMap(({ category }) => category ?? []))];
    return { types: store.kinds.map((kind) => kindView(bank, kind)), categories };
  }
  const kind = store.kind(type);
  const {
    range: [min, max],
    waitingDays,
  } = kind;
  // The limits are compared as text, so a fixed price needs the same spelling at both ends:
  // '12.00' and '12.00' give a fixedAmount of 12.00. A kind without maxPerBuy counts as one that
  // can be bought in numbers.
  return {
    ...paymentFieldsView(bank, kind),
    type: kindView(bank, kind),
    account: ownAccountView(bank.ledger.account(buyer, kind.accounts[0])),
    minimumTimeToRedeem: waitingDays ? { amount: waitingDays, field: 'days' } : undefined,
    redeemAfterDate: iso(inDays(waitingDays ?? 0)),
    expirationDate: iso(inDays(VALID_DAYS)),
    redeemOnWeekDays: kind.weekDays,
    fixedAmount: min === max ? min : undefined,
    amountRange: { min, max },
    canBuyMultiple: kind.maxPerBuy !== 1,
    ...(bank.isOlderThan('4.15')
      ? { confirmationPasswordInput: context.confirmationInput() }
      : { voucherCustomFields: kind.voucherFields }),
  };
}

/** Validates a request to buy vouchers, and prepares the payment. Moves no money, because the preview uses it, too. */
function read(context: Context, user: string, wish: Wish, isSent: boolean) {
  const { bank } = context;
  const buyer = getBuyer(context, user);
  const store = bank.use(Vouchers);
  const kind = store.kind(wish.type);
  const {
    range: [min, max],
    maxPerBuy = 100,
  } = kind;
  const validation = new Validation();
  // A sent voucher is always a single one. A missing count becomes 0 and so fails the check below,
  // instead of being taken as 1.
  const count = isSent ? 1 : (wish.count ?? 0);
  const amount = validation.amount('amount', wish.amount);
  const email = isSent ? validation.required('email', 'E-mail', wish.email) : undefined;
  // The limits are parsed because text would compare wrongly: '12.00' sorts before '5.00'. An
  // amount of zero gets no message about the range.
  const isInLimits = amount.signum() === 0 || isInRange(amount, [Decimal.parse(min), Decimal.parse(max)]);
  validation
    .check(isInLimits, 'amount', `Amount must be between ${min} and ${max}.`)
    .check(
      count >= 1 && count <= maxPerBuy,
      'count',
      `Number of vouchers must be between 1 and ${maxPerBuy}.`,
    )
    .check(!email || isEmail(email), 'email', 'E-mail is invalid.');
  // Both sets of custom fields report to the same Validation as the checks above, so their
  // problems are gathered before done ends the reading.
  const paymentValues = readPaymentValues(bank, kind, wish, validation);
  const customValues = checkValues(bank, kind.voucherFields ?? [], wish.voucherCustomValues, validation);
  validation.done();
  // The order covers the whole purchase: three bicycle checks at 25.00 make one payment of 75.00.
  const total = amount.multiply(Decimal.of(count));
  const order = { ...store.order(kind, buyer, total, 'Voucher purchase'), customValues: paymentValues };
  checkFunds(bank, order, 'buyVoucher');
  // The address must match a listed member's exactly. If none has it, the voucher has no owner and
  // is tied to the recipient by the address alone.
  const owner = isSent ? bank.members.listed().find((member) => member.email === email) : buyer;
  return { order, count, voucher: { kind, amount, buyer, owner, email, customValues } };
}

function preview(context: Context, user: string, wish: Wish, isSent: boolean): BuyVoucherPreview {
  const {
    order,
    voucher: { kind, owner },
  } = read(context, user, wish, isSent);
  return {
    type: kindView(context.bank, kind),
    paymentPreview: { totalAmount: order.amount.toString(), currency: currencyView(order.from.currency) },
    owner: isSent && owner ? userView(owner) : undefined,
    confirmationPasswordInput: context.confirmationInput(),
  };
}

function buy(context: Context, user: string, wish: Wish, isSent: boolean) {
  const { bank } = context;
  const { order, count, voucher } = read(context, user, wish, isSent);
  // The payment comes first because each voucher keeps the transfer that bought it. If paying
  // throws, no voucher is issued.
  const transfer = bank.ledger.pay(order);
  const { gift } = voucher.kind;
  // Sending makes any voucher a gift, even of a kind whose setting is 'never'. The buyer's own
  // choice counts just for 'choose', and a missing choice means no gift.
  const isGift = isSent || gift === 'always' || (gift === 'choose' && wish.gift === true);
  // Each voucher carries the single amount and not the total, while the transfer is shared. That
  // is how one transaction can later be traced back to several vouchers.
  const vouchers = Array.from({ length: count }, () =>
    bank.use(Vouchers).issue({ ...voucher, isGift, buy: transfer, creationType: isSent ? 'sent' : 'bought' }),
  );
  for (const sent of isSent ? vouchers : []) mailVoucher(bank, sent, wish.message ?? '');
  return { vouchers: vouchers.map(({ id }) => id), voucherStatus: 'open' as const };
}

/**
 * Redeeming uses this as well. The values have another name in the request since 4.15, so the
 * version decides which one is read. Problems go to the caller's validation, which the caller must
 * finish.
 */
export function readPaymentValues(
  bank: Bank,
  kind: VoucherKind,
  body: RedeemVoucher,
  validation: Validation,
): Values {
  const sent = bank.isOlderThan('4.15') ? body.customValues : body.paymentCustomValues;
  return checkValues(bank, kind.paymentFields ?? [], sent, validation);
}
