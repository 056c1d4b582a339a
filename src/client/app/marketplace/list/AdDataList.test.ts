/*
 * Checks the excerpt that a row shows of a long description: where it is cut, and that markup
 * becomes plain words with spaces between them.
 */
import { expect, it } from 'vitest';
import { host } from '@/host/HostLibrary';
import { prepareFields } from '../../../../../tests/fixtures/fieldTests';
import { AdRow } from './AdDataList';

prepareFields();

/**
 * These are 78 characters. With " a" added the text fills the limit of 80 exactly; "any" would
 * cross it and is dropped whole.
 */
const words = 'Solid oak, oiled twice a year by my grandfather and me. Reaches the ceiling of';

it.each([
  [`${words} a room`, `${words} a…`],
  [`${words} any cottage`, `${words}…`],
  ['x'.repeat(90), `${'x'.repeat(80)}…`],
  [words, words],
  ['<p>Daily</p><blockquote>Rye</blockquote><table><tr><th>3</th><th>4</th></tr></table>', 'Daily Rye 3 4'],
])('shortens the description %j between two words', (description, excerpt) => {
  // The host's scaling is replaced by a function that returns the markup unchanged.
  Object.assign(host, { applyScaleFactor: (markup: string) => markup });
  const row = new AdRow({ description }, { showsPublisher: false, offersHeart: false, currencies: [] });
  expect(row.element.querySelector('.rowDescription')?.textContent.trim().replace(/\s+/g, ' ')).toBe(excerpt);
});
