/*
 * Connects the search for the transactions of a single voucher with the rows that show them. The
 * query selects the voucher, while the look supplies what the rows can't read from a transaction.
 */
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { RequestOf } from '@/rest/ask';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import { VoucherTransactionRow, type VoucherTransactionRowOptions } from './VoucherTransactionRow';

type Query = RequestOf<typeof VouchersApi.searchVoucherTransactions>;

/** The transactions of one voucher. */
export class VoucherTransactionDataList extends QueryDataList<Query, VoucherTransaction> {
  constructor(
    query: Query,
    look: VoucherTransactionRowOptions,
    onTap: (transaction: VoucherTransaction) => void,
  ) {
    super({
      search: VouchersApi.searchVoucherTransactions,
      query,
      // The currency in the look reaches the rows here.
      createRow: (transaction) => new VoucherTransactionRow(transaction, look),
      onTap,
    });
  }
}
