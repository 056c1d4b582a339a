/*
 * Drives a real shell through page switches on a fake clock, and checks what is on screen, what
 * the history holds and in which order pages are built, left and shown. The page classes write
 * their events to the shared `story`, and their widgets show their own anchor, so the text on
 * screen names the page. A page that loads data stays pending until the test ends its loading.
 * Each test gets a new shell and story, and must leave the shell's error list empty.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { element } from '@/client/widgets/core/element';
import { whileShown } from '@/client/widgets/core/whileShown';
import { host } from '@/host/HostLibrary';
import { ConnectionException } from '@/rest/model/errors/exceptions';
import type { CustomLayout } from './CustomLayout';
import { Page } from './Page';
import { registerPage } from './pageFactory';
import { type OpenShell, openShell } from './testing/openShell';

/** The events of the pages, each as "anchor: event". */
let story: string[];
let shell: OpenShell;

class TestPage extends Page {
  title = () => this.anchor;
  /**
   * The return type allows a promise so that `LoadingPage` can override this with one.
   */
  createWidget = (): HTMLElement | Promise<HTMLElement> => {
    this.tell('built');
    return element('div', '', this.anchor);
  };
  override onShown(): void {
    this.tell('shown');
  }
  override onLeave(next: Page): void {
    this.tell(`left for ${next.anchor}`);
  }
  protected tell(event: string): void {
    story.push(`${this.anchor}: ${event}`);
  }
}

class LoadingPage extends TestPage {
  /**
   * Replaced by each build, so it settles the latest one. Before the first build, it does nothing.
   */
  private arrive = () => {};
  override createWidget = () => {
    this.tell('built');
    return new Promise<HTMLElement>((resolve) => {
      this.arrive = () => resolve(element('div', '', this.anchor));
    });
  };
  /** Ends the loading: true shows the page, false drops it. */
  async end(show: boolean): Promise<void> {
    // When the page is dropped, its promise stays unsettled: the layout ends the load, not the
    // data.
    if (show) this.arrive();
    else this.layout.endPageLoad(false, this);
    // Moves no time, but lets the promise callbacks run that complete the page, and timers that
    // are due already.
    await vi.advanceTimersByTimeAsync(0);
  }
}

class LoginPage extends TestPage {
  override getCustomLayout(): CustomLayout {
    return {
      containerStyles: ['a', 'b'],
      topBarStyles: ['transparent'],
      backgroundImage: 'https://bank.example/x.png',
    };
  }
}

beforeEach(() => {
  // Before the shell opens, so that timers it starts run on the fake clock too.
  vi.useFakeTimers();
  story = [];
  shell = openShell();
  registerPage(() => TestPage, 'HOME', 'ACCOUNTS', 'HELP');
  registerPage(() => LoadingPage, 'TICKETS', 'VOUCHERS');
  registerPage(() => LoginPage, 'LOGIN');
});

// A test that provokes an error has to take it out of the list itself.
afterEach(() => expect(shell.errors).toEqual([]));

/** The text that is visible on screen. */
function getScreen(): string {
  const visible = [...document.querySelectorAll<HTMLElement>('main > div:not([hidden]):not([data-unseen])')];
  // The marker is joined to the page's text, so an exact match such as 'HOME' also proves that no
  // second page and no loading panel is visible.
  const loading = document.querySelector<HTMLElement>('#pullDown')?.hidden ? '' : 'loading';
  return [...visible.map((page) => page.textContent), loading].join('');
}

/**
 * The result is useful just for a page that loads data. HOME and LOGIN are complete by then, so
 * for them it is null in spite of the type.
 */
function show(anchor: 'HOME' | 'TICKETS' | 'LOGIN'): LoadingPage {
  shell.navigation.open(anchor);
  vi.runAllTimers();
  return shell.layout.pageSwitch.getPendingPage() as LoadingPage;
}

it('shows a page after the pause, and a page that loads data when the data are there', async () => {
  shell.navigation.open('HOME');
  // Nothing is awaited up to here, so no microtask can have shown the page: it appears when its
  // timer fires at 125 ms.
  expect(getScreen()).toBe('loading');
  vi.advanceTimersByTime(125);
  expect(getScreen()).toBe('HOME');

  const tickets = show('TICKETS');
  expect(getScreen()).toBe('loading');
  // The history changes when the next page is complete, not when it is opened.
  expect(shell.navigation.getCurrentAnchor()).toBe('HOME');
  // Loading takes longer than the shortest pause between two pages, so the page is shown without a further pause.
  vi.advanceTimersByTime(125);
  await tickets.end(true);
  // 125 ms of the pause have passed during loading, so 125 - 125 = 0 are left. The page is still
  // shown by a timer, which has to fire.
  vi.advanceTimersByTime(0);
  expect(getScreen()).toBe('TICKETS');
  expect(story).toEqual([
    'HOME: built',
    'HOME: shown',
    'TICKETS: built',
    'HOME: left for TICKETS',
    'TICKETS: shown',
  ]);
});

