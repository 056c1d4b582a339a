import { expect, it } from 'vitest';
import type { Demonstration } from '../demo/server/Demonstration';
import { bundleFixture, serveAsCore } from './bundleFixture';
import type { ApplicationPage } from './fixtures/applicationPage';
import { drag, journey } from './journey';

declare const applicationPage: ApplicationPage;

const PAGE_SIZE = 15;

const { demonstrate, open, expectProblem } = journey();

/** The next request for this page of the list gets its rows. */
function answerPage(server: Demonstration, page: number, prefix = 'Item', delay = 0): void {
  const body = Array.from({ length: PAGE_SIZE }, (_, row) => ({
    name: `${prefix} ${page * PAGE_SIZE + row + 1}`,
  }));
  server.faults.add({
    path: `/notifications?page=${page}`,
    delay,
    status: 200,
    body,
    headers: { 'X-Current-Page': `${page}`, 'X-Page-Size': `${PAGE_SIZE}`, 'X-Has-Next-Page': `${page < 2}` },
  });
}

it('loads a list page after page, keeps its place, and shows every row once', async () => {
  const server = await demonstrate();
  serveAsCore(server, await bundleFixture('pagedListPage'));
  answerPage(server, 0);
  const page = await open(server.address);
  await page.getByRole('button', { name: 'Continue to login' }).waitFor();
  await page.evaluate(async () => {
    await applicationPage.logIn('demo');
    applicationPage.loadData();
  });
  const rows = page.locator('.listContent .rowContent');
  const getRows = () => rows.allInnerTexts();
  const expected = (count: number, prefix = 'Item') =>
    Array.from({ length: count }, (_, row) => `${prefix} ${row + 1}`);
  await expect.poll(getRows).toEqual(expected(15));
  const pullUp = async () => {
    await rows.last().scrollIntoViewIfNeeded();
    await drag(page, 700, 200);
  };

  expectProblem('Unknown server error');
  server.faults.add({ path: '/notifications?page=1', status: 500 });
  await pullUp();
  await page.getByRole('alert').waitFor();
  expect(await getRows()).toEqual(expected(15));
  answerPage(server, 1);
  await pullUp();
  await expect.poll(getRows).toEqual(expected(30));

  const row = page.getByText('Item 22', { exact: true });
  await row.scrollIntoViewIfNeeded();
  const getPosition = () => page.locator('#mainContent').evaluate(({ scrollTop }) => scrollTop);
  const position = await getPosition();
  await row.click();
  await page.getByText('One item').waitFor();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect.poll(getPosition).toBe(position);
  expect(position).toBeGreaterThan(100);

  // The page that is on its way belongs to the list that the pull down replaces.
  answerPage(server, 2, 'Old', 800);
  await pullUp();
  await expect.poll(() => server.seen.some(({ url }) => url.includes('/notifications?page=2'))).toBe(true);
  await page.locator('#mainContent').evaluate((content) => content.scrollTo(0, 0));
  answerPage(server, 0, 'New');
  await drag(page, 200, 500);
  await expect.poll(getRows).toEqual(expected(15, 'New'));
  await page.waitForTimeout(1000);
  expect(await getRows()).toEqual(expected(15, 'New'));
  expect(await page.locator('.reloadPage').isVisible()).toBe(false);
});
