import type { Transaction, TransactionStatuses } from '@/rest/model/banking/Transaction';
import type { LedgerAccount } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { iso } from '../../bank/dates';
import { accountView, currencyView, paymentTypeView, userView } from '../../bank/views';
import type { BankTransaction } from './records';

/**
 * The view of a transaction that is the same for everybody: in events, and in the response to the request that created
 * it.
 */
export function transactionSummary(bank: Bank, transaction: BankTransaction): Transaction {
  const { id, kind, transactionNumber, date, amount, type, description } = transaction;
  const paidWith = 'paidWith' in transaction ? transaction.paidWith : undefined;
  return {
    id,
    kind,
    transactionNumber,
    date: iso(date),
    amount: amount.toPlainString(),
    currency: currencyView(type.from.currency),
    type: paymentTypeView(type),
    description: description ?? undefined,
    ...partiesOf(bank, transaction),
    ...statusesOf(transaction),
    ...particularsOf(transaction),
    transaction: paidWith && transactionSummary(bank, paidWith),
  };
}

export function statusesOf(transaction: BankTransaction): TransactionStatuses {
  switch (transaction.kind) {
    case 'scheduledPayment':
      return { scheduledPaymentStatus: transaction.status };
    case 'recurringPayment':
      return { recurringPaymentStatus: transaction.status };
    case 'paymentRequest':
      return { paymentRequestStatus: transaction.status };
    case 'externalPayment':
      return { externalPaymentStatus: transaction.status };
    case 'ticket':
      return { ticketStatus: transaction.status };
    default:
      return { authorizationStatus: transaction.authorizationStatus };
  }
}

/** The properties that only some kinds of transactions have. The rows of lists contain them, too. */
export function particularsOf(transaction: BankTransaction) {
  return {
    expirationDate: 'expirationDate' in transaction ? iso(transaction.expirationDate) : undefined,
    ticketNumber: transaction.kind === 'ticket' ? transaction.ticketNumber : undefined,
    toPrincipalValue: transaction.kind === 'externalPayment' ? transaction.toPrincipalValue : undefined,
  };
}

function partiesOf(bank: Bank, { kind, from, to }: BankTransaction): Transaction {
  if (!bank.isOlderThan('4.13')) return { from: from && accountView(from), to: to && accountView(to) };
  // On old servers, a payment request or a ticket comes "from" the user who created it, although they get the money.
  const [first, second] = kind === 'paymentRequest' || kind === 'ticket' ? [to, from] : [from, to];
  const userOf = (account?: LedgerAccount) => (account?.owner ? userView(account.owner) : undefined);
  const kindOf = (account?: LedgerAccount) => account && accountView(account).kind;
  return { fromUser: userOf(first), fromKind: kindOf(first), toUser: userOf(second), toKind: kindOf(second) };
}
