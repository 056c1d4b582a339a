import { beforeEach, expect, it, vi } from 'vitest';
import { restHooks } from '@/rest/restHooks';
import '@/host/library';
import { Session } from '@/client/model/Session';
import { Configuration } from '@/client/utils/store/Configuration';
import type { HostLibrary } from '@/host/HostLibrary';
import { FirebaseApi } from '@/rest/api/messaging/FirebaseApi';
import { FirebaseHandlerImpl } from './FirebaseHandlerImpl';

vi.mock('@/rest/api/messaging/FirebaseApi');

const { assignFcmToken, updateFcmTokens } = vi.mocked(FirebaseApi);
let receive = (_: string) => {};

beforeEach(() => {
  vi.clearAllMocks();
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

function answerUpdate(index: number, isAccepted: boolean): void {
  const callback = updateFcmTokens.mock.calls[index]?.[1];
  if (isAccepted) callback?.onSuccess();
  else callback?.onFailure(new Error('lost'));
}

it('sends the push token of the phone to the server, once for each change', () => {
  receive('first');
  expect(Configuration.getFcmDeviceToken()).toBe('first');
  expect(assignFcmToken).not.toHaveBeenCalled();

  receive('first');
  expect(updateFcmTokens).not.toHaveBeenCalled();
  receive('second');
  const change = { updateFcmTokenParams: { newToken: 'second', oldToken: 'first' } };
  expect(updateFcmTokens.mock.lastCall?.[0]).toEqual(change);

  answerUpdate(0, false);
  expect(Configuration.getFcmDeviceToken()).toBe('first');
  receive('second');
  expect(updateFcmTokens.mock.calls.map(([sent]) => sent)).toEqual([change, change]);
  answerUpdate(1, true);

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
])('keeps the token that the server accepted last when changes overlap: $outcomes', (row) => {
  for (const token of ['first', 'second', 'third']) receive(token);
  for (const [index, isAccepted] of row.outcomes.entries()) answerUpdate(index, isAccepted);
  expect(updateFcmTokens.mock.calls.map(([sent]) => sent.updateFcmTokenParams)).toEqual([
    { oldToken: 'first', newToken: 'second' },
    { oldToken: row.replaced, newToken: 'third' },
  ]);
  expect(Configuration.getFcmDeviceToken()).toBe(row.stored);
});
