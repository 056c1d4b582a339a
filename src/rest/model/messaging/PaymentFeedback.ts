import type { Transaction } from '@/rest/model/banking/Transaction';
import type { ReferenceLevelEnum } from '@/rest/model/enums';

/** The payer's rating of a payment, with the comments of the receiver and of the administration. */
export interface PaymentFeedback {
  readonly date?: string;
  readonly level?: ReferenceLevelEnum;
  readonly comments?: string;
  readonly replyComments?: string;
  readonly replyCommentsDate?: string;
  readonly managerComments?: string;
  readonly managerCommentsDate?: string;
  readonly transaction?: Transaction;
  readonly canGive?: boolean;
  readonly canReply?: boolean;
  readonly canEdit?: boolean;
}

export interface PaymentFeedbackDataForGive {
  readonly canGive?: boolean;
  readonly deadline?: string;
  readonly feedback?: Pick<PaymentFeedback, 'level' | 'comments'>;
}
