/*
 * Checks the texts that the shared formatter gives for numbers, amounts, dates, names, ranges and
 * custom fields, and the markup of result cells. Before each test the bundle's texts are made
 * global and a fixed set of formats is stored; a test that needs other formats stores them and
 * then calls `formatter()` again. That call matters, because a formatter obtained earlier keeps
 * its first number format. Most tests are tables in which a row holds the input and the expected
 * text.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import { Configuration } from '@/client/utils/store/Configuration';
import { storeHooks } from '@/client/utils/store/storeHooks';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { GuestData } from '@/rest/model/common/MobileData';
import { DateTime } from '@/rest/model/json/DateTime';
import type { ResultColumn } from '@/rest/model/operations/ResultColumn';
import { restSettings } from '@/rest/restHooks';
import { Decimal } from '@/utils/Decimal';
import { Html } from '@/utils/Html';
import { readBundle } from '../../../../scripts/keys.mjs';
import { formatResultCell } from './formatResultCell';
import { dropFormatter, formatter } from './MobileFormatter';

const FORMATS = { numberFormat: 'periodAsDecimal', dateFormat: 'dmySlash', timeFormat: 'h24' } as const;
/**
 * The new data takes the place of the old: a format that is left out is unset and falls back to
 * its default.
 */
const setFormats = (data: GuestData) => Configuration.setMobileData(data, 'guestData');

beforeEach(() => {
  // Expected words such as "Yes" or "Payer" are looked up in these texts.
  Object.assign(globalThis, { keys: readBundle().texts, log: vi.fn() });
  // Must be connected before the formats are stored. Otherwise the shared formatter of the
  // previous test would live on with its number format.
  storeHooks.formatsChanged = dropFormatter;
  setFormats(FORMATS);
});

// The numbers are given as strings because a JavaScript number couldn't hold some of them:
// 9007199254740993 is 2^53 + 1, which would lose its last digit.
it.each([
  // Halves are rounded away from zero, and there is no negative zero
  ['1.005', 2, '1.01'],
  ['-1.005', 2, '-1.01'],
  ['2.5', 0, '3'],
  ['-0.004', 2, '0.00'],
  ['-0.5', 2, '-0.50'],
  ['9876543.219', 2, '9,876,543.22'],
  ['-123456', 0, '-123,456'],
  ['9007199254740993.123456789', 9, '9,007,199,254,740,993.123456789'],
])('writes %s with %i decimals as %s', (number, decimals, text) => {
  const value = Decimal.parse(number);
  expect(formatter().formatNumber(value, decimals)).toBe(text);
  setFormats({ numberFormat: 'commaAsDecimal' });
  // Both separators are swapped in a single pass. Two replacements in a row would turn the first
  // result back: "1,000.50" must become "1.000,50".
  const swapped = text.replace(/[.,]/g, (separator) => (separator === '.' ? ',' : '.'));
  expect(formatter().formatNumber(value, decimals)).toBe(swapped);
  // With no number format set, the comma is the decimal separator.
  setFormats({});
  expect(formatter().formatNumber(value, decimals)).toBe(swapped);
});

test('a formatter keeps its first number format, and shows dates in the newest format', () => {
  // Stands for the formatter that a page holds on to while the formats change.
  const ofPage = formatter();
  const show = () => [ofPage.formatInteger(1000), ofPage.formatDate(new DateTime(2024, 2, 5))];
  expect(show()).toEqual(['1,000', '05/03/2024']);
  setFormats({ numberFormat: 'commaAsDecimal', dateFormat: 'ymdDash' });
  expect(show()).toEqual(['1,000', '2024-03-05']);
  expect(formatter().formatInteger(1000)).toBe('1.000');
});

