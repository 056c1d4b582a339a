/*
 * Turns vouchers, their kinds and their movements into the shapes that the REST API returns. The
 * views build on each other: a voucher's details extend its list row, which contains the view of
 * its kind, and a full movement extends a movement's row. Several fields depend on the server
 * version that `bank` plays, since their names or presence changed between versions. The details
 * also depend on who asks, because PIN and contact data go only to those who hold the voucher.
 */
import type { TransactionReference } from '@/rest/model/banking/Transaction';
import type { DataForVoucher, Voucher, VoucherTransaction, VoucherType } from '@/rest/model/vouchers/Voucher';
import type { LedgerTransfer } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { valueViews } from '../../bank/customFields';
import { iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { mayActFor } from '../../bank/rights';
import { currencyView, userView } from '../../bank/views';
import type { VoucherKind } from './kinds';
import { firstDayOf, type IssuedVoucher, isPinBlocked, type Movement, Vouchers } from './Vouchers';

export function kindView(bank: Bank, kind: VoucherKind): VoucherType {
  const { id, internalName, name, image, category, gift } = kind;
  // The currency is that of the second account in `kind.accounts`.
  const currency = currencyView(bank.ledger.account(null, kind.accounts[1]).currency);
  // The title is sent from 4.15 on, and the flag for partial redeems only before 4.17.
  return {
    id,
    internalName,
    name,
    image,
    category,
    gift,
    voucherTitle: bank.isOlderThan('4.15') ? undefined : kind.title,
    voucherDescription: kind.description,
    maxVouchersPerBuy: kind.maxPerBuy,
    allowPartialRedeems: bank.isOlderThan('4.17') ? kind.isPartial : undefined,
    configuration: { name: `Vouchers in ${currency.name}`, currency },
  };
}

/** The custom fields of a voucher's payment. Servers before 4.15 send them under another name. */
export function paymentFieldsView(bank: Bank, { paymentFields }: VoucherKind): DataForVoucher {
  return bank.isOlderThan('4.15') ? { customFields: paymentFields } : { paymentCustomFields: paymentFields };
}

export function voucherRow(bank: Bank, voucher: IssuedVoucher): Voucher {
  const { id, kind, status, date, expires, amount, balance } = voucher;
  // Only kinds with partial redeems show what is left. From 4.15 on the value is sent as
  // `balance`, before that as `remainingAmount`.
  const left = kind.isPartial ? balance.toPlainString() : undefined;
  return {
    id,
    status,
    type: kindView(bank, kind),
    creationDate: iso(date),
    expirationDate: iso(expires),
    amount: amount.toPlainString(),
    ...(bank.isOlderThan('4.15') ? { remainingAmount: left } : { balance: left }),
  };
}

/** Whether the asker is, or may act for, the voucher's buyer or owner. */
export function holds(asker: Member, { buyer, owner }: IssuedVoucher): boolean {
  // A voucher may lack a buyer or an owner, and `mayActFor` then receives null.
  return [buyer, owner].some((holder) => mayActFor(asker, holder ?? null));
}

/**
 * Builds the details of one voucher for the member who asks. Other members get them too, but
 * without the QR code and the fields from `holderView`, so a caller that must keep them out has to
 * check that itself.
 */
export function voucherView(voucher: IssuedVoucher, { bank, member }: Context): Voucher {
  const { kind, token, creationType, buyer, owner, buy, refund, status } = voucher;
  const isHolder = holds(member, voucher);
  const firstDay = firstDayOf(voucher);
  const movements = bank.use(Vouchers).movementsOf(voucher);
  // A kind with partial redeems can have many movements, so only the other kinds show a single
  // redeem, and only once the status is `redeemed`.
  const redeem = !kind.isPartial && status === 'redeemed' ? movements[0] : undefined;
  // These fields are the same in all versions. A missing buyer, owner, payment or refund is passed
  // on as it is instead of being converted.
  const common: Voucher = {
    ...voucherRow(bank, voucher),
    token,
    creationType,
    title: kind.title,
    description: kind.description,
    buyer: buyer && userView(buyer),
    owner: owner && userView(owner),
    buy: buy && paymentView(buy),
    refund: refund && paymentView(refund),
    refundDate: refund && iso(refund.date),
    allowPartialRedeems: kind.isPartial,
    redeemAllowedUsers: kind.redeemers?.map(userView),
    redeemAfterDate: iso(firstDay),
    redeemAfterDateReached: firstDay <= new Date(),
    redeemOnWeekDays: kind.weekDays,
    customValues: valueViews(bank, kind.voucherFields ?? [], voucher.customValues),
    showQrCode: isHolder && status === 'open',
    showConfiguration: member.role === 'administrator',
    showType: member.role === 'administrator',
  };
  // Without a single redeem, the empty object leaves all four values undefined.
  const { date, user, by, payment }: VoucherTransaction = redeem ? movementView(bank, redeem) : {};
  // Before 4.15 the redeem is spread over three fields. The answer ends here, so it has no PIN or
  // contact data even for a holder.
  if (bank.isOlderThan('4.15')) return { ...common, redeem: payment, redeemer: user, redeemDate: date };
  // If the asker isn't a holder, `false` is spread, which adds no fields.
  return {
    ...common,
    ...(isHolder && holderView(voucher)),
    gift: voucher.isGift,
    singleRedeem: redeem && { date, user, by, payment },
    hasTransactions: kind.isPartial && movements.length > 0,
    topUpEnabled: kind.pinOnActivation !== undefined,
  };
}

/**
 * Adds what only a holder may see, including the PIN itself. Call it only after `holds` has
 * returned true.
 */
function holderView(voucher: IssuedVoucher): Voucher {
  const { pin, email, mobilePhone, creationType, status } = voucher;
  // The block is tested before the PIN, so a blocked voucher reports `blocked` and not `required`.
  // Either address is enough to enable notifications.
  return {
    pin,
    email,
    mobilePhone,
    enableNotifications: Boolean(email ?? mobilePhone),
    pinStatusForRedeem: isPinBlocked(voucher) ? 'blocked' : pin ? 'required' : 'notUsed',
    canUnblockPin: isPinBlocked(voucher),
    canResendEmail: creationType === 'sent' && status === 'open',
  };
}

/** A row in the list of one voucher's transactions. It leaves out the voucher's type, which all rows share. */
export function movementRow({ id, kind, amount, user, by, transfer }: Movement): VoucherTransaction {
  // A movement must have a user, whereas `by` may be missing. The date is that of the transfer.
  return {
    id,
    kind,
    date: iso(transfer.date),
    amount: amount.toPlainString(),
    user: userView(user),
    by: by && userView(by),
  };
}

/**
 * Adds to the row what a reader needs when the voucher isn't known from the context. A chargeback
 * is reduced to its id, which avoids nesting a second movement.
 */
export function movementView(bank: Bank, movement: Movement): VoucherTransaction {
  const { voucher, transfer, chargedBackBy } = movement;
  return {
    ...movementRow(movement),
    type: kindView(bank, voucher.kind),
    token: voucher.token,
    voucherId: voucher.id,
    payment: paymentView(transfer),
    chargedBackBy: chargedBackBy && { id: chargedBackBy.id },
  };
}

/**
 * The id is that of the transaction, not that of the movement, which `movementRow` returns.
 */
function paymentView({ transactionId, transactionNumber }: LedgerTransfer): TransactionReference {
  return { id: transactionId, transactionNumber };
}
