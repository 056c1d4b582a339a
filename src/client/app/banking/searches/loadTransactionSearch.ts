/*
 * Prepares a search for transactions in two steps: it asks the server for the choices and the
 * default query, then creates the filters and the list around one merged query. Pages differ only
 * in the kind and the options they pass.
 */
import type { Search } from '@/client/ui/frames/SearchPage';
import type { Page } from '@/client/ui/Page';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import type { Currency } from '@/rest/model/banking/Currency';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { type TransactionKind, TransactionSearchContextEnum } from '@/rest/model/enums';
import { TransactionDataList, type TransactionQuery } from './TransactionDataList';
import { TransactionSearchFiltersPanel } from './TransactionSearchFiltersPanel';

interface TransactionSearchOptions {
  /** What the page adds to the default query that the server sends. */
  readonly preset?: Omit<TransactionQuery, 'owner'>;
  readonly currency?: Currency;
  readonly isCompact?: boolean;
}

/** Loads the filters and the list of a search for the user's transactions of one kind. */
export async function loadTransactionSearch(
  page: Page,
  kind: TransactionKind,
  { preset, currency, isCompact }: TransactionSearchOptions = {},
): Promise<Search<TransactionResult> & { readonly query: TransactionQuery }> {
  // Used for both the request and the query, so that the choices offered belong to the
  // transactions that are searched.
  const scope = { owner: 'self', kinds: [kind] };
  const data = await page.load(TransactionsApi.getTransactionsDataForSearch, {
    ...scope,
    context: TransactionSearchContextEnum.SPECIFIC_KINDS,
  });
  // Later parts win. The server's defaults come first, owner and kind replace theirs, and the
  // preset replaces both: preset statuses of open and scheduled, for example, take the place of
  // any default statuses.
  const query: TransactionQuery = { ...data.query, ...scope, ...preset };
  // The query is returned as the same object that the filters and the list hold, so a caller sees
  // what the user changes.
  return {
    query,
    filters: new TransactionSearchFiltersPanel(query, data, isCompact),
    list: new TransactionDataList(query, currency),
  };
}
