import type { CustomField } from '@/rest/model/common/CustomField';
import type { Entity } from '@/rest/model/common/Entity';
import type { PreselectedPeriod } from '@/rest/model/json/ranges';
import type { AccountType } from './Account';

/** A filter by which users can search the transfers of accounts of one type. */
export interface TransferFilter extends Entity {
  readonly accountType?: AccountType;
}

/** What the server offers for the filters of an account's history. */
export interface AccountHistoryData {
  /**
   * The parameters with which the search begins. If the server sends more than the period, the search sends these
   * parameters back to it.
   */
  readonly query?: { readonly datePeriod?: readonly (string | null)[] };
  readonly preselectedPeriods?: readonly PreselectedPeriod[];
  readonly customFields?: readonly CustomField[];
  /** The ids or internal names of those custom fields that are offered as filters. */
  readonly fieldsInBasicSearch?: readonly string[];
}

/** What the server offers for the filters of transactions and installments. */
export interface TransactionSearchData extends AccountHistoryData {
  readonly accountTypes?: readonly AccountType[];
  readonly transferFilters?: readonly TransferFilter[];
  readonly groups?: readonly Entity[];
}
