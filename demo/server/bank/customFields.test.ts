// @vitest-environment node
import { expect, it } from 'vitest';
import { Validation } from '../http/Validation';
import { Bank } from './Bank';
import { checkValues, defineField, passesFilters } from './customFields';

const bank = new Bank();
const choices = { red: 'Red', blue: 'Blue' };

it.each([
  ['integer', '12', '1.5', '10|20', '13'],
  ['decimal', '-2.50', 'two', '|0', '0|5'],
  ['date', '2024-03-05T00:00:00.000', '2024-13-05', '2024-03-05|2024-03-05', '2024-03-06'],
  ['boolean', 'true', 'yes', 'true', 'false'],
  ['url', 'https://example.org/a', 'no address', 'EXAMPLE', 'other'],
  ['singleSelection', 'red', 'red|blue', 'blue|red', 'blue'],
  ['multiSelection', 'red|blue', 'red|green', 'blue', 'green'],
  ['dynamicSelection', 'red|Red', 'green', 'red', 'blue'],
] as const)('checks and filters a field of the type %s', (type, right, wrong, hit, miss) => {
  const fields = [defineField(bank, 'f', 'Field', type, { required: true, choices })];
  const check = (f: string | null | undefined) => {
    const validation = new Validation();
    const values = checkValues(bank, fields, f === undefined ? {} : { f }, validation, { f: 'gone' });
    validation.done();
    return values;
  };
  // No type in the table accepts `gone`, yet it is kept, whether omitted or sent back, because it
  // equals the former value.
  expect([check(right), check(undefined), check('gone')]).toEqual([
    { f: right },
    { f: 'gone' },
    { f: 'gone' },
  ]);
  expect(() => check(wrong)).toThrow('"customFieldErrors":{"f":["Field is invalid."]}');
  // Null counts as sent, so the former value doesn't fill the gap.
  expect(() => check(null)).toThrow('Field is required.');
  expect([hit, miss].map((filter) => passesFilters(fields, { f: right }, [`f:${filter}`]))).toEqual([
    true,
    false,
  ]);
});
