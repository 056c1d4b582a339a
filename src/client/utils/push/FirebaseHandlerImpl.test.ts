/*
 * Runs the push token handler against a mocked `FirebaseApi`, while `Configuration` keeps the
 * stored token. The setup captures the function that takes the phone's tokens as `receive`, so a
 * test plays the phone by calling it. Token updates stay pending in `updates` until `answerUpdate`
 * settles them with the outcome that a test chooses.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { restHooks } from '@/rest/restHooks';
import '@/host/library';
import { Session } from '@/client/model/Session';
import { Configuration } from '@/client/utils/store/Configuration';
import type { HostLibrary } from '@/host/HostLibrary';
import type { ApiCallback } from '@/rest/ApiCallback';
import { FirebaseApi } from '@/rest/api/messaging/FirebaseApi';
import { ask } from '@/rest/ask';
import { FirebaseHandlerImpl } from './FirebaseHandlerImpl';

vi.mock('@/rest/api/messaging/FirebaseApi');

const { assignFcmToken, updateFcmTokens } = vi.mocked(FirebaseApi);
let receive = (_: string) => {};
/** The callbacks of the updates that were sent. The tests call them. */
let updates: ApiCallback[];

// The stored token must be null before `initialize`, which then finds nothing to silence. The
// handler's `isUpdating` outlives a test, so a test has to answer the updates it starts: otherwise
// later changes would be stored but not sent.
beforeEach(() => {
  vi.clearAllMocks();
  updates = [];
  assignFcmToken.mockResolvedValue();
  updateFcmTokens.mockImplementation(() => ask((callback) => void updates.push(callback)));
  restHooks.handleError = vi.fn();
  Object.assign(window, {
    isMobile: true,
    options: { firebaseEnabled: true },
    requestPushToken: (receiver) => {
      receive = receiver;
    },
  } satisfies Partial<HostLibrary>);
  Configuration.setFcmDeviceToken(null);
  Session.data = null;
  FirebaseHandlerImpl.initialize();
});

async function answerUpdate(index: number, isAccepted: boolean): Promise<void> {
  if (isAccepted) updates[index]?.onSuccess();
  else updates[index]?.onFailure(new Error('lost'));
  // The timer fires after the pending promise callbacks, so the handler has stored the outcome and
  // sent a following update before the test goes on.
  await new Promise((resolve) => setTimeout(resolve));
}

it('sends the push token of the phone to the server, once for each change', async () => {
  receive('first');
  expect(Configuration.getFcmDeviceToken()).toBe('first');
  expect(assignFcmToken).not.toHaveBeenCalled();

  receive('first');
  expect(updateFcmTokens).not.toHaveBeenCalled();
  receive('second');
  const change = { updateFcmTokenParams: { newToken: 'second', oldToken: 'first' } };
  expect(updateFcmTokens.mock.lastCall?.[0]).toEqual(change);

  // The failure puts 'first' back, so the same 'second' counts as a change again and is sent once
  // more.
  await answerUpdate(0, false);
  expect(Configuration.getFcmDeviceToken()).toBe('first');
  receive('second');
  expect(updateFcmTokens.mock.calls.map(([sent]) => sent)).toEqual([change, change]);
  await answerUpdate(1, true);

  Configuration.setFcmDeviceToken(null);
  Session.data = {};
  receive('third');
  expect(assignFcmToken).toHaveBeenCalledOnce();
});

it.each([
  { outcomes: [false, false], replaced: 'first', stored: 'first' },
  { outcomes: [true, false], replaced: 'second', stored: 'second' },
  { outcomes: [false, true], replaced: 'first', stored: 'third' },
  { outcomes: [true, true], replaced: 'second', stored: 'third' },
])('keeps the token that the server accepted last when changes overlap: $outcomes', async (row) => {
  // Only 'second' is sent at once; 'third' is stored and waits for the first answer. If that is a
  // failure, 'third' replaces 'first', otherwise 'second'.
  for (const token of ['first', 'second', 'third']) receive(token);
  for (const [index, isAccepted] of row.outcomes.entries()) await answerUpdate(index, isAccepted);
  expect(updateFcmTokens.mock.calls.map(([sent]) => sent.updateFcmTokenParams)).toEqual([
    { oldToken: 'first', newToken: 'second' },
    { oldToken: row.replaced, newToken: 'third' },
  ]);
  expect(Configuration.getFcmDeviceToken()).toBe(row.stored);
});

it('asks again to stop the messages of removed users once the line is back, but not of who has logged in since', async () => {
  const { deleteFcmToken } = vi.mocked(FirebaseApi);
  receive('token');
  deleteFcmToken.mockRejectedValueOnce(new Error('lost'));
  await FirebaseHandlerImpl.removeToken(['7', '8']);
  Configuration.dropUnwantedUsers(['8']);
  deleteFcmToken.mockResolvedValue();
  // `silence` sends its request for user 7 before it first waits, so the login below falls between
  // request and response, and the token is assigned anew.
  const late = FirebaseHandlerImpl.silence();
  Session.data = { user: { id: '7' } };
  await late;
  expect(assignFcmToken).toHaveBeenCalledOnce();
  // User 7 has been dropped by now, so this call sends nothing.
  await FirebaseHandlerImpl.silence();
  expect(deleteFcmToken.mock.calls.map(([{ removeFcmTokenParams }]) => removeFcmTokenParams.users)).toEqual([
    ['7', '8'],
    ['7'],
  ]);
});

it('leaves the messages of a removed shop away from the phone that is its till', async () => {
  const { deleteFcmToken } = vi.mocked(FirebaseApi);
  receive('token');
  Configuration.addUnwantedUsers(['7']);
  Configuration.setMobileData({ auth: { user: { id: '7' } } }, 'posData');
  Configuration.setPosMode(true);
  deleteFcmToken.mockResolvedValue();
  await FirebaseHandlerImpl.silence();
  // Reset before the checks, so that a failing one doesn't leave the mode on for later tests.
  Configuration.setPosMode(false);
  expect(deleteFcmToken).toHaveBeenCalledOnce();
  expect(assignFcmToken).not.toHaveBeenCalled();
});
