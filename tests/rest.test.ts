/*
 * Tests the REST client inside a real browser page, against demo servers that can be told to
 * answer wrongly, late or not at all. A bundled script puts restPage into a blank page, the tests
 * call it through page.evaluate, and it returns the list of outcomes that the client told its
 * caller. The servers record the requests they have seen, which shows how often and in what form
 * something was sent. Much of this concerns servers that have moved: reading may be repeated, but
 * a payment must not reach the same server twice.
 */
import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import type { Demonstration } from '../demo/server/Demonstration';
import type { Fault } from '../demo/server/http/Faults';
import { bundleFixture } from './bundleFixture';
import type { RestPage } from './fixtures/restPage';
import { journey } from './journey';

declare const restPage: RestPage;

const { demonstrate, open, expectProblem } = journey();
/**
 * Status 0 without a body stands for a request that got no answer. A timeout has status 1 instead.
 */
const CONNECTION_LOST = ['failure', [0, null]];
let script: string;

// The bundle is the same for all tests, so it is built once and then added to each page as text.
beforeAll(async () => {
  script = await bundleFixture('restPage');
});

/** Opens a blank page of `site` that contains the REST client, which sends its requests to `rootUrl`. */
async function openClient(site: Demonstration, rootUrl = site.address): Promise<Page> {
  // The page comes from the site itself, so requests to that site stay within one origin, while
  // those to another server are subject to the browser's cross-origin rules.
  site.faults.add({ path: '/blank', status: 200, body: '<p>' });
  const page = await open(`${site.address}/blank`);
  await page.addScriptTag({ content: script });
  // The function runs in the browser and cannot see the variables of the test, so the address is
  // handed over as an argument.
  await page.evaluate((root) => {
    restPage.settings.rootUrl = root;
  }, rootUrl);
  return page;
}

/** The timeout is short only for a response that is delayed on purpose: on a busy machine, any response may be slow. */
async function sendAgainst(page: Page, server: Demonstration, fault: Fault, path: string, body: object) {
  server.faults.add(fault);
  await page.evaluate(
    (timeout) => Object.assign(restPage.settings, { timeout }),
    fault.delay ? 2000 : 20_000,
  );
  return page.evaluate((request) => restPage.send('POST', request.path, request.body), { path, body });
}

/**
 * Compares the beginning of the address, so '/api/x' also counts '/api/x?q=1'. The method keeps
 * preflight requests out of the count.
 */
function countOf(server: Demonstration, method: string, path: string): number {
  return server.seen.filter((request) => request.method === method && request.url.startsWith(path)).length;
}

it('gives each request exactly one outcome', async () => {
  // Announces the error that sendToFailingPage raises on purpose further down.
  expectProblem('Uncaught: Error: page');
  const server = await demonstrate();
  const page = await openClient(server);
  // An empty path matches whatever request comes next. Properties that are null disappear, but
  // null elements of a list stay, so that positions do not shift: { a: null, b: [null, { c: null
  // }] } becomes { b: [null, {}] }. An empty answer gives null, and plain text stays text, so '17'
  // does not become a number. An error page in HTML keeps its status but loses its body. The delay
  // of 5000 exceeds the timeout of 2000, which gives status 1.
  const cases: [Fault, unknown[]][] = [
    [{ path: '', status: 200, body: { a: 1 } }, ['success', { a: 1 }]],
    [{ path: '', status: 200, body: { a: null, b: [null, { c: null }] } }, ['success', { b: [null, {}] }]],
    [{ path: '', status: 201, body: '17', contentType: 'text/plain;charset=UTF-8' }, ['success', '17']],
    [{ path: '', delay: 5000, status: 200, body: {} }, ['failure', [1, null]]],
    [{ path: '', status: 204 }, ['success', null]],
    [{ path: '', status: 200 }, ['success', null]],
    [
      { path: '', status: 200, body: '{"a":', contentType: 'application/json' },
      ['failure', "SyntaxError: The server's answer is no valid JSON"],
    ],
    [{ path: '', status: 422, body: { code: 'validation' } }, ['failure', [422, { code: 'validation' }]]],
    [{ path: '', status: 500, body: '<html>' }, ['failure', [500, null]]],
    [{ path: '', drop: true }, CONNECTION_LOST],
  ];
  // The expected list has one element, so a second outcome for the same request would fail the
  // test too. The fault serves as the message, to tell which case went wrong.
  for (const [fault, outcome] of cases) {
    expect(await sendAgainst(page, server, fault, '/x', { b: 'ü' }), JSON.stringify(fault)).toEqual([
      outcome,
    ]);
  }
  // As many requests as cases: neither the timeout nor the lost connection led to a repetition.
  expect(countOf(server, 'POST', '/api/x?q=%C3%A4%2C%26')).toBe(cases.length);
  expect(server.seen.at(-1)).toMatchObject({
    body: '{"b":"ü"}',
    headers: {
      channel: 'mobile',
      accept: 'application/json,text/plain,',
      'content-type': 'application/json',
    },
  });

  // HTML is no answer that the client can use, even with status 200. The message has to name the
  // type, the method and the address, so that the cause can be found.
  server.faults.add({ path: '', status: 200, body: '<html>' });
  const [[, message]] = (await page.evaluate(() => restPage.send('GET', '/x'))) as [[string, string]];
  expect(message).toContain(`text/html when calling GET ${server.address}/api/x expected`);

  server.faults.add({ path: '', status: 502, body: '<html>' });
  const [[event, unknown]] = (await page.evaluate(() => restPage.send('GET', '/x'))) as [[string, string]];
  expect([event, unknown]).toEqual(['failure', expect.stringContaining('502')]);

  // The error arises in the page that handles a success. It must surface as uncaught, not as a
  // failure of a request that did succeed.
  expect(await page.evaluate(() => restPage.sendToFailingPage())).toEqual([
    ['success'],
    ['uncaught', 'Uncaught Error: page'],
  ]);
});

