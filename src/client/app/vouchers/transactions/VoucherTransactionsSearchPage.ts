/*
 * Lists the transactions of the voucher whose id is in the page's parameters, without any filters.
 * The currency for the rows comes from a handover by another page, and the list also works if
 * nothing was handed over.
 */
import type { Search } from '@/client/ui/frames/SearchPage';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import { BaseVoucherTransactionsPage } from './BaseVoucherTransactionsPage';
import { currencyOfVoucher } from './currencyOfVoucher';
import { VoucherTransactionDataList } from './VoucherTransactionDataList';

/** The transactions of one voucher. */
export class VoucherTransactionsSearchPage extends BaseVoucherTransactionsPage {
  protected override createSearch(): Search<VoucherTransaction> {
    const voucher = currencyOfVoucher.take(this);
    const key = this.parameters.getRequiredString('id');
    // A currency that was handed over for a different voucher is ignored, as it could label the
    // amounts wrongly.
    const currency = voucher?.id === key ? voucher.currency : null;
    const look = { currency, showsBy: true, showsEveryKind: this.isTopUpEnabled };
    return { list: new VoucherTransactionDataList({ key }, look, this.openTransaction) };
  }
}
