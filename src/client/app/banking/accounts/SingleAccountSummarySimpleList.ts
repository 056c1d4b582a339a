import type { ApiCallback } from '@/rest/ApiCallback';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import { asCall, ask, type RequestOf } from '@/rest/ask';
import type { Account } from '@/rest/model/banking/Account';
import { AccountSummarySimpleList } from './AccountSummarySimpleList';
import { AccountsSummaryRow } from './AccountsSummaryRow';

export type StatusRequest = RequestOf<typeof AccountsApi.getAccountStatusByOwnerAndType>;

const listStatus = asCall(async (request: StatusRequest) => [
  await ask(AccountsApi.getAccountStatusByOwnerAndType, request),
]);

/** One account with its totals for a period. Before a reload, the page may change the period in the request. */
export class SingleAccountSummarySimpleList extends AccountSummarySimpleList {
  constructor(
    private readonly request: StatusRequest,
    account: Account,
  ) {
    super([account], (status) => new AccountsSummaryRow(status, 'detailed'));
    this.setDependentStyle('mediumSpace');
    this.content.classList.add('listContent-bordered');
  }

  protected override fetchData(callback: ApiCallback<readonly Account[] | null>): void {
    listStatus(this.request, callback);
  }
}
