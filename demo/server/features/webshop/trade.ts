/*
 * Finds the accounts and payment types for a trade between a buyer and a seller. The buyer's side
 * is resolved through traderOf while the seller is taken directly, and both lookups must keep to
 * this so that the payment type fits the accounts.
 */
import type { LedgerAccount, LedgerCurrency, PaymentType } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { traderOf } from '../../bank/rights';
import { findByKey } from '../../bank/search';
import { invalid } from '../../http/Validation';

/** Who buys from whom, and in which currency. */
export interface Trade {
  readonly buyer: Member;
  readonly seller: Member;
  readonly currency: LedgerCurrency;
}

export function accountsOf({ ledger }: Bank, trade: Trade): { from: LedgerAccount; to: LedgerAccount } {
  const { id } = trade.currency;
  return { from: ledger.account(traderOf(trade.buyer), id), to: ledger.account(trade.seller, id) };
}

export function paymentTypesFor({ ledger }: Bank, trade: Trade): PaymentType[] {
  return ledger
    .typesBetween(traderOf(trade.buyer), trade.seller)
    .filter(({ from }) => from.currency === trade.currency);
}

/**
 * Searches only the types that paymentTypesFor allows, so the key of a type in another currency
 * ends in the same validation error.
 */
export function choosePaymentType(bank: Bank, trade: Trade, key: string | null | undefined): PaymentType {
  const type = findByKey(paymentTypesFor(bank, trade), key);
  if (!type) throw invalid('paymentType', 'Payment type is required.');
  return type;
}
