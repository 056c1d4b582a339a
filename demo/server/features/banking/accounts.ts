/*
 * Answers requests about a ledger account: its history, its status with totals and balances, and
 * which accounts a member sees. History and status both run through findTransfers, so they agree
 * on which transfers match a query. The amounts are summed from the transfers at each request by
 * netOf, which counts them from the point of view of the account asked about. Visibility is a flag
 * on the ledger account that the list of accounts respects.
 */
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import { AccountVisibilityApi } from '@/rest/api/banking/AccountVisibilityApi';
import type { AccountHistoryEntry, AccountStatus } from '@/rest/model/banking/Account';
import { Decimal } from '@/utils/Decimal';
import { type LedgerAccount, type LedgerTransfer, signedAmount } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { inPeriod, iso } from '../../bank/dates';
import { findByKey, hasKeywords, isAmong } from '../../bank/search';
import { accountStatusView, accountView, ownAccountView } from '../../bank/views';
import { paged } from '../../http/paging';
import type { Routes } from '../../http/Routes';
import { invalid } from '../../http/Validation';
import { Transactions } from '../transactions/Transactions';
import {
  type AccessClientQuery,
  type MovementQuery,
  movementFilter,
  passesAccessClients,
} from './movementFilter';
import { historyData } from './searchData';

/**
 * The filters of a history search: those shared with other searches, the one for points of sale,
 * and two that apply to transfers alone.
 */
interface TransferQuery extends MovementQuery, AccessClientQuery {
  readonly kinds: readonly string[];
  readonly description?: string;
}

export function serveAccounts(bank: Bank, routes: Routes): void {
  const { ledger } = bank;

  routes.on(AccountsApi.listAccountsByOwner, ({ owner }, { ownerOrSystem }) =>
    ledger
      .accountsOf(ownerOrSystem(owner))
      .filter(({ isHidden }) => !isHidden)
      .map(ownAccountView),
  );

  routes.on(AccountsApi.getAccountHistoryDataByOwnerAndType, ({ owner, accountType }, { ownerOrSystem }) =>
    historyData(bank, ledger.account(ownerOrSystem(owner), accountType)),
  );

  // The totals cover the transfers that match the whole query, while the balances look at the
  // period alone.
  routes.on(AccountsApi.getAccountStatusByOwnerAndType, (query, { ownerOrSystem, request }) => {
    const account = ledger.account(ownerOrSystem(query.owner), query.accountType);
    // Older versions send the kinds as one comma-separated parameter named transferKinds, which is
    // read from the raw request. Without it the list is empty.
    const kinds = bank.isOlderThan('4.15')
      ? (request.query.get('transferKinds')?.split(',') ?? [])
      : query.kinds;
    const totals = totalsOf(account, findTransfers(bank, account, { ...query, kinds }));
    const status = { ...accountStatusView(account), ...balancesAround(account, query.datePeriod), ...totals };
    return { ...accountView(account), status };
  });

  routes.on(AccountsApi.searchAccountHistory, (query, { ownerOrSystem }) => {
    const account = ledger.account(ownerOrSystem(query.owner), query.accountType);
    // Puts the latest transfer on top before the pages are cut. Reversing in place is harmless to
    // the ledger, because findTransfers returns a new array.
    return paged(findTransfers(bank, account, query).reverse(), query, (transfer) =>
      historyRow(account, transfer),
    );
  });
}

export function serveVisibility({ ledger }: Bank, routes: Routes): void {
  const canHide = ({ type }: LedgerAccount) => type.internalName !== 'main';

  // Hidden accounts are listed here too, as otherwise a member could not make them visible again.
  routes.on(AccountVisibilityApi.getUserAccountVisibilityData, ({ user }, { managed }) => ({
    accounts: ledger
      .accountsOf(managed(user))
      .map((account) => ({ ...accountView(account), visible: !account.isHidden, canHide: canHide(account) })),
  }));

  routes.on(AccountVisibilityApi.saveUserAccountVisibility, (parameters, { editable }) => {
    const accounts = ledger.accountsOf(editable(parameters.user));
    const keys = parameters.saveUserAccountVisibilityAsVisibleParams.accounts ?? [];
    // The request names the accounts to show, so those that match no key become hidden. If the
    // list is absent, that is all of them, and a member with a main account is refused.
    const hidden = accounts.filter(({ type }) => !keys.some((key) => findByKey([type], key)));
    // Checked before the loop writes anything, so a refused request leaves the flags as they were.
    if (!hidden.every(canHide)) throw invalid('accounts', 'The main account cannot be hidden.');
    for (const account of accounts) account.isHidden = hidden.includes(account);
  });
}

/** The account's transfers that match the query, the oldest first. */
function findTransfers(bank: Bank, account: LedgerAccount, query: TransferQuery): LedgerTransfer[] {
  // Built once per search, so that its lookups of groups, fields and payment types don't run again
  // for each transfer.
  const passes = movementFilter(bank, [account], query);
  const transactions = bank.use(Transactions);
  return account.transfers.filter(
    (transfer) =>
      passes(transfer) &&
      isAmong(transfer.kind, query.kinds) &&
      hasKeywords(query.description, transfer.description) &&
      (query.accessClients.length === 0 ||
        passesAccessClients(transactions.find(transfer.transactionId), query)),
  );
}

/**
 * Splits the transfers by the side on which the account stands. Sums are given without a sign, but
 * netInflow keeps it: with 10 and 5 received and 4 paid, incoming is 15 from 2 transfers, outgoing
 * 4 from 1, and netInflow 11.
 */
function totalsOf(account: LedgerAccount, transfers: readonly LedgerTransfer[]): AccountStatus {
  const total = (side: 'from' | 'to') => {
    const own = transfers.filter((transfer) => transfer[side] === account);
    return { sum: netOf(account, own).abs().toPlainString(), count: own.length };
  };
  return {
    incoming: total('to'),
    outgoing: total('from'),
    netInflow: netOf(account, transfers).toPlainString(),
  };
}

function balancesAround(
  account: LedgerAccount,
  [begin = null, end = null]: MovementQuery['datePeriod'],
): AccountStatus {
  // Splits the period into two half-open ones, so that each end can be tested alone.
  const [hasBegun, hasNotEnded] = [inPeriod([begin, null]), inPeriod([null, end])];
  const balanceOf = (counts: (transfer: LedgerTransfer) => boolean) =>
    netOf(account, account.transfers.filter(counts)).toPlainString();
  // Both balances add up the account's history from its start. If 100 came in before the period
  // and 30 went out during it, the balance is 100 at the beginning and 70 at the end.
  return {
    balanceAtBegin: balanceOf(({ date }) => !hasBegun(date)),
    balanceAtEnd: balanceOf(({ date }) => hasNotEnded(date)),
  };
}

function netOf(account: LedgerAccount, transfers: readonly LedgerTransfer[]): Decimal {
  return transfers.reduce((sum, transfer) => sum.add(signedAmount(account, transfer)), Decimal.ZERO);
}

function historyRow(account: LedgerAccount, transfer: LedgerTransfer): AccountHistoryEntry {
  const { id, date, from, to, description } = transfer;
  // The account on the far side of the transfer. Its type name is shown when both accounts have
  // the same owner, as in a move between a member's own accounts.
  const other = from === account ? to : from;
  return {
    id,
    date: iso(date),
    amount: signedAmount(account, transfer).toPlainString(),
    description,
    relatedAccount: accountView(other),
    relatedName: other.owner === account.owner ? other.type.name : undefined,
  };
}
