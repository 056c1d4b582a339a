/*
 * Turns stored transactions and installments into result rows as seen from one owner's side.
 * `directionOf` decides that side, and both the sign of the amount and the choice of the other
 * party follow from it, so they can't disagree. An installment's row embeds the row of its whole
 * plan.
 */
import type { Installment } from '@/rest/model/banking/Transaction';
import type { InstallmentResult, TransactionResult } from '@/rest/model/banking/TransactionResult';
import type { Decimal } from '@/utils/Decimal';
import type { Bank } from '../../bank/Bank';
import { iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { accountView, paymentTypeView } from '../../bank/views';
import type { BankTransaction, PlanInstallment } from './records';
import { particularsOf, statusesOf } from './transactionSummary';

// Transactions and installments in search results. Amounts that leave the accounts of `owner` are negative.

export function directionOf({ from }: BankTransaction, owner: Member | null): 'debit' | 'credit' {
  // The payer's side is tested first, so a transfer between two accounts of `owner` counts as a
  // debit. A ticket without a payer is a credit for its receiver.
  return from?.owner === owner ? 'debit' : 'credit';
}

export function transactionRow(
  bank: Bank,
  transaction: BankTransaction,
  owner: Member | null,
): TransactionResult {
  const { id, kind, transactionNumber, date, amount, type, description, from, to } = transaction;
  const other = directionOf(transaction, owner) === 'debit' ? to : from;
  // Stays undefined while the other party is unknown, as for a pending external payment seen by
  // its payer.
  const related = other && accountView(other);
  return {
    id,
    kind,
    transactionNumber,
    date: iso(date),
    amount: signed(amount, transaction, owner),
    currency: type.from.currency.internalName,
    type: paymentTypeView(type),
    description: description ?? undefined,
    ...(bank.isOlderThan('4.13') ? { relatedUser: related?.user } : { related }),
    ...statusesOf(transaction),
    ...particularsOf(transaction),
  };
}

export function installmentView({
  id,
  number,
  dueDate,
  amount,
  status,
  transfer,
}: PlanInstallment): Installment {
  return {
    id,
    number,
    dueDate: iso(dueDate),
    amount: amount.toPlainString(),
    status,
    transferId: transfer?.id,
  };
}

export function installmentRow(
  bank: Bank,
  installment: PlanInstallment,
  owner: Member | null,
): InstallmentResult {
  const { plan, amount } = installment;
  // The signed amount must come after the spread, because `installmentView` supplies one without a
  // sign. A recurring payment lists only its installments up to the next one, so its total comes
  // from `occurrencesCount`, which is undefined if it has no end.
  return {
    ...installmentView(installment),
    amount: signed(amount, plan, owner),
    totalInstallments: plan.kind === 'scheduledPayment' ? plan.installments.length : plan.occurrencesCount,
    transaction: transactionRow(bank, plan, owner),
  };
}

function signed(amount: Decimal, transaction: BankTransaction, owner: Member | null): string {
  // For a payer, 33.34 becomes "-33.34".
  return (directionOf(transaction, owner) === 'debit' ? amount.negate() : amount).toPlainString();
}
