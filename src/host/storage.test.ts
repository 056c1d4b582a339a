import { expect, it } from 'vitest';
import { cookieStorage } from './storage';

it('keeps any text in cookies', () => {
  const storage = cookieStorage();
  storage.setItem('first', 'x');
  storage.setItem('link', 'a=1; b=50%; é');
  expect(document.cookie).toMatch(/; link=/);
  expect(storage.getItem('link')).toBe('a=1; b=50%; é');
  expect(storage.getItem('lin')).toBeNull();

  storage.removeItem('link');
  expect([storage.getItem('link'), storage.getItem('first')]).toEqual([null, 'x']);
  storage.clear();
  expect(storage.getItem('first')).toBeNull();
});
