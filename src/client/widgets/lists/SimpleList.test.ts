/*
 * Drives a list whose requests stay open until the test answers them, so responses can arrive late
 * or in the wrong order. Each request leaves a callback in `callbacks`, in the order of sending,
 * and a test answers it by its index.
 */
import { expect, it } from 'vitest';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { host } from '@/host/HostLibrary';
import type { ApiCallback } from '@/rest/ApiCallback';
import { ask } from '@/rest/ask';
import { SimpleList } from './SimpleList';

// Without translations, a message is its key between question marks, which the test of the empty
// list expects.
Object.assign(host, { keys: {} });

class Names extends SimpleList<string> {
  readonly callbacks: ApiCallback<readonly string[] | null>[] = [];

  protected override fetchData(): Promise<readonly string[] | null> {
    return ask((callback) => void this.callbacks.push(callback));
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

it('draws given items once, even when it is loaded twice, and sends no request', () => {
  const list = createList(['a', 'hidden', 'b']);
  list.load();
  expect(shown(list)).toEqual(['a', 'b']);
  list.setItems([]);
  expect(shown(list)).toEqual(['???UI.noSearchResults???']);
  expect(list.callbacks).toHaveLength(0);
});

it('ignores the response to an earlier request, and passes only the latest to the data handler', async () => {
  const list = createList(null);
  const received: (readonly string[])[] = [];
  list.setDataHandler((items) => received.push(items));
  // Index 0 is the request of `createList`, index 1 is this one; both are open at once.
  const reloaded = list.reload();
  list.callbacks[1]?.onSuccess(['new']);
  list.callbacks[0]?.onSuccess(['old']);
  await reloaded;
  expect(shown(list)).toEqual(['new']);
  list.reload();
  list.setItems(['given']);
  list.callbacks[2]?.onSuccess(['late']);
  // Lets pending promises settle first, so that a late response that did get through would show up
  // below.
  await new Promise((resolve) => setTimeout(resolve));
  expect(shown(list)).toEqual(['given']);
  expect(received).toEqual([['new']]);
});