it('reads page by page, and reports when the server has left something out', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  // The first header makes the client wrap the rows together with their page, which stays a
  // string. The second makes it report the gap, and it does so before the success.
  const headers = { 'X-Current-Page': '1', 'X-Partial-Data': 'true' };
  server.faults.add({ path: '/rows', status: 200, body: [1], headers });
  expect(await page.evaluate(() => restPage.send('GET', '/rows'))).toEqual([
    ['partial'],
    ['success', { page: '1', value: [1] }],
  ]);
});

it('is refused without a login, then reads, uploads and downloads for a member', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  expect(await page.evaluate(() => restPage.send('GET', '/self/accounts'))).toEqual([
    ['failure', [401, { code: 'missingAuthorization' }]],
  ]);
  // The password serves to open a session. From then on its token identifies the member, so the
  // steps cannot change places.
  await page.evaluate(() => restPage.logInWithPassword('username', 'demo', '1234'));
  const [[, session]] = (await page.evaluate(() => restPage.send('POST', '/auth/session'))) as [
    [string, { sessionToken: string }],
  ];
  await page.evaluate((token) => restPage.logIn(token), session.sessionToken);

  const history = '/self/accounts/main/history?page=1&pageSize=20';
  expect(await page.evaluate((path) => restPage.send('GET', path), history)).toEqual([
    ['success', { page: '1', value: expect.any(Array) }],
  ]);

  // The answer to the upload is the id of the stored file, from which the address for the download
  // is built.
  const { told } = await page.evaluate(() => restPage.upload('files/temp', 10));
  const address = `${server.address}/api/files/${told[0]?.[1]}/content`;
  // Listening starts before the download, or the event could be missed.
  const saved = page.waitForEvent('download');
  await page.evaluate((url) => restPage.download(url), address);
  expect((await saved).suggestedFilename()).toBe('a.png');
  // One byte more than the limit of 5,242,880, so the server refuses the file and names the limit.
  expect((await page.evaluate(() => restPage.upload('files/temp', 5_242_881))).told).toEqual([
    ['failure', [422, { code: 'fileUploadSize', maxFileSize: 5_242_880 }]],
  ]);

  // The first two versions receive the file along with the parameters. 4.10.0 gets the parameters
  // alone, so its operation asks for the list instead of counting payments.
  for (const [version, notification] of [
    ['4.17.0', 'Payments in a.txt: 1'],
    ['4.12.0', 'Payments in a.txt: 1'],
    ['4.10.0', 'Choose the list to check.'],
  ]) {
    const run = page.evaluate((serverVersion = '') => {
      restPage.settings.serverVersion = serverVersion;
      return restPage.run('user', false, 'checkPaymentList');
    }, version);
    expect(await run).toEqual([['success', expect.objectContaining({ notification })]]);
  }
});

