import { dateTime, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import {
  ExternalPaymentStatusEnum,
  PaymentRequestStatusEnum,
  RecurringPaymentStatusEnum,
  ScheduledPaymentStatusEnum,
  TicketStatusEnum,
  TransactionKind,
  TransactionSearchContextEnum,
} from '@/rest/model/enums';
import { TRANSACTION_SEARCH } from './transactionSearch';

export const TransactionsApi = operations('TransactionsApi', {
  getTransactionsDataForSearch: {
    send: 'GET /{owner}/transactions/data-for-search',
    query: { context: TransactionSearchContextEnum, kinds: [TransactionKind] },
    result: object<TransactionSearchData>,
  },
  searchTransactions: {
    send: 'GET /{owner}/transactions',
    query: {
      ...TRANSACTION_SEARCH,
      authorizationRoles: [text],
      externalPaymentExpiration: [dateTime],
      externalPaymentStatuses: [ExternalPaymentStatusEnum],
      paymentRequestExpiration: [dateTime],
      paymentRequestStatuses: [PaymentRequestStatusEnum],
      recurringPaymentStatuses: [RecurringPaymentStatusEnum],
      scheduledPaymentStatuses: [ScheduledPaymentStatusEnum],
      ticketExpiration: [dateTime],
      ticketStatuses: [TicketStatusEnum],
    },
    result: [object<TransactionResult>],
  },
  viewTransaction: {
    send: 'GET /transactions/{key}',
    result: object<Transaction>,
  },
});
