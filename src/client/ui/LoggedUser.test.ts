/*
 * Checks what logins, logouts and changes of the user do to the session token, the stored
 * principal, the push channel and the push token on the server. The two server APIs are mocked and
 * answer without a network, while `LoggedUser` works on the real `Configuration`, which is
 * therefore reset before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { FirebaseApi } from '@/rest/api/messaging/FirebaseApi';
import { getAuthenticationHeaders } from '@/rest/authentication';
import { LoggedUser } from './LoggedUser';
import { openShell } from './testing/openShell';

vi.mock('@/rest/api/access/AuthApi', () => ({ AuthApi: { logout: vi.fn(async () => {}) } }));
vi.mock('@/rest/api/messaging/FirebaseApi', () => ({
  FirebaseApi: { assignFcmToken: vi.fn(async () => {}) },
}));

const getToken = () => new Map(getAuthenticationHeaders()).get('Session-Token');
const logIn = (id: string, sessionToken: string, principal?: string) =>
  LoggedUser.initFromLogin(
    { user: { id }, principal, principalType: { id: ' ', internalName: 'email' }, sessionToken },
    null,
  );

beforeEach(() => {
  openShell();
  Configuration.resetAll();
  // Forgets the recorded calls only, so that each test counts its own; the mocked functions keep
  // their behaviour.
  vi.clearAllMocks();
});

it("keeps each user's principal apart", () => {
  logIn('1', 't1', 'ann');
  logIn('2', 't2', 'ben');
  expect(getToken()).toBe('t2');
  expect(Configuration.getSettings()).toMatchObject({ principal: 'ben' });
  // Without a principal, `login` leaves the stored one alone: user 1 still has "ann" from the
  // first login.
  logIn('1', 't3');
  expect(Configuration.getSettings()).toMatchObject({ principal: 'ann', principalType: 'email' });
});

it('sends the logout with the session token, and then clears the token', async () => {
  let sentWith: unknown;
  // Reads the token while the request is being made: once `logout` returns, it is gone.
  vi.mocked(AuthApi.logout).mockImplementation(async () => {
    sentWith = getToken();
  });
  logIn('1', 't1', 'ann');
  LoggedUser.logout();
  expect(sentWith).toBe('t1');
  expect(getToken()).toBeUndefined();
  // `login` has put "t1" on this list. It is taken off asynchronously, hence the polling.
  await expect.poll(Configuration.getEndingSessions).toEqual([]);
  expect(Actor.current.kind).toBe('guest');
  expect(LoggedUser.isCurrentUser('1')).toBe(true);
  expect(LoggedUser.isCurrentUser(undefined)).toBe(false);

  Configuration.setPosMode(true);
  // The first logout cleared the token, so this one has no session to end on the server: one call
  // in total.
  LoggedUser.logout();
  expect(AuthApi.logout).toHaveBeenCalledOnce();
  expect(Configuration.isPosMode()).toBe(false);
});

it.each([
  ['a logout', () => LoggedUser.logout()],
  ['a failed login', () => LoggedUser.clearSession()],
  ['the credentials of the next user', () => LoggedUser.setCredentials('ben', '', '1234')],
  ['the session of the next user', () => logIn('2', 't2', 'ben')],
])('closes the push channel after %s', (_, end) => {
  logIn('1', 't1', 'ann');
  // Spied on only now, because the login closes the channel, too, and would satisfy the check by
  // itself.
  const close = vi.spyOn(PushNotifications, 'close');
  end();
  expect(close).toHaveBeenCalled();
});

const byRequest = (pushToken: string | null) => () =>
  LoggedUser.initFromLogin({ user: { id: '1' }, sessionToken: 't' }, pushToken);
const byProvider = () => LoggedUser.loginAfterRegistration({ user: { id: '1' } }, 't', {});

it.each([
  ['4.12', 'with the push token', false, byRequest('token')],
  ['4.13', 'with the push token', true, byRequest('token')],
  ['4.14', 'with the push token', false, byRequest('token')],
  ['4.14', 'during which the push token arrived', true, byRequest(null)],
  ['4.14', 'at an identity provider', true, byProvider],
])('after a login to a server %s %s, sends the push token: %s', (version, _, isTold, login) => {
  Object.assign(window, { isMobile: true, options: { firebaseEnabled: true } });
  Configuration.setMobileData({ tesmarVersion: version }, 'guestData');
  Configuration.setFcmDeviceToken('token');
  login();
  expect(vi.mocked(FirebaseApi.assignFcmToken).mock.calls).toHaveLength(isTold ? 1 : 0);
});
