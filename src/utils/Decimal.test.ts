/*
 * Checks that Decimal keeps the digits and the scale of what it parses, through writing, rounding,
 * calculating and comparing.
 */
import { describe, expect, it } from 'vitest';
import { Decimal } from './Decimal';

describe('Decimal', () => {
  // The columns are the input, the plain form and the short form, which keeps an exponent. The
  // last row has more digits than a JavaScript number can hold.
  it.each([
    ['2.50', '2.50', '2.50'],
    ['-0.05', '-0.05', '-0.05'],
    ['1E+3', '1000', '1E+3'],
    ['1.25e-8', '0.0000000125', '1.25E-8'],
    [
      '123456789012345678901234567890.1',
      '123456789012345678901234567890.1',
      '123456789012345678901234567890.1',
    ],
  ])('writes %s plainly and in short', (text, plain, short) => {
    expect(Decimal.parse(text).toPlainString()).toBe(plain);
    expect(Decimal.parse(text).toString()).toBe(short);
  });

  // The whole text must be a number, so even a leading space is refused. 1e9999 is well formed,
  // but its exponent is too large.
  it.each(['', '.', 'abc', '1,5', ' 1', '1.2.3', '0x1', '1e9999'])('refuses "%s"', (text) => {
    expect(() => Decimal.parse(text)).toThrow('Not a decimal number');
  });

  // Halves are rounded away from zero, and a negative scale rounds before the decimal point: 149
  // at -2 becomes 100.
  it.each([
    ['1.005', 2, '1.01'],
    ['-1.005', 2, '-1.01'],
    ['2.5', 0, '3'],
    ['149', -2, '100'],
    ['7', 2, '7.00'],
  ])('rounds %s to %i digits', (text, scale, expected) => {
    expect(Decimal.parse(text).setScale(scale).toPlainString()).toBe(expected);
  });

  it('calculates without losing a cent', () => {
    const sum = Decimal.parse('0.1').add(Decimal.parse('0.20'));
    expect(sum.toString()).toBe('0.30');
    expect(sum.multiply(Decimal.parse('3')).toString()).toBe('0.90');
    // Without a given scale, the quotient has two decimals here, like 10.00.
    expect(Decimal.parse('10.00').divide(Decimal.parse('3')).toString()).toBe('3.33');
    expect(Decimal.parse('-2').divide(Decimal.parse('3'), 2).toString()).toBe('-0.67');
  });

  it('compares 2.5 and 2.50 as equal numbers, but not as equal values', () => {
    const [short, long] = [Decimal.parse('2.5'), Decimal.parse('2.50')];
    expect(short.compareTo(long)).toBe(0);
    expect(short.equals(long)).toBe(false);
  });
});
