/*
 * Drives a DataList through paging, failures, reloads and returns, with responses that arrive only
 * when a test sends them. The list under test records the requested page numbers and the callbacks
 * in the order of the requests, so a test can answer an old request after a newer one. Pulling up
 * is imitated by calling the action that the list has registered at the shared host object. What
 * the user would see is read from the document.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { installShell, type Shell } from '@/client/utils/shell';
import { Visit } from '@/client/utils/Visit';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { host } from '@/host/HostLibrary';
import type { ApiCallback } from '@/rest/ApiCallback';
import { ask, type ResultPage } from '@/rest/ask';
import { DataList } from './DataList';

const PAGE_SIZE = 2;

/**
 * A timer fires after the pending promise callbacks have run, so the list has drawn a response by
 * the time this resolves.
 */
const settle = () => new Promise<void>((resolve) => setTimeout(resolve));

interface Answer {
  readonly items: readonly string[];
  readonly page?: number;
  readonly isLast?: boolean;
}

/** Keeps the callbacks of its requests until the test calls them. */
class Names extends DataList<string> {
  readonly asked: number[] = [];
  readonly callbacks: ApiCallback<ResultPage<string>>[] = [];

  protected override fetchPage(page: number): Promise<ResultPage<string>> {
    this.asked.push(page);
    return ask((callback) => void this.callbacks.push(callback));
  }

  /**
   * A pull-up drops the promise of this method, so a failure has to be caught here or it would
   * surface as an unhandled rejection. `refresh` doesn't pass through here; a test that lets it
   * fail catches the error itself.
   */
  override loadNextPage(): Promise<void> {
    return super.loadNextPage().catch(handleError);
  }

  /**
   * By default this answers the latest request, with the page number that was asked for last. If
   * requests overlap, that number can belong to another one and must then be given.
   */
  answer({ items, page = this.asked.at(-1) ?? 0, isLast = false }: Answer, request = -1): Promise<void> {
    const paging = { currentPage: page, hasNextPage: !isLast, pageSize: PAGE_SIZE };
    this.callbacks.at(request)?.onSuccess({ rows: items, ...paging });
    return settle();
  }

  fail(request = -1): Promise<void> {
    this.callbacks.at(request)?.onFailure(new Error('no connection'));
    return settle();
  }
}

let list: Names;
const handleError = vi.fn();

// Leaves the request for page 0 open, so the first `answer` or `fail` of a test settles that one.
// The wait is needed because the list registers its pull-up action some time after it has entered
// the document, not at once.
beforeEach(async () => {
  Object.assign(host, { keys: {}, refresh: () => {}, pullUpAction: null });
  installShell(() => ({ hideReloadLabel() {}, notices: { setInfoAside() {} } }) as unknown as Shell);
  list = new Names();
  list.setRowResolver((name) => new LabelField(name));
  expect(host.pullUpAction).toBeNull();
  document.body.append(list.element);
  await vi.waitFor(() => expect(host.pullUpAction).not.toBeNull());
  list.loadNextPage();
});

afterEach(() => {
  document.body.replaceChildren();
  handleError.mockClear();
});

/**
 * The row with the spinner is a `.rowWrapper` too and appears as '...', whether its page is
 * loading or still waits for a pull-up.
 */
const shown = () =>
  [...list.element.querySelectorAll('.rowWrapper, .noResults')].map((row) =>
    row.querySelector('.loadingPanel') ? '...' : row.textContent,
  );

it('loads page after page while the user pulls up, and stops after the last', async () => {
  expect(shown()).toEqual(['...']);
  // Page 0 is still loading, so this pull-up sends nothing. The one after the last page sends
  // nothing either, which leaves [0, 1].
  host.pullUpAction();
  await list.answer({ items: ['a', 'b'] });
  expect(shown()).toEqual(['a', 'b', '...']);
  host.pullUpAction();
  await list.answer({ items: ['c'], isLast: true });
  host.pullUpAction();
  expect(shown()).toEqual(['a', 'b', 'c']);
  expect(list.asked).toEqual([0, 1]);
});

// A failure leaves `currentPage` as it was: at -1 the next pull-up asks for page 0 again, at 0 for
// page 1. Rows that were already drawn stay, but the loading row goes until the next attempt.
it('requests a page again after it has failed', async () => {
  await list.fail();
  expect(handleError).toHaveBeenCalledTimes(1);
  host.pullUpAction();
  await list.answer({ items: ['a', 'b'] });
  host.pullUpAction();
  await list.fail();
  expect(shown()).toEqual(['a', 'b']);
  host.pullUpAction();
  await list.answer({ items: ['c'], isLast: true });
  expect(list.asked).toEqual([0, 0, 1, 1]);
  expect(shown()).toEqual(['a', 'b', 'c']);
});

