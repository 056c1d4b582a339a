import { boolean, dateTime, decimal, integer, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import {
  ExternalPaymentStatusEnum,
  PaymentCreationTypeEnum,
  PaymentRequestStatusEnum,
  RecurringPaymentStatusEnum,
  ScheduledPaymentStatusEnum,
  TicketStatusEnum,
  TransactionAuthorizationStatusEnum,
  TransactionKind,
  TransactionSearchContextEnum,
  TransferDirectionEnum,
  TransOrderByEnum,
} from '@/rest/model/enums';

export const TransactionsApi = operations('TransactionsApi', {
  getTransactionsDataForSearch: {
    send: 'GET /{owner}/transactions/data-for-search',
    query: { context: TransactionSearchContextEnum, kinds: [TransactionKind] },
    result: object<TransactionSearchData>,
  },
  searchTransactions: {
    send: 'GET /{owner}/transactions',
    query: {
      accessClients: [text],
      accountTypes: [text],
      amountRange: [decimal],
      authorizationPerformedBy: text,
      authorizationRoles: [text],
      authorizationStatuses: [TransactionAuthorizationStatusEnum],
      authorized: boolean,
      brokers: [text],
      by: text,
      channels: [text],
      creationTypes: [PaymentCreationTypeEnum],
      customFields: [text],
      datePeriod: [dateTime],
      direction: TransferDirectionEnum,
      excludedIds: [text],
      externalPaymentExpiration: [dateTime],
      externalPaymentStatuses: [ExternalPaymentStatusEnum],
      fromCurrentAccessClient: boolean,
      groups: [text],
      includeGeneratedByAccessClient: boolean,
      kinds: [TransactionKind],
      orderBy: TransOrderByEnum,
      page: integer,
      pageSize: integer,
      paymentRequestExpiration: [dateTime],
      paymentRequestStatuses: [PaymentRequestStatusEnum],
      recurringPaymentStatuses: [RecurringPaymentStatusEnum],
      scheduledPaymentStatuses: [ScheduledPaymentStatusEnum],
      skipTotalCount: boolean,
      ticketExpiration: [dateTime],
      ticketStatuses: [TicketStatusEnum],
      transactionNumber: text,
      transferFilters: [text],
      transferTypes: [text],
      user: text,
    },
    result: [object<TransactionResult>],
  },
  viewTransaction: {
    send: 'GET /transactions/{key}',
    result: object<Transaction>,
  },
});
