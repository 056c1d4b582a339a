/*
 * Adapts the inherited ratings search to payment feedback by supplying the title, the icon, the
 * API calls for data and statistics, and a factory that builds the result list from a query. The
 * search itself runs in the base class.
 */
import { Icon } from '@/client/model/Icon';
import { PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import { type RatingKind, RatingsSearchPage } from '../RatingsSearchPage';
import { TransactionFeedbackDataList } from './TransactionFeedbackDataList';

export class TransactionFeedbackSearchPage extends RatingsSearchPage {
  protected override readonly title = 'REFERENCES.searchFeedbackHeading';
  protected override readonly keptFor = ['FEEDBACK_DETAILS'] as const;
  protected override readonly kind: RatingKind = {
    usage: 'PAYMENT_FEEDBACK',
    icon: Icon.FEEDBACK,
    getData: PaymentFeedbacksApi.getPaymentFeedbacksDataForSearch,
    getStatistics: PaymentFeedbacksApi.getPaymentFeedbackStatistics,
    createList: (query) => new TransactionFeedbackDataList(query),
  };
}
