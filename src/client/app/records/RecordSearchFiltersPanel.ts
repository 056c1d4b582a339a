/*
 * Offers the filters for a record search. They share the `query` object that the caller passes in,
 * and the filter for custom fields writes its values straight into it. Which filters appear
 * depends on the user's role, the owner of the records and the search data; a condition that isn't
 * met leaves false in the list instead of a filter.
 */
import { formFilter } from '@/client/ui/filters/customFieldsFilter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { lookUpFilter, periodFilter, textFilter } from '@/client/ui/filters/valueFilters';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { fromSearchParams, toSearchParams } from '@/client/utils/customFields/searchParams';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { present } from '@/client/widgets/core/parts';
import type { RecordsApi } from '@/rest/api/customization/RecordsApi';
import type { RequestOf } from '@/rest/ask';
import type { RecordsDataForSearch } from '@/rest/model/operations/CustomRecord';

export type RecordQuery = RequestOf<typeof RecordsApi.searchOwnerRecords>;

export class RecordSearchFiltersPanel extends FilterListPanel<RecordQuery> {
  constructor(query: RecordQuery, data: RecordsDataForSearch) {
    const isStaff = LoggedUser.isAdministratorOrBroker();
    const isOfSystem = query.owner === 'system';
    // Only fields that the server names in `fieldsInSearch` can be searched.
    const offered = EntityHelper.filterByKeys(data.customFields, data.fieldsInSearch);
    super(query, [
      (isStaff || !data.hideKeywordsSearch) && textFilter(query, 'keywords', 'MARKETPLACE.keywords'),
      isOfSystem && lookUpFilter(query, 'createdBy', 'RECORDS.createdBy'),
      isOfSystem && periodFilter(query, 'creationPeriod', 'RECORDS.creationPeriod'),
      formFilter(offered, {
        read: () =>
          fromSearchParams(present([...(query.customFields ?? []), ...(query.profileFields ?? [])]), offered),
        write: (values) => {
          // The new values replace the former list as a whole.
          query.customFields = toSearchParams(values);
        },
      }),
    ]);
  }
}