it('finds a server that has moved, and repeats the request there', async () => {
  // The site plays the part of the well-known address that hosts the redirect file, and the server
  // is the place to which the file points. The client begins with a third address, at which no
  // demo server listens.
  const [site, server] = [await demonstrate(), await demonstrate()];
  const page = await openClient(site, 'http://localhost:9');
  // The address is given without its scheme, which the client has to add before it can fetch the
  // file.
  await page.evaluate(
    (appUrl) => {
      restPage.settings.appUrl = appUrl;
      restPage.logIn('s1');
    },
    site.address.replace('http://', ''),
  );
  // The space and the line break around the address must be ignored. The slash at its end stays in
  // rootUrl but must not be doubled in requests: the server sees '/api/pay', not '//api/pay'.
  site.faults.add({
    path: '/tesmarMobileRedirect.txt',
    status: 200,
    body: ` ${server.address}/\n`,
  });
  server.faults.add({ path: '/api/auth', status: 200, body: {} });
  server.faults.add({ path: '/api/pay', status: 200, body: 'paid', contentType: 'text/plain' });

  // The second login happens while the payment is still under way, because nothing waits for it in
  // between. This puts the change of session between the first attempt and the repetition.
  const paid = page.evaluate(() => {
    const told = restPage.send('POST', '/pay', {});
    restPage.logIn('s2');
    return told;
  });
  expect(await paid).toEqual([['success', 'paid']]);
  expect(await page.evaluate(() => restPage.settings.rootUrl)).toBe(`${server.address}/`);
  // The page belongs to another origin than the server, so the browser sends preflight requests of
  // its own, which do not count here.
  const sent = server.seen.filter(({ method }) => method !== 'OPTIONS');
  expect(sent.map(({ url }) => url)).toEqual(['/api/auth', '/api/pay?q=%C3%A4%2C%26']);
  // The new address is checked before the payment goes there, and this check already uses the
  // session of the latest login.
  expect(sent[0]?.headers).toMatchObject({ 'session-token': 's2', accept: 'application/json' });
  // The payment keeps the session in which it began: it must not be charged to the user who has logged in since.
  expect(sent[1]?.headers).toMatchObject({ 'session-token': 's1' });
});

it('never sends a payment twice to the same server', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  const appUrl = server.address;
  await page.evaluate((address) => {
    restPage.settings.appUrl = address;
  }, appUrl);
  // Host names ignore case, so LOCALHOST is the same server. Taking it for a new one would send
  // the payment again.
  server.faults.add({
    path: '/tesmarMobileRedirect.txt',
    status: 200,
    body: appUrl.replace('localhost', 'LOCALHOST'),
    times: 0,
  });

  // In these cases the client cannot know whether the payment was carried out: the connection
  // broke, the error was unreadable, or the answer came too late. The record of requests is
  // emptied first, so that each round counts its own.
  for (const fault of [{ drop: true }, { status: 500, body: '<html>' }, { delay: 5000, drop: true }]) {
    server.seen.length = 0;
    const told = await sendAgainst(page, server, { path: '/api/pay', times: 0, ...fault }, '/pay', {});
    expect(told[0]?.[0]).toBe('failure');
    expect(countOf(server, 'POST', '/api/pay')).toBe(1);
    server.faults.clear();
  }
});

it('repeats nothing that moves money at a server with two addresses, and keeps the new address', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  // The two names differ as text but lead to the same server, and the client cannot tell this from
  // the addresses. Operations that may move money must therefore end in a failure, not in a
  // repetition at the new address.
  const otherName = server.address.replace('localhost', '127.0.0.1');
  server.faults.add({ path: '/tesmarMobileRedirect.txt', status: 200, body: otherName, times: 0 });
  for (const [request, path] of [
    [() => restPage.pay(), '/api/self/payments'],
    [() => restPage.newTicket(), '/api/self/tickets'],
    [() => restPage.run('record', false), '/api/records/e1/operations/o1/run-upload'],
  ] as const) {
    server.faults.add({ path, drop: true, times: 0 });
    // The round before has left rootUrl at the other name, so both addresses are set back first.
    await page.evaluate(
      (appUrl) => Object.assign(restPage.settings, { appUrl, rootUrl: appUrl }),
      server.address,
    );
    expect(await page.evaluate(request)).toEqual([CONNECTION_LOST]);
    expect(countOf(server, 'POST', path)).toBe(1);
    // The payment is not repeated, but the address that was found stays in use for later requests.
    expect(await page.evaluate(() => restPage.settings.rootUrl)).toBe(otherName);
  }
});