// The last rows show the limits of the decimals: 12 digits are cut to 9, and a currency without
// digits, or no currency at all, gives 2.
it.each([
  [{ prefix: '€ ', decimalDigits: 0 }, '1500', '€ 1,500'],
  [{ suffix: ' units', decimalDigits: 2 }, '-1500.5', '-1,500.50 units'],
  [{ decimalDigits: 9 }, '0.1', '0.100000000'],
  [{ decimalDigits: 12 }, '0.1', '0.100000000'],
  [{}, '1', '1.00'],
  [null, '1', '1.00'],
])('shows an amount in the currency %j', (currency, amount, text) => {
  expect(formatter().formatAmount({ currency, amount: Decimal.parse(amount) })).toBe(text);
});

it.each([
  ['dmyDash', '05-03-2024'],
  ['dmyPeriod', '05.03.2024'],
  ['dmySlash', '05/03/2024'],
  ['mdyDash', '03-05-2024'],
  ['mdyPeriod', '03.05.2024'],
  ['mdySlash', '03/05/2024'],
  ['ymdDash', '2024-03-05'],
  ['ymdPeriod', '2024.03.05'],
  ['ymdSlash', '2024/03/05'],
] as const)('shows a date as %s', (dateFormat, text) => {
  setFormats({ dateFormat });
  // The date is shown as it was sent, not converted from the offset -11:00 to the phone's zone. No
  // time format is set here, so the time is empty and only the space before it remains.
  expect(formatter().formatDateTime(DateTime.parse('2024-03-05T23:59:59.999-11:00'))).toBe(`${text} `);
});

it.each([
  ['00:05', '12:05 AM'],
  ['09:07', '09:07 AM'],
  ['12:30', '12:30 PM'],
  ['23:59', '11:59 PM'],
])('shows the time %s in the 24-hour and the 12-hour format', (time, twelveHours) => {
  // The 45 seconds are dropped, not rounded: 23:59:45 stays 23:59.
  const value = DateTime.parse(`2024-03-05T${time}:45`);
  expect(formatter().formatTime(value)).toBe(time);
  setFormats({ timeFormat: 'h12' });
  expect(formatter().formatTime(value)).toBe(twelveHours);
});

// In 1.0632 the rest of 0.0632 days is 1.5168 hours, that is 1 hour and 31 minutes, which gives 2
// hours. In 1.0625 it is 1 hour and 30 minutes exactly, which stays 1 hour.
it.each([
  ['2.5', '2 Days + 12 hours'],
  ['0.25', '0 Day + 6 hours'],
  ['1.49999', '1 Day + 12 hours'],
  ['0.99999', '1 Day'],
  // Exactly half an hour is rounded down, anything above it up
  ['1.0625', '1 Day + 1 hour'],
  ['1.0632', '1 Day + 2 hours'],
])('shows a rate of %s as days and hours', (rate, text) => {
  expect(formatter().formatDays(Decimal.parse(rate))).toBe(text);
});

test('periods, ranges and lengths of time', () => {
  const format = formatter();
  expect(format.formatDatePeriod({ begin: '2024-01-01', end: '2024-12-31' })).toBe(
    'From 01/01/2024 to 31/12/2024',
  );
  expect(format.formatDatePeriod({ begin: null, end: '2024-12-31' })).toBe('To 31/12/2024');
  // A begin that can't be read as a date counts as missing, and with both ends open nothing is
  // shown.
  expect(format.formatDatePeriod({ begin: 'soon' })).toBe('');
  // Zero is a real bound, not an open end.
  expect(format.formatIntegerRange({ minimum: 0, maximum: 2000 })).toBe('From 0 to 2,000');
  expect(format.formatNumberRange({ min: '1.5' }, 2)).toBe('From 1.50');
  expect(format.formatTimeInterval({ amount: 1, field: 'days' })).toBe('1 day');
  expect(format.formatTimeInterval({ amount: 3, field: 'weeks' })).toBe('3 weeks');
  // In German the unit keeps its capital within a sentence, whereas the lines above expect it in
  // lower case.
  document.documentElement.lang = 'de-CH';
  expect(format.formatTimeInterval({ amount: 1, field: 'weeks' })).toBe('1 Week');
  // The document is shared by the tests that follow, so the language has to be reset.
  document.documentElement.lang = '';
  expect(format.formatWeekDays(['mon', 'fri'])).toBe('Monday, Friday');
  expect(format.formatPercentage(0.453)).toBe('45.3%');
});

