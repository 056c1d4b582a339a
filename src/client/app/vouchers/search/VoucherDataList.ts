/*
 * Lists the vouchers that a user search finds and reloads them when notifications call for it. The
 * list hands its search, query and row factory to the base class, which builds a `VoucherRow` from
 * a voucher. Between refreshes, the list remembers the value of `PushNotifications.gaps` that its
 * content is based on, and `followNotifications` reads it through a getter.
 */
import { Icon } from '@/client/model/Icon';
import { askPatiently } from '@/client/utils/askPatiently';
import { getVoucherTitle } from '@/client/utils/compatibility/vouchers';
import { formatDay, formatMoment } from '@/client/utils/format/serverDates';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { followNotifications } from '@/client/widgets/core/followNotifications';
import { createAmount } from '@/client/widgets/display/createAmount';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { RequestOf } from '@/rest/ask';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Voucher } from '@/rest/model/vouchers/Voucher';
import { createVoucherStatus } from '../voucherParts';
import { formatInCurrencyOf, labelled } from '../voucherTexts';

class VoucherRow extends ListRow {
  constructor(voucher: Voucher) {
    const { type, status, amount, creationDate, expirationDate } = voucher;
    // Decides between two looks. With an amount of 50 and a balance of 20, the figure is 20 and an
    // extra line shows 50 as the amount at creation. Without a balance, the figure is 50 and that
    // line is left out.
    const balance = JsonHelper.getBigDecimal(voucher, 'balance');
    super({
      picture: { image: type?.image, icon: Icon.QR },
      title: getVoucherTitle(type),
      lines: [
        labelled('VOUCHERS.creationDate', formatMoment(creationDate)),
        labelled('VOUCHERS.expirationDate', formatDay(expirationDate)),
        balance && labelled('VOUCHERS.amountAtCreation', formatInCurrencyOf(type, amount)),
      ],
      status: createVoucherStatus(status),
      figure: createAmount(
        type?.configuration?.currency,
        balance ?? JsonHelper.getBigDecimal(voucher, 'amount'),
      ),
    });
    this.addStyleName('voucherRow');
  }
}

type Query = RequestOf<typeof VouchersApi.searchUserVouchers>;

/** The vouchers of a user. Shops redeem them and top them up while the user looks at them. */
export class VoucherDataList extends QueryDataList<Query, Voucher> {
  /**
   * The value of `PushNotifications.gaps` from before the last successful refresh, or from the
   * construction of the list if there was none.
   */
  private gaps = PushNotifications.gaps;

  constructor(query: Query, onTap: (voucher: Voucher) => void) {
    super({
      search: VouchersApi.searchUserVouchers,
      query,
      createRow: (voucher) => new VoucherRow(voucher),
      onTap,
    });
    // The field is passed as a function because `refresh` replaces its value; a plain value would
    // stay at that of the construction.
    followNotifications(
      this.element,
      () => this.gaps,
      () => askPatiently(this.newsTurn, () => this.refresh()),
    );
  }

  override async refresh(): Promise<void> {
    // Read before the request is sent: if the value changes while the response is under way, the
    // list keeps the older one and the difference stays visible. If the request fails, the field
    // isn't updated either.
    const { gaps } = PushNotifications;
    await super.refresh();
    this.gaps = gaps;
  }
}
