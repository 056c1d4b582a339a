import type { Bank } from '../../bank/Bank';
import type { BankTransaction } from './records';
import { transactionSummary } from './transactionSummary';

/** Notifies the open applications of both parties, and of their operators, of a transaction's new status. */
export function tellParties(
  bank: Bank,
  event: 'ticket' | 'paymentAuthorization',
  transaction: BankTransaction,
): void {
  const owners = [transaction.from?.owner, transaction.to?.owner].flatMap((owner) => owner ?? []);
  for (const member of owners.flatMap((owner) => [owner, ...bank.members.operatorsOf(owner)])) {
    bank.push.send(member, event, transactionSummary(bank, transaction));
  }
}
