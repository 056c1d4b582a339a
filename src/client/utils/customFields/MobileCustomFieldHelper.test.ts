/*
 * Checks that values of custom fields survive the way between the server's texts, objects,
 * displayed texts and search filters, and that choices and supported fields are worked out as
 * expected. Most cases are rows of tables, run against the real helper, formatter and text bundle.
 * Before each test the shared globals, formats and server version are set anew, so a test may
 * change the version without affecting the next one.
 */
import { beforeEach, describe, expect, it, test } from 'vitest';
import { dropFormatter, formatter } from '@/client/utils/format/MobileFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import { storeHooks } from '@/client/utils/store/storeHooks';
import { getLocalStorage } from '@/host/storage';
import type { CustomField, CustomFieldValue, PossibleValue } from '@/rest/model/common/CustomField';
import { restSettings } from '@/rest/restHooks';
import { readBundle } from '../../../../scripts/keys.mjs';
import { MobileCustomFieldHelper as helper } from './MobileCustomFieldHelper';

/**
 * The function installed in beforeEach reads this variable on each call, so a test switches
 * versions by assigning to it.
 */
let serverVersion = '';

beforeEach(() => {
  // Provides the texts of the bundle, a storage and a silent log as globals, since the tests run
  // outside the application.
  Object.assign(globalThis, { keys: readBundle().texts, getLocalStorage, log: () => {} });
  // Set before the formats are stored, so that the hook is already in place when they change.
  storeHooks.formatsChanged = dropFormatter;
  // The expected texts rest on these formats: "1,234.500" needs the period as decimal sign,
  // "05/03/2024" the day before the month.
  Configuration.setMobileData(
    { numberFormat: 'periodAsDecimal', dateFormat: 'dmySlash', timeFormat: 'h24' },
    'guestData',
  );
  // Recent enough for the behaviour from 4.15 on; the test of older dynamic values lowers it.
  serverVersion = '4.17.2';
  restSettings.getServerVersion = () => serverVersion;
});

/**
 * Texts may name an option by identifier or by internal name: "2" and "blue" both lead to the
 * second one.
 */
const colours: PossibleValue[] = [
  { id: '1', internalName: 'red', value: 'Red' },
  { id: '2', internalName: 'blue', value: 'Blue' },
];
const sizes = [
  { value: 's', label: 'Small' },
  { value: 'l', label: 'Large' },
];
const user: CustomField = { type: 'linkedEntity', linkedEntityType: 'user' };
/**
 * Grouped by the field's internal name, "f", which is both what toCustomFieldValues takes and what
 * getFilesAndImages returns.
 */
const files = {
  fileValues: {
    f: [
      { id: '7', name: 'a.pdf' },
      { id: '8', name: 'b.pdf' },
    ],
  },
};
const images = { imageValues: { f: [{ id: '9', name: 'a.png' }] } };

