/*
 * Checks notices, snackbars, toasts and popups mainly by the text that is visible in the document.
 * Each test starts with a new shell on the page HOME. Time is simulated, so nothing fades or is
 * fitted again until a test moves the clock. Several tests end with two back actions: the first
 * must close the popup, the second must reach the action of the page.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { CircleStatus } from '@/client/model/CircleStatus';
import { type OpenShell, openShell } from '@/client/ui/testing/openShell';
import { shell } from '@/client/utils/shell';
import { element } from '@/client/widgets/core/element';
import { ConfirmPopup } from '@/client/widgets/popups/ConfirmPopup';
import { LogoutPopup } from '@/client/widgets/popups/LogoutPopup';
import { readBundle } from '../../../../scripts/keys.mjs';
import { withoutWayBack } from '../withoutWayBack';
import type { NotificationHandler } from './NotificationHandler';
import type { PopupHandler } from './PopupHandler';

let open: OpenShell;
let notices: NotificationHandler;
let popups: PopupHandler;

beforeEach(() => {
  vi.useFakeTimers();
  // The popups take their texts from these keys; the tests compare with real ones such as "Yes".
  Object.assign(globalThis, { keys: readBundle().texts, log: vi.fn() });
  open = openShell();
  notices = shell().notices as NotificationHandler;
  popups = shell().popups as PopupHandler;
  openPage('HOME');
});

function openPage(anchor: 'HOME' | 'ACCOUNTS'): void {
  open.navigation.open(anchor);
  // Finishes whatever the change of page has scheduled, before the test looks at the result.
  vi.runAllTimers();
}

/**
 * Null means that no such element is visible, an empty string that it is there without text. Some
 * tests depend on the difference.
 */
function textOf(selector: string): string | null {
  const found = [...document.querySelectorAll(selector)].find((element) => !element.closest('[hidden]'));
  return found?.textContent ?? null;
}

const getNotice = () => textOf('.pageNotificationText');
const getPopup = () => textOf('.confirmPopup .infoBox');
const tap = (selector: string) => document.querySelector<HTMLElement>(selector)?.click();

it('keeps the last deferred notice for the next page', () => {
  notices.deferToNextPage().showError('one').showInfo('two');
  expect(getNotice()).toBeNull();
  openPage('ACCOUNTS');
  expect(getNotice()).toBe('two');
  openPage('HOME');
  expect(getNotice()).toBeNull();
});

// The held notice survives a change of page, which would otherwise remove it, and also the release
// that follows.
it('changes the text of a notice while notices are held', () => {
  notices.showInfo('before');
  notices.setNoticesHeld(true);
  notices.showError('held');
  expect(getNotice()).toBe('held');
  openPage('ACCOUNTS');
  notices.setNoticesHeld(false);
  open.layout.mainPanel.notificationPanel.showPending();
  expect(getNotice()).toBe('held');
});

// "two" comes after 2 s and is still there at 11 s, when a timer left over from "one" would have
// removed it. It goes by 12 s, 10 s after it came.
it('shows each snackbar for its full time', () => {
  notices.showSnackbar('one', false);
  vi.advanceTimersByTime(2_000);
  notices.showSnackbar('two <b>', true);
  vi.advanceTimersByTime(9_000);
  // The tag must appear as typed: if it were parsed as markup, the text would be just "two ".
  expect(textOf('#snackbar.show-delayedFadeOut span')).toBe('two <b>');
  vi.advanceTimersByTime(1_000);
  expect(open.layout.mainPanel.snackbar.className).toBe('');
  notices.showSnackbar('three', true);
  tap('#snackbar button');
  expect(textOf('#snackbar')).toBe('');
});

// Notices without a kind add up, so "paid" stays twice. "code 2" removes "code 1", but goes to the
// end, not to the old place.
it('replaces a lasting notice only by one of its kind', () => {
  notices.showLasting('paid');
  notices.showLasting('code 1', false, 'code');
  notices.showLasting('password 1', false, 'password');
  notices.showLasting('paid');
  notices.showLasting('code 2', false, 'code');
  expect(getNotice()?.split('\n')).toEqual(['paid', 'password 1', 'paid', 'code 2']);
});

// "two" still stands 3.4 s after it came, although the time of "one" has run out, and is gone
// after 4.4 s.
it('shows each toast for its full time', () => {
  const notice = { status: CircleStatus.ACCEPTED, description: '', displayTime: 3_000 };
  notices.showCircleNotification({ ...notice, title: 'one' });
  vi.advanceTimersByTime(2_000);
  notices.showCircleNotification({ ...notice, title: 'two' });
  vi.advanceTimersByTime(3_400);
  expect(textOf('.toast:not(.slideOut) .title')).toBe('two');
  vi.advanceTimersByTime(1_000);
  expect(textOf('.toast')).toBeNull();
});

