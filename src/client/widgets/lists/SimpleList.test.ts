import { expect, it } from 'vitest';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { host } from '@/host/HostLibrary';
import type { ApiCallback } from '@/rest/ApiCallback';
import { SimpleList } from './SimpleList';

Object.assign(host, { keys: {} });

class Names extends SimpleList<string> {
  readonly callbacks: ApiCallback<readonly string[] | null>[] = [];

  protected override fetchData(callback: ApiCallback<readonly string[] | null>): void {
    this.callbacks.push(callback);
  }
}

function createList(items: string[] | null): Names {
  const list = new Names(items);
  list.setRowResolver((name) => (name === 'hidden' ? null : new LabelField(name)));
  list.load();
  return list;
}

const shown = (list: Names) =>
  [...list.element.querySelectorAll('.listContent > *')].map((row) => row.textContent);

it('draws given items once, however often it is told to, and fetches nothing', () => {
  const list = createList(['a', 'hidden', 'b']);
  list.load();
  expect(shown(list)).toEqual(['a', 'b']);
  list.setItems([]);
  expect(shown(list)).toEqual(['???UI.noSearchResults???']);
  expect(list.callbacks).toHaveLength(0);
});

it('takes only the answer to its newest question', () => {
  const list = createList(null);
  const [first] = list.callbacks;
  list.reload();
  first?.onSuccess(['old']);
  expect(shown(list)).toEqual([]);
  list.callbacks[1]?.onSuccess(['new']);
  expect(shown(list)).toEqual(['new']);
  list.reload();
  list.setItems(['given']);
  list.callbacks[2]?.onSuccess(['late']);
  expect(shown(list)).toEqual(['given']);
});
