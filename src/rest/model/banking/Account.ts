import type { Entity } from '@/rest/model/common/Entity';
import type { AccountKind } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { Currency } from './Currency';

export interface AccountType extends Entity {
  readonly currency?: Currency;
}

export interface AccountStatus {
  readonly balance?: string;
  readonly availableBalance?: string;
  readonly reservedAmount?: string;
  readonly creditLimit?: string;
  readonly upperCreditLimit?: string;
  readonly negativeSince?: string;
  readonly balanceAtBegin?: string;
  readonly balanceAtEnd?: string;
  readonly incoming?: { readonly sum?: string; readonly count?: number };
  readonly outgoing?: { readonly sum?: string; readonly count?: number };
  readonly netInflow?: string;

  // For accounts in a profile; the period is the last 30 days
  readonly transactionsInPeriod?: number;
  readonly receivedInPeriod?: number | string;
  readonly paidInPeriod?: number | string;
  readonly transactionsAllTime?: number;
  readonly receivedAllTime?: number | string;
  readonly paidAllTime?: number | string;

  // Rates that servers before 4.17 send
  readonly ARate?: string;
  readonly DRate?: string;
  readonly rateBalanceCorrection?: string;
  readonly virtualRatedBalance?: string;
}

export interface Account {
  readonly id?: string;
  readonly internalName?: string;
  readonly name?: string;
  readonly number?: string;
  readonly type?: AccountType;
  readonly currency?: Currency;
  /** Whether the account belongs to a user or to the system. */
  readonly kind?: AccountKind;
  readonly user?: User;
  readonly status?: AccountStatus;
}

/** A row of an account's history. */
export interface AccountHistoryEntry {
  /** The identifier of the transfer. */
  readonly id?: string;
  readonly date?: string;
  /** Negative if the money leaves the account. */
  readonly amount?: string;
  readonly description?: string;
  /** The account from which the money came, or to which it went. */
  readonly relatedAccount?: Account;
  readonly relatedName?: string;
}

export interface AccountVisibility extends Account {
  readonly visible?: boolean;
  readonly canHide?: boolean;
}

export interface AccountVisibilityData {
  readonly accounts?: readonly AccountVisibility[];
}
