import { formatter } from '@/client/utils/format/MobileFormatter';
import { RecordsApi } from '@/rest/api/customization/RecordsApi';
import type { CustomRecord } from '@/rest/model/operations/CustomRecord';
import { firstPresent } from '@/utils/MobileUtils';
import { AbstractAutoCompleteField } from './AbstractAutoCompleteField';
import type { LabelResolver } from './AutocompleteOptionList';

/** A record, found by its identifier. */
export class RecordAutoCompleteField extends AbstractAutoCompleteField<CustomRecord> {
  protected override createLabelResolver(): LabelResolver<CustomRecord> {
    // The record of a stored value has no type.
    return {
      getText: (record) =>
        record.type ? formatter().formatRecordLabel(record) : firstPresent(record.display, record.id),
    };
  }

  protected override async search(id: string): Promise<CustomRecord[]> {
    return [await this.turn.load(RecordsApi.viewRecord, { id })];
  }
}
