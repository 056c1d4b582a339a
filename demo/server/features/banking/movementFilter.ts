/*
 * Holds the filters that the searches for transfers, transactions and installments share.
 * movementFilter does the lookups for a query once and returns a test to run on each movement. The
 * filter for points of sale stands apart, because it needs the transaction rather than the
 * movement.
 */
import type { TransferDirectionEnum } from '@/rest/model/enums';
import type { DateTime } from '@/rest/model/json/DateTime';
import type { Decimal } from '@/utils/Decimal';
import type { LedgerAccount, PaymentType } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { passesFilters, type Values } from '../../bank/customFields';
import { inPeriod } from '../../bank/dates';
import { findByKey, isAmong, isInRange } from '../../bank/search';
import type { BankTransaction } from '../transactions/records';
import { searchableFields, transferFiltersOf } from './searchData';

/** What transfers, transactions and installments have in common. */
export interface Movement {
  /**
   * Either side may be absent, in which case the movement has no owner on that side to compare
   * with the user or the groups.
   */
  readonly from?: LedgerAccount;
  readonly to?: LedgerAccount;
  readonly date: Date;
  readonly amount: Decimal;
  readonly type: PaymentType;
  readonly transactionNumber: string;
  readonly customValues: Values;
}

export interface MovementQuery {
  readonly amountRange: readonly (Decimal | null)[];
  readonly customFields: readonly string[];
  readonly datePeriod: readonly (DateTime | null)[];
  readonly direction?: TransferDirectionEnum;
  readonly groups: readonly string[];
  readonly transactionNumber?: string;
  readonly transferFilters: readonly string[];
  readonly user?: string;
}

/**
 * Returns a function that tests movements of the given accounts against the filters that all searches share. All
 * accounts must have the same owner.
 */
export function movementFilter(
  bank: Bank,
  accounts: readonly LedgerAccount[],
  query: MovementQuery,
): (movement: Movement) => boolean {
  const isInPeriod = inPeriod(query.datePeriod);
  const user = query.user ? bank.members.get(query.user) : null;
  const groups = query.groups.map((key) => bank.members.group(key));
  const fields = searchableFields(bank, accounts);
  // Translates the chosen filters into the payment types they stand for. The search forms get
  // their filters from the same function, so the ids sent back match those computed here.
  const types = transferFiltersOf(bank, accounts).flatMap(({ filter, types }) =>
    query.transferFilters.some((key) => findByKey([filter], key)) ? types : [],
  );
  return ({ from, to, date, amount, type, transactionNumber, customValues }) => {
    // A movement between two of the given accounts counts as a debit, so a search for the other
    // direction leaves it out.
    const isDebit = from !== undefined && accounts.includes(from);
    // The owner on the other side, undefined if that side is absent.
    const other = (isDebit ? to : from)?.owner;
    return (
      (isDebit || (to !== undefined && accounts.includes(to))) &&
      (!query.direction || isDebit === (query.direction === 'debit')) &&
      (!query.transactionNumber || transactionNumber === query.transactionNumber.trim()) &&
      (!user || other === user) &&
      isAmong(other?.group, groups) &&
      isAmong(type, types) &&
      isInPeriod(date) &&
      isInRange(amount, query.amountRange) &&
      passesFilters(fields, customValues, query.customFields)
    );
  };
}

export interface AccessClientQuery {
  readonly accessClients: readonly string[];
  readonly includeGeneratedByAccessClient?: boolean;
}

/**
 * Whether the transaction passes the filter for points of sale. All tickets count as created at each of them.
 */
export function passesAccessClients(
  transaction: BankTransaction | undefined,
  query: AccessClientQuery,
): boolean {
  if (query.accessClients.length === 0) return true;
  // Without a transaction all three values are undefined, so the result is false as soon as the
  // query names a point of sale.
  const { kind, creationType, till } = transaction ?? {};
  const isGenerated = kind === 'ticket' || creationType === 'ticket';
  // With '1' as the chosen point of sale, a payment with till '1' passes. A ticket, or a payment
  // created from one, passes for whichever is chosen, provided that includeGeneratedByAccessClient
  // is true.
  return (
    (till !== undefined && query.accessClients.includes(till)) ||
    (isGenerated && query.includeGeneratedByAccessClient === true)
  );
}
