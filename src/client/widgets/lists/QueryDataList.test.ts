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
  Object.assign(host, { keys: {}, refresh: () => {}, pullUpAction: null });
  installShell(() => ({ hideReloadLabel() {}, notices: { setInfoAside() {} } }) as unknown as Shell);
});

it('shows each row once, though new ones are added on the server while the user scrolls', async () => {
  const sales: Sale[] = ['5', '4', '3', '2', '1'].map((id) => ({ id, amount: '1.15' }));
  const list = new QueryDataList<object, Sale>({
    search: async ({ page = 0 }: { page?: number }) => ({
      rows: sales.slice(page * 2, page * 2 + 2),
      hasNextPage: sales.length > page * 2 + 2,
    }),
    query: {},
    createRow: ({ amount }) => new LabelField(amount),
  });
  document.body.append(list.element);
  await list.loadNextPage();
  sales.unshift({ id: '7', amount: '9.00' }, { id: '6', amount: '9.00' });
  for (let pull = 0; pull < 5; pull++) await list.loadNextPage();
  expect(list.items.map(({ id }) => id)).toEqual(['5', '4', '3', '2', '1']);
  expect(list.element.querySelectorAll('.rowWrapper')).toHaveLength(5);
});
