/*
 * Checks how getHostUrl reads the build option: white space is trimmed, https is assumed without a
 * scheme, and a blank or absent option gives null.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { getHostUrl } from './rootAddress';

afterEach(() => vi.unstubAllGlobals());

it.each([
  [' https://bank.example\n', 'https://bank.example'],
  ['bank.example/platform', 'https://bank.example/platform'],
  ['http://localhost:8080', 'http://localhost:8080'],
  [' ', null],
  [undefined, null],
])('reads the build option %j as %s', (hostUrl, address) => {
  vi.stubGlobal('options', { hostUrl });
  expect(getHostUrl()).toBe(address);
});
