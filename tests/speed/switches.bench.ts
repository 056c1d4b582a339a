import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { journey } from '../journey';
import { FRAME, median, ms, report, slowedDown, startUnwatched } from './measuring';

declare const core: typeof Core;
declare const timers: Set<number>;

/** How long the application waits on purpose before it displays the next page, in ms. */
const PAUSE = 125;
const SWITCHES = 200;

type Step = MobilePageAnchor | 'back';

/** Opens each of these pages from the home page, and goes back. They contain lists, forms, a menu and pictures. */
const ROUND: readonly Step[] = (
  ['ACCOUNTS', 'MESSAGES', 'PAYMENTS', 'GENERAL_SETTINGS', 'MY_PROFILE'] as const
).flatMap((anchor) => [anchor, 'back']);

const { demonstrate } = journey();

/** Runs in the page: records the timers that are still pending. */
function watchTimers(): void {
  const timers = new Set<unknown>();
  const { setTimeout: once, setInterval: repeat, clearTimeout: clear } = window;
  const keep = (id: unknown) => timers.add(id) && id;
  const drop = (id: number) => timers.delete(id) && clear(id);
  Object.assign(window, {
    timers,
    setTimeout(run: () => void, delay?: number) {
      const id: unknown = keep(once(() => timers.delete(id) && run(), delay));
      return id;
    },
    setInterval: (run: () => void, delay?: number) => keep(repeat(run, delay)),
    clearTimeout: drop,
    clearInterval: drop,
  });
}

/** How long a switch takes until the page is drawn, in ms, without `PAUSE` and the wait for the server. */
async function timeSwitch(page: Page, step: Step): Promise<number> {
  const time = await page.evaluate(async (wanted) => {
    const { navigation } = core.shell();
    performance.clearResourceTimings();
    const started = performance.now();
    if (wanted === 'back') navigation.back();
    else navigation.open(wanted);
    while (navigation.switching) await new Promise(requestAnimationFrame);
    const shown = performance.now();
    await new Promise((drawn) => setTimeout(drawn));
    const drawn = performance.now();
    if (navigation.getCurrentAnchor() !== (wanted === 'back' ? 'HOME' : wanted))
      throw new Error(`No ${wanted}`);

    let [waited, until] = [0, started];
    for (const entry of performance.getEntriesByType('resource') as PerformanceResourceTiming[]) {
      if (entry.initiatorType !== 'xmlhttprequest' || entry.startTime > shown) continue;
      waited += Math.max(0, entry.responseEnd - Math.max(until, entry.startTime));
      until = Math.max(until, entry.responseEnd);
    }
    return drawn - started - waited;
  }, step);
  return time - PAUSE;
}

async function walk(page: Page, switches: number): Promise<number[]> {
  const times: number[] = [];
  while (times.length < switches) {
    for (const step of ROUND) times.push(await timeSwitch(page, step));
  }
  return times;
}

/** Counts the nodes, listeners and timers that are alive, also outside the document, once the short timers have run. */
async function countAlive(page: Page) {
  await page.waitForTimeout(1000);
  const session = await page.context().newCDPSession(page);
  // Collected twice, since elements are freed only after the objects that held them.
  for (let pass = 0; pass < 2; pass += 1) await session.send('HeapProfiler.collectGarbage');
  const { nodes, jsEventListeners: listeners } = await session.send('Memory.getDOMCounters');
  return { nodes, listeners, timers: await page.evaluate(() => timers.size) };
}

it('switches between real pages', async () => {
  const app = await startUnwatched(await demonstrate(), watchTimers);
  const { page } = app;
  await app.logIn('demo');
  await walk(page, ROUND.length);
  const early = median(await walk(page, ROUND.length));
  const before = await countAlive(page);

  const slowed = await slowedDown(page, () => walk(page, 3 * ROUND.length));
  report(
    median(slowed) <= FRAME,
    `A page switch adds ${ms(median(slowed))} to its pause and the server's answer, at most ${ms(Math.max(...slowed))}`,
    `one frame, ${ms(FRAME)}`,
  );

  const late = median((await walk(page, SWITCHES - 2 * ROUND.length - slowed.length)).slice(-ROUND.length));
  const after = await countAlive(page);
  const kinds = ['nodes', 'listeners', 'timers'] as const;
  const grown = kinds.filter((kind) => after[kind] > before[kind]);
  const counts = kinds.map((kind) => `${before[kind]} and ${after[kind]} ${kind}`).join(', ');
  report(grown.length === 0, `After 20 and ${SWITCHES} switches: ${counts}`, 'no more');
  report(late <= early + FRAME / 2, `At full speed they add ${ms(early)} and ${ms(late)}`, 'the same');
  expect(grown).toEqual([]);
});