it('stays with the address that an installation fixed', async () => {
  const [server, other] = [await demonstrate(), await demonstrate()];
  const page = await openClient(server);
  // A global hostUrl marks the address as fixed. The redirect file points elsewhere, yet the other
  // server must not see a single request.
  await page.evaluate((hostUrl) => {
    restPage.settings.appUrl = hostUrl;
    Object.assign(globalThis, { options: { hostUrl } });
  }, server.address);
  server.faults.add({ path: '/tesmarMobileRedirect.txt', status: 200, body: other.address });
  server.faults.add({ path: '/api/pay', drop: true, times: 0 });
  expect(await page.evaluate(() => restPage.send('POST', '/pay', {}))).toEqual([CONNECTION_LOST]);
  expect(countOf(server, 'POST', '/api/pay')).toBe(1);
  expect(other.seen).toEqual([]);
  expect(await page.evaluate(() => restPage.settings.rootUrl)).toBe(server.address);
});

it('repeats a reading request once when its server is still there', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  await page.evaluate((address) => {
    restPage.settings.appUrl = address;
  }, server.address);
  server.faults.add({ path: '/tesmarMobileRedirect.txt', status: 200, body: server.address, times: 0 });
  // With times at 0 the fault does not wear off, so the repetition fails like the first attempt.
  server.faults.add({ path: '/api/x', drop: true, times: 0 });
  expect(await page.evaluate(() => restPage.send('GET', '/x'))).toEqual([CONNECTION_LOST]);
  // One attempt and one repetition. The second failure must not fetch the redirect file again, or
  // the client could go round in circles.
  expect(countOf(server, 'GET', '/api/x')).toBe(2);
  expect(countOf(server, 'GET', '/tesmarMobileRedirect.txt')).toBe(1);
});

// The file could come from a web server that answers unknown paths with a page of its own. Its
// text therefore counts just when it is a complete address: no HTML, no missing scheme, no query
// and no other scheme.
it('takes a new address only from a file that names nothing else', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  const file = { address: `${server.address}/moved.txt`, isRedirectFile: true };
  const connect = () => page.evaluate((action) => restPage.connect([action]), file);
  for (const body of [
    '<html>http://localhost</html>',
    'localhost',
    `${server.address}?a=b`,
    'javascript:0',
  ]) {
    server.faults.add({ path: '/moved.txt', status: 200, body });
    expect(await connect(), body).toEqual([null, null]);
  }
  server.faults.add({ path: '/moved.txt', status: 200, body: server.address });
  // A refusal for want of a login still proves that the right kind of server answers, so the
  // address is accepted with status 401.
  server.faults.add({ path: '/api/auth', status: 401, body: { code: 'loggedOut' } });
  expect(await connect()).toEqual([server.address, '401']);
});

it('uploads a file with its fields and reports how much was sent', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  server.faults.add({ path: '/images/temp', status: 201, body: '17', contentType: 'text/plain' });
  const { told, shares } = await page.evaluate(() => restPage.upload('images/temp', 3_000_000));
  expect(told).toEqual([['success', '17']]);
  // The last share reported must be 1, which stands for the whole upload.
  expect(shares.at(-1)).toBe(1);
  const { body = '', headers } = server.seen.at(-1) ?? {};
  // Picks the names of the form's parts from the raw body. The comparison also fixes their order:
  // the field comes before the file.
  expect(body.match(/name="[^"]*"(; filename="[^"]*")?/g)).toEqual([
    'name="target"',
    'name="image"; filename="a.png"',
  ]);
  expect(headers).toMatchObject({ channel: 'mobile', accept: '*/*' });

  server.faults.add({ path: '/images/temp', status: 422, body: { code: 'fileUploadSize', maxFileSize: 1 } });
  expect((await page.evaluate(() => restPage.upload('images/temp', 2))).told).toEqual([
    ['failure', [422, { code: 'fileUploadSize', maxFileSize: 1 }]],
  ]);
});

