import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import type { RequestOf } from '@/rest/ask';
import type { Account } from '@/rest/model/banking/Account';
import { type AccountSummaryOptions, AccountSummarySimpleList } from './AccountSummarySimpleList';
import { AccountsSummaryRow } from './AccountsSummaryRow';

export type StatusRequest = RequestOf<typeof AccountsApi.getAccountStatusByOwnerAndType>;

/** One account with its totals for a period. Before a reload, the page may change the period in the request. */
export class SingleAccountSummarySimpleList extends AccountSummarySimpleList {
  constructor(request: StatusRequest, account: Account, options: AccountSummaryOptions) {
    super([account], (status) => new AccountsSummaryRow(status, 'detailed'), {
      ...options,
      load: async () => [await AccountsApi.getAccountStatusByOwnerAndType(request)],
    });
    this.setDependentStyle('mediumSpace');
    this.content.classList.add('listContent-bordered');
  }
}
