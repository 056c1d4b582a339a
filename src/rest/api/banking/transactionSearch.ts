import { boolean, dateTime, decimal, PAGING, text } from '@/rest/api/kinds';
import {
  PaymentCreationTypeEnum,
  TransactionAuthorizationStatusEnum,
  TransactionKind,
  TransferDirectionEnum,
  TransOrderByEnum,
} from '@/rest/model/enums';

/** The parameters of a search for transactions or their installments. */
export const TRANSACTION_SEARCH = {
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
  ...PAGING,
  transactionNumber: text,
  transferFilters: [text],
  transferTypes: [text],
  user: text,
} as const;
