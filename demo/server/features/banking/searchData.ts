/*
 * Prepares what the search forms offer: periods, account types, transfer filters, groups and
 * custom fields. The filters and fields are derived from the payment types that touch the given
 * accounts. movementFilter calls transferFiltersOf and searchableFields as well, so what a form
 * offers and what a search understands stay in step.
 */
import type {
  AccountHistoryData,
  TransactionSearchData,
  TransferFilter,
} from '@/rest/model/banking/SearchData';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { LedgerAccount, PaymentType } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { daysAgo, iso } from '../../bank/dates';
import { accountTypeView } from '../../bank/views';

// What the server sends for the filters of the application's payment searches.

const UNSEARCHABLE = ['file', 'image', 'richText'];

/**
 * Runs from midnight at the start of the first day to the last second of today. For 7 that is
 * today and the seven days before it.
 */
function lastDays(days: number) {
  const end = daysAgo(0);
  end.setHours(23, 59, 59, 0);
  return { begin: iso(daysAgo(days, 0)), end: iso(end) };
}

export function historyData(bank: Bank, account: LedgerAccount): AccountHistoryData {
  // Used both for the initial query and for the period marked as default, so that the form opens
  // with the two in agreement.
  const year = lastDays(365);
  return {
    query: { datePeriod: [year.begin, year.end] },
    preselectedPeriods: [
      { name: 'Last 7 days', ...lastDays(7) },
      { name: 'Last 30 days', ...lastDays(30) },
      { name: 'Last 12 months', ...year, defaultOption: true },
      { name: 'Last 5 years', ...lastDays(5 * 365) },
      { name: 'Other dates' },
    ],
    ...customFieldsOf(bank, [account]),
  };
}

export function transactionSearchData(bank: Bank, accounts: readonly LedgerAccount[]): TransactionSearchData {
  return {
    query: {},
    accountTypes: accounts.map(({ type }) => {
      const view = accountTypeView(type);
      return { ...view, currency: { ...view.currency, transactionNumberPattern: 'RB-######' } };
    }),
    transferFilters: transferFiltersOf(bank, accounts).map(({ filter }) => filter),
    groups: bank.members.groups.flatMap(({ id, name, kind }) => (kind === 'memberGroup' ? { id, name } : [])),
    ...customFieldsOf(bank, accounts),
  };
}

/** Two filters for each account: payments with other members, and all other payments. */
export function transferFiltersOf(
  bank: Bank,
  accounts: readonly LedgerAccount[],
): { filter: TransferFilter; types: PaymentType[] }[] {
  return accounts.flatMap((account) => {
    const accountType = accountTypeView(account.type);
    const all = paymentTypesOf(bank, [account]);
    // Returns an array of one filter, or an empty one if no payment type belongs to it, so that
    // the form offers no filter without content. The account type's id keeps ids apart: for an id
    // of 7 they are trade7 and other7.
    const named = (key: string, name: string, types: PaymentType[]) =>
      types.length > 0 ? [{ filter: { id: `${key}${accountType.id}`, name, accountType }, types }] : [];
    return [
      ...named(
        'trade',
        'Trade with members',
        all.filter(({ from, to }) => from === to),
      ),
      ...named(
        'other',
        'Other payments',
        all.filter(({ from, to }) => from !== to),
      ),
    ];
  });
}

/**
 * One matching side is enough, so a payment type between two different account types belongs to
 * both.
 */
function paymentTypesOf({ ledger }: Bank, accounts: readonly LedgerAccount[]): PaymentType[] {
  return ledger.paymentTypes.filter(({ from, to }) =>
    accounts.some(({ type }) => type === from || type === to),
  );
}

export function searchableFields(bank: Bank, accounts: readonly LedgerAccount[]): CustomField[] {
  // The set removes fields that several payment types share, compared by identity, and keeps the
  // order in which they first appear.
  const fields = new Set(paymentTypesOf(bank, accounts).flatMap(({ customFields = [] }) => customFields));
  // A field without a type counts as searchable, because the empty default isn't in the list.
  return [...fields].filter(({ type = '' }) => !UNSEARCHABLE.includes(type));
}

function customFieldsOf(bank: Bank, accounts: readonly LedgerAccount[]): AccountHistoryData {
  const customFields = searchableFields(bank, accounts);
  // The first two searchable fields go into the basic search; one without an id is skipped.
  return { customFields, fieldsInBasicSearch: customFields.slice(0, 2).flatMap(({ id }) => id ?? []) };
}
