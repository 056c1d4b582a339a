import { boolean, dateTime, decimal, object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { Account, AccountHistoryEntry } from '@/rest/model/banking/Account';
import type { AccountHistoryData } from '@/rest/model/banking/SearchData';
import { TransferDirectionEnum, TransferKind, TransOrderByEnum } from '@/rest/model/enums';

/**
 * The parameters of a search for an account's transfers. They are split in two, because the account history's `orderBy`
 * is sent between them.
 */
const FIRST_FILTERS = {
  accessClients: [text],
  amountRange: [decimal],
  brokers: [text],
  by: text,
  channels: [text],
  chargedBack: boolean,
  customFields: [text],
  datePeriod: [dateTime],
  description: text,
  direction: TransferDirectionEnum,
  excludedIds: [text],
  fromCurrentAccessClient: boolean,
  groups: [text],
  includeGeneratedByAccessClient: boolean,
  kinds: [TransferKind],
} as const;

const LAST_FILTERS = {
  ...PAGING,
  statuses: [text],
  transactionNumber: text,
  transferFilters: [text],
  transferTypes: [text],
  user: text,
} as const;

export const AccountsApi = operations('AccountsApi', {
  getAccountHistoryDataByOwnerAndType: {
    send: 'GET /{owner}/accounts/{accountType}/data-for-history',
    result: object<AccountHistoryData>,
  },
  getAccountStatusByOwnerAndType: {
    send: 'GET /{owner}/accounts/{accountType}',
    query: { ...FIRST_FILTERS, ...LAST_FILTERS },
    extraQuery: true,
    result: object<Account>,
  },
  listAccountsByOwner: {
    send: 'GET /{owner}/accounts',
    result: [object<Account>],
  },
  searchAccountHistory: {
    send: 'GET /{owner}/accounts/{accountType}/history',
    query: { ...FIRST_FILTERS, orderBy: TransOrderByEnum, ...LAST_FILTERS },
    result: [object<AccountHistoryEntry>],
  },
});
