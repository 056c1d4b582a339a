/*
 * Checks the text helpers and the tolerant comparison of decimals, mostly at the edges where they
 * differ from JavaScript's own functions.
 */
import { describe, expect, it } from 'vitest';
import { Decimal } from './Decimal';
import {
  compareDecimals,
  isBlank,
  isNegative,
  isPositive,
  isZero,
  matchScore,
  split,
  stripHtml,
  toCamelCase,
  truncate,
} from './MobileUtils';

describe('MobileUtils', () => {
  it('treats blanks and control characters as blank, but not a no-break space', () => {
    expect([null, '', ' \t\r\n\0'].map(isBlank)).toEqual([true, true, true]);
    // `String.prototype.trim` would remove this character.
    expect(isBlank('\u00a0')).toBe(false);
  });

  // The first character is only put in small letters, so a leading "_" stays.
  it.each([
    ['PAYMENT_REQUEST', 'paymentRequest'],
    ['ms_excel', 'msExcel'],
    ['Make payment', 'make payment'],
    ['_a|b--c', '_a|bC'],
  ])('writes %j as %j', (name, expected) => {
    expect(toCamelCase(name)).toBe(expected);
  });

  it('splits a text without keeping empty parts', () => {
    expect(split(',a,,b c,', ',')).toEqual(['a', 'b c']);
    expect(split(null, ',')).toEqual([]);
  });

  // For 12, the search for a word's end starts at 9 and finds the blank at 5. For 5, it finds
  // none, so the text is cut without dots.
  it.each([
    ['hello world, this is long', 12, 'hello...'],
    ['exactly ten', 11, 'exactly ten'],
    ['two\r\nlines', 20, 'two lines'],
    ['abc defgh', 5, 'abc d'],
    ['x'.repeat(100), 200, `${'x'.repeat(50)}...`],
  ])('shortens %j to %i characters', (text, maximum, expected) => {
    expect(truncate(text, maximum)).toBe(expected);
  });

  it('reduces markup to text', () => {
    // `<br/>` is removed without a line break, unlike `< br>`.
    expect(stripHtml('<p class="x">a&nbsp;b</p>c< br>d<br/>e')).toBe('a b\nc\nde');
  });

  it('scores the first of the texts that holds the query', () => {
    const texts = [null, 'Café', 'a cafe'];
    // The score is the list's length less the index: 3 - 1 = 2 for "cafe".
    expect(['cafe', 'a c', 'tea', ' '].map((query) => matchScore(query, texts))).toEqual([2, 1, 0, 0.1]);
    expect(matchScore('x', [])).toBe(0);
  });

  it('treats decimals as equal if they differ by less than a billionth', () => {
    const [one, nearly, more] = ['1', '1.0000000004', '1.000000001'].map(Decimal.parse) as [
      Decimal,
      Decimal,
      Decimal,
    ];
    // The second difference is exactly the tolerance, which no longer counts as equal.
    expect([compareDecimals(nearly, one), compareDecimals(more, one)]).toEqual([0, 1]);
    const difference = one.subtract(more);
    expect([isZero(difference), isNegative(difference), isPositive(difference), isZero(null)]).toEqual([
      false,
      true,
      false,
      false,
    ]);
  });
});
