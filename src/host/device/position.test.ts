/*
 * Runs the position lookup on a simulated phone that gives the same answer to each request. A
 * denied permission must end it after the exact request, while other failures must lead to a rough
 * one.
 */
import { expect, test } from 'vitest';
import { startPhone } from '../../../demo/phone/startPhone';
import { getCurrentPosition } from './position';

test.each([
  [
    { value: { coords: { longitude: 4.5, latitude: 52, speed: 1 } } },
    '{"latitude":52,"longitude":4.5}',
    [true],
  ],
  [{ error: { code: 1 } }, '600', [true]],
  [{ error: { code: 3 } }, '602', [true, false]],
  [{ error: 'broken' }, '603', [true, false]],
])('%j answers %s', async (answer, outcome, accuracies) => {
  const phone = startPhone('android');
  phone.answers['geolocation.getCurrentPosition'] = answer;
  // Either callback ends the wait, so a position and an error code are compared alike.
  expect(await new Promise((done) => getCurrentPosition({ success: done, error: done }))).toBe(outcome);
  expect(phone.calls.map(({ values }) => values[0])).toMatchObject(
    accuracies.map((enableHighAccuracy) => ({ enableHighAccuracy })),
  );
});
