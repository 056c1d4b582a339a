/*
 * Lists the installments of a previewed payment, one row each. The list passes the whole preview
 * on to every row, because the row takes the currency from it for both the fees and the main
 * amount. A preview without installments gives an empty list.
 */
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { message } from '@/client/utils/text/TranslationHelper';
import { createAmount } from '@/client/widgets/display/createAmount';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { InstallmentPreview, PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import { JsonHelper } from '@/rest/model/json/JsonHelper';

export class InstallmentsPreviewSimpleList extends SimpleList<InstallmentPreview> {
  constructor(preview: PaymentPreview) {
    super();
    this.setTitle(message('PAYMENTS.installments'));
    this.setRowResolver((installment) => new InstallmentPreviewRow(installment, preview));
    this.setItems(preview.installments ?? []);
  }
}

class InstallmentPreviewRow extends ListRow {
  constructor(installment: InstallmentPreview, { currency }: PaymentPreview) {
    const format = formatter();
    // The main amount is shown apart from the fees, which get a line each, such as "Service:
    // 0.50". Without fees, `lines` stays undefined.
    super({
      picture: { text: installment.number?.toString() },
      title: formatDay(installment.dueDate),
      lines: installment.fees?.map((fee) => {
        const amount = formatMoney(currency, fee.amount);
        return `${format.formatName(fee.fee)}: ${amount}`;
      }),
      figure: createAmount(currency, JsonHelper.getBigDecimal(installment, 'mainAmount'), 'plain'),
    });
  }
}
