import { TransEntryRow } from '@/client/app/banking/TransEntryRow';
import { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';

export class TransactionAwaitingFeedbackDataList extends QueryDataList<{ user: string }, TransactionResult> {
  constructor() {
    super({
      search: PaymentFeedbacksApi.searchPaymentAwaitingFeedback,
      query: { user: 'self' },
      createRow: (payment) => TransEntryRow.ofTransaction(payment),
      onTap: ({ id }) => shell().navigation.open('FEEDBACK_DETAILS', Parameters.of({ transactionId: id })),
    });
    this.setDependentStyle('smallSpace');
  }
}
