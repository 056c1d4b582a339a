/*
 * Searches payment requests, narrowed by the parameters with which the page was opened. They
 * become a preset that is laid over the server's default query.
 */
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { PaymentRequestStatusEnum, TransactionKind, TransferDirectionEnum } from '@/rest/model/enums';
import { loadTransactionSearch } from './loadTransactionSearch';

const { OPEN, SCHEDULED, CANCELED, DENIED, EXPIRED, PROCESSED } = PaymentRequestStatusEnum;

export class PaymentRequestSearchPage extends SearchPage<TransactionResult> {
  protected override readonly title = 'TRANSACTIONS.paymentRequestsHeading';
  protected override readonly keptFor = ['TRANSACTION_DETAILS'] as const;

  protected override createSearch(): Promise<Search<TransactionResult>> {
    const paymentRequestStatuses = this.getStatuses();
    const direction = this.parameters.getEnum('direction', TransferDirectionEnum);
    // A parameter that wasn't given must add no key at all: a key holding null would overwrite the
    // server's default. Spreading null adds nothing.
    return loadTransactionSearch(this, TransactionKind.PAYMENT_REQUEST, {
      preset: { ...(paymentRequestStatuses && { paymentRequestStatuses }), ...(direction && { direction }) },
    });
  }

  /**
   * Scheduled requests count as open. Open wins if both parameters are set, and null means that
   * the statuses are not restricted by the page.
   */
  private getStatuses(): PaymentRequestStatusEnum[] | null {
    if (this.parameters.getChoice('paymentRequestOpen')) return [OPEN, SCHEDULED];
    return this.parameters.getChoice('paymentRequestClosed') ? [CANCELED, DENIED, EXPIRED, PROCESSED] : null;
  }
}
