import { Application } from './Application';

/** How far the phone's clock is ahead of `performance.now()`, which may stop while the phone sleeps. */
export const getLead = () => Date.now() - performance.now();

let leadBeforeSleep: number | null = null;
/** Includes corrections of the phone's clock that were made in the background: the two can't be told apart. */
let timeAsleep = 0;
let pausedAt = 0;
let lastSleep = 0;

Application.addActivityHandler('pause', () => {
  leadBeforeSleep = getLead();
  pausedAt = getUptime();
});
Application.addActivityHandler('resume', () => {
  if (leadBeforeSleep !== null) timeAsleep += getLead() - leadBeforeSleep;
  leadBeforeSleep = null;
  lastSleep = getUptime() - pausedAt;
});

export const isInBackground = () => leadBeforeSleep !== null;

/** How long the application was in the background the last time, in ms. */
export const getLastSleep = () => lastSleep;

/**
 * For measuring how much time has passed, in ms. Unlike `Date.now()`, it doesn't jump when the phone's clock is corrected
 * while the application is on screen.
 */
export function getUptime(): number {
  return performance.now() + timeAsleep;
}
