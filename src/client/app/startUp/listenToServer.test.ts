/*
 * Runs the LOGGED_OUT handler with fake timers: its question waits while a page opens, and then
 * appears only if the session token is still the same.
 */
import { expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { openShell } from '@/client/ui/testing/openShell';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { shell } from '@/client/utils/shell';
import { setSessionToken } from '@/rest/authentication';
import { PushNotificationEventKind } from '@/rest/model/enums';
import { listenToServer } from './listenToServer';

it('asks an expired session to end once the next page is open, but not one that has begun meanwhile', async () => {
  vi.useFakeTimers();
  openShell();
  const addHandler = vi.spyOn(PushNotifications, 'addHandler').mockReturnValue({ removeHandler() {} });
  listenToServer();
  const tell = addHandler.mock.calls.find(([kind]) => kind === PushNotificationEventKind.LOGGED_OUT)?.[1];
  const isSwitching = vi.spyOn(shell().navigation, 'switching', 'get');
  const asksAfter = async (happen: () => void) => {
    Session.data = { user: { id: '7' } };
    setSessionToken('first');
    isSwitching.mockReturnValue(true);
    tell?.({});
    await vi.advanceTimersByTimeAsync(1000);
    // One second covers several looks of 250 ms, so the popup would be open by now if the handler
    // didn't wait.
    expect(shell().popups.isShowing()).toBe(false);
    happen();
    isSwitching.mockReturnValue(false);
    await vi.advanceTimersByTimeAsync(1000);
    return shell().popups.isShowing();
  };
  expect(await asksAfter(() => setSessionToken('second'))).toBe(false);
  // Replaces the session data but leaves the token, which alone decides whether the session is the
  // same.
  const reloadData = () => {
    Session.data = { user: { id: '7' } };
  };
  // Comes last because its popup stays open, while asksAfter expects none at first.
  expect(await asksAfter(reloadData)).toBe(true);
});
