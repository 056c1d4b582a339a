import { Icon } from '@/client/model/Icon';
import { message } from '@/client/utils/text/TranslationHelper';
import { PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import { type RatingKind, RatingsSearchPage } from '../RatingsSearchPage';
import { TransactionFeedbackDataList } from './TransactionFeedbackDataList';

export class TransactionFeedbackSearchPage extends RatingsSearchPage {
  protected override readonly keptFor = ['FEEDBACK_DETAILS'] as const;
  protected override readonly kind: RatingKind = {
    usage: 'PAYMENT_FEEDBACK',
    icon: Icon.FEEDBACK,
    getData: PaymentFeedbacksApi.getPaymentFeedbacksDataForSearch,
    getStatistics: PaymentFeedbacksApi.getPaymentFeedbackStatistics,
    createList: (query) => new TransactionFeedbackDataList(query),
  };

  override getTitle(): string {
    return message('REFERENCES.searchFeedbackHeading');
  }
}
