/*
 * Checks the exact bytes that `encode` produces for single-byte and double-byte encodings, and
 * which encoding names are supported.
 */
import { expect, test } from 'vitest';
import { encode, isEncodingSupported } from './encode';

// In windows-1258, 'ế' splits into e and two accents: ê exists as 0xea, and the acute follows as
// 0xec. In windows-1252, 'ě' loses its accent.
test.each([
  ['windows-1254', 'a€é', [0x61, 0x80, 0xe9]],
  ['CP852', 'Łódź', [0x9d, 0xa2, 0x64, 0xab]],
  ['CP862', 'שלום', [0x99, 0x8c, 0x85, 0x8d]],
  ['CP874', 'ก', [0xa1]],
  ['GBK', '中A', [0xd6, 0xd0, 0x41]],
  ['windows-1258', 'ếậ', [0xea, 0xec, 0xe2, 0xf2]],
  ['windows-1252', 'ě漢\n', [0x65, 0x3f, 0x0a]],
])('%s prints %s', (encoding, text, bytes) => {
  expect([...encode(text, encoding)]).toEqual(bytes);
});

test('knows the encodings of all shipped printer languages, and no others', () => {
  const shipped = [
    'windows-1252 ISO-8859-6 GBK windows-1257 windows-1253 CP862 CP852 CP437 windows-1251 CP874',
  ]
    .concat('windows-1254 windows-1258')
    .flatMap((names) => names.split(' '));
  expect(shipped.filter((name) => !isEncodingSupported(name))).toEqual([]);
  expect(isEncodingSupported('CP9999')).toBe(false);
});
