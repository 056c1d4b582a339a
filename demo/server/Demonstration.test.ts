// @vitest-environment node
import { networkInterfaces } from 'node:os';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import { decimal, integer, object, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import { SendMediumEnum } from '@/rest/model/enums';
import type { ConfirmationMode } from './bank/Credentials';
import { Demonstration } from './Demonstration';
import { invalid } from './http/Validation';

/**
 * Operations that exist only for these tests, so that parsing and confirmation can be checked
 * without a feature's own rules. The request's whole body arrives as "thing"; it isn't wrapped in
 * a property of that name.
 */
const TrialApi = operations('TrialApi', {
  search: {
    send: 'GET /trial/{id}',
    query: { medium: required(SendMediumEnum), ids: [text], range: [decimal], page: integer },
    result: object<{ told?: string }>,
  },
  save: {
    send: 'POST /trial',
    body: { thing: object<{ isWrong?: boolean }> },
    confirmed: true,
    result: text,
  },
});

let server: Demonstration;
// Each test gets its own server on a free port, so added routes, planted faults and blocked
// passwords don't reach the next test.
beforeEach(async () => {
  server = await Demonstration.start({ www: 'www', demo: 'demo' });
});
afterEach(() => server.stop());

/**
 * A body turns the request into a POST, and a null login sends no credentials. The status and the
 * text come back as one string, so a single expectation can check both.
 */
async function ask(login: string | null, path: string, body?: object, confirmationPassword = '') {
  const authorization: Record<string, string> = login
    ? { Authorization: `Basic ${btoa(`${login}:1234`)}` }
    : {};
  const response = await fetch(`${server.address}/api${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { Channel: 'mobile', confirmationPassword, ...authorization },
    body: JSON.stringify(body),
  });
  return `${response.status} ${await response.text()}`;
}

it('reads parameters and types results as the operation declares them', async () => {
  server.routes.on(TrialApi.search, ({ id, medium, ids, range, page }) => ({
    told: [id, medium, ids.length, range[0], range[1]?.negate(), page].map(String).join(' '),
  }));
  // @ts-expect-error: a member that the application doesn't know
  () => server.routes.on(AccountsApi.listAccountsByOwner, () => [{ id: '1', numbr: '2' }]);

  // The empty start of the range becomes null, the absent ids an empty list, and page 0 counts as
  // given. The negated 2.50 shows that the range holds decimals rather than texts.
  expect(await ask('demo', '/trial/a?medium=sms&range=,2.50&page=0')).toContain('a sms 0 null -2.50 0');
  expect(await ask('demo', '/trial/a')).toBe('422 {"code":"missingParameter"}');
  expect(await ask('demo', '/trial/a?medium=pigeon')).toBe('422 {"code":"dataConversion"}');
  expect(await ask(null, '/trial/a?medium=sms')).toBe('401 {"code":"missingAuthorization"}');
  expect(await ask('demo', '/trial/a/b/c/d/e?f')).toBe('404 {}');
  // The record leaves out both "/api" and the query.
  expect(server.unrouted).toEqual(['GET /trial/a/b/c/d/e']);
});

it('shows accounts only to those who may act for their owner', async () => {
  // An existing owner whom the login may not act for gives 403, an unknown one 404. "self" is
  // resolved from the login: the operator sees the accounts of the Corner Bakery.
  for (const [login, owner, answer] of [
    ['demo', 'ben', /^403/],
    ['demo', 'system', /^403/],
    ['demo', 'nobody', /^404 .*User/],
    ['broker', 'ben', /Ben Okafor/],
    ['broker', 'demo', /^403/],
    ['operator', 'self', /Corner Bakery/],
    ['operator', 'cafe', /^403/],
    ['admin', 'demo', /Dana Demmer/],
    ['admin', 'system', /Community fund/],
    ['markup', 'self', /^401/],
  ] as const) {
    expect(await ask(login, `/${owner}/accounts`), `${login} for ${owner}`).toMatch(answer);
  }
});

it('lets no other web site plant a fault', async () => {
  // Returns the status and also whether the page was really replaced, so a refusal that still
  // plants the fault would fail the test.
  const plant = async (origin: string | null) => {
    const headers = origin ? { Origin: origin } : undefined;
    const body = JSON.stringify({ path: '/index.html', status: 200, body: '<script>', times: 1 });
    const { status } = await fetch(`${server.address}/demo/faults`, { method: 'POST', headers, body });
    return [status, (await (await fetch(`${server.address}/index.html`)).text()) === '<script>'];
  };
  expect(await plant('https://evil.example')).toEqual([403, false]);
  // Browsers send the text "null" as the origin of, for example, a sandboxed frame. It must not
  // pass for a missing header, which the last case covers.
  expect(await plant('null')).toEqual([403, false]);
  expect(await plant(server.address)).toEqual([204, true]);
  expect(await plant(null)).toEqual([204, true]);
});

it('confirms an operation only by the right credential, and accepts a code or an approval only once', async () => {
  // The handler runs only after the confirmation, so a 422 proves that the credential was
  // accepted.
  server.routes.on(TrialApi.save, ({ thing }) => {
    if (thing.isWrong) throw invalid('thing', 'Wrong.');
    return 'saved';
  });
  const { members, credentials, outbox } = server.bank;
  const demo = members.get('demo');
  // Sets the status directly, in place of a member's answer on the device, and returns the
  // credential that refers to that request.
  const approval = (username: string, status: 'approved' | 'pending') =>
    `confirmation:${Object.assign(credentials.askDevice(members.get(username)), { status }).id}`;
  // Must come before the table of cases, which reads the last code while it is being built.
  credentials.sendCode(demo, 'sms');
  demo.devicePins.set('phone', 'salt4321');
  const save = async (credential: string, isWrong = false) =>
    (await ask('demo', '/trial', { isWrong }, credential)).slice(0, 3);

  const cases: [ConfirmationMode, wrong: string[], right: string, again: string][] = [
    ['password', ['', '4321', approval('demo', 'approved')], '1234', '200'],
    ['keyboard', ['1234', 'keyboard|1 7|2 9|6 3|8 5'], 'keyboard|1 7|2 9|6 3|4 0', '200'],
    ['pin', ['1234', '4321'], 'salt4321', '200'],
    ['otp', ['1234'], outbox.lastCode(), '403'],
    [
      'device',
      ['1234', approval('demo', 'pending'), approval('ben', 'approved')],
      approval('demo', 'approved'),
      '403',
    ],
  ];
  for (const [mode, wrong, right, again] of cases) {
    demo.confirmation = mode;
    for (const credential of wrong) expect(await save(credential), `${mode} ${credential}`).toBe('403');
    // The calls run in this order with the same credential. The invalid input must not use it up,
    // so the second call succeeds; only the third shows whether it can be used again.
    expect([await save(right, true), await save(right), await save(right)], mode).toEqual([
      '422',
      '200',
      again,
    ]);
  }

  demo.confirmation = 'password';
  for (let attempt = 0; attempt < 5; attempt++) await save('wrong');
  // This attempt has the right password, so its refusal comes from the block and not from a
  // mismatch.
  expect(await ask('demo', '/trial', {}, '1234')).toContain('temporarilyBlocked');
});

it('serves this machine only', async () => {
  const outer = Object.values(networkInterfaces())
    .flat()
    .find((one) => one?.family === 'IPv4' && !one.internal);
  await expect(fetch(server.address.replace('localhost', outer?.address ?? '127.0.0.2'))).rejects.toThrow();
});
