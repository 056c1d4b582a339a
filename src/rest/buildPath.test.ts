/*
 * Checks how `buildPath` fills placeholders, appends the query and encodes both.
 */
import { expect, it } from 'vitest';
import { buildPath, type QueryParameters } from './buildPath';

// `$&{b}` must arrive literally: neither the replacement pattern nor the inner placeholder may be
// expanded. `7` stays behind `page`, null is dropped while empty values stay, and a lone surrogate
// becomes U+FFFD.
it.each<[string, Record<string, string>, QueryParameters, string]>([
  ['files/{id}/content', { id: 'a b/ü' }, new Map(), '/files/a%20b%2F%C3%BC/content'],
  ['/{a}/x/{a}', { a: '$&{b}', b: '1' }, new Map(), '/%24%26%7Bb%7D/x/%24%26%7Bb%7D'],
  [
    '/a',
    {},
    new Map<string, string | number | string[]>([
      ['page', 0],
      ['7', 'z'],
      ['l', ['x', 'y']],
    ]),
    '/a?page=0&7=z&l=x%2Cy',
  ],
  [
    '/a?b=1',
    {},
    new Map<string, string | string[] | null>([
      ['none', null],
      ['empty', ''],
      ['list', []],
    ]),
    '/a?b=1&empty=&list=',
  ],
  ['/a', {}, new Map([['cut emoji', '\u{1F600}\uD83D']]), '/a?cut%20emoji=%F0%9F%98%80%EF%BF%BD'],
])('fills %s', (template, parameters, query, path) => {
  expect(buildPath(template, new Map(Object.entries(parameters)), query)).toBe(path);
});

// Encoding leaves dots unchanged, so `..` has to be refused explicitly.
it('refuses parameters that lead to another path', () => {
  expect(() => buildPath('/users/{id}/images', new Map([['id', '..']]))).toThrow("can't be a part");
});
