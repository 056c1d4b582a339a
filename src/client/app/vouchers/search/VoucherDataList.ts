import { Icon } from '@/client/model/Icon';
import { getVoucherTitle } from '@/client/utils/compatibility/vouchers';
import { formatDay, formatMoment } from '@/client/utils/format/serverDates';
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

export class VoucherDataList extends QueryDataList<Query, Voucher> {
  constructor(query: Query, onTap: (voucher: Voucher) => void) {
    super({
      search: VouchersApi.searchUserVouchers,
      query,
      createRow: (voucher) => new VoucherRow(voucher),
      onTap,
    });
  }
}
