import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { Installment, Transaction } from '@/rest/model/banking/Transaction';
import { type InstallmentCommands, InstallmentViewRow } from './InstallmentViewRow';
import type { ShownPayment } from './ShownPayment';

/** The installments or occurrences of a payment. A tap on a processed one opens its transfer. */
export class InstallmentsSimpleList extends SimpleList<Installment> {
  constructor({ installments, occurrences, currency }: Transaction, commands: InstallmentCommands) {
    super();
    this.setTitle(message('PAYMENTS.installments'));
    this.setRowResolver((installment) => new InstallmentViewRow(installment, currency, commands));
    this.setRowClickHandler(({ transferId }) => {
      if (transferId) shell().navigation.open('TRANSFER_DETAILS', { id: transferId });
    });
    this.setItems(installments ?? occurrences ?? []);
  }

  /** A single installment isn't listed: the details of the payment already show it. */
  static isWanted({ transaction = {}, isScheduled, isRecurring }: ShownPayment): boolean {
    const { installments, occurrences } = transaction;
    return (
      (isScheduled || isRecurring) && ((installments?.length ?? 0) > 1 || (occurrences?.length ?? 0) > 0)
    );
  }
}
