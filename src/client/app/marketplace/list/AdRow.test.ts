/*
 * Checks on a finished row that a long description is cut between two words, that one without
 * spaces is cut after 80 characters, and that a short one stays whole without an ellipsis.
 */
import { expect, it } from 'vitest';
import { prepareFields } from '../../../../../tests/fixtures/fieldTests';
import { AdRow } from './AdRow';

prepareFields();

const words = 'Solid oak, oiled twice a year by my grandfather and me. Reaches the ceiling of';

it.each([
  [`${words} a room`, `${words} a…`],
  [`${words} any cottage`, `${words}…`],
  ['x'.repeat(90), `${'x'.repeat(80)}…`],
  [words, words],
])('shortens the description %j between two words', (description, excerpt) => {
  const row = new AdRow({ description }, { showsPublisher: false, offersHeart: false, currencies: [] });
  expect(row.element.querySelector('.rowDescription')?.textContent).toBe(excerpt);
});
