/*
 * Leads the navigation through sequences of pages, and checks the history that remains and the
 * page on screen. The table of cases pairs a way through the pages with one step and the history
 * expected after it. The later tests cover what a list of anchors can't show: whether a page is
 * the same object or was rebuilt, what happens after an error, and what the callbacks are told.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { Session } from '@/client/model/Session';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { Navigation } from './Navigation';
import type { Page } from './Page';
import { registerPage } from './pageFactory';
import { type OpenShell, openShell } from './testing/openShell';
import { PlainPage } from './testing/PlainPage';

class KeptPage extends PlainPage {
  protected override onLeave(): void {
    // Decided on leaving: the history then keeps this very object, and the tests can recognise it
    // by identity when the user comes back.
    this.setKeptInHistory(true);
  }
}

let shell: OpenShell;
let navigation: Navigation;

beforeEach(() => {
  // Timers stand still until a test runs them; the test of the back buttons relies on it.
  vi.useFakeTimers();
  shell = openShell();
  navigation = shell.navigation;
  registerPage(() => KeptPage, 'ACCOUNTS', 'VOUCHERS');
});

function open(...anchors: MobilePageAnchor[]): void {
  for (const anchor of anchors) navigation.open(anchor, Parameters.ofIds(anchor));
}

/**
 * Lists the anchors from the oldest page to the current one.
 */
function getHistory(): string {
  // biome-ignore lint/complexity/useLiteralKeys: nobody but this test looks at the whole way
  return navigation['history'].map(({ anchor }) => anchor).join(' ');
}

/**
 * Each row holds the pages opened in turn, the step, and the history after it. With several
 * anchors, `back` stops at the nearest match: from PAYMENTS, the choice of HOME and ACCOUNTS leads
 * to ACCOUNTS. Without a match it goes back a single page, so looking for TICKETS from ACCOUNTS
 * ends at HOME. `backOrOpen` adds the page instead if the history lacks it.
 */
const CASES: [way: MobilePageAnchor[], step: (navigation: Navigation) => void, history: string][] = [
  [['HOME', 'ACCOUNTS', 'PAYMENTS'], (to) => to.back(), 'HOME ACCOUNTS'],
  [['HOME', 'ACCOUNTS', 'PAYMENTS'], (to) => to.back({ anchors: ['HOME', 'ACCOUNTS'] }), 'HOME ACCOUNTS'],
  [['HOME', 'ACCOUNTS', 'VOUCHERS', 'TICKETS'], (to) => to.back({ anchors: ['HOME'] }), 'HOME'],
  [['HOME', 'ACCOUNTS', 'PAYMENTS'], (to) => to.back({ anchors: ['PAYMENTS'] }), 'HOME PAYMENTS'],
  [['HOME', 'ACCOUNTS'], (to) => to.back({ anchors: ['TICKETS'] }), 'HOME'],
  [['HOME'], (to) => to.back(), 'HOME'],
  [['HOME', 'ACCOUNTS'], (to) => to.open('HOME'), 'HOME'],
  [['HOME', 'ACCOUNTS'], (to) => to.replace('TICKETS'), 'HOME TICKETS'],
  [['HOME'], (to) => to.replace('TICKETS'), 'TICKETS'],
  [['HOME', 'ACCOUNTS'], (to) => to.backOrOpen('TICKETS'), 'HOME ACCOUNTS TICKETS'],
  [['HOME', 'TICKETS', 'ACCOUNTS'], (to) => to.backOrOpen('TICKETS'), 'HOME TICKETS'],
  [[], (to) => to.backOrOpen('TICKETS'), 'TICKETS'],
  // Back leads to the last payment, but not through those before it.
  [
    ['HOME', 'RECEIVE_PAYMENT', 'PAYMENT_DETAILS', 'PAYMENTS', 'CONFIRM_PAYMENT'],
    (to) => to.replace('PAYMENT_DETAILS', null, true),
    'HOME PAYMENTS PAYMENT_DETAILS',
  ],
  // After an unclear payment, Back skips the forms that led to it, but not those of another payment.
  [
    ['HOME', 'MAKE_PAYMENT', 'HELP', 'NFC_PAYMENT', 'MAKE_PAYMENT', 'CONFIRM_PAYMENT'],
    (to) => to.forgetForms(to.getCurrentPage() as Page, ['MAKE_PAYMENT', 'NFC_PAYMENT']),
    'HOME MAKE_PAYMENT HELP CONFIRM_PAYMENT',
  ],
  [
    ['HOME', 'PAYMENT_DETAILS', 'TICKETS'],
    (to) => to.open('PAYMENT_DETAILS'),
    'HOME PAYMENT_DETAILS TICKETS PAYMENT_DETAILS',
  ],
  // A user who came through a link has no page to go back to: the start-up page is opened instead.
  [['CONFIRM_OPERATION'], (to) => to.back(), 'LOAD_GENERAL_DATA'],
  // During a session, the login page would look like a logout: the start-up page is opened instead.
  [['HOME', 'ACCOUNTS'], (to) => to.replace('LOGIN'), 'LOAD_GENERAL_DATA'],
];

