import { Parameters } from '@/client/model/Parameters';
import { SearchPage } from '@/client/ui/frames/SearchPage';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { DataList } from '@/client/widgets/lists/DataList';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import type { Call } from '@/rest/ask';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import { VoucherTransactionRow, type VoucherTransactionRowOptions } from './VoucherTransactionRow';

/** Base of the two lists of voucher transactions. */
export abstract class BaseVoucherTransactionsPage extends SearchPage<VoucherTransaction> {
  protected override readonly keptFor = ['VOUCHER_TRANSACTION'] as const;
  protected override readonly waitsFor = 'rows';
  protected readonly isTopUpEnabled = Configuration.getDataForUser()?.topUpEnabled === true;

  override getTitle(): string {
    return message(
      this.isTopUpEnabled ? 'VOUCHERS.searchTransactionHeading' : 'VOUCHERS.searchHeading.REDEEMS',
    );
  }

  override isBounceEnabled(): boolean {
    return true;
  }

  protected createList<Query extends object>(
    search: Call<Query, readonly VoucherTransaction[]>,
    query: NoInfer<Query>,
    look: Omit<VoucherTransactionRowOptions, 'showsEveryKind'>,
  ): DataList<VoucherTransaction> {
    const options = { ...look, showsEveryKind: this.isTopUpEnabled };
    return new QueryDataList({
      search,
      query,
      createRow: (transaction) => new VoucherTransactionRow(transaction, options),
      onTap: ({ id }) => this.navigation.open('VOUCHER_TRANSACTION', Parameters.ofIds(id)),
    });
  }
}
