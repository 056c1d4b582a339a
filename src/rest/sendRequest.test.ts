/*
 * Checks what sendRequest does when a server doesn't respond: it asks for the redirect file,
 * adopts the address found there and repeats a GET. sendHttp is mocked and answers at once, so
 * each test can check the outcome right after the call. The settings are a shared object that the
 * tests overwrite, so they are restored after each one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SilentApiCallback } from './ApiCallback';
import { HttpMethod } from './HttpMethod';
import { restSettings } from './restHooks';
import { sendHttp } from './sendHttp';
import { sendRequest } from './sendRequest';

vi.mock('./sendHttp');

const settings = { ...restSettings };

beforeEach(() => vi.stubGlobal('getApiRequestTimeout', () => 20_000));
afterEach(() => {
  Object.assign(restSettings, settings);
  vi.unstubAllGlobals();
});

// The last column is the expected isSecure, or null if the new address must be refused. In the
// third row a server with https names one with http, so the request fails and the settings stay
// unchanged.
it.each([
  ['bank.example', 'https://bank.example', 'https://bank.example', 'https://new.example', true],
  ['http://bank.example', 'https://app.bank.example', 'https://bank.example', 'https://new.example', true],
  ['bank.example', 'https://bank.example', 'https://bank.example', 'http://new.example', null],
  ['bank.example', 'http://bank.example', 'http://bank.example', 'https://new.example', false],
])(
  'asks %s for the new address of %s by the scheme of that server',
  (appUrl, rootUrl, site, named, isSecure) => {
    let root = rootUrl;
    const setRootUrl = vi.fn((address: string) => {
      root = address;
    });
    Object.assign(restSettings, { getAppUrl: () => appUrl, getRootUrl: () => root, setRootUrl });
    const file = `${site}/tesmarMobileRedirect.txt`;
    // Status 0 stands for a lost connection. Only the redirect file and the new server respond, so
    // the first request has to fail.
    vi.mocked(sendHttp).mockImplementation(({ address }, receiver) => {
      const status = address === file || address.startsWith(named) ? 200 : 0;
      const text = address === file ? named : '';
      receiver.onAnswer({ status, text, content: null, sentHeaders: new Map(), getHeader: () => null });
      return () => {};
    });

    const onSuccess = vi.fn();
    sendRequest({
      method: HttpMethod.GET,
      path: '/accounts',
      convert: (answer) => answer,
      callback: new SilentApiCallback(onSuccess),
    });
    expect(onSuccess).toHaveBeenCalledTimes(isSecure === null ? 0 : 1);
    expect(setRootUrl.mock.calls).toEqual(isSecure === null ? [] : [[named, isSecure]]);
  },
);

it('sends no request to the server that the user has changed to before it failed', () => {
  let server = 'https://a.example';
  Object.assign(restSettings, { getAppUrl: () => server, getRootUrl: () => server });
  const asked = new Set<string>();
  vi.mocked(sendHttp).mockImplementation(({ address }, receiver) => {
    asked.add(new URL(address).origin);
    // The change comes while the first request is in flight. If sendRequest read the entered
    // address only after the failure, it would ask the second server, which responds here, and
    // `asked` would contain its origin.
    server = 'https://b.example';
    const status = address.startsWith(server) ? 200 : 0;
    receiver.onAnswer({ status, text: server, content: null, sentHeaders: new Map(), getHeader: () => null });
    return () => {};
  });
  const request = { method: HttpMethod.DELETE, path: '/auth/session', convert: () => null };
  sendRequest({ ...request, callback: new SilentApiCallback() });
  expect([...asked]).toEqual(['https://a.example']);
});
