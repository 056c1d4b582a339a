import type { Search } from '@/client/ui/frames/SearchPage';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import { BaseVoucherTransactionsPage } from './BaseVoucherTransactionsPage';
import { currencyOfVoucher } from './currencyOfVoucher';

/** The transactions of one voucher. */
export class VoucherTransactionsSearchPage extends BaseVoucherTransactionsPage {
  protected override createSearch(): Search<VoucherTransaction> {
    const voucher = currencyOfVoucher.take(this);
    const key = this.parameters.getRequiredString('id');
    const currency = voucher?.id === key ? voucher.currency : null;
    return {
      list: this.createList(VouchersApi.searchVoucherTransactions, { key }, { currency, showsBy: true }),
    };
  }
}
