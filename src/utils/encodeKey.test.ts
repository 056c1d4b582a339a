/*
 * A "%3A" already in the key becomes "%253A", so it stays distinguishable from ":".
 */
import { expect, test } from 'vitest';
import { encodeKey } from './encodeKey';

test('a scanned key adds no parameter and no path to an address, and keeps its type', () => {
  expect(encodeKey('*:a&size=x#/../%3A')).toBe('*:a%26size%3Dx%23%2F..%2F%253A');
});
