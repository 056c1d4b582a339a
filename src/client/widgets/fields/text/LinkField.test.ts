/*
 * Checks which addresses become the target of a link, and that a refused one still shows as text
 * and reads back unchanged.
 */
import { expect, it } from 'vitest';
import { LinkField } from './LinkField';

it.each([
  ['HTTPS://a.example', true],
  ['ftp://a.example', true],
  ['mailTo:a@b.example', true],
  ['tel:+3112', true],
  ['javascript:go("https://a.example")', false],
  ['tesmar://pay?to=thief', false],
  ['//a.example', false],
])('accepts %s as the target of a link: %s', (url, isTarget) => {
  // Starting from an accepted address proves that a refused one also removes the old href.
  const field = new LinkField('https://before.example');
  field.setLink({ url, text: null });
  expect(field.element.querySelector('a')?.getAttribute('href')).toBe(isTarget ? url : null);
  expect(field.getValue()).toEqual({ url, text: url });
});
