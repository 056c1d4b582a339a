/*
 * Runs a QueryDataList against a small simulated shop whose sales grow while the list is in use.
 * New sales come first, so each one pushes the others towards later pages, and a page requested
 * afterwards overlaps with rows already shown. The tests check that paging, loading news and
 * refreshing neither repeat nor skip a row.
 */
import { beforeEach, expect, it } from 'vitest';
import { installShell, type Shell } from '@/client/utils/shell';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { host } from '@/host/HostLibrary';
import { QueryDataList } from './QueryDataList';

interface Sale {
  readonly id: string;
  readonly amount: string;
}

beforeEach(() => {
  Object.assign(host, { keys: {}, refresh: () => {}, scroll: () => {}, pullUpAction: null });
  installShell(() => ({ hideReloadLabel() {}, notices: { setInfoAside() {} } }) as unknown as Shell);
});

const PAGE_SIZE = 3;

/** Shows the sales of a shop that go on meanwhile. */
function openList(count: number) {
  const sales: Sale[] = [];
  const sell = (more: number) => {
    // The id is the number of sales so far plus one, so seven sales read '7 6 5 4 3 2 1' from the
    // top.
    for (let sale = 0; sale < more; sale++) sales.unshift({ id: `${sales.length + 1}`, amount: '1.15' });
  };
  sell(count);
  const list = new QueryDataList<object, Sale>({
    // The response has no `currentPage`, so the list has to count the pages itself.
    search: async ({ page = 0 }: { page?: number }) => ({
      rows: sales.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE),
      pageSize: PAGE_SIZE,
      hasNextPage: sales.length > (page + 1) * PAGE_SIZE,
    }),
    query: {},
    createRow: ({ id }) => new LabelField(id),
  });
  document.body.replaceChildren(list.element);
  const getRows = () => [...list.element.querySelectorAll('.rowWrapper:not(:has(.loadingPanel))')];
  return {
    list,
    sell,
    getRows,
    getShown: () =>
      getRows()
        .map((row) => row.textContent)
        .join(' '),
  };
}

it('shows each row once, though new ones are added on the server while the user scrolls', async () => {
  const { list, sell, getShown } = openList(7);
  await list.loadNextPage();
  sell(2);
  // After two more sales, page 1 holds 6 5 4, of which only 4 is new, and page 2 holds 3 2 1. The
  // remaining pulls find no further page.
  for (let pull = 0; pull < 5; pull++) await list.loadNextPage();
  expect(getShown()).toBe('7 6 5 4 3 2 1');
});

// Columns: name, sales at the start, pages loaded, sales before each look for news, rows then,
// rows after one more page. In the third case the list grows from 3 to 4 and then 6 rows, so
// `currentPage` becomes 6 / 3 - 1 = 1 and page 2 brings 4 3 2. In the fourth, all of the first
// page is new, so the list starts over with it.
it.each([
  ['nothing new', 7, 2, [0], '7 6 5 4 3 2', '7 6 5 4 3 2 1'],
  ['the second sale of all', 1, 1, [1], '2 1', '2 1'],
  ['as much as a page holds, little by little', 7, 1, [1, 2], '10 9 8 7 6 5', '10 9 8 7 6 5 4 3 2'],
  ['more at once than a page holds', 7, 2, [4], '11 10 9', '11 10 9 8 7 6'],
  ['the first sales of all', 0, 1, [2], '2 1', '2 1'],
])('adds %s, and goes on from there', async (_, before, pages, news, shown, next) => {
  const { list, sell, getShown } = openList(before);
  for (let page = 0; page < pages; page++) await list.loadNextPage();
  for (const more of news) {
    sell(more);
    (await list.loadNews())();
  }
  expect(getShown()).toBe(shown);
  await list.loadNextPage();
  expect(getShown()).toBe(next);
});

it('goes on after all rows were loaded again, though the server numbers no pages', async () => {
  const { list, sell, getShown } = openList(7);
  for (let page = 0; page < 2; page++) await list.loadNextPage();
  sell(1);
  await list.refresh();
  // Six rows were shown, so two pages of three are loaded again, and the next one is page 2 with 2
  // 1.
  expect(getShown()).toBe('8 7 6 5 4 3');
  await list.loadNextPage();
  expect(getShown()).toBe('8 7 6 5 4 3 2 1');
});

it('leaves the rows if none has changed, also those that were added on top', async () => {
  const { list, sell, getRows, getShown } = openList(7);
  await list.loadNextPage();
  sell(1);
  (await list.loadNews())();
  const rows = getRows();
  await list.refresh();
  // Compares the elements themselves, since rows drawn anew would have the same text.
  expect(getRows().every((row, index) => row === rows[index])).toBe(true);
  // The refresh fetched 8 7 6 and 5 4 3 for four shown rows. 4 and 3 aren't drawn yet, so the list
  // has to count only page 0 as received and ask for page 1 again.
  await list.loadNextPage();
  expect(getShown()).toBe('8 7 6 5 4 3');
});
