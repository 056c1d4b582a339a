import type { Locator, Page } from 'playwright-core';

interface Tap {
  readonly x: number;
  readonly y: number;
  /** Weak, so that pages that were left don't stay in memory. */
  readonly target: WeakRef<Element>;
  /** When the finger touched the screen, in ms since 1970. */
  readonly time: number;
  isTaken: boolean;
}

declare const lastTap: Tap | undefined;

/** Runs in each page before the page's own scripts, and notes whether the application takes the user's taps. */
export function watchTaps(): void {
  addEventListener(
    'click',
    ({ clientX: x, clientY: y, detail, target, timeStamp }) => {
      // Keys and scripts click without a finger.
      if (detail === 0 || !(target instanceof Element)) return;
      const time = performance.timeOrigin + timeStamp;
      const tap: Tap = { x, y, target: new WeakRef(target), time, isTaken: false };
      Object.assign(window, { lastTap: tap });
      target.addEventListener('click', () => Object.assign(tap, { isTaken: true }), {
        capture: true,
        once: true,
      });
    },
    true,
  );
}

/** Whether the application has ignored the last tap. */
export function isIgnored(page: Page): Promise<boolean> {
  return page.evaluate(() => lastTap?.isTaken === false);
}

/** How long ago the last tap was, in ms. */
export function getPause(page: Page): Promise<number> {
  return page.evaluate(() => performance.timeOrigin + performance.now() - (lastTap?.time ?? 0));
}

/** Whether the last tap was on a box for text or numbers, where it only places the cursor. */
export function isOnTextBox(page: Page): Promise<boolean> {
  return page.evaluate(() => {
    const target = lastTap?.target.deref();
    return (target?.closest('label')?.control ?? target)?.matches(':read-write') === true;
  });
}

/**
 * Taps, and taps again as a person does if the tap had no effect. The application ignores taps on what has only just
 * come to the place of the last tap.
 */
export async function tap(target: Locator): Promise<void> {
  await target.click();
  while (await isIgnored(target.page())) {
    await target.page().waitForTimeout(100);
    await target.click();
  }
}

/**
 * Taps where the last tap was, unless the same element still stands there: then a second tap is meant.
 * @param pause the time between the two taps according to their events, in ms, however busy the machine is
 * @param aside how far to the right of the first tap the second one is, in px
 * @returns what the finger hit
 */
export async function tapAgain(page: Page, pause: number, aside = 0): Promise<string | null> {
  const tap = await page.evaluate((distance) => {
    if (!lastTap) throw new Error('There was no tap');
    const { y, time } = lastTap;
    const x = lastTap.x + distance;
    const target = lastTap.target.deref() ?? null;
    const hit = document.elementFromPoint(x, y);
    const isSame = !hit || target?.contains(hit) || hit.contains(target);
    return isSame ? null : { x, y, time, hit: hit.textContent?.trim() || hit.outerHTML };
  }, aside);
  if (!tap) return null;
  const { x, y, time, hit } = tap;
  const session = await page.context().newCDPSession(page);
  const timestamp = (time + pause) / 1000;
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }], timestamp });
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
  await session.detach();
  return hit;
}
