/*
 * Connects the search for a user's voucher transactions with the rows that show them. The base
 * class gets the search and the query; the look and the tap handler come from the page.
 */
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { RequestOf } from '@/rest/ask';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import { VoucherTransactionRow, type VoucherTransactionRowOptions } from './VoucherTransactionRow';

type Query = RequestOf<typeof VouchersApi.searchUserVoucherTransactions>;

/** The transactions that one user made, on any voucher. */
export class UserVoucherTransactionDataList extends QueryDataList<Query, VoucherTransaction> {
  constructor(
    query: Query,
    look: VoucherTransactionRowOptions,
    onTap: (transaction: VoucherTransaction) => void,
  ) {
    super({
      search: VouchersApi.searchUserVoucherTransactions,
      query,
      // The same look applies to every row, so it has to be known before the list is created.
      createRow: (transaction) => new VoucherTransactionRow(transaction, look),
      onTap,
    });
  }
}
