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
import { message } from '@/client/utils/text/TranslationHelper';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import {
  ExternalPaymentStatusEnum,
  PaymentRequestStatusEnum,
  TicketStatusEnum,
  TransactionKind,
} from '@/rest/model/enums';
import { valuesOf } from '@/rest/model/enums/serverEnum';
import { isBlank } from '@/utils/MobileUtils';
import type { TransactionQuery } from './TransactionDataList';

/** Shows only the filters that fit the data from the server and the query of the page. */
export class TransactionSearchFiltersPanel extends FilterListPanel<TransactionQuery> {
  constructor(query: TransactionQuery, data: TransactionSearchData, isCompact = false) {
    const { transferFilters = [], accountTypes = [], groups = [], customFields, fieldsInBasicSearch } = data;
    const hasNumbers = accountTypes.some(({ currency }) => !isBlank(currency?.transactionNumberPattern));
    const hasCustomFields = Boolean(customFields?.length && fieldsInBasicSearch?.length);
    const filters = [
      presetPeriodFilter(query, data) ?? periodFilter(query, 'datePeriod', message('TRANSACTIONS.period')),
      transferFilters.length > 0 && transferFilter(query, transferFilters),
      hasNumbers && textFilter(query, 'transactionNumber', message('TRANSACTIONS.transactionNumber')),
      amountFilter(query),
      userFilter(query),
      groups.length > 1 && entityFilter(query, 'groups', message('TRANSACTIONS.group'), groups),
      hasCustomFields && customFieldsFilter(query, data),
      ...createFiltersOfKinds(query),
      query.accountTypes?.length !== 1 &&
        entityFilter(query, 'accountTypes', message('ACCOUNTS.account'), accountTypes),
    ];
    super(query, filters, isCompact);
  }
}

function createFiltersOfKinds(query: TransactionQuery): Filter[] {
  const expiration = message('PAYMENTS.expirationDate');
  const filters: Filter[] = [];
  if (query.kinds?.includes(TransactionKind.EXTERNAL_PAYMENT)) {
    filters.push(
      statusFilter(
        query,
        'externalPaymentStatuses',
        message('TRANSACTIONS.externalPaymentStatus'),
        valuesOf(ExternalPaymentStatusEnum),
        ExternalPaymentStatusEnumTranslationHandler,
      ),
      periodFilter(query, 'externalPaymentExpiration', expiration),
    );
  }
  if (query.kinds?.includes(TransactionKind.TICKET)) {
    filters.push(
      statusFilter(
        query,
        'ticketStatuses',
        message('TICKETS.status'),
        valuesOf(TicketStatusEnum),
        TicketStatusEnumTranslationHandler,
      ),
      periodFilter(query, 'ticketExpiration', expiration),
    );
  }
  if (query.kinds?.includes(TransactionKind.PAYMENT_REQUEST)) {
    filters.push(
      statusFilter(
        query,
        'paymentRequestStatuses',
        message('PAYMENTS.paymentRequestStatus'),
        valuesOf(PaymentRequestStatusEnum),
        PaymentRequestStatusEnumTranslationHandler,
      ),
      periodFilter(query, 'paymentRequestExpiration', expiration),
    );
  }
  return filters;
}
