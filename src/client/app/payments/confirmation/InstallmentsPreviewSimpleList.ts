import { message } from '@/client/utils/text/TranslationHelper';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { InstallmentPreview, PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import { InstallmentPreviewRow } from './InstallmentPreviewRow';

export class InstallmentsPreviewSimpleList extends SimpleList<InstallmentPreview> {
  constructor(preview: PaymentPreview) {
    super();
    this.setTitle(message('PAYMENTS.installments'));
    this.setRowResolver((installment) => new InstallmentPreviewRow(installment, preview));
    this.setItems(preview.installments ?? []);
  }
}