it('closes a confirmation before it runs the chosen action', () => {
  const onConfirm = vi.fn(() => expect(popups.isShowing()).toBe(false));
  // A blank label falls back to the default, here "Yes".
  notices.confirm('Sure?', onConfirm, null, ' ', 'Never');
  expect(getPopup()).toBe('Sure?');
  expect([textOf('#yes'), textOf('#cancel')]).toEqual(['Yes', 'Never']);
  tap('#yes');
  expect(onConfirm).toHaveBeenCalledOnce();
  notices.confirm('Sure?', onConfirm);
  tap('#no');
  expect(getPopup()).toBeNull();
  expect(onConfirm).toHaveBeenCalledOnce();
});

// The second popup must not take the back action of the first for that of the page, or the page's
// own would be lost.
it('restores the back action of the page after two popups', () => {
  const back = vi.fn();
  open.navigation.setBackAction(back);
  new ConfirmPopup({ message: 'one' }).setVisible(true);
  notices.showAccept('two');
  expect(getPopup()).toBe('two');
  open.navigation.runBackAction();
  expect(getPopup()).toBeNull();
  open.navigation.runBackAction();
  expect(back).toHaveBeenCalledOnce();
});

it('goes back after a failed search for the server during which a popup opened', async () => {
  const back = vi.fn();
  open.navigation.setBackAction(back);
  // The promise has already failed, but its handlers run only after the current code. So the popup
  // opens first, and the failure must not replace the popup's back action.
  const search = withoutWayBack(Promise.reject(new Error('lost')));
  notices.confirm('Reload?');
  await expect(search).rejects.toThrow('lost');
  open.navigation.runBackAction();
  expect(getPopup()).toBeNull();
  expect(back).not.toHaveBeenCalled();
  open.navigation.runBackAction();
  expect(back).toHaveBeenCalledOnce();
});

it('closes a popup by Escape if the back button closes it, too, and restores the focus', () => {
  const button = element('button');
  open.navigation.getCurrentPage()?.widget?.append(button);
  button.focus();
  const popup = new ConfirmPopup({ message: 'Sure?' });
  const press = () => document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  popup.closesOnBack = false;
  popup.setVisible(true);
  expect(document.activeElement?.getAttribute('aria-label')).toBe('Sure?');
  press();
  expect(popups.isShowing()).toBe(true);
  popup.closesOnBack = true;
  press();
  expect(popups.isShowing()).toBe(false);
  expect(document.activeElement).toBe(button);
});

it('shows the notice of the page above a popup only when the popup wants it', () => {
  const popup = new ConfirmPopup({ message: 'Sure?' });
  notices.showInfo('notice');
  popup.setVisible(true);
  expect(textOf('.popupNotification')).toBe('');
  popup.keepsNotificationOnTop = () => true;
  // Showing the open popup again makes it ask anew whether it wants the notice.
  popup.setVisible(true);
  expect(textOf('.popupNotification .pageNotificationText')).toBe('notice');
  popup.setVisible(false);
  expect(getNotice()).toBeNull();
  expect(notices.isNoticeVisible()).toBe(false);
});

// Pauses of 200 ms are too short to count as settled, 250 ms are enough: three resizes cause one
// more onShow(). After a change of page, neither the pending resize nor a later one reaches the
// popup.
it('fits an open popup to the window once the size of the window has settled', () => {
  const popup = new ConfirmPopup({ message: 'Sure?' });
  const onShow = vi.spyOn(popup, 'onShow');
  popup.setVisible(true);
  for (const pause of [200, 200, 250]) {
    window.dispatchEvent(new Event('resize'));
    vi.advanceTimersByTime(pause);
  }
  expect(onShow).toHaveBeenCalledTimes(2);
  window.dispatchEvent(new Event('resize'));
  openPage('ACCOUNTS');
  window.dispatchEvent(new Event('resize'));
  vi.advanceTimersByTime(1_000);
  expect(onShow).toHaveBeenCalledTimes(2);
});

it('passes the closed popup to the listener, which can then show another one again', () => {
  const below = new ConfirmPopup({ message: 'below' });
  popups.setHideListener((hidden) => {
    if (hidden instanceof LogoutPopup) below.setVisible(true);
  });
  below.setVisible(true);
  new LogoutPopup().setVisible(true);
  expect(getPopup()).toBe('Are you sure you want to logout?');
  tap('#no');
  expect(getPopup()).toBe('below');

  const back = vi.fn();
  below.setVisible(false);
  open.navigation.setBackAction(back);
  // This time another popup replaces the LogoutPopup, not a tap. Even if the listener asks for
  // "below" meanwhile, "instead" must end up on screen, and nothing may remain under it when it
  // closes.
  new LogoutPopup().setVisible(true);
  notices.showAccept('instead');
  expect(getPopup()).toBe('instead');
  open.navigation.runBackAction();
  expect(getPopup()).toBeNull();
  open.navigation.runBackAction();
  expect(back).toHaveBeenCalledOnce();
});
