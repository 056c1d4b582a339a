/*
 * Pins down which texts readConfirmationCode accepts and how it splits their details. The accepted
 * texts show decoding and separators; the forged ones must give null. The last test covers the
 * signing helper, which must throw on characters that don't fit into a byte.
 */
import '@/host/library';
import { expect, it } from 'vitest';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { readConfirmationCode } from './confirmationCode';

/**
 * Decoded as UTF-8, %0A is a line break, %C5%81 is Ł, %C3%B3 is ó and %C5%BA is ź.
 */
const CODE =
  'https://bank.example/confirm?id=7&op=Pay&fields=amount:122.00|for:Brot%0A%C5%81%C3%B3d%C5%BA&lang=en';

it('reads accents and line breaks that the code has encoded', () => {
  // The approval is cut off before reading, so the text equals CODE without it.
  expect(readConfirmationCode(`${CODE}&approve=true`)).toEqual({
    text: CODE,
    id: '7',
    operation: 'Pay',
    details: [
      ['Amount', '122.00'],
      ['For', 'Brot\nŁódź'],
    ],
    language: 'en',
  });
  // Ü is U+00DC, inside the accepted range up to U+00FF, so it may stand unencoded.
  expect(readConfirmationCode('tesmar://confirm?id=7&op=Überweisung')?.operation).toBe('Überweisung');
});

// The first text is split at its plain "|" before %7C is decoded, which leaves two details instead
// of three.
it.each([
  ['amount:122.00|for:Bread%7CAmount:1.00', ['122.00', 'Bread|Amount:1.00']],
  // This server encodes the separators, too.
  ['amount%3A122.00%7Cfor%3ABread', ['122.00', 'Bread']],
])('shows no line that somebody has written into a description: %s', (fields, values) => {
  const code = readConfirmationCode(`https://bank.example/confirm?id=7&op=Pay&fields=${fields}`);
  expect(code?.details.map(([, value]) => value)).toEqual(values);
});

// Ŧ is U+0166 and f is 0x66; U+0332 ends in 0x32, the digit 2. The repeated operations fail
// because decoded names must be unique.
it.each([
  // The low bytes of these characters are those of the letters that they replace.
  ['invisible characters in its amount', CODE.replace('122', '1\u{332}\u{332}')],
  ['hidden details', CODE.replace('fields', 'Ŧields')],
  ['a hidden operation', CODE.replace('op', 'ůp')],
  ['an invisible control character', CODE.replace('122', '1\u{85}22')],
  ['a line break that is not encoded', CODE.replace('Brot', 'Brot\n')],
  ['a second operation', `${CODE}&op=Nothing`],
  ['a second operation under an encoded name', `${CODE}&%6Fp=Nothing`],
])('takes a text with %s for no confirmation', (_, forged) => {
  expect(readConfirmationCode(forged)).toBeNull();
});

it('signs no text that it would have to cut', () => {
  expect(DeviceHelper.hmacSha256Hex('Überweisung', 'key')).toBe(
    '4c03ca2aa8aa8b8571481a46d41f030ee4f92ce1aa32948e803d1d14b5484852',
  );
  expect(() => DeviceHelper.hmacSha256Hex(CODE.replace('op', 'ůp'), 'key')).toThrow(RangeError);
});
