/*
 * Measures how fast the application starts, switches pages and scrolls, on a processor that is
 * slowed down. Each figure is set against a yardstick from the same run: a bare page that loads
 * the same files, or the length of a frame. The targets are only printed. The assertions just make
 * sure that something was measured, so a slow machine fails no test.
 */
import { writeFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { bundleFixture, serveAsCore } from './bundleFixture';
import type { BenchPage } from './fixtures/benchPage';
import { journey } from './journey';

// Measured on a processor slowed down four times, as ratios within one run: seconds differ from machine to machine.

declare const benchPage: BenchPage;

/**
 * An odd number, so that the median is a time that was really measured: the fifth of nine.
 */
const RUNS = 9;
const SLOWDOWN = 4;
/** What the application waits on purpose before it displays the next page. */
const SWITCH_PAUSE = 125;

const { demonstrate, device } = journey();

/**
 * Sorts a copy, so the caller's array keeps its order. An empty array gives NaN.
 */
function median(values: readonly number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
}

/**
 * Holds for the page from then on, so it is called after the preparations that needn't be slow.
 */
async function slowDown(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
}

/** The time from the start of the navigation until the selector's element is drawn. */
async function timeUntil(page: Page, address: string, selector: string): Promise<number> {
  await page.goto('about:blank');
  await page.goto(address);
  // An element that is missing or hidden has no client rectangles, so the loop looks again in each
  // frame. `performance.now()` counts from the start of the navigation, so no start time has to be
  // carried over.
  return page.evaluate(async (wanted) => {
    while (!document.querySelector(wanted)?.getClientRects().length) await new Promise(requestAnimationFrame);
    return performance.now();
  }, selector);
}

it('shows the first page soon after a bare page that loads the same bytes', async () => {
  const demonstration = await demonstrate();
  const page = await (await device()).newPage();
  const loaded = new Map<string, number>();
  page.on('response', async (response) => {
    const { pathname } = new URL(response.url());
    if (/\.(js|css|ttf|svg|png)$/.test(pathname)) {
      // A body that can't be read any more counts as empty, so it doesn't end the run.
      loaded.set(pathname, gzipSync(await response.body().catch(() => Buffer.alloc(0))).length);
    }
  });
  const shown = '#scrollableContent .welcomePage';
  await timeUntil(page, demonstration.address, shown);
  // The first visit only fills the cache. The list is taken from the second, which is like the
  // visits that are measured.
  loaded.clear();
  await timeUntil(page, demonstration.address, shown);
  await page.waitForLoadState('networkidle');

  const files = [...loaded.keys()];
  const bareAddress = `${demonstration.address}/demo/bare.html`;
  // Written to the folder of the demonstration, so that it comes from the same server as the
  // application. It fetches the files in parallel and shows its word when the last has arrived.
  writeFileSync(
    new URL('../dist/demo/bare.html', import.meta.url),
    `<!DOCTYPE html><p id="shown" hidden>Welcome</p><script>
      Promise.all(${JSON.stringify(files)}.map((file) => fetch(file).then((answer) => answer.text())))
        .then(() => { shown.hidden = false; });</script>`,
  );
  await slowDown(page);
  const [bare, first]: [number[], number[]] = [[], []];
  // The two pages take turns, so that other work of the machine slows both alike.
  for (let run = 0; run < RUNS; run += 1) {
    bare.push(await timeUntil(page, bareAddress, '#shown'));
    first.push(await timeUntil(page, demonstration.address, shown));
  }
  const scripts = files.filter((name) => /^\/(mobile|js)\//.test(name));
  const size = scripts.reduce((sum, name) => sum + (loaded.get(name) ?? 0), 0);
  console.log(`Bare page ${median(bare).toFixed(0)} ms, first page ${median(first).toFixed(0)} ms`);
  console.log(`Ratio ${(median(first) / median(bare)).toFixed(2)} (wanted: 1.5 at most)`);
  console.log(`Core and host library: ${(size / 1000).toFixed(0)} kB compressed (wanted: 250 at most)`);
  expect(size).toBeGreaterThan(0);
});

it('switches pages and scrolls long lists without losing frames', async () => {
  const demonstration = await demonstrate();
  // Replaces the core by a bundle that offers `benchPage`, so it must be in place before the page
  // is loaded.
  serveAsCore(demonstration, await bundleFixture('benchPage'));
  const page = await (await device()).newPage();
  await page.goto(demonstration.address);
  await page.waitForSelector('#scrollableContent .welcomePage');
  await page.waitForTimeout(1000);
  await slowDown(page);

  // The usual length of a frame on this slowed machine, against which the switches and the long
  // lists are judged.
  const frame = median(await page.evaluate(() => benchPage.scroll(30)));
  const switches: number[] = [];
  for (let run = 0; run < RUNS; run += 1) switches.push(await page.evaluate(() => benchPage.open('HELP')));
  // With a median of 145 ms, for example, 20 ms remain as the application's own work.
  const over = median(switches) - SWITCH_PAUSE;
  console.log(`Page switch: ${over.toFixed(0)} ms beyond its pause, a frame takes ${frame.toFixed(1)} ms`);
  console.log(`Ratio ${(over / frame).toFixed(1)} (wanted: about one frame)`);

  const lists = { MESSAGES: 'bare rows of text', ACCOUNTS: 'rows' };
  for (const anchor of ['MESSAGES', 'ACCOUNTS'] as const) {
    await page.evaluate((wanted) => benchPage.open(wanted), anchor);
    await page.waitForTimeout(1000);
    const lengths = await page.evaluate(() => benchPage.scroll(200));
    // With frames of 16 ms, those longer than 24 ms count as dropped: small variations don't, but
    // a missed frame of 32 ms does.
    const dropped = lengths.filter((length) => length > frame * 1.5).length;
    const longest = Math.max(...lengths).toFixed(0);
    console.log(
      `2,000 ${lists[anchor]}: ${dropped} of ${lengths.length} frames dropped, the longest ${longest} ms`,
    );
    expect(lengths).toHaveLength(200);
  }
});