// For each type: the value as the server's text, as an object and as the user reads it; then a search filter and its
// text
it.each<[CustomField, string, CustomFieldValue, string, CustomFieldValue, string]>([
  [{ type: 'string' }, ' a|b ', { stringValue: ' a|b ' }, ' a|b ', { stringValue: 'a: b' }, 'a: b'],
  [{ type: 'text' }, 'a\nb', { stringValue: 'a\nb' }, 'a\nb', { stringValue: 'a' }, 'a'],
  [{ type: 'url' }, 'a.example', { stringValue: 'a.example' }, 'http://a.example', { stringValue: 'a' }, 'a'],
  [{ type: 'richText' }, '<b>a</b>', { stringValue: '<b>a</b>' }, 'a', { stringValue: 'a' }, 'a'],
  [{ type: 'boolean' }, 'false', { booleanValue: false }, 'No', { booleanValue: false }, 'false'],
  [
    { type: 'date' },
    '2024-03-05T00:00:00.000',
    { dateValue: '2024-03-05T00:00:00.000' },
    '05/03/2024',
    { datePeriod: { begin: undefined, end: '2024-03-05T23:59:59.000+01:00' } },
    '|2024-03-05T23:59:59.000+01:00',
  ],
  [
    { type: 'decimal', decimalDigits: 3 },
    '1234.50',
    { decimalValue: '1234.50' },
    '1,234.500',
    { numberRange: { min: '10', max: null } },
    '10',
  ],
  [
    { type: 'integer' },
    '-1234',
    { integerValue: -1234 },
    '-1,234',
    { numberRange: { min: null, max: '20' } },
    '|20',
  ],
  [
    { type: 'singleSelection', possibleValues: colours },
    '2',
    { enumeratedValues: colours.slice(1) },
    'Blue',
    { enumeratedValues: colours },
    '1|2',
  ],
  [
    { type: 'multiSelection', possibleValues: colours },
    '2|1',
    { enumeratedValues: [...colours].reverse() },
    'Blue, Red',
    { enumeratedValues: colours },
    '1|2',
  ],
  [
    { type: 'dynamicSelection', dynamicValues: sizes },
    'l',
    { id: 'l', dynamicValues: sizes.slice(1) },
    'Large',
    { dynamicValues: sizes },
    's|l',
  ],
  [
    { type: 'dynamicMultiSelection', dynamicValues: sizes },
    's|l',
    { dynamicValues: sizes },
    'Small, Large',
    { dynamicValues: sizes.slice(1) },
    'l',
  ],
  [user, '15', { userValue: { id: '15' } }, '', { linkedEntityValues: [{ id: '15' }] }, '15'],
  [{ type: 'file' }, '7|8', { id: '7|8', ...{ fileValues: files.fileValues.f } }, 'a.pdf, b.pdf', {}, ''],
  [{ type: 'image' }, '9', { id: '9', ...{ imageValues: images.imageValues.f } }, 'a.png', {}, ''],
])('converts values of %j to texts and back', (definition, text, members, shown, filter, searched) => {
  // The internal name gives the key in { f: text } and the prefix of the search texts, such as
  // "f:1|2".
  const field: CustomField = { ...definition, internalName: 'f' };
  // Each row gets the files and images, and the exact comparison of members shows that only fields
  // of those types pick them up.
  const [value] = helper.toCustomFieldValues([field], { f: text }, { ...files, ...images });
  expect(value).toEqual({ ...members, field });
  // The linked user reads as an empty text, because its value has an identifier but no display
  // name.
  expect(formatter().formatCustomFieldValue(value, true)).toBe(shown);
  // The text has to come back unchanged, down to the last zero of "1234.50" and the spaces around
  // "a|b".
  expect(helper.toStringValues([value as CustomFieldValue])).toEqual({ f: text });
  // A boolean value of false is not empty; a value that holds nothing but its field is.
  expect([helper.isEmpty(value), helper.isEmpty({ field })]).toEqual([false, true]);

  const params = helper.toSearchParams([{ ...filter, field }]);
  // An open end shows in the place of the separator: from 10 on is "f:10", up to 20 is "f:|20". A
  // filter without content gives null, not an empty list.
  expect(params).toEqual(searched ? [`f:${searched}`] : null);
  expect(helper.fromSearchParams(params, [field])).toEqual(searched ? [{ ...filter, field }] : []);
});

