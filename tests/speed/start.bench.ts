import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { journey } from '../journey';
import { median, ms, report, slowedDown, startUnwatched } from './measuring';

declare const shownAt: Promise<number>;

const RUNS = 21;
const MOST_RATIO = 1.5;
const MOST_BYTES = 120_000;
const BARE_PATH = '/bare.html';

const { demonstrate } = journey();

/** Runs in the browser. Sets `shownAt`: the time from the start of the navigation until the first page is drawn. */
function watchForPage(): void {
  const shownAt = new Promise((resolve) => {
    const look = () => {
      if (!document.querySelector('main > :not([hidden], [data-unseen])')) requestAnimationFrame(look);
      else setTimeout(() => resolve(performance.now()));
    };
    requestAnimationFrame(look);
  });
  Object.assign(globalThis, { shownAt });
}

async function timeToShow(page: Page, address: string): Promise<number> {
  await page.goto('about:blank');
  await page.goto(address, { waitUntil: 'commit' });
  return page.evaluate(() => shownAt);
}

/** The addresses of all files and data that the application had received when its first page was drawn. */
function listReceived(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    const end = await shownAt;
    const entries = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return [...new Set(entries.filter(({ responseEnd }) => responseEnd < end).map(({ name }) => name))];
  });
}

/** A page for comparison: it loads the same files in parallel, then the same data, and shows one word. */
function createBarePage(received: readonly string[]): string {
  const isQuestion = (address: string) => /^\/(api|app)\//.test(new URL(address).pathname);
  return `<!DOCTYPE html><main><p hidden>Welcome</p></main><script>
    const load = (all) => Promise.all(all.map((address) => fetch(address).then((answer) => answer.text())));
    load(${JSON.stringify(received.filter((address) => !isQuestion(address)))})
      .then(() => load(${JSON.stringify(received.filter(isQuestion))}))
      .then(() => { document.querySelector('p').hidden = false; });
  </script>`;
}

async function sizeOfScripts(received: readonly string[]): Promise<number> {
  const scripts = received.filter((address) => /^\/(mobile|js)\//.test(new URL(address).pathname));
  const contents = await Promise.all(scripts.map(async (address) => (await fetch(address)).arrayBuffer()));
  return contents.reduce((sum, content) => sum + gzipSync(content).length, 0);
}

it.each([
  { name: 'Welcome page', user: null },
  { name: 'Login page', user: 'demo' },
])('$name: a start with the theme stored', async ({ name, user }) => {
  const server = await demonstrate();
  const app = await startUnwatched(server, watchForPage);
  const { page } = app;
  if (user) await app.logIn(user);
  await app.restart();
  await app.until(user ? 'LOGIN' : 'WELCOME');
  await timeToShow(page, server.address);
  const received = await listReceived(page);
  const body = createBarePage(received);
  server.faults.add({ path: BARE_PATH, times: 0, status: 200, contentType: 'text/html', body });

  const timeCold = async (address: string) => {
    // A new tab with an empty cache is like a start after the phone has ended the application.
    const fresh = await page.context().newPage();
    const session = await page.context().newCDPSession(fresh);
    await session.send('Network.clearBrowserCache');
    const time = await slowedDown(fresh, () => timeToShow(fresh, address));
    await fresh.close();
    return time;
  };
  const timeWarm = (address: string) => slowedDown(page, () => timeToShow(page, address));
  for (const [kind, measure] of Object.entries({ warm: timeWarm, cold: timeCold })) {
    const [bare, real]: [number[], number[]] = [[], []];
    for (let run = 0; run < RUNS; run += 1) {
      bare.push(await measure(server.address + BARE_PATH));
      real.push(await measure(server.address));
    }
    const ratio = median(real) / median(bare);
    report(
      ratio <= MOST_RATIO,
      `${name}, ${kind}, after ${ms(median(real))}, the bare page after ${ms(median(bare))}: ${ratio.toFixed(2)} times`,
      `${MOST_RATIO} at most`,
    );
  }
  // The login page loads scripts of its own, so the size is checked only for the start with the welcome page.
  if (user) return;
  const size = await sizeOfScripts(received);
  const figures = `Core and host library: ${(size / 1000).toFixed(1)} kB compressed`;
  report(size <= MOST_BYTES, figures, `${MOST_BYTES / 1000} at most`);
  expect(size).toBeLessThanOrEqual(MOST_BYTES);
});
