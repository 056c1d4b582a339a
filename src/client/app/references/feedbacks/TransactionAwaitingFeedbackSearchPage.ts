import { TransEntryRow } from '@/client/app/banking/TransEntryRow';
import { Parameters } from '@/client/model/Parameters';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { message } from '@/client/utils/text/TranslationHelper';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { PaymentFeedbacksApi } from '@/rest/api/PaymentFeedbacksApi';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';

export class TransactionAwaitingFeedbackSearchPage extends SearchPage<TransactionResult> {
  protected override readonly keptFor = [];

  override getTitle(): string {
    return message('REFERENCES.paymentsAwaitingFeedbackHeading');
  }

  protected override createSearch(): Search<TransactionResult> {
    const list = new QueryDataList({
      search: PaymentFeedbacksApi.searchPaymentAwaitingFeedback,
      query: { user: 'self' },
      createRow: (payment) => TransEntryRow.ofTransaction(payment),
      onTap: ({ id }) => this.navigation.open('FEEDBACK_DETAILS', Parameters.of({ transactionId: id })),
    });
    return { list };
  }
}
