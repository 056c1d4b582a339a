/*
 * Checks which filters the panel offers for a query and its search data, and how it shows and
 * clears a query that is already filled in. Labels are read from the rendered panel, so their
 * order is tested too. The data below is built so that each condition of the panel is met in one
 * case and not in another.
 */
import { expect, it } from 'vitest';
import { installShell, type Shell } from '@/client/utils/shell';
import type { TransactionSearchData } from '@/rest/model/banking/SearchData';
import { prepareFields, shownText } from '../../../../../tests/fixtures/fieldTests';
import type { TransactionQuery } from './TransactionDataList';
import { TransactionSearchFiltersPanel } from './TransactionSearchFiltersPanel';

prepareFields();
// The stub has just this one method, so the code under test must get by without any other part of
// the shell.
installShell(() => ({ notices: { hideNotice() {} } }) as unknown as Shell);

/**
 * Only this account type has a pattern for transaction numbers, which decides whether that field
 * is offered.
 */
const main = { id: '1', name: 'Main', currency: { transactionNumberPattern: '###' } };
const time = { id: '2', name: 'Time' };
const RICH: TransactionSearchData = {
  accountTypes: [main, time],
  groups: [
    { id: '3', name: 'Members' },
    { id: '4', name: 'Shops' },
  ],
  transferFilters: [
    { internalName: 'fees', name: 'Fees', accountType: main },
    { id: '6', name: 'Gifts', accountType: time },
  ],
  customFields: [
    { id: '7', internalName: 'note', name: 'Note', type: 'string', control: 'text' },
    { id: '8', internalName: 'secret', name: 'Secret', type: 'string', control: 'text' },
  ],
  fieldsInBasicSearch: ['note'],
};

// The first case has one group and one account type, so neither is worth a choice. In the second,
// the query is already limited to one account, which removes the Account field, while one type
// with a number pattern is enough for the number field. The third lacks "Secret" because the basic
// search names only "note".
it.each<[Partial<TransactionQuery>, TransactionSearchData, string]>([
  [{}, { accountTypes: [time], groups: [{ id: '3' }] }, 'Period|Amount|User'],
  [
    { kinds: ['ticket'], accountTypes: ['1'] },
    { accountTypes: [main, time] },
    'Period|Transaction number|Amount|User|Status|Expiration date',
  ],
  [
    { kinds: ['externalPayment'] },
    RICH,
    'Period|Payment filter|Transaction number|Amount|User|Group|Note|External payment status|Expiration date|Account',
  ],
])('offers the fields that fit the query %j', (preset, data, labels) => {
  const panel = new TransactionSearchFiltersPanel({ owner: 'self', ...preset }, data);
  panel.setFiltersVisible(true);
  // A field can be in the document but hidden by itself or by a parent, and such fields don't
  // count as offered.
  const shown = [...panel.element.querySelectorAll('.fieldLabel')].filter(
    (label) => !label.closest('[hidden]'),
  );
  // An empty label becomes an empty array, which flatMap drops, so no stray separators appear.
  expect(shown.flatMap(({ textContent }) => textContent || []).join('|')).toBe(labels);
});

it('shows a preset query, and clears only the members that have a field', () => {
  // These members have no field in the panel, so clearing must leave them untouched; otherwise the
  // page would start finding other transactions.
  const fixed = { owner: 'self', kinds: ['paymentRequest'], direction: 'debit' } as const;
  const query: TransactionQuery = {
    ...fixed,
    datePeriod: ['2024-03-09T00:00:00.000', null],
    transferFilters: ['fees'],
    amountRange: [null, '20.5'],
    groups: ['4'],
    customFields: ['note:rent', 'secret:x'],
    paymentRequestStatuses: ['scheduled', 'open'],
    accountTypes: ['1', '2'],
  };
  const panel = new TransactionSearchFiltersPanel(query, RICH);
  expect(shownText(panel)).toMatch(
    /Period .*09\/03\/2024 Payment filter Fees Amount .*20 Group Shops Note rent Status Open, Scheduled Account Main, Time$/,
  );

  // Fields write into the query object that was passed in, so the test looks at that object
  // afterwards.
  panel.clearFilters();
  // Cleared members end up as null, an empty string or an empty array, depending on the filter.
  // Nulls are removed first, which is why the period, the amounts and the custom fields, including
  // the "secret" value without a field, are missing below.
  expect(Object.fromEntries(Object.entries(query).filter(([, value]) => value !== null))).toEqual({
    ...fixed,
    transferFilters: [],
    transactionNumber: '',
    groups: [],
    paymentRequestStatuses: [],
    accountTypes: [],
  });
});
