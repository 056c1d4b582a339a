/*
 * Turns the bank's own objects into the plain objects that responses carry. The views nest: a
 * transfer contains the views of both accounts and of its payment type, and an account contains
 * those of its type, currency and owner, so a change to a small view shows in all that embed it.
 * Amounts leave as plain decimal strings and dates as text from `iso`. The functions only read
 * what they are given.
 */
import type { Account, AccountStatus, AccountType } from '@/rest/model/banking/Account';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Transfer, TransferType } from '@/rest/model/banking/Transaction';
import type { SearchByDistanceData } from '@/rest/model/common/dataForSearch';
import type { User } from '@/rest/model/users/User';
import type { Decimal } from '@/utils/Decimal';
import {
  availableOn,
  type LedgerAccount,
  type LedgerAccountType,
  type LedgerCurrency,
  type LedgerTransfer,
  type PaymentType,
} from './accounts';
import { iso } from './dates';
import type { Member } from './Members';

// The bank's data in the format of responses.

/** A user as other entities refer to them. */
export function userView({ id, name, images, employer }: Member): User {
  // For an operator, `user` holds the view of their shop. The recursion ends at the first member
  // without an employer.
  return { id, display: name, image: images[0]?.view, user: employer && userView(employer) };
}

/** A user as searches list them. */
export function userResultView(member: Member): User {
  // Hidden phones and addresses are skipped, so the first visible one is listed, or none if all
  // are hidden.
  const { name, username, email, phones, addresses, customValues } = member;
  return {
    ...userView(member),
    name,
    username,
    email,
    phone: phones.find(({ hidden }) => !hidden)?.number,
    address: addresses.find(({ hidden }) => !hidden),
    customValues,
  };
}

export function currencyView({
  id,
  internalName,
  name,
  prefix,
  suffix,
  decimalDigits,
}: LedgerCurrency): Currency {
  return { id, internalName, name, prefix, suffix, decimalDigits };
}

export function accountTypeView({ id, internalName, name, currency }: LedgerAccountType): AccountType {
  return { id, internalName, name, currency: currencyView(currency) };
}

/** An account as anybody may see it. */
export function accountView({ id, number, type, currency, owner }: LedgerAccount): Account {
  // An account without an owner belongs to the system and has no `user`. Balances are left out
  // here because both sides of a transfer get this view; `ownAccountView` adds them.
  return {
    id,
    number,
    type: accountTypeView(type),
    currency: currencyView(currency),
    kind: owner ? 'user' : 'system',
    user: owner ? userView(owner) : undefined,
  };
}

export function accountStatusView(account: LedgerAccount): AccountStatus {
  // A limit that isn't set stays undefined instead of becoming "0", which would read as a real
  // limit.
  const { balance, reserved, creditLimit, upperLimit } = account;
  return {
    balance: balance.toPlainString(),
    availableBalance: availableOn(account).toPlainString(),
    reservedAmount: reserved.toPlainString(),
    creditLimit: creditLimit?.toPlainString(),
    upperCreditLimit: upperLimit?.toPlainString(),
  };
}

/** An account as its owner sees it. */
export function ownAccountView(account: LedgerAccount): Account {
  return { ...accountView(account), status: accountStatusView(account) };
}

export function paymentTypeView({ id, internalName, name, from, to }: PaymentType): TransferType {
  return { id, internalName, name, from: accountTypeView(from), to: accountTypeView(to) };
}

export function transferView(transfer: LedgerTransfer): Transfer {
  // The currency is taken from the paying account.
  const { id, transactionNumber, date, from, to, type, amount, description } = transfer;
  return {
    id,
    transactionNumber,
    date: iso(date),
    from: accountView(from),
    to: accountView(to),
    type: paymentTypeView(type),
    amount: amount.toPlainString(),
    currency: currencyView(from.currency),
    description,
  };
}

/** Formats an amount for notifications and other texts that the server writes. */
export function formatAmount(amount: Decimal, { prefix = '', suffix = '' }: LedgerCurrency): string {
  // The lookahead counts groups of three digits back from the decimal point, so 1234567.50 becomes
  // 1,234,567.50 and the decimals stay ungrouped. `\B` prevents a comma before the first digit, as
  // in 123456.00.
  return prefix + amount.toPlainString().replace(/\B(?=(\d{3})+\.)/g, ',') + suffix;
}

/** What a search by distance offers to the member: the unit, and the addresses to search around. */
export function distanceSearchView({ addresses }: Member): SearchByDistanceData {
  // An address without a location can't be the centre of a search.
  return { distanceUnit: 'kilometer', addresses: addresses.filter(({ location }) => location) };
}