it.each(CASES)('changes the history %j as expected (%#)', (way, step, history) => {
  // The case that replaces a page by LOGIN needs a logged user: it is about the login page during
  // a session.
  Session.data = { user: { id: '1' } };
  open(...way);
  step(navigation);
  expect(getHistory()).toBe(history);
  // The navigation keeps the history and the layout shows the page, so the two could disagree.
  expect(shell.layout.mainPanel.currentPage?.anchor).toBe(navigation.getCurrentAnchor());
  expect(shell.errors).toEqual([]);
});

it('fails to go back to pages that the history lacks, when asked to', () => {
  open('HOME', 'ACCOUNTS');
  // Without `strict`, the same call would just go back one page, as in the cases above.
  expect(() => navigation.back({ strict: true, anchors: ['PAYMENTS', 'TICKETS'] })).toThrow(
    'Any of the given pages were found in the history: PAYMENTS,TICKETS',
  );
});

it('shows a kept page again, but not in place of another page with the same anchor', () => {
  open('HOME', 'ACCOUNTS');
  const accounts = navigation.getCurrentPage();
  open('PAYMENTS');
  navigation.back();
  expect(navigation.getCurrentPage()).toBe(accounts);

  // The history contains two pages with the anchor VOUCHERS: `backToRoot` has to show the earlier one.
  const lower = Parameters.ofIds('lower');
  navigation.open('VOUCHERS', lower);
  // The history is now HOME ACCOUNTS VOUCHERS RUN_CUSTOM_OPERATION VOUCHERS TICKETS. The page
  // before the operation is the third; only its parameters object tells it from the fifth.
  open('RUN_CUSTOM_OPERATION', 'VOUCHERS', 'TICKETS');
  navigation.backToRoot('RUN_CUSTOM_OPERATION', () => {}, false);
  expect(shell.layout.mainPanel.currentPage?.parameters).toBe(lower);
  expect(getHistory()).toBe('HOME ACCOUNTS VOUCHERS');
});

it('lets a kept page reload its list once after a change, and rebuilds it when it was released', () => {
  const onReturn = vi.spyOn(KeptPage.prototype, 'onRedisplay').mockImplementation(function (this: KeptPage) {
    // Notes the flag during the call, as it doesn't outlast the return. The list `reloads` is
    // declared further down, which works because this function first runs when a page is shown
    // again.
    reloads.push(this.entry.isOutdated);
  });
  const reloads: boolean[] = [];
  open('HOME', 'ACCOUNTS');
  const accounts = navigation.getCurrentPage();
  // Only the first round marks the kept pages, so the second return must find the flag reset.
  for (const changes of [true, false]) {
    open('PAYMENTS');
    if (changes) navigation.markKeptPagesForUpdate();
    navigation.back();
  }
  expect([navigation.getCurrentPage(), reloads]).toEqual([accounts, [true, false]]);
  open('PAYMENTS');
  const payment = navigation.getCurrentPage() as Page;
  // The forms of the next payment stay, and so do those of a payment that has left the history.
  open('VOUCHERS');
  const vouchers = navigation.getCurrentPage();
  open('HELP');
  // The history is HOME ACCOUNTS PAYMENTS VOUCHERS HELP. Releasing from PAYMENTS affects the kept
  // page before it, ACCOUNTS, which is rebuilt below, but not VOUCHERS, which was opened later.
  navigation.releaseKeptPages(payment);
  navigation.back();
  expect(navigation.getCurrentPage()).toBe(vouchers);
  navigation.back();
  navigation.back();
  expect(navigation.getCurrentPage()).not.toBe(accounts);
  // The spy sits on the prototype, so it would stay in force for the tests that follow.
  onReturn.mockRestore();
});

