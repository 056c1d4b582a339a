/*
 * Checks the stars drawn for numbers, null and a reference level, by turning each star into one
 * character.
 */
import { expect, it } from 'vitest';
import { ReferenceLevelEnum } from '@/rest/model/enums';
import { StarsRating } from './StarsRating';

const SHAPES: Readonly<Record<string, string>> = { 'star-FULL': '*', 'star-HALF': '+', 'star-EMPTY': '-' };

it.each([
  [null, '-----'],
  [0.04, '-----'],
  [2.5, '**+--'],
  [3.3, '***--'],
  [4.99, '****+'],
  [5, '*****'],
  [ReferenceLevelEnum.BAD, '**---'],
])('shows %s as %s', (rating, expected) => {
  const stars = new StarsRating(rating).element.querySelectorAll('.star');
  // A half star also contains an empty layer, so only the first layer is read.
  const shapes = [...stars].map((star) => SHAPES[star.firstElementChild?.className ?? '']);
  expect(shapes.join('')).toBe(expected);
});
