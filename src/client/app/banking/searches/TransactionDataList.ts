/*
 * Runs a search for transactions, shows each result as a payment row and opens its details on a
 * tap. Pages don't create the query here: they pass one in that their filters share.
 */
import { opens } from '@/client/widgets/core/opens';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import type { RequestOf } from '@/rest/ask';
import type { Currency } from '@/rest/model/banking/Currency';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { TransactionKind } from '@/rest/model/enums';
import { nameOf } from '@/rest/model/enums/serverEnum';
import { TransEntryRow } from '../TransEntryRow';

export type TransactionQuery = RequestOf<typeof TransactionsApi.searchTransactions>;

/** The list of results that all searches for transactions share. */
export class TransactionDataList extends QueryDataList<TransactionQuery, TransactionResult> {
  /** @param currency the account's, when the search is for a single account */
  constructor(query: TransactionQuery, currency?: Currency) {
    super({
      search: TransactionsApi.searchTransactions,
      query,
      // Without a currency from the caller, the row has to find one by the key in the transaction.
      createRow: (transaction) => TransEntryRow.ofTransaction(transaction, currency),
      onTap: TransactionDataList.openDetails,
    });
  }

  /**
   * The details need the kind as well as the id. It is passed by its name, as page parameters are
   * for other enums.
   */
  static readonly openDetails = opens('TRANSACTION_DETAILS', ({ id, kind }: TransactionResult) => ({
    id,
    kind: nameOf(TransactionKind, kind),
  }));
}