describe('texts of values', () => {
  // Null in the last column means that the text gives no value at all, while {} means a value that
  // holds just its field. So a blank date is an empty value, but "soon" is rejected. 2147483648 is
  // one more than a signed 32-bit integer can hold. Unknown options are left out, so "blue|green"
  // keeps blue. For the user, only the first "|" separates identifier from name, and the name "Ann
  // | Bob" stays whole.
  it.each<[string | null, CustomField, CustomFieldValue | null]>([
    [null, { type: 'string' }, null],
    [' ', { type: 'date' }, {}],
    ['yes', { type: 'boolean' }, { booleanValue: false }],
    ['TRUE', { type: 'boolean' }, { booleanValue: true }],
    ['12.5', { type: 'integer' }, null],
    ['2147483648', { type: 'integer' }, null],
    ['12,5', { type: 'decimal' }, null],
    ['soon', { type: 'date' }, null],
    ['1', { type: 'linkedEntity' }, null],
    ['green', { type: 'singleSelection', possibleValues: colours }, { enumeratedValues: [] }],
    [
      'blue|green',
      { type: 'multiSelection', possibleValues: colours },
      { enumeratedValues: colours.slice(1) },
    ],
    ['15|Ann | Bob', user, { userValue: { id: '15', display: 'Ann | Bob' } }],
  ])('converts the text %j for the field %j', (text, field, members) => {
    // The && lets a null expectation through; otherwise the field is added, since each value
    // carries its definition.
    expect(helper.toCustomFieldValue(text, field)).toEqual(members && { ...members, field });
  });

  test('phone numbers stay as they were typed', () => {
    // As an integer this text would lose its leading zero, and it is beyond the 32-bit range; the
    // option keeps the text instead.
    const value = helper.toCustomFieldValue('0612345678901', { type: 'integer' }, { keepIntegerText: true });
    expect([helper.isEmpty(value), helper.toStringValue(value)]).toEqual([false, '0612345678901']);
  });

  test('before 4.15 a dynamic value is sent on its own, not in a list', () => {
    serverVersion = '4.14.9';
    const field = { type: 'dynamicSelection' } as const;
    // The text holds value and label, split at "|"; only the value "a" is sent back.
    const value = helper.toCustomFieldValue('a|A', field);
    expect(value).toEqual({ id: 'a', dynamicValue: { value: 'a', label: 'A' }, field });
    expect(helper.toStringValue(value)).toBe('a');
  });

  test('a linked entity that the server sent without its kind keeps its identifier', () => {
    const value = { field: user, linkedEntityValue: { id: '15', name: 'Ann' } };
    expect(helper.toStringValue(value)).toBe('15');
    // The general name takes the place of the transaction number when the entity is read as a
    // transfer.
    expect(helper.getTransferValue(value)).toEqual({ id: '15', transactionNumber: 'Ann' });
  });

  test("files whose names weren't loaded keep their identifiers", () => {
    // No files are passed along, so the identifiers in the text are all that is known, and they
    // are enough to keep the value from being empty.
    const value = helper.toCustomFieldValue('7|8', { type: 'file' });
    expect([helper.isEmpty(value), helper.toStringValue(value)]).toEqual([false, '7|8']);
  });

  test('the files of a form are grouped by their field', () => {
    const field: CustomField = { internalName: 'f', type: 'file' };
    const value = { field, fileValues: files.fileValues.f };
    // The image field has no images, so its group is present but empty.
    expect(helper.getFilesAndImages([value, { field: { type: 'image' } }])).toEqual({
      ...files,
      imageValues: {},
    });
    // When no field holds a file or an image the result is null, not two empty groups.
    expect(helper.getFilesAndImages([{ field }])).toBeNull();
  });

  test('of a registration, only the values of fields that the administration defined are kept', () => {
    // The first two fields have an identifier and are kept: one under its internal name, the other
    // under its identifier "2" for want of a name. The last two have only a name and are dropped.
    const fields = [
      { id: '1', internalName: 'colour' },
      { id: '2' },
      { internalName: 'email' },
      { internalName: 'address.control' },
    ];
    const values = fields.map((field) => ({
      field: { ...field, type: 'string' as const },
      stringValue: 'x',
    }));
    expect(helper.toStringValues(values, true)).toEqual({ colour: 'x', 2: 'x' });
  });
});

describe('searches', () => {
  const read = (texts: string[], field: CustomField) => helper.fromSearchParams(texts, [field]);

  // The second column holds the chosen options, fewer than the field offers in three of the rows.
  // An option's identifier is the normalized value and its text the formatted one: "2.5" reads
  // "2.50" with the default two decimals, and a bare date is completed to midnight.
  it.each<[CustomField, PossibleValue[]]>([
    [
      { type: 'string', stringValues: ['a', 'b', 'c'] },
      [
        { id: 'a', value: 'a' },
        { id: 'c', value: 'c' },
      ],
    ],
    [{ type: 'decimal', decimalValues: ['2.5', '3'] }, [{ id: '2.5', value: '2.50' }]],
    [{ type: 'date', dateValues: ['2024-03-05'] }, [{ id: '2024-03-05T00:00:00.000', value: '05/03/2024' }]],
    [{ ...user, userValues: [{ id: '15', display: 'Ann' }, { id: '16' }] }, [{ id: '15', value: 'Ann' }]],
  ])('converts a filter on the fixed values of %j to a text and back', (definition, chosen) => {
    // With no internal name the identifier "3" has to serve as the key of the search text, in both
    // directions.
    const field: CustomField = { ...definition, id: '3', hasValuesList: true, control: 'singleSelection' };
    const filter = { field, enumeratedValues: chosen };
    // The fallback to an empty list makes a null result fail the comparison, instead of breaking
    // the call.
    expect(read(helper.toSearchParams([filter]) ?? [], field)).toEqual([filter]);
    expect(formatter().formatCustomFieldValue(filter, true)).toBe(
      chosen.map(({ value }) => value).join(', '),
    );
  });

  test('a dynamic field that offers no values is searched by a text', () => {
    const field: CustomField = { internalName: 'f', type: 'dynamicSelection' };
    // With no list of options to match, "a|b" isn't split and stays one text.
    expect(read(['f:a|b'], field)).toEqual([{ field, stringValue: 'a|b' }]);
    expect(formatter().formatCustomFieldValue({ field, stringValue: 'a' }, true)).toBe('a');
  });

  test('empty, invalid and unknown filters are skipped', () => {
    const field: CustomField = { id: '3', internalName: 'f', type: 'decimal' };
    // These lack a separator, a value and a known field, in that order.
    expect(read(['f', 'f:', 'other:1'], field)).toEqual([]);
    // Two texts for one field give one filter, the later. In "x|2" the lower end is no number and
    // becomes null, while the upper end is kept.
    expect(read(['f:1', 'f:x|2'], field)).toEqual([{ field, numberRange: { min: null, max: '2' } }]);
    // A decimal field ignores an integer value, and an empty selection is no filter, so nothing is
    // left to search by.
    expect(
      helper.toSearchParams([
        { field, integerValue: 1 },
        { field, enumeratedValues: [] },
      ]),
    ).toBeNull();
  });
});

