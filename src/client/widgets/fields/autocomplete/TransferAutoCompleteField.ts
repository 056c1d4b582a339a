/*
 * Looks up one transfer by the typed key. The result has the same type as that of the transaction
 * field, and so gets its label from the same formatter method.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { TransfersApi } from '@/rest/api/banking/TransfersApi';
import type { TransactionReference } from '@/rest/model/banking/Transaction';
import { AbstractAutoCompleteField } from './AbstractAutoCompleteField';
import type { LabelResolver } from './AutocompleteOptionList';

/** A transfer, found by its number or its identifier. */
export class TransferAutoCompleteField extends AbstractAutoCompleteField<TransactionReference> {
  protected override createLabelResolver(): LabelResolver<TransactionReference> {
    return { getText: (entity) => formatter().formatTransactionNumber(entity) };
  }

  protected override async search(key: string): Promise<TransactionReference[]> {
    // The base class expects a list, so the single answer is wrapped.
    return [await this.turn.load(TransfersApi.viewTransfer, { key })];
  }
}
