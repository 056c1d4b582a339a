import { formatter } from '@/client/utils/format/MobileFormatter';
import { RecordsApi } from '@/rest/api/customization/RecordsApi';
import type { CustomRecord } from '@/rest/model/operations/CustomRecord';
import { firstPresent } from '@/utils/MobileUtils';
import { AbstractAutoCompleteField } from './AbstractAutoCompleteField';
import type { LabelResolver } from './AutocompleteOptionList';

/** A field for a record, which the user finds by typing its id. */
export class RecordAutoCompleteField extends AbstractAutoCompleteField<CustomRecord> {
  protected override createLabelResolver(): LabelResolver<CustomRecord> {
    // In a stored value, the server sends the record without its type.
    return {
      getText: (record) =>
        record.type ? formatter().formatRecordLabel(record) : firstPresent(record.display, record.id),
    };
  }

  protected override async search(id: string): Promise<CustomRecord[]> {
    return [await this.turn.load(RecordsApi.viewRecord, { id })];
  }
}
