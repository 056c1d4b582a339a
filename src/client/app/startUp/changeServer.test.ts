/*
 * Checks which addresses getCandidates tries, and in which order: https before http if no scheme
 * was typed, and the sites themselves before their redirect files.
 */
import { expect, it } from 'vitest';
import { getCandidates } from './changeServer';

it.each([
  [
    'bank.example',
    [
      'https://bank.example',
      'http://bank.example',
      'https://bank.example/tesmarMobileRedirect.txt',
      'http://bank.example/tesmarMobileRedirect.txt',
    ],
  ],
  ['HTTPS://bank.example/', ['HTTPS://bank.example/', 'HTTPS://bank.example/tesmarMobileRedirect.txt']],
])('looks for the server behind %s', (text, addresses) => {
  expect(getCandidates(text).map(({ address }) => address)).toEqual(addresses);
});