it('keeps the history unchanged when the page to go back to fails', () => {
  open('HOME', 'TICKETS', 'HELP');
  class BrokenPage extends PlainPage {
    override init(): void {
      throw new Error('broken');
    }
  }
  registerPage(() => BrokenPage, 'TICKETS');
  const reRun = new Parameters();
  reRun.set('reRun', 'true');
  // The failed attempt carries a parameter for TICKETS. It must not stick to that entry: the plain
  // `back` below would otherwise run the page with "reRun", although nobody asked for it.
  navigation.back({ parameters: reRun });
  expect(shell.errors).toEqual([new Error('broken')]);
  expect(getHistory()).toBe('HOME TICKETS HELP');
  registerPage(() => PlainPage, 'TICKETS');
  navigation.back();
  expect(shell.layout.mainPanel.currentPage?.parameters.has('reRun')).toBe(false);
});

it('shows an error for an unknown anchor, and keeps the current page', () => {
  open('HOME');
  const current = navigation.getCurrentPage();
  navigation.open('NOWHERE' as MobilePageAnchor);
  expect(shell.errors).toEqual([new PageNotAvailableException('Can not resolve page from anchor: NOWHERE')]);
  expect(navigation.getCurrentPage()).toBe(current);
});

it('ignores the back buttons while a page is loading', () => {
  open('HOME', 'ACCOUNTS');
  // No timer has run since the page was opened, so it still counts as loading. `runAllTimers` ends
  // that, and the same call then works.
  navigation.runBackAction();
  expect(getHistory()).toBe('HOME ACCOUNTS');
  vi.runAllTimers();
  navigation.runBackAction();
  expect(getHistory()).toBe('HOME');
});

it('returns from a custom operation to where it began', () => {
  const done = vi.fn();
  const openOperation = (id: string) => navigation.open('RUN_CUSTOM_OPERATION', Parameters.ofIds(id));
  open('HOME', 'ACCOUNTS');
  openOperation('1');
  openOperation('2');
  // The history holds the operations 1 and 2, and the id picks the first. The last argument
  // arrives as the parameter "reRun" of the rebuilt page, and `done` is told whether the entry was
  // found.
  navigation.backToEntry('RUN_CUSTOM_OPERATION', '1', done, true);
  expect(done.mock.lastCall).toEqual([true]);
  expect(getHistory()).toBe('HOME ACCOUNTS RUN_CUSTOM_OPERATION');
  const rebuilt = navigation.getCurrentPage();
  expect([rebuilt?.parameters.getBoolean('reRun'), rebuilt?.entry.isRevisited]).toEqual([true, true]);

  // No operation has the id 9: `done` gets false and the history stays as it is, which the next
  // expected history confirms.
  navigation.backToEntry('RUN_CUSTOM_OPERATION', '9', done, false);
  expect(done.mock.lastCall).toEqual([false]);

  open('HELP');
  openOperation('3');
  openOperation('4');
  done.mockClear();
  // The history is HOME ACCOUNTS, operation 1, HELP, operations 3 and 4. The way back ends before
  // the latest unbroken series of operations, at HELP, and leaves operation 1 in place.
  navigation.backToRoot('RUN_CUSTOM_OPERATION', done, false);
  expect(done.mock.calls).toEqual([[true]]);
  expect(getHistory()).toBe('HOME ACCOUNTS RUN_CUSTOM_OPERATION HELP');
  navigation.backToRoot('TICKETS', done, false);
  expect(done.mock.lastCall).toEqual([false]);
});
