/*
 * Asks the server for the one transaction that has the typed key, and labels it with its formatted
 * number. If there is none, the request fails, and `find` of the base class turns that into an
 * empty list.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import type { TransactionReference } from '@/rest/model/banking/Transaction';
import { AbstractAutoCompleteField } from './AbstractAutoCompleteField';
import type { LabelResolver } from './AutocompleteOptionList';

/** A transaction, found by its number or its identifier. */
export class TransactionAutoCompleteField extends AbstractAutoCompleteField<TransactionReference> {
  protected override createLabelResolver(): LabelResolver<TransactionReference> {
    return { getText: (entity) => formatter().formatTransactionNumber(entity) };
  }

  protected override async search(key: string): Promise<TransactionReference[]> {
    return [await this.turn.load(TransactionsApi.viewTransaction, { key })];
  }
}
