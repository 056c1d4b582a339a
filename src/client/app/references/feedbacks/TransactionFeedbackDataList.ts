/*
 * Lists payment feedbacks, and opens the feedback details page on a tap.
 */
import { PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import { RatingDataList, type UserRatingQuery } from '../RatingDataList';

export class TransactionFeedbackDataList extends RatingDataList {
  constructor(query: UserRatingQuery) {
    super(PaymentFeedbacksApi.searchPaymentFeedbacks, query, 'FEEDBACK_DETAILS');
  }
}
