/*
 * Searches the user's external payments with the filters and list shared by the transaction
 * searches. No preset is passed, so apart from owner and kind the server's default query applies.
 */
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { TransactionKind } from '@/rest/model/enums';
import { loadTransactionSearch } from './loadTransactionSearch';

export class ExternalPaymentSearchPage extends SearchPage<TransactionResult> {
  protected override readonly title = 'TRANSACTIONS.externalPaymentsSearchHeading';
  protected override readonly keptFor = ['TRANSACTION_DETAILS'] as const;

  protected override createSearch(): Promise<Search<TransactionResult>> {
    return loadTransactionSearch(this, TransactionKind.EXTERNAL_PAYMENT);
  }
}