it('saves stored files under the name that the server gives', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  const address = `${server.address}/api/files/1/content`;
  const headers = { 'Content-Disposition': 'attachment; filename="b.pdf"' };
  // The address ends in 'content', so the name b.pdf can come from this header alone.
  server.faults.add({ path: '/files/1', status: 200, body: '%PDF', contentType: 'application/pdf', headers });
  const saved = page.waitForEvent('download');
  expect(await page.evaluate((url) => restPage.download(url), address)).toEqual([['success']]);
  expect((await saved).suggestedFilename()).toBe('b.pdf');

  // A refusal in JSON is passed on with its body. An HTML error has nothing to pass on and becomes
  // a FileException, while a lost connection looks the same as for other requests.
  const failures: [object, unknown][] = [
    [{ status: 404, body: { entityType: 'StoredFile' } }, ['failure', [404, { entityType: 'StoredFile' }]]],
    [{ status: 500, body: '<html>' }, ['failure', 'FileException: downloadFailed']],
    [{ drop: true }, CONNECTION_LOST],
  ];
  for (const [fault, outcome] of failures) {
    server.faults.add({ path: '/files/1', ...fault });
    expect(await page.evaluate((url) => restPage.download(url), address)).toEqual([outcome]);
  }
});

it('runs custom operations in the form that the server knows', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  const run = (serverVersion: string, isDownload = false) =>
    page.evaluate(
      ([version, download]) => {
        restPage.settings.serverVersion = version;
        return restPage.run('record', download);
      },
      [serverVersion, isDownload] as const,
    );
  const result = { resultType: 'plainText' };
  // The newest form sends the parameters as a JSON part with its own content type, and 4.12.0 as a
  // plain form field. 4.10.0 has another path and gets bare JSON without the file. The flag s lets
  // the dot match line breaks, which lie between the parts.
  const forms: [string, string, RegExp][] = [
    [
      '4.17.0',
      'run-upload',
      /name="params"; filename="blob"\r\nContent-Type: application\/json\r\n\r\n{"page":0}.*name="file"; filename="a.txt"/s,
    ],
    ['4.12.0', 'run-upload', /name="params"\r\n\r\n{"page":0}.*name="file"; filename="a.txt"/s],
    ['4.10.0', 'run', /^{"page":0}$/],
  ];
  for (const [version, path, body] of forms) {
    server.faults.add({ path: '/operations', status: 200, body: result });
    expect(await run(version)).toEqual([['success', result]]);
    expect(server.seen.at(-1)).toMatchObject({
      method: 'POST',
      url: `/api/records/e1/operations/o1/${path}`,
      body: expect.stringMatching(body),
    });
  }

  // When a download is wanted, the answer goes into a file, and the client makes up the
  // notification that the caller receives as the result.
  server.faults.add({ path: '/operations', status: 200, body: 'a;b', contentType: 'text/csv' });
  const saved = page.waitForEvent('download');
  expect(await run('4.17.0', true)).toEqual([
    [
      'success',
      { resultType: 'notification', notificationLevel: 'information', notification: 'fileDownloaded' },
    ],
  ]);
  expect((await saved).suggestedFilename()).toBe('My_list.csv');

  // For this version the client refuses by itself. The emptied record stays empty, so the
  // operation has not run on the server without its file being delivered.
  server.seen.length = 0;
  expect(await run('4.10.0', true)).toEqual([
    ['failure', 'UnsupportedMobileOperationException: downloadUnsupported'],
  ]);
  expect(server.seen).toEqual([]);
});

it('checks whether the application is compatible with the server, and takes any failure for a yes', async () => {
  const server = await demonstrate();
  const page = await openClient(server);
  const ask = (compatibilityUrl: string | null) =>
    page.evaluate(
      (url) => restPage.getCompatibility({ version: '2.15.2', compatibilityUrl: url }),
      compatibilityUrl,
    );
  server.settings.compatibility = 'PARTIAL';
  expect(await ask(server.address)).toBe('PARTIAL');
  const asked = server.seen.at(-1);
  expect(asked?.url).toBe(
    `/app/guest/mobile-compatibility/check?tesmarVersion=4.17.2&mobileVersion=2.15.2&tesmarUrl=${server.address}`,
  );
  // The check is no call of the API, so it goes without the header that API requests carry.
  expect(asked?.headers).not.toHaveProperty('channel');

  // Neither an error status nor an unknown level may lock the user out. The first answer even has
  // a valid level, which must be ignored because of its status.
  for (const answer of [
    { status: 404, body: { level: 'NONE' } },
    { status: 200, body: { level: 'SOME' } },
  ]) {
    server.faults.add({ path: '/mobile-compatibility', ...answer });
    expect(await ask(server.address)).toBe('FULL');
  }
  // Without an address there is nobody to ask, so the answer is FULL and no request is sent.
  server.seen.length = 0;
  expect(await ask(null)).toBe('FULL');
  expect(server.seen).toEqual([]);
});
