import type { Period } from '@/client/model/Period';
import type { Account } from '@/rest/model/banking/Account';
import { AccountSummarySimpleList } from '../../banking/accounts/AccountSummarySimpleList';
import { TransactionSummaryRow } from './TransactionSummaryRow';

/** A list with a single row: the totals of one account for a period. */
export class TransactionSummarySimpleList extends AccountSummarySimpleList {
  constructor(account: Account, period: Period) {
    super([account], () => new TransactionSummaryRow(account, period));
  }
}