it('calls `whileShown` only when the page is visible, and never when another page overtakes it', async () => {
  class ListeningPage extends TestPage {
    override createWidget = () => {
      const widget = element('div', '', this.anchor);
      whileShown(widget, () => {
        story.push(`${this.anchor}: listens`);
        return () => {};
      });
      return widget;
    };
  }
  registerPage(() => ListeningPage, 'MESSAGES', 'PAYMENTS');
  show('HOME');
  story.length = 0;
  shell.navigation.open('MESSAGES');
  // 25 ms short of the pause: MESSAGES is built and in the document, but still hidden.
  await vi.advanceTimersByTimeAsync(100);
  expect(document.querySelector('main > [aria-hidden]')?.textContent).toBe('MESSAGES');
  shell.navigation.open('PAYMENTS');
  // PAYMENTS was opened at 100 ms and is due at 225. The timer of MESSAGES fires at 125, finds the
  // stage of another page and does nothing.
  await vi.advanceTimersByTimeAsync(125);
  expect(story.filter((event) => event.endsWith('listens'))).toEqual(['PAYMENTS: listens']);
  expect(document.querySelector('main > [aria-hidden]')).toBeNull();
});

it("hands a page to the installation's own script once it can be measured", async () => {
  // The check runs inside the handler, because the page must be visible at the moment of the call,
  // not just afterwards.
  const pageHandler = vi.fn(() => expect(getScreen()).toMatch(/^(HOME|TICKETS|ACCOUNTS)$/));
  Object.assign(host, { pageHandler });
  show('HOME');
  await show('TICKETS').end(true);
  vi.runAllTimers();
  shell.navigation.open('ACCOUNTS');
  vi.runAllTimers();
  expect(pageHandler).toHaveBeenCalledTimes(3);
  // The host object is shared by the tests, so the handler would otherwise be called in later
  // ones.
  Object.assign(host, { pageHandler: undefined });
});

it('shows the current page again with its styles when the next one is dropped', async () => {
  show('LOGIN');
  const container = document.querySelector<HTMLElement>('.mainContainer');
  // The opening tag without its final bracket, which holds the class and the inline style,
  // whatever the container contains.
  const look = container?.outerHTML.slice(0, container.outerHTML.indexOf('>'));
  expect(look).toContain('class="mainContainer mainContainer-a mainContainer-b"');
  expect(container?.style.backgroundImage).toContain('https://bank.example/x.png');
  const tickets = show('TICKETS');
  // The styles go as soon as the next page starts to load, not when it is shown.
  expect(container?.className).toBe('mainContainer');
  expect(container?.getAttribute('style')).toBeNull();
  await tickets.end(false);
  expect(getScreen()).toBe('LOGIN');
  expect(container?.outerHTML).toContain(look);
  expect(shell.navigation.switching).toBe(false);
});

it('keeps the notice of a save beside the failure of a list until another page is shown', async () => {
  const open = async (anchor: 'HOME' | 'TICKETS' | 'VOUCHERS') => {
    shell.navigation.open(anchor);
    await vi.advanceTimersByTimeAsync(200);
    return shell.layout.pageSwitch.getPendingPage() as LoadingPage;
  };
  const getSnackbar = () => shell.layout.mainPanel.snackbar.querySelector('span')?.textContent ?? '';
  const list = await open('TICKETS');
  list.notificationHandler.deferToNextPage().showInfo('saved').setInfoAside();
  await list.end(true);
  await vi.advanceTimersByTimeAsync(200);
  expect([getScreen(), getSnackbar()]).toEqual(['TICKETS', 'saved']);
  // A dropped page never becomes the current one, and the notice is hidden only when another page
  // does.
  await (await open('VOUCHERS')).end(false);
  expect([getScreen(), getSnackbar()]).toEqual(['TICKETS', 'saved']);
  await open('HOME');
  expect([getScreen(), getSnackbar()]).toEqual(['HOME', '']);
});

it('ignores pages that the user has left', async () => {
  show('HOME');
  const tickets = show('TICKETS');
  shell.navigation.open('VOUCHERS');
  const vouchers = shell.layout.pageSwitch.getPendingPage() as LoadingPage;
  // Neither call may touch VOUCHERS: TICKETS is no longer the coming page, so both its drop and
  // its late data are ignored.
  await tickets.end(false);
  await tickets.end(true);
  expect(getScreen()).toBe('loading');
  await vouchers.end(true);
  // By now VOUCHERS is complete and waits out its pause, which a late drop of TICKETS must not
  // disturb either.
  await tickets.end(false);
  vi.runAllTimers();
  expect(getScreen()).toBe('VOUCHERS');
  expect(story.filter((event) => event.endsWith('shown'))).toEqual(['HOME: shown', 'VOUCHERS: shown']);
});

