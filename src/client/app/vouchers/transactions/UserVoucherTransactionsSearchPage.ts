/*
 * Loads the search data for the user's own voucher transactions and derives the query, the look of
 * the rows and the filters from them. The filter panel and the list receive the same query object.
 * Rows and filters both depend on whether top-ups are enabled.
 */
import type { Search } from '@/client/ui/frames/SearchPage';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import { BaseVoucherTransactionsPage } from './BaseVoucherTransactionsPage';
import { UserVoucherTransactionDataList } from './UserVoucherTransactionDataList';
import { VoucherTransactionSearchFilterPanel } from './VoucherTransactionSearchFilterPanel';

/** The list of all redeems and top-ups of vouchers that the user has made. */
export class UserVoucherTransactionsSearchPage extends BaseVoucherTransactionsPage {
  protected override async createSearch(): Promise<Search<VoucherTransaction>> {
    const data = await this.load(VouchersApi.getUserVoucherTransactionsDataForSearch, { user: 'self' });
    const query = { ...data.query, user: 'self' };
    // Who made a transaction matters only if the user has operators; a missing list counts as
    // none.
    const look = { showsBy: Boolean(data.operators?.length), showsEveryKind: this.isTopUpEnabled };
    return {
      filters: new VoucherTransactionSearchFilterPanel(query, data, this.isTopUpEnabled),
      list: new UserVoucherTransactionDataList(query, look, this.openTransaction),
    };
  }
}