test('names and labels', () => {
  const format = formatter();
  // A blank display name is passed over in favour of the name.
  expect(format.formatDisplayName({ display: ' ', name: 'ann' })).toBe('ann');
  expect(format.formatInitial({ name: ' ann' })).toBe('A');
  // An entity without a name keeps its place in the list, as an empty text between two commas.
  expect(format.formatNames([{ name: 'a' }, {}, { name: 'c' }])).toBe('a, , c');
  expect(format.formatAccountName('12', { name: 'Savings' })).toBe('Savings - 12');
  expect(format.formatTransactionNumber({ id: ' 7 ' })).toBe('7');
  expect(format.formatLanguage({ name: 'english', code: 'en' })).toBe('English (EN)');
  expect(format.formatAddressSummary({ addressLine1: ' ', addressLine2: 'b', city: 'c' })).toBe('b');
  // Without address lines a single property is shown. The city comes before the zip in the order
  // of preference, whatever the order in the object.
  expect(format.formatAddressSummary({ zip: '1', city: 'c' })).toBe('c');
  expect(format.formatCategoryPath({ name: 'C', parent: { name: 'B', parent: { name: 'A' } } })).toBe(
    'A / B / C',
  );
});

test('the distance filter of a search', () => {
  // The fraction shows that the distance is cut off, not rounded: 10.9 gives 10.
  const distance = { maxDistance: 10.9, address: null };
  const show = (address: { id?: string; name?: string; location?: object }) =>
    formatter().formatDistanceFilter(distance, address, 'kilometer');
  expect(show({ location: {} })).toBe('10 km near me');
  expect(show({ id: '1', name: 'Home', location: {} })).toBe('10 km near from Home');
  // Without a location the address is left out, even though it has an id and a name.
  expect(show({ id: '1', name: 'Home' })).toBe('10 km');
});

// The optional third item is the server's version. The payer is read from `from` for 4.17 but from
// `fromUser` for 4.12. An empty list of brokers still counts as present; only when the list is
// absent does the text say that the broker is missing.
it.each<[Transaction, string, serverVersion?: string]>([
  [
    {
      authorizationType: 'operator',
      authorizationLevelData: { allowAdmin: true },
      from: { user: { display: 'Ann' } },
    },
    'Ann or authorized operator',
  ],
  [{ authorizationType: 'operator', fromUser: { display: 'Ann' } }, 'Ann or authorized operator', '4.12'],
  [{ authorizationLevelData: { allowPayer: true, allowBroker: true, brokers: [] } }, 'Payer, Broker'],
  [{ authorizationLevelData: { allowBroker: true, allowAdmin: true } }, '(missing) Broker, Administrator'],
  [{}, ''],
])('names who may authorise %j', (transaction, text, serverVersion = '4.17') => {
  // Set for each row, so that a row without a version gets 4.17 and not the version of the row
  // before.
  restSettings.getServerVersion = () => serverVersion;
  expect(formatter().formatAwaitingAuthorization(transaction)).toBe(text);
});

