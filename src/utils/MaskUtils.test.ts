/*
 * Runs the masks through tables of examples, from plain formatting up to whole edits of an input.
 * The edit tables give mask, accepted text, new text and caret; the rest parameter gathers the
 * last two columns into the pair that the methods return.
 */
import { describe, expect, it } from 'vitest';
import { MaskUtils } from './MaskUtils';

describe('MaskUtils', () => {
  // Fixed characters are added up to the next place without a character, so "12" already gets ")
  // ".
  it.each([
    ['(##) ####-####', '1198', '(11) 98'],
    ['(##) ####-####', '12', '(12) '],
    ['##-##', '123456', '12-34'],
    ['\\##|?', '7x', '#7|x'],
    ['', '12', '12'],
  ])('by the mask %j formats %j as %j', (mask, raw, expected) => {
    expect(MaskUtils.format(mask, raw)).toBe(expected);
  });

  it('removes the fixed characters', () => {
    expect(MaskUtils.unformat('(##) ##', '(12) 34')).toBe('1234');
    // A missing "-" is skipped without using up a character, and "567" beyond the mask is kept.
    expect(MaskUtils.unformat('##-##', '1234567')).toBe('1234567');
    expect(MaskUtils.unformat('##-##', '12-3456', true)).toBe('1234');
  });

  // A run of "c" takes one capital, then small letters. Case isn't adapted here, as it is for
  // input.
  it.each([
    ['###', '12', false],
    ['###', '123', true],
    ['Cccc', 'John', true],
    ['Cccc', 'john', false],
    ['Cccc', 'JOHN', false],
    ['c-aL\\a', 'X-bca', true],
    ['##', '٣٤', false],
    ['##', '', false],
    ['', '', true],
  ])('for the mask %j the text %j is a complete value: %j', (mask, text, complete) => {
    expect(MaskUtils.matches(mask, text)).toBe(complete);
  });

  it('brings a value into its masked form or refuses it', () => {
    expect(MaskUtils.apply('##-##', '1234')).toBe('12-34');
    // Formatting this value again would give "12--3", so a complete value must be recognized
    // first.
    expect(MaskUtils.apply('##-##', '12-34')).toBe('12-34');
    expect(() => MaskUtils.apply('##-##', '12a4')).toThrow(
      'Can not apply the mask (##-##): invalid value (12a4)',
    );
  });

  // Deleting the "-" of "12-" must leave "12", as filling the mask would put it back at once. A
  // refused text moves the caret back by what was too much: "192-34" with the caret at 2 gives 5 -
  // 6 + 2 = 1.
  it.each([
    ['##-##', '', '1', 0, '1', 1],
    ['##-##', '1', '12', 2, '12-', 3],
    ['##-##', '12-', '12-3', 4, '12-3', 4],
    ['##-##', '12-', '12-x', 4, '12-', 3],
    ['##-##', '12-34', '12-345', 6, '12-34', 5],
    ['????', '1-23', '1-234', 5, '1-23', 4],
    ['##-##', '12-34', '192-34', 2, '12-34', 1],
    ['##-##', '12-3', '192-3', 2, '19-23', 3],
    // Deleting
    ['##-##', '12-', '12', 2, '12', 2],
    ['##-##', '12-34', '1-34', 1, '13-4', 1],
    ['##-##', '12-34', '1234', 2, '12-34', 2],
    ['##-##', '12-34', '2-34', 0, '23-4', 0],
    ['AA##', 'AB12', 'B12', 0, 'B12', 0],
    // Pasting, also over another code
    ['##-##', '', ' 12 34 ', 7, '12-34', 5],
    ['##-##', '99-99', '1234', 4, '12-34', 5],
    ['(##) ##', '', '12-34', 5, '(12) 34', 7],
    ['????-????', '', 'AB12 CD34', 9, 'AB12-CD34', 9],
    ['##-##', '', '12x', 3, '', 0],
    ['UU-Ccc', '', 'abcDE', 5, 'AB-Cde', 6],
  ])(
    'by the mask %j turns %j into %j, with the caret at %i: %j, %i',
    (mask, accepted, text, caret, ...expected) => {
      expect(MaskUtils.acceptInput(mask, accepted, text, caret)).toEqual(expected);
    },
  );

  // The whole text is tried first. If that leaves the accepted one, the characters go in singly:
  // of "abx123", "x" and "3" are refused.
  it.each([
    ['UU-##', '', 'abx123', 6, 'AB-12', 5],
    // Over another number, or a part of it, with a digit too many
    ['##-##', '99-99', '12345', 5, '12-34', 5],
    ['##-##', '99-99', '99-123', 6, '99-12', 5],
    ['##-##', '99-11', '123-11', 3, '12-11', 3],
    ['##-##', '11-11', '11-111', 4, '11-11', 3],
    ['UU-##', 'AB-12', 'x-12', 1, '-12', 0],
  ])(
    'by the mask %j turns %j into %j, which a keyboard has composed, with the caret at %i: %j, %i',
    (mask, accepted, text, caret, ...expected) => {
      expect(MaskUtils.acceptComposed(mask, accepted, text, caret)).toEqual(expected);
    },
  );
});
