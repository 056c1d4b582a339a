import type { LedgerAccount, LedgerCurrency, PaymentType } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { findByKey } from '../../bank/search';
import { invalid } from '../../http/Validation';

/** Who buys from whom. */
export interface Trade {
  readonly buyer: Member;
  readonly seller: Member;
  readonly currency: LedgerCurrency;
}

/** An operator buys with his shop's money. */
const payerOf = ({ buyer }: Trade) => buyer.employer ?? buyer;

export function accountsOf({ ledger }: Bank, trade: Trade): { from: LedgerAccount; to: LedgerAccount } {
  const { id } = trade.currency;
  return { from: ledger.account(payerOf(trade), id), to: ledger.account(trade.seller, id) };
}

export function paymentTypesFor({ ledger }: Bank, trade: Trade): PaymentType[] {
  return ledger
    .typesBetween(payerOf(trade), trade.seller)
    .filter(({ from }) => from.currency === trade.currency);
}

export function choosePaymentType(bank: Bank, trade: Trade, key: string | null | undefined): PaymentType {
  const type = findByKey(paymentTypesFor(bank, trade), key);
  if (!type) throw invalid('paymentType', 'Payment type is required.');
  return type;
}
