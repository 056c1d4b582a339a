import { Icon } from '@/client/model/Icon';
import { message } from '@/client/utils/text/TranslationHelper';
import { PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import { type RatingKind, RatingsSearchPage } from '../RatingsSearchPage';

export class TransactionFeedbackSearchPage extends RatingsSearchPage {
  protected override readonly keptFor = ['FEEDBACK_DETAILS'] as const;
  protected override readonly kind: RatingKind = {
    usage: 'PAYMENT_FEEDBACK',
    icon: Icon.FEEDBACK,
    details: 'FEEDBACK_DETAILS',
    getData: PaymentFeedbacksApi.getPaymentFeedbacksDataForSearch,
    getStatistics: PaymentFeedbacksApi.getPaymentFeedbackStatistics,
    search: PaymentFeedbacksApi.searchPaymentFeedbacks,
  };

  override getTitle(): string {
    return message('REFERENCES.searchFeedbackHeading');
  }
}
