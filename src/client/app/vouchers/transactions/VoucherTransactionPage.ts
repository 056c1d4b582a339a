/*
 * Loads a voucher transaction by its id and shows its amount, its details and a menu of related
 * pages. The loaded transaction and the page's parameters decide which menu entries appear. Some
 * entries open a new page, while others return to a page that is already in the history, so that
 * the user doesn't go around in circles.
 */
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { GivenParameters } from '@/client/model/Parameters';
import { Page } from '@/client/ui/Page';
import { getVoucherTitle } from '@/client/utils/compatibility/vouchers';
import { formatMoment } from '@/client/utils/format/serverDates';
import { translationHandler } from '@/client/utils/text/translationHandler';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import { VoucherTransactionKind } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import { isBlank } from '@/utils/MobileUtils';
import { goBackToOrigin } from '../goBackToOrigin';
import { row } from '../voucherParts';
import { formatInCurrencyOf } from '../voucherTexts';

/**
 * Gives the details box a heading for the kind of transaction; the title of the page itself is the
 * same for all kinds.
 */
const HeadingTranslationHandler = translationHandler({
  [VoucherTransactionKind.CHARGEBACK]: 'VOUCHERS.chargebackDetails',
  [VoucherTransactionKind.REDEEM]: 'VOUCHERS.redeemDetails',
  [VoucherTransactionKind.TOP_UP]: 'VOUCHERS.topupDetails',
});

/** One redeem, top-up or chargeback. This page also opens after the user has redeemed or topped up a voucher. */
export class VoucherTransactionPage extends Page {
  protected override readonly title = 'VOUCHERS.transactionHeading';

  protected override async createWidget(): Promise<Content> {
    const id = this.parameters.getRequiredString('id');
    const transaction = await this.load(VouchersApi.viewVoucherTransaction, { id });
    const { kind, type, token, date, user } = transaction;
    // Shown without its sign, since the heading already tells the kind: -20 appears as 20. A
    // missing amount is passed on without calling `abs`.
    const amount = formatInCurrencyOf(type, JsonHelper.getBigDecimal(transaction, 'amount')?.abs());
    return column(
      new DetailsHead({ picture: { image: type?.image, icon: Icon.VOUCHERS }, amount }),
      new DetailsBox({ title: HeadingTranslationHandler.translate(kind) }).addRows(
        row('VOUCHERS.title', getVoucherTitle(type)),
        row('VOUCHERS.token', token),
        row('VOUCHERS.date', formatMoment(date)),
        row('VOUCHERS.by', user && new ProfileLink(user)),
        row('VOUCHERS.amount', amount),
      ),
      this.createActions(transaction),
    );
  }

  /**
   * Names both lists of transactions as possible origins, because the page can be opened from
   * either of them.
   */
  protected override readonly onBack = () =>
    goBackToOrigin('VOUCHER_TRANSACTION_SEARCH', 'VOUCHER_USER_TRANSACTION_SEARCH');

  /**
   * An entry whose condition fails becomes a falsy value in the array instead of a menu item. The
   * first condition looks at the page's parameters, the others at the transaction.
   */
  private createActions({ voucherId, payment, chargedBackBy }: VoucherTransaction): MenuList {
    return new MenuList([
      this.parameters.getBoolean('redeemDone') && {
        icon: Icon.MENU_REDEEM_VOUCHER,
        key: 'VOUCHERS.redeemAnotherVoucher',
        // Null, because the form for the next voucher needs nothing from this transaction.
        onTap: () => this.returnOrOpen('REDEEM_VOUCHER', null),
      },
      !isBlank(voucherId) && {
        icon: Icon.REDEEMED_VOUCHERS,
        key: 'VOUCHERS.viewVoucher',
        // The id has to be passed even when going back. If the details page in the history showed
        // voucher A and this transaction belongs to B, it must now show B.
        onTap: () => this.returnOrOpen('VOUCHER_DETAILS', { id: voucherId }),
      },
      payment && {
        icon: Icon.RECEIPT,
        key: 'VOUCHERS.viewTransaction',
        onTap: () => this.navigation.open('TRANSACTION_DETAILS', { id: payment.id }),
      },
      chargedBackBy && {
        icon: Icon.CHARGEBACK,
        key: 'VOUCHERS.viewChargeback',
        // Opens this same kind of page for the chargeback. Just the id is passed, so `redeemDone`
        // isn't carried over to it.
        onTap: () => this.navigation.open('VOUCHER_TRANSACTION', { id: chargedBackBy.id }),
      },
    ]);
  }

  /**
   * Unlike `backOrOpen`, this also passes the parameters when it goes back: the page in the history may have shown
   * another voucher.
   */
  private returnOrOpen(anchor: MobilePageAnchor, parameters: GivenParameters | null): void {
    const anchors = [anchor];
    // The history is searched first, and `open` is used only if the page isn't in it. Both calls
    // get the same parameters, so the target shows the same content either way.
    if (this.navigation.findInHistory(anchors)) this.navigation.back({ anchors, parameters });
    else this.navigation.open(anchor, parameters);
  }
}
