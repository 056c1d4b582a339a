/*
 * Checks how requests get their credentials and how error responses become errors. The credentials
 * and settings are state of the module, shared by the tests, so the hooks set up a known server
 * before each test and undo the changes after it. `headersOf` builds a request without sending it,
 * which lets a test set credentials and read at once what would go out.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ApiClient } from './ApiClient';
import { getHeadersFor } from './authentication';
import { HttpMethod } from './HttpMethod';
import { ServerMobileRestException } from './model/errors/exceptions';
import { buildRequest, toServerException } from './RestRequest';
import { restSettings } from './restHooks';

/**
 * A copy, because the tests replace functions on `restSettings` itself; `afterEach` writes these
 * originals back.
 */
const settings = { ...restSettings };
const root = 'https://bank.example';

beforeEach(() => {
  // `headersOf` passes no timeout, so `buildRequest` asks the host for one.
  vi.stubGlobal('getApiRequestTimeout', () => 20_000);
  restSettings.getRootUrl = () => `${root}/`;
});
afterEach(() => {
  ApiClient.clearAuthentication();
  Object.assign(restSettings, settings);
  vi.unstubAllGlobals();
});

function headersOf(headers: Record<string, string> = {}): Record<string, string> {
  const request = buildRequest(
    { method: HttpMethod.GET, path: '/auth', accept: 'application/json,', headers },
    root,
  );
  return Object.fromEntries(request.headers ?? []);
}

it('sends the credentials that were set last', () => {
  const common = { Channel: 'mobile', Accept: 'application/json,' };
  // A blank header is left out, so the single space must not appear among the result.
  expect(headersOf({ confirmationPassword: ' ' })).toEqual(common);
  restSettings.getGuestLocale = () => 'pt_BR';
  expect(headersOf()).toEqual({ ...common, 'Preferred-Locale': 'pt_BR' });

  ApiClient.setBasicCredentials('username', 'josé', '12:34');
  expect(headersOf()).toEqual({
    ...common,
    Authorization: `Basic ${Buffer.from('josé:12:34').toString('base64')}`,
    'Principal-Type': 'username',
  });

  // The session token takes the place of the basic credentials, and `Principal-Type` goes with
  // them.
  ApiClient.setSessionToken('s1');
  expect(headersOf()).toEqual({ ...common, 'Session-Token': 's1' });
  ApiClient.setSessionToken(null);
  expect(headersOf()).toEqual(common);
});

it('sends the token of a point of sale in place of the session token', () => {
  ApiClient.setSessionToken('s1');
  restSettings.isPosMode = () => true;
  restSettings.getAccessClientToken = () => 'pos1';
  // `buildRequest` reads the mode and the token anew for each request, so changing the settings is
  // enough.
  expect(headersOf()).toMatchObject({ 'Access-Client-Token': 'pos1' });
  expect(headersOf()).not.toHaveProperty('Session-Token');
});

it.each([
  [`${root}/api/files/1`, true],
  ['HTTPS://Bank.Example:443/api/files/1', true],
  ['https://bank.example.evil.org/api', false],
  ['https://bank.example@evil.org/api', false],
  ['http://bank.example/api', false],
  ['/api', false],
])('sends credentials to %s: %s', (address, isTrusted) => {
  // Case doesn't matter in scheme and host, and 443 is the default port of https, so the second
  // address matches. In the fourth, what precedes the "@" is user information and the host is
  // evil.org.
  ApiClient.setSessionToken('s1');
  expect(getHeadersFor(address).has('Session-Token')).toBe(isTrusted);
});

it('turns error responses into errors', () => {
  const answer = (status: number, text: string) => ({ status, text, getHeader: () => null });
  expect(toServerException(answer(422, '{"code":"validation"}'))).toMatchObject({
    status: 422,
    errorJson: { code: 'validation' },
  });
  expect(toServerException(answer(500, '<html>'))).toMatchObject({ status: 500, errorJson: null });
  expect(toServerException(answer(500, '<html>'), true)).toMatchObject({
    errorJson: { exceptionMessage: '<html>' },
  });
  // 502 isn't a status that the application knows, so the error thrown on the way is returned
  // instead of a server exception.
  const unknown = toServerException(answer(502, '{}'));
  expect(unknown).not.toBeInstanceOf(ServerMobileRestException);
  expect(String(unknown)).toContain('502');
});
