import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { RecordsApi } from '@/rest/api/customization/RecordsApi';
import type { RecordResult, RecordsDataForSearch } from '@/rest/model/operations/CustomRecord';
import { RecordRow } from './RecordRow';
import type { RecordQuery } from './RecordSearchFiltersPanel';

export class RecordDataList extends QueryDataList<RecordQuery, RecordResult> {
  constructor(
    query: RecordQuery,
    data: RecordsDataForSearch,
    isTiled: boolean,
    onTap: (record: RecordResult) => void,
  ) {
    super({
      search: RecordsApi.searchOwnerRecords,
      query,
      createRow: (record) => new RecordRow(record, data, isTiled),
      onTap,
    });
    this.setDependentStyle('noSpace', true);
  }
}
