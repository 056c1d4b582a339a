import type { Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { journey } from './journey';
import { visit } from './journey/tour';

const { start } = journey();

const FAILURES = {
  'refuses at once': (route: Route) => route.abort(),
  'never answers': () => {},
  'sends no script': (route: Route) => route.fulfill({ body: '' }),
} as const;

test.each(Object.entries(FAILURES))('leaves a map whose service %s, and opens it later', async (_, fail) => {
  const app = await start({ as: 'ben' });
  const { page, notice } = app;
  const failToOpen = async (open: () => Promise<void>, former: 'HOME' | 'AD_SEARCH') => {
    await open();
    await expect
      .poll(() => page.clock.runFor(5000).then(() => notice.allInnerTexts()))
      .toMatchObject([expect.stringContaining('There was an error loading the map')]);
    await app.until(former);
  };
  await page.clock.install();
  await page.route('**/maps.js*', fail);
  await failToOpen(() => app.beginToOpen('DIRECTORY'), 'HOME');
  await visit(app, { anchor: 'AD_SEARCH', from: 'BROWSE_AD_CATEGORIES', steps: ['List all advertisements'] });
  await failToOpen(() => app.tap(/map/i), 'AD_SEARCH');
  await page.unroute('**/maps.js*');
  await app.tap(/map/i);
  await app.until('AD_MAP_SEARCH');
});
