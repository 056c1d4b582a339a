import { HandOver } from '@/client/model/HandOver';
import type { Account } from '@/rest/model/banking/Account';

/** For `TransactionsSearchPage`: the account with its totals for the period that was tapped. */
export const periodAccount = new HandOver<Account>();