describe('choices', () => {
  // For selections, each part of the default is compared by what follows the dot, so "color.red"
  // matches red. A string is compared whole, so "a.b" doesn't match "b". Decimals and dates match
  // by value, not by spelling: "2.50" equals "2.5". A blank default matches nothing, not even a
  // blank option.
  it.each<[CustomField, PossibleValue, boolean]>([
    [{ type: 'multiSelection', defaultValue: 'color.red|color.green' }, { internalName: 'red' }, true],
    [{ type: 'multiSelection', defaultValue: 'color.red|color.green' }, { internalName: 'blue' }, false],
    [{ type: 'decimal', defaultValue: '2.50' }, { id: '2.5' }, true],
    [{ type: 'date', defaultValue: '2024-03-05' }, { id: '2024-03-05T00:00:00.000' }, true],
    [{ type: 'string', defaultValue: 'a.b' }, { id: 'b' }, false],
    [{ type: 'string', defaultValue: ' ' }, { id: ' ' }, false],
  ])('the default of %j is %j: %s', (field, option, isDefault) => {
    expect(helper.isDefaultValue(field, option)).toBe(isDefault);
  });

  test('the current value is an option, and an option becomes the value', () => {
    const field: CustomField = { type: 'date', hasValuesList: true, dateValues: ['2024-03-05', 'soon'] };
    const [option] = helper.getValuesListOptions(field) ?? [];
    const value: CustomFieldValue = { field };
    expect(helper.getValueOptions(field, value)).toEqual([]);
    // Changes the value in place, which is why the same object gives no option before this call
    // and one after it.
    helper.setValueFromOption(value, option);
    expect(value.dateValue).toBe('2024-03-05T00:00:00.000');
    expect(helper.getValueOptions(field, value)).toEqual([option]);
  });

  test('a field that is restricted to a stored value offers no other', () => {
    const field: CustomField = { ...user, userValues: [{ id: '1' }, { id: '2' }], possibleValues: colours };
    const restricted = helper.restrictFieldToValue({ field, userValue: { id: '2' } });
    // The list of users shrinks to the stored one, and the possible values are removed so that
    // they can't offer another choice.
    expect(restricted).toMatchObject({ userValues: [{ id: '2' }], possibleValues: undefined });
  });

  // A checkbox suits a multiple selection but not a single one, and a linked entity needs a known
  // kind. The last type isn't part of the enum, hence the cast; it shows that an unknown type is
  // reported as unsupported.
  it.each<[CustomField, boolean]>([
    [{ type: 'image' }, true],
    [{ type: 'multiSelection', control: 'checkbox' }, true],
    [{ type: 'singleSelection', control: 'checkbox' }, false],
    [user, true],
    [{ type: 'linkedEntity' }, false],
    [{ type: 'signature' } as unknown as CustomField, false],
  ])('can edit %j: %s', (field, supported) => {
    expect(helper.isSupported(field)).toBe(supported);
  });
});
