/*
 * Lists an account's past payments by connecting the history search of AccountsApi with
 * TransEntryRow. The query is handed in from outside and goes on to the base class, and a tap on a
 * row opens the details of that payment by its id.
 */
import { opens } from '@/client/widgets/core/opens';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import type { RequestOf } from '@/rest/ask';
import type { AccountHistoryEntry } from '@/rest/model/banking/Account';
import type { Currency } from '@/rest/model/banking/Currency';
import { TransEntryRow } from '../TransEntryRow';

/**
 * Derived from the API function, so that list, filters and page agree with what the request
 * accepts.
 */
export type HistoryQuery = RequestOf<typeof AccountsApi.searchAccountHistory>;

/** The history of an account. */
export class AccountDataList extends QueryDataList<HistoryQuery, AccountHistoryEntry> {
  constructor(query: HistoryQuery, currency: Currency | undefined) {
    super({
      search: AccountsApi.searchAccountHistory,
      query,
      // The amount of an entry is shown in the account's currency, which comes from the
      // constructor.
      createRow: (entry) => TransEntryRow.ofHistoryEntry(entry, currency),
      onTap: opens('TRANSFER_DETAILS', ({ id }) => ({ id })),
    });
    this.setDependentStyle('smallSpace');
  }
}