it('ignores the response to an earlier search', async () => {
  list.reload();
  // Index 0 is the request from the setup, which `reload` has replaced by a second one.
  await list.answer({ items: ['old'] }, 0);
  expect(shown()).toEqual(['...']);
  await list.answer({ items: ['new'], isLast: true });
  await list.fail(0);
  expect(shown()).toEqual(['new']);
  list.reload();
  // `clear` drops the open request without sending another, so even the latest response must draw
  // nothing.
  list.clear();
  await list.answer({ items: ['late'] });
  expect(shown()).toEqual([]);
  expect(handleError).not.toHaveBeenCalled();
});

it('loads as many rows again as it shows, and stays as it is until all have come', async () => {
  await list.answer({ items: ['a', 'b'] });
  host.pullUpAction();
  await list.answer({ items: ['c', 'd'] });
  // Four rows are shown and a page holds two, so a refresh needs pages 0 and 1. The second of them
  // fails here, and the page that did arrive must not be drawn.
  list.refresh().catch(handleError);
  await list.answer({ items: ['new', 'a'] });
  await list.fail();
  expect(handleError).toHaveBeenCalledTimes(1);
  expect(shown()).toEqual(['a', 'b', 'c', 'd', '...']);
  list.refresh();
  await list.answer({ items: ['new', 'a'] });
  await list.answer({ items: ['b', 'c'] });
  expect(shown()).toEqual(['new', 'a', 'b', 'c', '...']);
  host.pullUpAction();
  expect(list.asked).toEqual([0, 1, 0, 1, 0, 1, 2]);
});

it('keeps what the user pulls up while it is loaded again', async () => {
  await list.answer({ items: ['a', 'b'] });
  list.refresh();
  host.pullUpAction();
  await list.answer({ items: ['c', 'd'] });
  // The callbacks are now 0 for the setup, 1 for the refresh and 2 for the pull-up. The pull-up
  // was answered first and brought the list to four rows, so the refresh goes on to page 1 after
  // this response instead of ending with two rows. The page is given because the last one asked
  // for was 1.
  await list.answer({ items: ['new', 'a'], page: 0 }, 1);
  await list.answer({ items: ['b', 'c'] });
  expect(shown()).toEqual(['new', 'a', 'b', 'c', '...']);
});

it('shows a text when nothing was found', async () => {
  await list.answer({ items: [], isLast: true });
  expect(shown()).toEqual(['???UI.noSearchResults???']);
  // The text stands in the content in place of rows, so it has to go before new rows are drawn.
  list.reload();
  await list.answer({ items: ['a'], isLast: true });
  expect(shown()).toEqual(['a']);
});

it('ignores the pull-up while it is hidden or outside the document', async () => {
  await list.answer({ items: ['a', 'b'] });
  // Hiding any ancestor is enough, since the list looks for the nearest `[hidden]` upwards from
  // its own element.
  document.body.hidden = true;
  host.pullUpAction();
  document.body.hidden = false;
  list.element.remove();
  host.pullUpAction();
  expect(list.asked).toEqual([0]);
});

it('marks a tapped row as read before it runs the click handler', async () => {
  const tapped: [string, boolean][] = [];
  list.setMarkReadOnTap(true);
  // Set before the rows arrive, because a row is made tappable while it is filled. The second
  // value tells whether the style for read rows was already there when the handler ran.
  list.setRowClickHandler((name) => {
    tapped.push([name, list.element.querySelector('.rowContent-normal')?.textContent === name]);
  });
  await list.answer({ items: ['a', 'b'] });
  const rows = list.element.querySelectorAll<HTMLElement>('.rowWrapper');
  rows[1]?.querySelector<HTMLElement>('div')?.click();
  expect(tapped).toEqual([['b', true]]);
});

it('sends the request again when its page comes back before the response has arrived', async () => {
  // Ends the visit in which the request was sent. Its response then counts for nothing, and
  // putting the element back makes the list ask for page 0 a second time.
  Visit.current.end();
  new Visit().begin();
  list.element.remove();
  await list.answer({ items: ['lost'] });
  document.body.append(list.element);
  await settle();
  await list.answer({ items: ['a'], isLast: true });
  expect(list.asked).toEqual([0, 0]);
  expect(shown()).toEqual(['a']);
});
