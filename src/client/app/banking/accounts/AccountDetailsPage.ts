/*
 * Loads what an account's history needs and joins three parts: the summary as head, the filters
 * and the list. Filters and list share one query object, so a changed filter reaches the next
 * search without being copied. The summary has its own request, into which only the date period is
 * carried over when the user searches.
 */
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import type { AccountHistoryEntry } from '@/rest/model/banking/Account';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { AccountDataList, type HistoryQuery } from './AccountDataList';
import { AccountSearchFiltersPanel } from './AccountSearchFiltersPanel';
import { SingleAccountSummarySimpleList, type StatusRequest } from './SingleAccountSummarySimpleList';

/** An account's summary above its history. */
export class AccountDetailsPage extends SearchPage<AccountHistoryEntry> {
  protected override readonly title = 'ACCOUNTS.detailsHeading';
  protected override readonly bounces = true;
  protected override readonly keptFor = ['TRANSFER_DETAILS'] as const;
  protected override readonly waitsFor = 'data';
  /**
   * Null until createSearch has loaded everything; renewHead and onSearch do nothing before that.
   */
  private parts: {
    readonly query: HistoryQuery;
    readonly request: StatusRequest;
    readonly summary: SingleAccountSummarySimpleList;
  } | null = null;

  protected override renewHead(): Promise<void> | undefined {
    return this.parts?.summary.reload();
  }

  protected override async createSearch(): Promise<Search<AccountHistoryEntry>> {
    // Links from notifications and from rows of an operation's result pass the account type as "id".
    const accountType = this.parameters.getString('typeId') ?? this.parameters.getString('id');
    if (!accountType) throw new PageNotAvailableException('The history was opened without its account');
    const path = { owner: 'self', accountType };
    // Loaded before the status, since the period in its query also limits the totals that the
    // status request asks for.
    const data = await this.load(AccountsApi.getAccountHistoryDataByOwnerAndType, path);
    const request: StatusRequest = { ...path, datePeriod: data.query?.datePeriod };
    // Read before the status is requested. If it were read afterwards, a gap that arose during the
    // request would count as already covered, and the summary wouldn't load again.
    const { gaps } = PushNotifications;
    const account = await this.load(AccountsApi.getAccountStatusByOwnerAndType, request);

    // Later spreads win: owner and account type of this page replace those in the server's query.
    // The id from the loaded status replaces the value from the link, which remains only if the
    // status has no type id.
    const query: HistoryQuery = { ...data.query, ...path, accountType: account.type?.id ?? accountType };
    const list = new AccountDataList(query, account.currency);
    const summary = new SingleAccountSummarySimpleList(request, account, {
      gaps,
      loadList: () => list.loadNews(),
    });
    summary.setTurn(this.createTurn());
    this.parts = { query, request, summary };
    return {
      head: summary,
      filters: new AccountSearchFiltersPanel(query, data),
      list,
    };
  }

  /**
   * The period must be copied before the summary reloads, or its totals would belong to the
   * previous period. Summary and list then load side by side, as neither is awaited.
   */
  protected override onSearch(): void {
    if (!this.parts) return;
    const { query, request, summary } = this.parts;
    request.datePeriod = query.datePeriod;
    summary.reload();
    this.reloadList();
  }
}
