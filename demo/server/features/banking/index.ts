import { AccountsApi } from '@/rest/api/AccountsApi';
import type { LedgerAccount, LedgerTransfer } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { inPeriod, iso } from '../../bank/dates';
import { hasKeywords, isInRange } from '../../bank/search';
import { accountView, ownAccountView, paymentTypeView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';

export const banking: Feature = (bank, routes) => {
  const { ledger } = bank;

  bank.views.permissions.add((member) => ({
    banking: { accounts: ledger.accountsOf(member.employer ?? member).map(() => ({ viewStatus: true })) },
  }));

  routes.on(AccountsApi.listAccountsByOwner, ({ owner }, { ownerOrSystem }) =>
    ledger.accountsOf(ownerOrSystem(owner)).map(ownAccountView),
  );

  routes.on(AccountsApi.searchAccountHistory, (query, { ownerOrSystem }) => {
    const account = ledger.account(ownerOrSystem(query.owner), query.accountType);
    const isInPeriod = inPeriod(query.datePeriod);
    const transfers = account.transfers.filter(
      ({ date, amount, description }) =>
        isInPeriod(date) &&
        isInRange(amount, query.amountRange) &&
        hasKeywords(query.description, description),
    );
    return paged(transfers.reverse(), query, (transfer) => historyRow(bank, account, transfer));
  });
};

function historyRow(bank: Bank, account: LedgerAccount, transfer: LedgerTransfer) {
  const { id, date, from, to, amount, type, description } = transfer;
  const related = accountView(from === account ? to : from);
  return {
    id,
    date: iso(date),
    amount: (from === account ? amount.negate() : amount).toPlainString(),
    type: paymentTypeView(type),
    description,
    relatedAccount: related,
    ...(bank.isOlderThan('4.13') ? { relatedUser: related.user } : { related }),
  };
}
