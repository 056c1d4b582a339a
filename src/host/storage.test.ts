/*
 * Checks two storages, one that writes cookies and one in front of `localStorage`. When the
 * browser refuses a value, `setItem` returns false, yet `getItem` still gives that value.
 */
import { expect, it, vi } from 'vitest';
import { cookieStorage, getLocalStorage } from './storage';

it('keeps any text in cookies', () => {
  const storage = cookieStorage();
  storage.setItem('first', 'x');
  storage.setItem('link', 'a=1; b=50%; é');
  expect(document.cookie).toMatch(/; link=/);
  expect(storage.getItem('link')).toBe('a=1; b=50%; é');
  // The beginning of a stored key must not count as the key.
  expect(storage.getItem('lin')).toBeNull();

  storage.removeItem('link');
  expect([storage.getItem('link'), storage.getItem('first')]).toEqual([null, 'x']);
  storage.clear();
  expect(storage.getItem('first')).toBeNull();
});

it('keeps for itself what a browser refuses to store in cookies', () => {
  const storage = cookieStorage();
  vi.spyOn(document, 'cookie', 'set').mockImplementation(() => {});
  expect([storage.setItem('link', 'x'), storage.getItem('link')]).toEqual([false, 'x']);
  storage.removeItem('link');
  expect(storage.getItem('link')).toBeNull();
  vi.restoreAllMocks();
});

it('goes on with what a full storage refuses, and gives up the stored themes first', () => {
  const storage = getLocalStorage();
  // The methods sit on the prototype, so that `Object.keys` counts just the stored entries.
  const full: Record<string, unknown> = Object.create({
    getItem: (key: string) => full[key] ?? null,
    removeItem: (key: string) => delete full[key],
    setItem(key: string, value: string) {
      // There is room for two entries, and replacing a present one still works.
      if (Object.keys(full).length === 2 && !(key in full)) throw new Error('full');
      full[key] = value;
    },
  });
  Object.assign(full, { countries: 'old', cssCacheKey_1: 'a theme' });
  // The storage was obtained before this line, so it has to look up the global when it is used.
  vi.stubGlobal('localStorage', full);
  expect(storage.setItem('link', 'x')).toBe(true);
  expect(full).toEqual({ countries: 'old', link: 'x' });

  // `countries` and `link` fill both places and no theme is left to give up.
  expect(storage.setItem('user', '7')).toBe(false);
  expect(storage.getItem('user')).toBe('7');
  storage.removeItem('link');
  expect([storage.setItem('user', '8'), full.user]).toEqual([true, '8']);
  storage.clear();
  expect([storage.getItem('user'), full]).toEqual([null, {}]);
  vi.unstubAllGlobals();
});
