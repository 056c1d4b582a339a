import { expect, it, vi } from 'vitest';
import { restHooks } from '@/rest/restHooks';
import '@/host/library';
import { Session } from '@/client/model/Session';
import { Configuration } from '@/client/utils/store/Configuration';
import type { HostLibrary } from '@/host/HostLibrary';
import { FirebaseApi } from '@/rest/api/messaging/FirebaseApi';
import { FirebaseHandlerImpl } from './FirebaseHandlerImpl';

vi.mock('@/rest/api/messaging/FirebaseApi');

it('tells the server under which address messages reach the phone, once for each change', () => {
  let receive = (_: string) => {};
  Object.assign(window, {
    isMobile: true,
    options: { firebaseEnabled: true },
    requestPushToken: (receiver) => {
      receive = receiver;
    },
  } satisfies Partial<HostLibrary>);
  const { assignFcmToken, updateFcmTokens } = vi.mocked(FirebaseApi);
  FirebaseHandlerImpl.initialize();

  receive('first');
  expect(Configuration.getFcmDeviceToken()).toBe('first');
  expect(assignFcmToken).not.toHaveBeenCalled();

  receive('first');
  expect(updateFcmTokens).not.toHaveBeenCalled();
  receive('second');
  const change = { updateFcmTokenParams: { newToken: 'second', oldToken: 'first' } };
  expect(updateFcmTokens.mock.lastCall?.[0]).toEqual(change);

  restHooks.handleError = vi.fn();
  updateFcmTokens.mock.lastCall?.[1].onFailure(new Error('lost'));
  expect(Configuration.getFcmDeviceToken()).toBe('first');
  receive('second');
  expect(updateFcmTokens.mock.calls.map(([sent]) => sent)).toEqual([change, change]);

  Configuration.setFcmDeviceToken(null);
  Session.data = {};
  receive('third');
  expect(assignFcmToken).toHaveBeenCalledOnce();
});
