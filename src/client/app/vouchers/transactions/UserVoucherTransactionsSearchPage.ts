import type { Search } from '@/client/ui/frames/SearchPage';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import { BaseVoucherTransactionsPage } from './BaseVoucherTransactionsPage';
import { VoucherTransactionSearchFilterPanel } from './VoucherTransactionSearchFilterPanel';

/** What the user has redeemed and topped up. */
export class UserVoucherTransactionsSearchPage extends BaseVoucherTransactionsPage {
  protected override async createSearch(): Promise<Search<VoucherTransaction>> {
    const data = await this.load(VouchersApi.getUserVoucherTransactionsDataForSearch, { user: 'self' });
    const query = { ...data.query, user: 'self' };
    const showsBy = Boolean(data.operators?.length);
    return {
      filters: new VoucherTransactionSearchFilterPanel(query, data, this.isTopUpEnabled),
      list: this.createList(VouchersApi.searchUserVoucherTransactions, query, { showsBy }),
    };
  }
}
