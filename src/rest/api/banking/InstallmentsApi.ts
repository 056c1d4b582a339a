import { boolean, dateTime, decimal, integer, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import type { Transfer } from '@/rest/model/banking/Transaction';
import type { InstallmentResult } from '@/rest/model/banking/TransactionResult';
import {
  InstallmentStatusEnum,
  PaymentCreationTypeEnum,
  TransactionAuthorizationStatusEnum,
  TransactionKind,
  TransferDirectionEnum,
  TransOrderByEnum,
} from '@/rest/model/enums';

export const InstallmentsApi = operations('InstallmentsApi', {
  getInstallmentsDataForSearch: {
    send: 'GET /{owner}/installments/data-for-search',
    result: object<TransactionSearchData>,
  },
  processInstallment: {
    send: 'POST /installments/{key}/process',
    confirmed: true,
    result: object<Transfer>,
  },
  searchInstallments: {
    send: 'GET /{owner}/installments',
    query: {
      accessClients: [text],
      accountTypes: [text],
      amountRange: [decimal],
      authorizationPerformedBy: text,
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
      fromCurrentAccessClient: boolean,
      groups: [text],
      includeGeneratedByAccessClient: boolean,
      kinds: [TransactionKind],
      orderBy: TransOrderByEnum,
      page: integer,
      pageSize: integer,
      skipTotalCount: boolean,
      statuses: [InstallmentStatusEnum],
      transactionNumber: text,
      transferFilters: [text],
      transferTypes: [text],
      user: text,
    },
    result: [object<InstallmentResult>],
  },
  settleInstallment: { send: 'POST /installments/{key}/settle', confirmed: true },
});