it('shows only the last of pages that follow each other at once', async () => {
  show('HOME');
  vi.runAllTimers();
  story.length = 0;
  shell.navigation.open('ACCOUNTS');
  vi.advanceTimersByTime(100);
  shell.navigation.open('HELP');
  vi.runAllTimers();
  expect(story.filter((event) => event.endsWith('shown'))).toEqual(['HELP: shown']);

  // While TICKETS loads, ACCOUNTS is skipped. It is shown after all when TICKETS is dropped.
  shell.navigation.open('ACCOUNTS');
  // The timer of ACCOUNTS fires while TICKETS is coming, which marks ACCOUNTS as due instead of
  // showing it. The drop then displays it without another pause.
  const tickets = show('TICKETS');
  expect(getScreen()).toBe('loading');
  await tickets.end(false);
  expect(getScreen()).toBe('ACCOUNTS');
});

it('stops loading rows while the next page loads, and goes on when the next page is dropped', async () => {
  const loadMore = vi.fn();
  show('HOME');
  // Set after HOME is shown, because opening a page replaces the action with an empty one.
  host.pullUpAction = loadMore;
  const tickets = show('TICKETS');
  host.pullUpAction();
  expect(loadMore).not.toHaveBeenCalled();
  await tickets.end(false);
  // Dropping TICKETS has put back the action that was saved when it was opened.
  host.pullUpAction();
  expect(loadMore).toHaveBeenCalledOnce();
  await show('TICKETS').end(true);
  // TICKETS was shown this time, so the rows of HOME stay out of reach and the count remains 1.
  host.pullUpAction();
  expect(loadMore).toHaveBeenCalledOnce();
});

it('waits for the code of a page, unless another page is opened meanwhile', async () => {
  let arrive: (module: { TestPage: typeof TestPage }) => void = () => {};
  const load = () => new Promise<{ TestPage: typeof TestPage }>((resolve) => (arrive = resolve));
  registerPage(load, 'MESSAGES');
  show('HOME');

  shell.navigation.open('MESSAGES');
  expect(getScreen()).toBe('loading');
  arrive({ TestPage });
  await vi.advanceTimersByTimeAsync(200);
  expect(getScreen()).toBe('MESSAGES');

  shell.navigation.open('MESSAGES');
  shell.navigation.open('HELP');
  // The code arrives after HELP was opened. It is discarded before a page is created from it, so
  // the single 'built' below comes from the first opening.
  arrive({ TestPage });
  await vi.advanceTimersByTimeAsync(200);
  expect(getScreen()).toBe('HELP');
  expect(story.filter((event) => event === 'MESSAGES: built')).toHaveLength(1);

  const offline = new TypeError('offline');
  registerPage(() => Promise.reject(offline), 'MESSAGES');
  // Makes the next fetch fail as well, as it would without a network.
  vi.spyOn(window, 'fetch').mockRejectedValueOnce(offline);
  shell.navigation.open('MESSAGES');
  await vi.advanceTimersByTimeAsync(200);
  expect(getScreen()).toBe('HELP');
  // `splice` empties the list while reading it, so that the check after each test finds no error.
  expect(shell.errors.splice(0)).toEqual([expect.any(ConnectionException)]);
});

it('lets redirects open the next page', () => {
  class Redirect extends Page {
    title = () => this.anchor;
    /**
     * Without the parameter 'stays', the page leads on without becoming current and HOME remains
     * the previous entry. With it, the page enters the history first and then opens HELP.
     */
    createWidget = () => ({
      becomesCurrent: this.parameters.getBoolean('stays'),
      leadOn: () => this.navigation.open('HELP'),
      widget: element('div'),
    });
  }
  registerPage(() => Redirect, 'INFORMATION');
  show('HOME');
  shell.navigation.open('INFORMATION');
  vi.runAllTimers();
  expect(getScreen()).toBe('HELP');
  expect(shell.navigation.getPreviousAnchor()).toBe('HOME');

  const page = shell.layout.mainPanel.currentPage;
  page?.parameters.set('stays', 'true');
  shell.navigation.open('INFORMATION', page?.parameters);
  vi.runAllTimers();
  expect(shell.navigation.getPreviousAnchor()).toBe('INFORMATION');
});

it('calls `onLeave` before a page is rebuilt', async () => {
  show('HOME');
  story.length = 0;
  shell.layout.reload();
  vi.runAllTimers();
  // Leaving comes first because it would otherwise remove the handlers that the new build
  // registers.
  expect(story).toEqual(['HOME: left for HOME', 'HOME: built', 'HOME: shown']);

  await show('TICKETS').end(true);
  vi.runAllTimers();
  shell.layout.reload();
  // The pending page is the current one, being rebuilt. Dropping the rebuild brings back what was
  // on screen before.
  await (shell.layout.pageSwitch.getPendingPage() as LoadingPage).end(false);
  expect(getScreen()).toBe('TICKETS');
});
