/*
 * Lists the current user's payments that still await a feedback. A tap passes the payment's id as
 * `transactionId` and not as `id`, so that the details page looks for a payment without expecting
 * a feedback.
 */
import { TransEntryRow } from '@/client/app/banking/TransEntryRow';
import { opens } from '@/client/widgets/core/opens';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';

export class TransactionAwaitingFeedbackDataList extends QueryDataList<{ user: string }, TransactionResult> {
  constructor() {
    super({
      search: PaymentFeedbacksApi.searchPaymentAwaitingFeedback,
      query: { user: 'self' },
      createRow: (payment) => TransEntryRow.ofTransaction(payment),
      onTap: opens('FEEDBACK_DETAILS', ({ id }) => ({ transactionId: id })),
    });
    this.setDependentStyle('smallSpace');
  }
}
