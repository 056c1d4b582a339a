/*
 * Chooses the filters for a search of transactions, from general ones such as period and amount to
 * those for a certain kind. Conditions are checked once, while the panel is created, so a later
 * change to the query adds or removes no filter. All filters work on the query object they are
 * given, which is also the one the result list searches with.
 */
import { entityFilter, statusFilter, transferFilter } from '@/client/ui/filters/choiceFilters';
import { customFieldsFilter } from '@/client/ui/filters/customFieldsFilter';
import type { Filter } from '@/client/ui/filters/Filter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import {
  amountFilter,
  periodFilter,
  presetPeriodFilter,
  textFilter,
  userFilter,
} from '@/client/ui/filters/valueFilters';
import {
  ExternalPaymentStatusEnumTranslationHandler,
  PaymentRequestStatusEnumTranslationHandler,
  TicketStatusEnumTranslationHandler,
} from '@/client/utils/text/bankingTranslationHandlers';
import type { Optional } from '@/client/widgets/core/parts';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import { TransactionKind } from '@/rest/model/enums';
import { isBlank } from '@/utils/MobileUtils';
import type { TransactionQuery } from './TransactionDataList';

/** Shows only the filters that fit the data from the server and the query of the page. */
export class TransactionSearchFiltersPanel extends FilterListPanel<TransactionQuery> {
  constructor(query: TransactionQuery, data: TransactionSearchData, isCompact = false) {
    const { transferFilters = [], accountTypes = [], groups = [], customFields, fieldsInBasicSearch } = data;
    // One account type with a pattern is enough, since the search may cover several accounts.
    const hasNumbers = accountTypes.some(({ currency }) => !isBlank(currency?.transactionNumberPattern));
    // Both lists must have entries: custom fields that the basic search doesn't name would give a
    // filter without any fields.
    const hasCustomFields = Boolean(customFields?.length && fieldsInBasicSearch?.length);
    // A failed condition leaves a falsy element instead of a filter. A single group offers no
    // choice and is left out, but a single payment filter can still be applied or not. The account
    // filter is dropped only when the query names exactly one account type; with none or several
    // it stays.
    const filters = [
      presetPeriodFilter(query, data) ?? periodFilter(query, 'datePeriod', 'TRANSACTIONS.period'),
      transferFilters.length > 0 && transferFilter(query, transferFilters),
      hasNumbers && textFilter(query, 'transactionNumber', 'TRANSACTIONS.transactionNumber'),
      amountFilter(query),
      userFilter(query),
      groups.length > 1 && entityFilter(query, 'groups', 'TRANSACTIONS.group', groups),
      hasCustomFields && customFieldsFilter(query, data),
      ...createFiltersOfKinds(query),
      query.accountTypes?.length !== 1 &&
        entityFilter(query, 'accountTypes', 'ACCOUNTS.account', accountTypes),
    ];
    super(query, filters, isCompact);
  }
}

/**
 * Adds a status and an expiration filter for each of three kinds, if the query looks for that
 * kind. A search for tickets thus gets two more fields, and a query without kinds gets none.
 */
function createFiltersOfKinds(query: TransactionQuery): Optional<Filter>[] {
  const { EXTERNAL_PAYMENT, TICKET, PAYMENT_REQUEST } = TransactionKind;
  // Gives undefined if the query has no kinds, which counts as not found.
  const finds = (kind: TransactionKind) => query.kinds?.includes(kind);
  const externalStatuses = ExternalPaymentStatusEnumTranslationHandler;
  const requestStatuses = PaymentRequestStatusEnumTranslationHandler;
  return [
    finds(EXTERNAL_PAYMENT) &&
      statusFilter(query, 'externalPaymentStatuses', 'TRANSACTIONS.externalPaymentStatus', externalStatuses),
    finds(EXTERNAL_PAYMENT) && periodFilter(query, 'externalPaymentExpiration', 'PAYMENTS.expirationDate'),
    finds(TICKET) &&
      statusFilter(query, 'ticketStatuses', 'TICKETS.status', TicketStatusEnumTranslationHandler),
    finds(TICKET) && periodFilter(query, 'ticketExpiration', 'PAYMENTS.expirationDate'),
    finds(PAYMENT_REQUEST) &&
      statusFilter(query, 'paymentRequestStatuses', 'PAYMENTS.paymentRequestStatus', requestStatuses),
    finds(PAYMENT_REQUEST) && periodFilter(query, 'paymentRequestExpiration', 'PAYMENTS.expirationDate'),
  ];
}
