/*
 * Checks three small helpers of the client model: file sizes with units, ranges of whole numbers,
 * and the comparison of files.
 */
import { expect, it } from 'vitest';
import { Decimal } from '@/utils/Decimal';
import { toFileSize } from './files/FileSize';
import { WrappedFile } from './files/WrappedFile';
import { IntegerRange } from './IntegerRange';

// A unit gives way to the next only above 1024: so 1048576 bytes are 1024 K, not 1 M.
it.each([
  [0, 0, 'B'],
  [1024, 1024, 'B'],
  [1025, 1, 'K'],
  [1048576, 1024, 'K'],
  [5242880, 5, 'M'],
])('%i bytes are %i %s', (count, amount, unit) => {
  expect(toFileSize(count)).toEqual({ amount, unit });
});

it('makes a range of whole numbers from decimals and back', () => {
  // Decimals are cut towards zero: rounding down would turn -2.9 into -3.
  const range = IntegerRange.fromDecimals(Decimal.parse('2.9'), Decimal.parse('-2.9'));
  expect(range).toEqual({ minimum: 2, maximum: -2 });
  expect(IntegerRange.fromDecimals(null, null)).toBeNull();
  expect(IntegerRange.toDecimalList({ minimum: null, maximum: 7 })?.map(String)).toEqual(['null', '7']);
});

it('recognises a file that was scaled down', () => {
  // The contents have 9, 8 and 7 bytes: the first two files share only their name.
  const [original, smaller, other] = ['a.png', 'a.png', 'b.png'].map(
    (name, index) => new WrappedFile(new File(['x'.repeat(9 - index)], name)),
  ) as [WrappedFile, WrappedFile, WrappedFile];
  expect([original.isSame(smaller), original.isSame(other)]).toEqual([true, false]);
});
