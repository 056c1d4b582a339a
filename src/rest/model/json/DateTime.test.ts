import { describe, expect, it } from 'vitest';
import { DateTime } from './DateTime';

const parse = (text: string): DateTime => {
  const date = DateTime.parse(text);
  if (!date) throw new Error(`No date in ${text}`);
  return date;
};

describe('DateTime', () => {
  it.each([
    ['2024-02-29T13:45:10.250Z', '2024-02-29T13:45:10.250Z'],
    [' 2024-01-05\n', '2024-01-05T00:00:00.000'],
    ['2024-01-05T10:30', '2024-01-05T10:30:00.000'],
    ['2024-01-05T10:30:15-03:00', '2024-01-05T10:30:15.000-03:00'],
    ['2024-01-05T10:30:15.500+0200', '2024-01-05T10:30:15.500+0200'],
    ['0099-01-05T23', '0099-01-05T23:00:00.000'],
    ['2024-01-00', '2024-01-00T00:00:00.000'],
  ])('reads %j', (text, expected) => {
    expect(parse(text).toString()).toBe(expected);
  });

  it.each([
    '2024-01',
    'today',
    '2023-02-29',
    '2024-13-01',
    '0000-01-01',
    '2024-01-05T24:00',
    '2024-01-05T1x:00',
  ])('refuses %j', (text) => {
    expect(() => DateTime.parse(text)).toThrow(text);
  });

  it('has no value for a blank text', () => {
    expect(DateTime.parse(null)).toBeNull();
    expect(DateTime.parse(' \t')).toBeNull();
  });

  it('limits a changed field to its range and the day to the month', () => {
    const date = parse('2024-02-29T10:00:00.000Z');
    expect(date.set({ year: 2023, hour: 99 }).toString()).toBe('2023-02-28T23:00:00.000Z');
  });

  it.each([
    ['2023-12-31T23:59:59.700', 500, '2024-01-01T00:00:00.200'],
    ['2024-02-28T12:00:00.000-03:00', 2 * 86_400_000, '2024-03-01T12:00:00.000-03:00'],
    ['0050-01-01', 0, '0050-01-01T00:00:00.000'],
  ])('moves %j on by %i ms, whatever the zone of the phone', (text, amount, expected) => {
    const date = parse(text);
    const copy = date.copy();
    expect(date.addMillis(amount)).toBe(date);
    expect(date.toString()).toBe(expected);
    expect(copy.equals(parse(text))).toBe(true);
  });

  it('orders by the fields, then by the zone, and puts a missing zone or date last', () => {
    const sorted = [
      '2024-01-05T09:00-05:00',
      '2024-01-05T10:00+02:00',
      '2024-01-05T10:00Z',
      '2024-01-05T10:00',
      '2024-01-10',
    ].map(parse);
    expect([...sorted].reverse().sort((one, other) => one.compareTo(other))).toEqual(sorted);
    expect(parse('2024-01-05').compareTo(null)).toBe(-1);
  });
});
