/*
 * Drives paged lists in the browser and compares their rows with what the server was told to send.
 * Two tests queue ready-made pages of numbered rows as faults, so that a repeated or missing row
 * shows up in the texts. The third fills the bank with records and changes them between two loads.
 * An answer has to be queued before the step that requests its page, because a fault meets the
 * next matching request.
 */
import { expect, it } from 'vitest';
import type { Demonstration } from '../demo/server/Demonstration';
import { Records } from '../demo/server/features/records/Records';
import { drag, journey } from './journey';
import { holdAnswer } from './journey/paying';
import { pull, pullUp, rowsOf } from './journey/rows';

const PAGE_SIZE = 15;

const { demonstrate, start, expectProblem } = journey();

/** Fills the response to the next request for this page of the list with numbered rows. */
function answerPage(server: Demonstration, page: number, prefix = 'Item', filters = ''): void {
  // The numbers run on across pages, which count from 0: row 0 of page 1 is 1 * 15 + 0 + 1 = 16.
  const body = Array.from({ length: PAGE_SIZE }, (_, row) => ({
    name: `${prefix} ${page * PAGE_SIZE + row + 1}`,
  }));
  // `filters` stands directly before `page=`, so it must be empty or end in `&`. Pages 0 and 1
  // announce a next page, page 2 doesn't.
  server.faults.add({
    path: `/notifications?${filters}page=${page}`,
    status: 200,
    body,
    headers: { 'X-Current-Page': `${page}`, 'X-Page-Size': `${PAGE_SIZE}`, 'X-Has-Next-Page': `${page < 2}` },
  });
}

it('loads a list page after page, keeps its place, and shows every row once', async () => {
  const server = await demonstrate();
  const app = await start({ server, as: 'demo', fixture: 'pagedListPage' });
  const { page } = app;
  answerPage(server, 0);
  await app.open('NOTIFICATIONS');
  const rows = page.locator('.listContent .rowTitle');
  const getRows = () => rows.allInnerTexts();
  const expected = (count: number, prefix = 'Item') =>
    Array.from({ length: count }, (_, row) => `${prefix} ${row + 1}`);
  await expect.poll(getRows).toEqual(expected(15));

  expectProblem('Unknown server error');
  server.faults.add({ path: '/notifications?page=1', status: 500 });
  await pull(app);
  await page.getByRole('alert').waitFor();
  expect(await getRows()).toEqual(expected(15));
  // The failed load must not count as a page: the next pull has to ask for page 1 again.
  answerPage(server, 1);
  await pull(app);
  await expect.poll(getRows).toEqual(expected(30));

  const row = page.getByText('Item 22', { exact: true });
  await app.untilQuiet();
  // A click would scroll the row into view by itself, so this happens before the position is read.
  await row.scrollIntoViewIfNeeded();
  const getPosition = () => page.locator('#mainContent').evaluate(({ scrollTop }) => scrollTop);
  const position = await getPosition();
  await row.click();
  await page.getByText('One item').waitFor();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect.poll(getPosition).toBe(position);
  // Near 0, a list that came back at its top would pass the comparison as well.
  expect(position).toBeGreaterThan(100);

  // The user refreshes the list by a pull while its third page is loading. The rows of that page must not be added.
  answerPage(server, 2, 'Old');
  const late = await holdAnswer(app, /\/notifications\?page=2/);
  await pull(app);
  await expect.poll(() => server.seen.some(({ url }) => url.includes('/notifications?page=2'))).toBe(true);
  await page.locator('#mainContent').evaluate((content) => content.scrollTo(0, 0));
  answerPage(server, 0, 'New');
  await drag(page, 200, 500);
  await expect.poll(getRows).toEqual(expected(15, 'New'));
  // The held rows arrive only after the refresh, and get time to show up before the rows are
  // compared.
  late.deliver();
  await app.untilQuiet();
  expect(await getRows()).toEqual(expected(15, 'New'));
  expect(await page.locator('.reloadPage').isVisible()).toBe(false);
});

it('keeps to the filters of its last search, also when the first page fails or the fields are cleared', async () => {
  const server = await demonstrate();
  const app = await start({ server, as: 'demo', fixture: 'pagedListPage' });
  const asked = async () =>
    (await app.requests({ withQuery: true })).filter((request) => request.includes('/notifications'));

  expectProblem('Unknown server error');
  server.faults.add({ path: '/notifications?page=0', status: 500 });
  await app.open('NOTIFICATIONS');
  await app.seeNotice('Unknown server error');
  await app.tap('Filters');
  await app.fill('Fields', 'name');
  answerPage(server, 0, 'Found', 'fields=name&');
  await app.tap('Search');
  await app.see('Found 1', 'name');
  await app.screenshot('search');

  await app.tap('Filters');
  expect(await app.text('Found 1').isVisible()).toBe(false);
  await app.screenshot('filters');
  await app.tap('Clear selection');
  await app.back();
  // Takes the requests made so far off the record, so that the next call returns just that of the
  // pull.
  await asked();
  // The fields were cleared without a new search, so the next page must still be requested with
  // `fields=name`.
  answerPage(server, 1, 'Found', 'fields=name&');
  await pull(app);
  await app.see('Found 16');
  expect(await asked()).toEqual([expect.stringContaining('fields=name&page=1')]);

  await app.tap('Found 16');
  await app.until('ACCOUNT_DETAILS');
  await app.tap('Change');
  answerPage(server, 0, 'Changed', 'fields=name&');
  await app.back();
  await app.see('Changed 1');
});

it('skips no row when the user comes back after a new one has moved the others and is gone again', async () => {
  const server = await demonstrate();
  const records = server.bank.use(Records);
  const by = server.bank.members.get('demo');
  const add = (item: string) => records.add(records.type('repair'), by, { item }, { date: new Date(), by });
  // Counting down makes Lamp 1 the newest record, which the list shows first.
  for (let lamp = 90; lamp > 0; lamp--) add(`Lamp ${lamp}`);
  const app = await start({ server, as: 'demo' });
  await app.tap('Repair requests');
  await app.until('RECORD_MY_SEARCH');
  add('Kettle');
  await pullUp(app);
  // Removes the kettle, which had pushed each lamp down by one place. The lamps move up again, so
  // a next page counted by the old places would leave one out.
  records.all.shift();
  await app.tap('Lamp 79');
  await app.tap('Save');
  await app.until('RECORD_MY_SEARCH');
  await pullUp(app);
  await pullUp(app);
  const lamps = (await rowsOf(app).allInnerTexts()).flatMap((text) => text.match(/Lamp \d+/)?.[0] ?? []);
  expect(lamps).toEqual(Array.from({ length: 90 }, (_, lamp) => `Lamp ${lamp + 1}`));
});
