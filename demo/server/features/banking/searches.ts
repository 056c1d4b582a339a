/*
 * Serves the searches for transactions and for installments. Both settle the owner first, build a
 * movementFilter over that owner's accounts, filter what Transactions holds for the owner, and cut
 * the result into pages of rows. Transactions pass further filters that depend on their kind,
 * while installments are taken out of their plans and sorted by urgency.
 */
import { InstallmentsApi } from '@/rest/api/banking/InstallmentsApi';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import type { LedgerAccount } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { inPeriod } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { isAmong } from '../../bank/search';
import type { Received } from '../../http/operationRows';
import { paged } from '../../http/paging';
import type { Routes } from '../../http/Routes';
import { isDue } from '../transactions/plans';
import { type BankTransaction, isPlan, type PlanInstallment } from '../transactions/records';
import { installmentRow, transactionRow } from '../transactions/rows';
import { Transactions } from '../transactions/Transactions';
import { movementFilter, passesAccessClients } from './movementFilter';
import { transactionSearchData } from './searchData';

export function serveSearches(bank: Bank, routes: Routes): void {
  const { ledger } = bank;
  const transactions = bank.use(Transactions);
  // Account types named in the query narrow the search to those accounts; without them it covers
  // all accounts of the owner.
  const accountsOf = (owner: Member | null, types: readonly string[] = []): LedgerAccount[] =>
    types.length > 0 ? types.map((key) => ledger.account(owner, key)) : ledger.accountsOf(owner);

  routes.on(TransactionsApi.getTransactionsDataForSearch, ({ owner }, { ownerOrSystem }) =>
    transactionSearchData(bank, accountsOf(ownerOrSystem(owner))),
  );

  routes.on(TransactionsApi.searchTransactions, (query, { ownerOrSystem }) => {
    const owner = ownerOrSystem(query.owner);
    const passes = movementFilter(bank, accountsOf(owner, query.accountTypes), query);
    const found = transactions
      .of(owner)
      .filter(
        (one) =>
          isAmong(one.kind, query.kinds) &&
          passes(one) &&
          passesAccessClients(one, query) &&
          passesFiltersOfKind(one, query),
      );
    return paged(found, query, (transaction) => transactionRow(bank, transaction, owner));
  });

  // Installments use the same search data as transactions, since both go through the same shared
  // filters.
  routes.on(InstallmentsApi.getInstallmentsDataForSearch, ({ owner }, { ownerOrSystem }) =>
    transactionSearchData(bank, accountsOf(ownerOrSystem(owner))),
  );

  routes.on(InstallmentsApi.searchInstallments, (query, { ownerOrSystem }) => {
    const owner = ownerOrSystem(query.owner);
    // One filter serves for all installments, though it was made for movements: each installment
    // is presented to it as its plan with some values replaced.
    const passes = movementFilter(bank, accountsOf(owner, query.accountTypes), query);
    // The installment's own amount and due date replace those of the plan, and the other filters
    // see the plan's values. For a plan of 300 in three installments of 100, a range from 50 to
    // 150 finds the installments although the plan lies outside it.
    const found = transactions
      .of(owner)
      .filter(isPlan)
      .flatMap(({ installments }) => installments)
      .filter(
        ({ plan, status, amount, dueDate }) =>
          isAmong(status, query.statuses) && passes({ ...plan, amount, date: dueDate }),
      );
    // Sorted before paging, so that the first page holds the most urgent ones of the whole result.
    return paged(found.sort(byUrgency), query, (installment) => installmentRow(bank, installment, owner));
  });
}

/**
 * Status and expiration filters apply to their own kind alone: a filter on ticket statuses removes
 * no payment request. Kinds without such filters pass.
 */
function passesFiltersOfKind(
  one: BankTransaction,
  query: Received<typeof TransactionsApi.searchTransactions.row>,
): boolean {
  switch (one.kind) {
    case 'paymentRequest':
      return (
        isAmong(one.status, query.paymentRequestStatuses) &&
        inPeriod(query.paymentRequestExpiration)(one.expirationDate)
      );
    case 'externalPayment':
      return (
        isAmong(one.status, query.externalPaymentStatuses) &&
        inPeriod(query.externalPaymentExpiration)(one.expirationDate)
      );
    case 'ticket':
      return (
        isAmong(one.status, query.ticketStatuses) && inPeriod(query.ticketExpiration)(one.expirationDate)
      );
    default:
      return true;
  }
}

/** Installments that are still to be paid come first, the next one on top; then all others, the latest on top. */
function byUrgency(one: PlanInstallment, other: PlanInstallment): number {
  // Negative if the first installment is due before the other.
  const later = one.dueDate.getTime() - other.dueDate.getTime();
  // The first difference is -1 if just the first is still to be paid, and 0 if both are alike,
  // which lets the dates decide. Unpaid ones of 5 and 1 May and settled ones of 1 March and 1
  // April end up as 1 May, 5 May, 1 April, 1 March.
  return Number(isDue(other)) - Number(isDue(one)) || (isDue(one) ? later : -later);
}