describe('values of custom fields', () => {
  // Asks for plain text, so that rich text can be compared as a string like the other types.
  const show = (field: CustomField, value: CustomFieldValue) =>
    formatter().formatCustomFieldValue({ ...value, field }, true);

  it.each<[CustomField, CustomFieldValue, string]>([
    [{ type: 'url' }, { stringValue: 'a.example' }, 'http://a.example'],
    [{ type: 'url' }, { stringValue: 'ftp://a.example' }, 'ftp://a.example'],
    [{ type: 'url' }, { stringValue: 'mailto:a@b.example' }, 'mailto:a@b.example'],
    [{ type: 'url' }, {}, ''],
    [{ type: 'text' }, { stringValue: '<b>' }, '<b>'],
    [{ type: 'richText' }, { stringValue: '<p>a</p>b &amp; c' }, 'a\nb & c'],
    [{ type: 'boolean' }, {}, 'No'],
    [{ type: 'date' }, { dateValue: '2024-03-05' }, '05/03/2024'],
    [{ type: 'date' }, { datePeriod: { begin: '2024-03-05' } }, 'From 05/03/2024'],
    [{ type: 'decimal' }, { decimalValue: '1.5' }, '1.50'],
    [{ type: 'decimal', decimalDigits: 3 }, { numberRange: { max: '0' } }, 'To 0.000'],
    [{ type: 'integer' }, { integerValue: 0 }, '0'],
    [{ type: 'integer' }, { numberRange: { min: '1', max: '5' } }, 'From 1 to 5'],
    [{ type: 'integer' }, { stringValue: '0612345678901' }, '0612345678901'],
    [
      { type: 'multiSelection' },
      { enumeratedValues: [{ value: 'a', category: { name: 'X' } }, { value: 'b' }] },
      'X - a, b',
    ],
    [{ type: 'dynamicSelection' }, { dynamicValue: { value: 'a', label: ' ' } }, 'a'],
    [{ type: 'dynamicMultiSelection' }, { dynamicValues: [{ label: 'A' }, { value: 'b' }] }, 'A, b'],
    [{ type: 'linkedEntity', linkedEntityType: 'user' }, { userValue: { display: 'Ann' } }, 'Ann'],
    [
      { type: 'linkedEntity', linkedEntityType: 'user' },
      { linkedEntityValues: [{ name: 'a' }, { name: 'b' }] },
      'a, b',
    ],
    [{ type: 'image' }, { imageValues: [{ name: 'a.png' }], fileValues: [{ name: 'b' }] }, 'a.png'],
  ])('shows %j with %j', (field, value, text) => {
    expect(show(field, value)).toBe(text);
  });

  it('returns rich text as markup unless plain text is requested', () => {
    const value = { field: { type: 'richText' }, stringValue: '<b>a</b>' } as const;
    expect(formatter().formatCustomFieldValue(value, false)).toBeInstanceOf(Html);
  });
});

// An empty cell becomes "&nbsp;". A value that doesn't fit the type of its column is shown as it
// is, but escaped, as with "soon" in a date column. Digits of -1 or null leave a number
// unformatted, and 0.0000001 is still written without an exponent. `JSON.parse` returns `any`,
// which lets the null past the type check.
it.each<[unknown, ResultColumn | null, string]>([
  [1234.5, null, '1234.5'],
  [{ value: 'a' }, null, 'a'],
  [{ a: 1 }, { type: 'string' }, '{"a":1}'],
  [' ', { type: 'string' }, '&nbsp;'],
  [null, { type: 'boolean' }, '&nbsp;'],
  ['TRUE', { type: 'boolean' }, 'Yes'],
  ['1', { type: 'boolean' }, 'No'],
  [{ amount: '1.005', currency: { suffix: ' u' } }, { type: 'currencyAmount' }, '1.01 u'],
  [{ name: 'none' }, { type: 'currencyAmount' }, 'none'],
  [{ amount: null, currency: { suffix: ' u' } }, { type: 'currencyAmount' }, '&nbsp;'],
  [{ currency: { suffix: ' u' } }, { type: 'currencyAmount' }, '&nbsp;'],
  [{}, { type: 'currencyAmount' }, '&nbsp;'],
  ['2024-03-05', { type: 'date' }, '05/03/2024 00:00'],
  ['<b>soon</b>', { type: 'date' }, '&lt;b&gt;soon&lt;/b&gt;'],
  [1234.5, { type: 'number', decimalDigits: 2 }, '1,234.50'],
  [1234.5, { type: 'number', decimalDigits: -1 }, '1234.5'],
  [0.0000001, JSON.parse('{"type":"number","decimalDigits":null}'), '0.0000001'],
  ['many', { type: 'number', decimalDigits: 2 }, 'many'],
])('shows the result cell %j of %j', (value, column, markup) => {
  expect(formatResultCell(value, column).markup).toBe(markup);
});
