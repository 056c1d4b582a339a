import type { Period } from '@/client/model/Period';
import type { Turn } from '@/client/utils/Turn';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { Account } from '@/rest/model/banking/Account';
import { ownPaymentsIn } from './ownPaymentsIn';

/** Loads what the account has received and spent at this point of sale in the period. */
export function loadTotals(turn: Turn, { type }: Account, period: Period): Promise<Account> {
  const query = ownPaymentsIn(period);
  return turn.load(AccountsApi.getAccountStatusByOwnerAndType, {
    owner: 'self',
    accountType: type?.id ?? '',
    ...query,
    extraQuery: isOlderThan(15, 0) ? new Map([['transferKinds', query.kinds.join(',')]]) : null,
  });
}
