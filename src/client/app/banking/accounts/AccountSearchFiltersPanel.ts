/*
 * Offers the filters of an account's history: direction, description, user, period and custom
 * fields. Each filter is bound to the same query object that the page gives to its list, and the
 * data from the server feeds the filters for period and custom fields.
 */
import { directionFilter } from '@/client/ui/filters/choiceFilters';
import { customFieldsFilter } from '@/client/ui/filters/customFieldsFilter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { presetPeriodFilter, textFilter, userFilter } from '@/client/ui/filters/valueFilters';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { AccountHistoryData } from '@/rest/model/banking/SearchData';
import type { HistoryQuery } from './AccountDataList';

export class AccountSearchFiltersPanel extends FilterListPanel<HistoryQuery> {
  constructor(query: HistoryQuery, data: AccountHistoryData) {
    // Created apart from its filter because the search handler needs `this`, which doesn't exist
    // until super has returned.
    const description = new TextField();
    const filters = [
      directionFilter(query),
      textFilter(query, 'description', 'PAYMENTS.description', description),
      userFilter(query),
      presetPeriodFilter(query, data),
      customFieldsFilter(query, data),
    ];
    super(query, filters, true);
    description.addSearchHandler(() => this.applyFilters());
  }
}
