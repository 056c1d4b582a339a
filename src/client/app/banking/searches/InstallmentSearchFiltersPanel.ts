/*
 * Puts together the filters for a search of installments. They all work on the query object passed
 * in, which the page shares with the result list, so the object must not be copied on the way.
 */
import { directionFilter, entityFilter, statusFilter } from '@/client/ui/filters/choiceFilters';
import { customFieldsFilter } from '@/client/ui/filters/customFieldsFilter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { amountFilter, textFilter, userFilter } from '@/client/ui/filters/valueFilters';
import { InstallmentStatusEnumTranslationHandler } from '@/client/utils/text/bankingTranslationHandlers';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import type { InstallmentQuery } from './InstallmentDataList';

export class InstallmentSearchFiltersPanel extends FilterListPanel<InstallmentQuery> {
  constructor(query: InstallmentQuery, data: TransactionSearchData) {
    // The data from the server fills the choices but doesn't decide here which filters are
    // requested, unlike in the panel for transactions. The order of the array is the order of the
    // fields.
    super(query, [
      entityFilter(query, 'accountTypes', 'ACCOUNTS.account', data.accountTypes),
      directionFilter(query),
      textFilter(query, 'transactionNumber', 'PAYMENTS.transactionNumber'),
      amountFilter(query),
      entityFilter(query, 'groups', 'TRANSACTIONS.group', data.groups),
      userFilter(query),
      customFieldsFilter(query, data),
      statusFilter(query, 'statuses', 'PAYMENTS.status', InstallmentStatusEnumTranslationHandler),
    ]);
  }
}
