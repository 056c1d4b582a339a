/*
 * Tries complete, shortened and unreadable versions against a minor and patch number.
 */
import { expect, it } from 'vitest';
import { isOlderThan } from './isOlderThan';

it.each<[string | null, number, number, boolean]>([
  ['4.12', 12, 1, true],
  ['4.12.1', 12, 1, false],
  ['4.13.2', 13, 0, false],
  ['4.10.9', 11, 0, true],
  ['4.16.2-SNAPSHOT', 16, 2, false],
  ['4.13.0.1', 13, 1, true],
  ['5.0', 8, 0, false],
  ['10', 11, 0, false],
  ['4.+15', 15, 0, false],
  ['4.', 1, 0, true],
  ['4.x', 1, 0, true],
  ['4.17.x', 1, 0, true],
  [' ', 1, 0, true],
  [null, 1, 0, true],
])('%s is older than 4.%i.%i: %s', (version, minor, patch, isOlder) => {
  expect(isOlderThan(minor, patch, version)).toBe(isOlder);
});
