/*
 * Checks that titles wait for content: a row or a note brings the waiting title with it, and blank
 * values bring nothing.
 */
import { expect, it } from 'vitest';
import { DetailsBox } from './DetailsBox';

const shown = (box: DetailsBox) =>
  [...box.element.querySelectorAll('.formContent > *')].map((part) => part.textContent);

it('shows no row without a value, no title without a row, and no box without either', () => {
  const box = new DetailsBox({ title: 'Payment' }).addRows(['Type', ' '], ['Date', null], false).addNote('');
  expect(box.element.matches('.form-empty')).toBe(true);
  // "Fees" gets no row before "Delivery" replaces it, so it never appears. The note closes its own
  // box, which puts "Channel" into a new one.
  box.addRows(['To', '<b>Ben</b>']).startSection('Fees').startSection('Delivery').addRows(['Price', '0']);
  box.addNote('Thanks').addRows(['Channel', 'Web']);
  expect(box.element.matches('.form-empty')).toBe(false);
  expect(shown(box)).toEqual(['Payment', 'To<b>Ben</b>', 'Delivery', 'Price0', 'Thanks', 'ChannelWeb']);
});

it('shows its title also above a note alone', () => {
  const box = new DetailsBox({ title: 'Voucher' }).addNote('Bread').addNote('Baked daily', 'Bakery');
  expect(shown(box)).toEqual(['Voucher', 'Bread', 'Bakery', 'Baked daily']);
});
