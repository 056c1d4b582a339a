/*
 * Checks the server's clock, which is the time in the stored data plus the time that has passed
 * since, and the periods that are worked out from it. Fake timers hold the phone's clock at a
 * fixed local time until a test moves it, so each expected time can be added up by hand.
 * `setServerTime` puts a time into the store, where `DateHelper` reads it.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { Period } from '@/client/model/Period';
import { Configuration } from '@/client/utils/store/Configuration';
import { DateTime } from '@/rest/model/json/DateTime';
import { DateHelper } from './DateHelper';

const setServerTime = (currentClientTime: string) =>
  Configuration.setMobileData({ currentClientTime }, 'guestData');

beforeEach(() => {
  Object.assign(globalThis, { log: vi.fn() });
  vi.useFakeTimers({ now: new Date(2020, 0, 1, 9, 0, 0) });
});
afterEach(() => vi.useRealTimers());

test("the server's time advances with the phone's clock", () => {
  setServerTime('2024-12-31T23:59:00+05:00');
  // 23:59:00 plus 90 seconds crosses midnight and the year, and the offset +05:00 stays.
  vi.advanceTimersByTime(90_000);
  expect(DateHelper.getCurrentDateTime().toString()).toBe('2025-01-01T00:00:30.000+05:00');
  // Without `currentClientTime` the phone's own clock is used, 09:00:00 plus the same 90 seconds,
  // and the text has no offset.
  Configuration.setMobileData({}, 'guestData');
  expect(DateHelper.getCurrentDateTime().toString()).toBe('2020-01-01T09:01:30.000');
});

it("advances by the time that has passed, whatever happens to the phone's clock", () => {
  // Moves the phone's clock by an hour without letting time pass for the timers. The first such
  // jump must not count, the one between `pause` and `resume` must.
  const hourLater = () => vi.setSystemTime(Date.now() + 3_600_000);
  setServerTime('2024-10-27T01:30:00+02:00');
  hourLater();
  vi.advanceTimersByTime(60_000);
  expect(DateHelper.getCurrentDateTime().toString()).toBe('2024-10-27T01:31:00.000+02:00');
  document.dispatchEvent(new Event('pause'));
  hourLater();
  document.dispatchEvent(new Event('resume'));
  expect(DateHelper.getCurrentDateTime().toString()).toBe('2024-10-27T02:31:00.000+02:00');
  Configuration.setServerTime('2024-10-27T02:31:00+01:00');
  vi.advanceTimersByTime(1000);
  expect(DateHelper.getCurrentDateTime().toString()).toBe('2024-10-27T02:31:01.000+01:00');
});

// 2 April 2024 is a Tuesday, weekday 2, so its week begins two days earlier and ends four days
// later.
it.each([
  ['2024-04-02', Period.TODAY, '2024-04-02', '2024-04-02'],
  ['2024-04-02', Period.WEEK, '2024-03-31', '2024-04-06'],
  ['2023-12-30', Period.WEEK, '2023-12-24', '2023-12-30'],
  ['2024-01-01', Period.WEEK, '2023-12-31', '2024-01-06'],
  ['2024-02-10', Period.MONTH, '2024-02-01', '2024-02-29'],
])('on %s the period %s runs from %s to %s', (today, period, begin, end) => {
  setServerTime(`${today}T12:30:00`);
  expect(DateHelper.getPresetPeriod(period)).toEqual({
    begin: `${begin}T00:00:00.000`,
    end: `${end}T23:59:59.000`,
  });
});

test('a period keeps its open ends', () => {
  const date = new DateTime(2024, 0, 5);
  expect(DateHelper.toDatePeriod([date])).toEqual({ begin: date.toString(), end: null });
  expect(DateHelper.toDatePeriod([])).toBeNull();
  expect(DateHelper.fromDatePeriod({ end: date.toString() })).toEqual([null, date]);
});
