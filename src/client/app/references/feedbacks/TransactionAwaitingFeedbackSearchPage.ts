/*
 * Shows the payments awaiting feedback as a plain list, without a head or filters. Nothing has to
 * be loaded beforehand, so `createSearch` returns its result directly.
 */
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { TransactionAwaitingFeedbackDataList } from './TransactionAwaitingFeedbackDataList';

export class TransactionAwaitingFeedbackSearchPage extends SearchPage<TransactionResult> {
  protected override readonly title = 'REFERENCES.paymentsAwaitingFeedbackHeading';
  protected override readonly keptFor = [];

  protected override createSearch(): Search<TransactionResult> {
    return { list: new TransactionAwaitingFeedbackDataList() };
  }
}
