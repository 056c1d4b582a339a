import { message } from '@/client/utils/text/TranslationHelper';
import type { AccountHistoryData } from '@/rest/model/banking/SearchData';
import { directionFilter } from '../filters/choiceFilters';
import { customFieldsFilter } from '../filters/customFieldsFilter';
import { FilterListPanel } from '../filters/FilterListPanel';
import { presetPeriodFilter, textFilter, userFilter } from '../filters/valueFilters';
import type { HistoryQuery } from './AccountDataList';

export class AccountSearchFiltersPanel extends FilterListPanel<HistoryQuery> {
  constructor(query: HistoryQuery, data: AccountHistoryData) {
    const filters = [
      directionFilter(query),
      textFilter(query, 'description', message('PAYMENTS.description')),
      userFilter(query),
      presetPeriodFilter(query, data),
      customFieldsFilter(query, data),
    ];
    super(query, filters, true);
  }
}
