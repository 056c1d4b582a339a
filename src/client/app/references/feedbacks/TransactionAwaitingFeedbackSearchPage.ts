import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { message } from '@/client/utils/text/TranslationHelper';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { TransactionAwaitingFeedbackDataList } from './TransactionAwaitingFeedbackDataList';

export class TransactionAwaitingFeedbackSearchPage extends SearchPage<TransactionResult> {
  protected override readonly keptFor = [];

  override getTitle(): string {
    return message('REFERENCES.paymentsAwaitingFeedbackHeading');
  }

  protected override createSearch(): Search<TransactionResult> {
    return { list: new TransactionAwaitingFeedbackDataList() };
  }
}
