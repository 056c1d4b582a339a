import { object } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import type { Transfer } from '@/rest/model/banking/Transaction';
import type { InstallmentResult } from '@/rest/model/banking/TransactionResult';
import { InstallmentStatusEnum } from '@/rest/model/enums';
import { TRANSACTION_SEARCH } from './transactionSearch';

export const InstallmentsApi = operations('InstallmentsApi', {
  getInstallmentsDataForSearch: {
    send: 'GET /{owner}/installments/data-for-search',
    result: object<TransactionSearchData>,
  },
  processInstallment: {
    send: 'POST /installments/{key}/process',
    confirmed: true,
    result: object<Transfer>,
    has: ['id'],
  },
  searchInstallments: {
    send: 'GET /{owner}/installments',
    query: { ...TRANSACTION_SEARCH, statuses: [InstallmentStatusEnum] },
    result: [object<InstallmentResult>],
  },
  settleInstallment: { send: 'POST /installments/{key}/settle', confirmed: true },
});
