/*
 * Holds what the lists of voucher transactions have in common: the heading, the behavior of the
 * page and the handler for a tapped row. Subclasses supply the search, and pass the handler and
 * the top-up flag on to their lists.
 */
import { SearchPage } from '@/client/ui/frames/SearchPage';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { opens } from '@/client/widgets/core/opens';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';

/** Base of two lists: the user's voucher transactions, and the transactions of a single voucher. */
export abstract class BaseVoucherTransactionsPage extends SearchPage<VoucherTransaction> {
  protected override readonly bounces = true;
  protected override readonly keptFor = ['VOUCHER_TRANSACTION'] as const;
  protected override readonly waitsFor = 'rows';
  /**
   * The comparison with true makes missing user data or a missing flag count as disabled.
   */
  protected readonly isTopUpEnabled = Configuration.getDataForUser()?.topUpEnabled === true;

  protected override readonly title = () =>
    message(this.isTopUpEnabled ? 'VOUCHERS.searchTransactionHeading' : 'VOUCHERS.searchHeading.REDEEMS');

  protected readonly openTransaction = opens('VOUCHER_TRANSACTION', ({ id }: VoucherTransaction) => ({ id }));
}
