/*
 * Drives the whole client in a browser through its starts, logins, restarts, reloads and failures.
 * A test takes a demonstration server and a page or an app driver from the journey helpers,
 * scripts faults or intercepts routes, acts as the user, and then compares the screen, the stored
 * settings or the requests that the server has recorded. Reading that record through getRequests
 * also empties it, so the order of the reads matters. Functions given to evaluate and
 * addInitScript run in the browser and can't use the variables of the test around them, except for
 * values passed as arguments.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import type { PretendPhone } from '../demo/phone/PretendPhone';
import type { Demonstration } from '../demo/server/Demonstration';
import { journey } from './journey';
import { holdAnswer } from './journey/paying';
import { untilQuiet } from './journey/quiet';

/**
 * Only types are declared here. The values exist in the page, so both names work just inside
 * functions that the browser runs; in the test process itself they would throw a ReferenceError.
 */
declare const core: typeof Core;
declare const pretendPhone: PretendPhone;

const { demonstrate, device, expectProblem, open, start } = journey();

/**
 * The restriction to visible elements matters for the checks that poll the text: a notification
 * that is present but hidden must not satisfy them.
 */
const notice = (page: Page) => page.locator('.pageNotificationText:visible');
const welcome = (page: Page, name = 'Continue to login') => page.getByRole('button', { name }).waitFor();

/** The API requests that the server got since the last call of this function. */
function getRequests(server: Demonstration): string[] {
  // Emptying the array in place keeps it the one that the server writes to. The cut after four
  // characters turns "GET" and "/api/auth" into "GET /auth"; preflight requests are left out
  // because the browser adds them by itself.
  return server.seen
    .splice(0)
    .flatMap(({ method, url }) =>
      url.startsWith('/api/') && method !== 'OPTIONS' ? [`${method} ${url.slice(4)}`] : [],
    );
}

it('finds the server behind what the user types', async () => {
  // Without a host in the build options the application has to ask for the server, which is why
  // the page for the configuration comes first.
  const server = await demonstrate({ options: { hostUrl: null, compatibilityUrl: null } });
  const moved = await demonstrate();
  moved.faults.add({ path: '/api/auth', status: 404, body: {}, times: 0 });
  // The second server has no API to offer, but a text file that names the first one. The line
  // break at its end must not get into the stored address.
  moved.faults.add({ path: '/tesmarMobileRedirect.txt', status: 200, body: `${server.address}\n`, times: 0 });
  const page = await open(server.address);
  await page.getByRole('heading', { name: 'Configuration' }).waitFor();
  expect(getRequests(server)).toEqual([]);

  await page.getByRole('button', { name: 'Submit' }).click();
  await expect.poll(() => notice(page).innerText()).toBe('Server URL is required to enter the application.');
  const field = page.getByLabel('Server URL');
  await field.fill('localhost:1');
  await field.press('Enter');
  await expect.poll(() => notice(page).innerText()).toContain('Could not connect to the server');

  // The address is typed without its scheme and between blanks. What is stored as appUrl has lost
  // the blanks but is otherwise as typed, while rootUrl is the address from the text file.
  const typed = moved.address.replace('http://', '');
  await field.fill(` ${typed} `);
  await page.getByRole('button', { name: 'Submit' }).click();
  await welcome(page);
  const stored = await page.evaluate(() => JSON.parse(localStorage.getItem('backup') ?? ''));
  expect(stored).toMatchObject({ appUrl: typed, rootUrl: server.address });
});

it('warns at each start of a secure server that a site without https has named', async () => {
  const server = await demonstrate({ options: { hostUrl: null } });
  const site = await demonstrate();
  site.faults.add({ path: '/api/auth', status: 404, body: {}, times: 0 });
  site.faults.add({ path: '/tesmarMobileRedirect.txt', status: 200, body: 'https://bank.example', times: 0 });
  const app = await start({ server });
  // The browser has to see a real https address, so requests to it are answered with what the
  // demonstration server says to the same path.
  await app.page.route('https://bank.example/**', async (route) => {
    const url = route.request().url().replace('https://bank.example', server.address);
    await route.fulfill({ response: await route.fetch({ url }) });
  });
  await app.fill('Server URL', site.address);
  await app.tap('Submit');
  await app.tap('Continue to login');
  await app.seeNotice('unsecure server');
  // The stored server is itself https, so its address alone gives no reason for a warning. The
  // second notice shows that the way it was found outlives a restart.
  await app.restart();
  await app.tap('Continue to login');
  await app.seeNotice('unsecure server');
});

// Each pattern picks the request whose answer is held back, and so the moment of the change of
// servers at which the member logs in.
it.each([
  ['the new server responds', /\/api\/auth$/],
  ['the former server has deleted the push tokens', /fcm-tokens/],
])('stays with the server of a member who logs in before %s', async (_, awaited) => {
  const [server, other] = [await demonstrate({ options: { hostUrl: null } }), await demonstrate()];
  const app = await start({ server, phone: 'android' });
  await app.enterServer();
  await app.until('WELCOME');
  await app.logIn('ben');
  // The second case waits for the deletion of push tokens, so the phone's token has to be known
  // before the server changes.
  await expect.poll(() => app.page.evaluate(() => core.Configuration.getFcmDeviceToken())).toBeTruthy();
  await app.openLogin();
  await app.open('GUEST_CONFIGURATION');
  const answer = await holdAnswer(app, awaited);
  // Listening starts before the address is entered; a request sent in between would otherwise go
  // unnoticed and the test would wait in vain.
  const asked = app.page.waitForRequest(awaited);
  await app.enterServer(other.address);
  // The question comes only after the new server has responded. In the first case that response is
  // the one held back, so there is nothing to confirm yet.
  if (awaited.test('fcm-tokens')) await app.tap('Yes');
  await asked;
  await app.followLink('tesmar://login');
  await app.logIn('ben');
  // The wait for the response is set up before the answer is released. From then on the late
  // answer has reached the application, and the restart below shows whether it has still switched
  // the server.
  await Promise.all([app.page.waitForResponse(awaited), answer.deliver()]);
  await app.open('ACCOUNTS');
  await app.restart();
  await app.until('LOGIN');
  await app.see('Ben Okafor');
});

it('asks before another address takes the members off the phone, unless only https replaces http', async () => {
  const server = await demonstrate({ options: { hostUrl: null } });
  const app = await start({ server, phone: 'android' });
  // Both schemes lead to the same demonstration server, so the address is the only thing that
  // differs for the application.
  await app.page.route(/^https?:\/\/bank\.example/, async (route) => {
    const { pathname, search } = new URL(route.request().url());
    // The channel for events never ends.
    if (pathname.includes('/push/')) await route.abort();
    else await route.fulfill({ response: await route.fetch({ url: server.address + pathname + search }) });
  });
  const enter = async (address: string) => {
    await app.open('GUEST_CONFIGURATION');
    // Reading the requests discards the earlier ones, so that the check after "No" sees just those
    // that entering the address has caused.
    await app.requests();
    await app.enterServer(address);
  };
  // Gives the server, the member and the identifier of the trusted device. Without an activation
  // the last one is undefined, not null.
  const stored = () =>
    app.page.evaluate(() => {
      const { Configuration } = core;
      const { deviceActivation, principal } = Configuration.getSettings();
      return [Configuration.getRootUrl(), principal, deviceActivation?.device?.id];
    });
  await app.enterServer('http://bank.example');
  await app.until('WELCOME');
  await app.logIn('ben');
  await app.trustDevice('ben');
  await app.openLogin();
  // An address without a scheme becomes https. The host is the same as before, so the member and
  // the device stay without a question.
  await enter('bank.example');
  await app.until('LOGIN');
  expect(await stored()).toEqual(['https://bank.example', 'ben', '7']);

  // The way back from https to http counts as another address. Until the user agrees, the
  // application may only ask whether a server is there, hence the single request and the unchanged
  // settings.
  await enter('http://bank.example');
  await app.see(/^This is another address/);
  await app.screenshot('other-address');
  await app.tap('No');
  expect(await app.requests()).toEqual(['GET /auth']);
  expect(await stored()).toEqual(['https://bank.example', 'ben', '7']);
  // After "No" the address is still in the field, so it can be submitted again without typing.
  await app.tap('Submit');
  await app.tap('Yes');
  await app.until('WELCOME');
  expect(await stored()).toEqual(['http://bank.example', null, undefined]);
});

it('leaves no secret of the former bank to members of the next one, also if the key store refuses meanwhile', async () => {
  const [server, other] = [await demonstrate({ options: { hostUrl: null } }), await demonstrate()];
  const app = await start({ server, phone: 'android' });
  await app.enterServer();
  await app.until('WELCOME');
  await app.logIn('ben');
  await app.trustDevice('ben');
  await app.openLogin();
  // The refusal begins only after the device has been trusted: by then there is a secret to
  // remove, and listing the keys fails just when the change of servers needs it.
  await app.page.evaluate(() => {
    pretendPhone.answers['SecureStorage.keys'] = { error: 'locked' };
  });
  await app.open('GUEST_CONFIGURATION');
  await app.enterServer(other.address);
  await app.tap('Yes');
  await app.until('WELCOME');
  // The restart makes the application read its stored data again, and the same user name logs in
  // at the other bank. A device activation left behind for that name would show up here.
  await app.restart();
  await app.logIn('ben');
  expect(await app.page.evaluate(() => core.Configuration.getRootUrl())).toBe(other.address);
  expect(await app.page.evaluate(() => core.Configuration.getSettings().deviceActivation)).toBeNull();
});

it("greets guests with the server's theme and texts, and fetches both only once", async () => {
  const server = await demonstrate();
  // The colour reappears below in the form that browsers compute: 0B, 7A and 75 are 11, 122 and
  // 117.
  server.settings.theme = { contentHash: 'green', definitions: '@theme-main-color: #0B7A75;' };
  server.settings.translations = { 'LOGIN.continueToLogin': 'Come in' };
  const page = await open(server.address);
  // Runs before and after the reload, so the second run proves that theme and texts are still
  // shown although the server isn't asked to send them in full again. The final wait lets late
  // requests arrive before they are counted.
  const check = async () => {
    await welcome(page, 'Come in');
    const button = page.getByRole('button', { name: 'Come in' });
    // The colour changes gradually when the theme is applied.
    await expect
      .poll(() => button.evaluate((element) => getComputedStyle(element).backgroundColor))
      .toBe('rgb(11, 122, 117)');
    await page.getByText('Banking among neighbours').waitFor();
    await button.click();
    for (const text of ['Questions?', 'Community Bank']) await page.getByText(text).waitFor();
    await untilQuiet(page);
  };
  await check();
  // This has to come before getRequests, which empties the list that is filtered here.
  const questions = server.seen.filter(({ url }) => url.includes('mobile-compatibility'));
  expect(questions).toHaveLength(1);
  // The requests are sorted because those sent side by side may arrive in another order.
  expect(getRequests(server).sort()).toEqual([
    'GET /addresses/countries',
    'GET /auth',
    'GET /mobile/data-for-guest?fields=-translations.countries',
  ]);
  await page.reload();
  await check();
  // The first request had only the parameter "fields"; this one also carries a condition for each
  // part that the application may already have. If no such request was sent, the empty text yields
  // no parameters and the comparison fails.
  const again = getRequests(server).find((request) => request.includes('data-for-guest')) ?? '';
  expect([...new URLSearchParams(again.split('?')[1]).keys()].sort()).toEqual(
    ['fields', 'footerIf', 'headerIf', 'tesmarVersion', 'themeIf', 'translationsIf', 'welcomePageIf'].sort(),
  );
});

// The last column is a part of the computed background image. The third row differs from the
// second only in its option, which wins over the theme; "none" is what browsers report when there
// is no image.
it.each([
  ["the package's own", '@theme-main-color: #0B7A75;', {}, 'login-background.svg'],
  ["the server's", '@show-login-image: true;', {}, '/content/themes/'],
  [
    "the package's own and not the server's",
    '@show-login-image: true;',
    { useBuiltinImage: true },
    'login-background.svg',
  ],
  ['no', '@show-login-image: false;', {}, 'none'],
])('shows %s picture behind the login', async (_, definitions, options, picture) => {
  const server = await demonstrate({ options });
  server.settings.theme = { contentHash: 'pictured', definitions };
  const { page } = await start({ server });
  await page.getByRole('button', { name: 'Continue to login' }).click();
  // Returns null as long as the login page isn't there, and the poll then tries again.
  const background = () =>
    page.evaluate(() => {
      const container = document.querySelector('.mainContainer-loginPage');
      return container && getComputedStyle(container).backgroundImage;
    });
  await expect.poll(background).toContain(picture);
});

it.each(['customStyle', 'content'])(
  "fetches nothing that the %s of a server's theme imports",
  async (member) => {
    const [server, other] = [await demonstrate(), await demonstrate()];
    // Both spellings of an import are tried, with url() and with a plain string. The rule for the
    // body shows that the style is really applied, so that the silence of the other server doesn't
    // just come from a style that was dropped.
    const style = `@import url(${other.address}/a.css); @import "${other.address}/b"; body { word-spacing: 7px }`;
    server.settings.theme = { contentHash: 'importing', [member]: style };
    const page = await open(server.address);
    await welcome(page);
    expect(await page.evaluate(() => getComputedStyle(document.body).wordSpacing)).toBe('7px');
    expect(other.seen).toEqual([]);
  },
);

// A row without a body answers with 404. A cut within the first comment still leaves a valid
// script that sets nothing, so no error is expected there, while a cut within a string is a
// SyntaxError. In the last row the options are already set when the unknown name "bank" throws.
it.each([
  ['the core is missing', /core-.*\.js/],
  ['its loader is missing', /mobile\.nocache\.js/],
  ['its loader is a maintenance page', /mobile\.nocache\.js/, '<h1>Back soon</h1>', 'SyntaxError'],
  ['the build options are missing', /properties\.js/],
  ['the build options are empty', /properties\.js/, '// Build opt'],
  ['the build options are cut off', /properties\.js/, "window.options = { hostUrl: 'htt", 'SyntaxError'],
  ['the build options fail', /properties\.js/, 'window.options = {}; options.hostUrl = bank;', 'bank'],
])(
  'says that the application can not be loaded when %s',
  async (_, file, body?: string, problem?: string) => {
    if (problem) expectProblem(problem);
    const page = await (await device()).newPage();
    const answer = body === undefined ? { status: 404 } : { contentType: 'text/javascript', body };
    // The route is in place before the page is opened, since the script is requested during the
    // very first load.
    await page.route(file, (route) => route.fulfill(answer));
    await page.goto((await demonstrate()).address);
    await page.getByRole('alert').getByText("The application can't be loaded").waitFor();
  },
);

it('lets no markup change where addresses lead, or send forms away', async () => {
  const app = await start();
  await app.page.evaluate(() => {
    document.head.insertAdjacentHTML('beforeend', '<base href="https://evil.example/">');
    document.body.insertAdjacentHTML('beforeend', '<iframe name="trap"></iframe><form target="trap">');
    const form = document.querySelector<HTMLFormElement>('[target="trap"]');
    // The form leads to the page's own server, whose record would reveal the request, and its
    // target is the frame, so that a successful submission wouldn't replace the page under test.
    form?.setAttribute('action', `${location.origin}/taken`);
    form?.submit();
  });
  expect(await app.page.evaluate(() => document.baseURI)).toBe(`${app.server.address}/`);
  await app.untilQuiet();
  expect(app.server.seen.filter(({ url }) => url.startsWith('/taken'))).toEqual([]);
});

/** What the application asks for when a script is missing. At its start, it asks for the loader of its own build. */
const NEWEST_LOADER = /mobile\.nocache\.js/;

/** Takes this script from the server, as a newer build does. The application itself stays, so that it starts again. */
async function replaceBuild(page: Page, script: RegExp): Promise<void> {
  // Only the given script disappears. The loader below is the real one with another name for the
  // core: "core-1a2b.js" would become "core-newer.js", and this difference tells the application
  // that there is a newer build.
  await page.route(script, (route) => route.fulfill({ status: 404 }));
  await page.route(NEWEST_LOADER, async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()).replace(/core-[^.]+/, 'core-newer') });
  });
}

it('reloads itself once when a newer build has replaced its scripts, but not without a connection', async () => {
  const app = await start();
  const { page } = app;
  // The listener is added after the first start, so the counter holds the reloads alone.
  let starts = 0;
  page.on('domcontentloaded', () => starts++);
  await page.route(/\/InformationPage-/, (route) => route.fulfill({ status: 404 }));
  const failToOpen = async () => {
    await app.beginToOpen('INFORMATION');
    await app.seeNotice('Could not connect');
    return starts;
  };
  // Three situations follow for the same missing page. With an unreachable loader or an unchanged
  // one the application only shows a notice; only a loader that names another core makes it
  // reload.
  await page.route(NEWEST_LOADER, (route) => route.abort());
  expect(await failToOpen()).toBe(0);
  await page.unroute(NEWEST_LOADER);
  expect(await failToOpen()).toBe(0);

  await replaceBuild(page, /InformationPage-/);
  await Promise.all([page.waitForEvent('domcontentloaded'), app.beginToOpen('INFORMATION')]);
  await app.untilStarted();
  expect(await app.notice.count()).toBe(0);
  // The page is still missing after the reload. The counter stays at 1, so the application doesn't
  // reload again and again.
  expect(await failToOpen()).toBe(1);
});

it('reloads itself for a missing page only after the outcome of what was sent before', async () => {
  const app = await start({ as: 'demo' });
  const { page, server } = app;
  // The form for writing works, but the page that displays a message has lost its script. The user
  // must still learn that the message was sent, and the reload waits until that page is opened.
  await replaceBuild(page, /\/ViewMessagePage-/);
  await app.open('EDIT_MESSAGE', { userId: server.bank.members.get('ben').id });
  await app.fill('Subject', 'Boards');
  await app.content.locator('.editor').fill('Twelve are here.');
  await app.tap('Send');
  await app.see('The message was successfully sent');
  expect(await app.field('Subject').count()).toBe(0);
  await app.back();
  await Promise.all([page.waitForEvent('domcontentloaded'), app.beginToOpen('VIEW_MESSAGE')]);
});

it('reloads itself also for a missing part of the page on screen, but keeps a form and what is typed there', async () => {
  expectProblem(/dynamically imported module.*ImageGallery/);
  expectProblem(/dynamically imported module.*AddressMap/);
  const guest = await start();
  await replaceBuild(guest.page, /ImageGalleryPopup-/);
  await guest.open('PUBLIC_REGISTRATION', { group: 'members' });
  await guest.tap('Fill-in the registration form');
  await guest.fill('Name', 'Robin');
  // Tapping the chosen picture needs the missing popup. A reload would fetch it but lose the name
  // and the picture, so here a notice has to do.
  await guest.chooseImage();
  await guest.tap(/^picture.png/);
  await guest.seeNotice('Could not connect');
  expect(await guest.field('Name').inputValue()).toBe('Robin');

  const member = await start({ as: 'demo' });
  await replaceBuild(member.page, /AddressMapPopup-/);
  // Nothing has been typed on this page, so the application may reload at once and needs no notice
  // about the connection.
  await member.open('MY_PROFILE');
  await Promise.all([member.page.waitForEvent('domcontentloaded'), member.tap(/map/)]);
  await member.untilStarted();
  expect(await member.notice.allInnerTexts()).not.toContainEqual(
    expect.stringContaining('Could not connect'),
  );
});

it('opens a page whose script was lost once also in browsers that remember it, or else offers a new start', async () => {
  const app = await start();
  const { page } = app;
  // Such a browser imports nothing more from the same address.
  const refuseImports = (address: RegExp) =>
    page.route(address, (route) =>
      route.request().resourceType() === 'script' ? route.abort() : route.fallback(),
    );
  // The pattern matches only addresses without a query: "InformationPage-1a.js" is refused, but
  // the same address followed by "?" and some text gets through, which leaves the application a
  // second way to import the page.
  await refuseImports(/\/InformationPage-[^?]+$/);
  await app.open('INFORMATION');

  // Without the end of the pattern above, addresses with a query are refused as well. No import
  // can succeed now, and the application has to offer a new start.
  await refuseImports(/\/SettingsFormPage-/);
  await app.beginToOpen('CHANGE_LANGUAGE');
  await app.see(/^A part of the application couldn't be loaded/);
  await page.unrouteAll();
  await Promise.all([page.waitForEvent('domcontentloaded'), app.button('Yes').press('Enter')]);
  await app.untilStarted();
  await app.open('CHANGE_LANGUAGE');
});

it("explains why it can't start from a file", async () => {
  // The address is resolved from the place of this test, so the application must have been built
  // into dist/www before.
  const page = await open(new URL('../dist/www/index.html', import.meta.url).href);
  await page.getByRole('alert').getByText('not from a file').waitFor();
});

it('waits without a connection until the user tries again', async () => {
  const server = await demonstrate();
  // The fault hits only the first request, since the retry below gets its answer.
  server.faults.add({ path: '/data-for-guest', drop: true });
  const page = await open(server.address);
  await expect.poll(() => notice(page).innerText()).toContain('Could not connect to the server');
  await page.getByRole('button', { name: 'Retry' }).click();
  await welcome(page);
  expect(await notice(page).isVisible()).toBe(false);
});

it('logs the owner of a trusted device in again, and receives events from the server', async () => {
  const app = await start({ as: 'demo' });
  const { server, page } = app;
  const member = server.bank.members.get('demo');
  await app.trustDevice('demo');
  await page.evaluate(() => core.Configuration.setLoginWithTrustedDeviceMode(true));
  await app.restart();
  await app.until('HOME');
  const requests = await app.requests();
  // The end of the former session may arrive before or after the login.
  const end = 'DELETE /auth/session';
  expect(requests).toContain(end);
  // The login is compared from its first request on, without the end of the old session, wherever
  // that arrived. If there was no login, indexOf gives -1, the slice holds just the last request,
  // and the next check fails.
  const login = requests.slice(requests.indexOf('POST /auth/session')).filter((request) => request !== end);
  expect(login.slice(0, 2)).toEqual(['POST /auth/session', 'GET /mobile/data-for-user']);
  // What follows the data of the user may come in any order, and further requests are allowed.
  expect(login).toEqual(expect.arrayContaining(['GET /push/subscribe', 'GET /self/accounts']));

  server.push.send(member, 'newMessage', { newMessages: 31 });
  await app.see('31');
  server.push.send(member, 'loggedOut');
  await page.getByText('Your session has expired. Do you want to login again now?').waitFor();
});

it('starts although the link that opened the application leads nowhere', async () => {
  const app = await start({ phone: 'android' });
  await app.page.evaluate(() =>
    localStorage.setItem('customUrlScheme', 'tesmar://runWizard?id=none&from=confirm?'),
  );
  await app.restart();
  await app.until('WELCOME');
});

it('loses nothing when the start fails before the data are read and the user tries again', async () => {
  const app = await start({ as: 'ben', phone: 'android' });
  const { page } = app;
  await app.trustDevice('ben');
  expectProblem('a broken script');
  // This script runs at each load, so it removes its mark before it does harm: the next load
  // fails, the one after it works. The session storage carries the mark across the reload.
  await page.addInitScript(() => {
    const slowCall = sessionStorage.getItem('slowCall');
    if (!slowCall) return;
    sessionStorage.removeItem('slowCall');
    document.addEventListener('DOMContentLoaded', () => {
      pretendPhone.answers[slowCall] = 'never';
      // The error must fall into the time when the start waits for the phone, so it is thrown only
      // after the call has been made. The timer is cleared first, or the error would come back
      // every 10 ms.
      const timer = setInterval(() => {
        if (!pretendPhone.calls.some(({ name }) => name === slowCall)) return;
        clearInterval(timer);
        throw new Error('a broken script');
      }, 10);
    });
  });
  // The start is interrupted at two points, once while it waits for the file and once while it
  // waits for the keys of the secure storage.
  for (const call of ['file.file', 'SecureStorage.keys']) {
    await page.evaluate((name) => sessionStorage.setItem('slowCall', name), call);
    await page.reload();
    await page.getByRole('button', { name: 'Retry' }).click();
    await app.untilStarted();
    // The second start reads what the interrupted one has left in the storage. Settings
    // overwritten with empty ones in the meantime would be noticed here.
    await app.restart();
    await app.until('LOGIN');
    expect(await page.evaluate(() => core.Configuration.getSettings())).toMatchObject({
      principal: 'ben',
      deviceActivation: { key: 'key of 7' },
    });
  }
});

it('goes on with the start when the phone never says whether it supports something', async () => {
  const app = await start({ as: 'ben', phone: 'android' });
  await app.page.addInitScript(() => {
    document.addEventListener('DOMContentLoaded', () => {
      // A call answered with "never" stays pending. Reaching the login shows that the start
      // doesn't depend on this answer, and the type of biometrics must be known all the same.
      pretendPhone.answers['touchid.isAvailable'] = 'never';
    });
  });
  await app.restart();
  await app.until('LOGIN');
  expect(await app.page.evaluate(() => core.Configuration.getBiometricType())).toBe('FINGERPRINT');
});

it('works on when the local storage refuses every change', async () => {
  const app = await start({ as: 'ben', phone: 'android' });
  const { page, server } = app;
  const ben = server.bank.members.get('ben').id;
  const refuse = () => {
    for (const change of ['setItem', 'removeItem', 'clear'] as const) {
      const original = Storage.prototype[change];
      // An ordinary function is needed, as an arrow function wouldn't receive the storage it is
      // called on. Both storages share this prototype, so the comparison keeps the session storage
      // working.
      Storage.prototype[change] = function (this: Storage, ...values: string[]) {
        if (this === localStorage) throw new Error('QuotaExceededError');
        Reflect.apply(original, this, values);
      };
    }
  };
  // The init script covers later loads and the evaluation the page that is already open. Both send
  // the function to the browser as text, so it must not refer to anything outside itself.
  await page.addInitScript(refuse);
  await page.evaluate(refuse);
  await app.openLink('tesmar://accounts');
  await app.until('ACCOUNTS');
  await app.onPhone((phone, userId) => phone.receivePush({ customUrl: 'tesmar://help', userId }), ben);
  await app.until('HELP');
  await page.evaluate(() => core.shell().logout());
  await app.until('LOGIN');
  await app.restart();
  await app.logIn('ben');
  await app.see('Hello Ben');
});

it('stores only the themes that somebody on the device sees, and makes room in a full storage', async () => {
  const server = await demonstrate();
  const setTheme = (colour: string) => {
    // The hash changes together with the colour, so each colour counts as a new theme.
    server.settings.theme = { contentHash: colour, definitions: `@theme-main-color: ${colour};` };
  };
  setTheme('#111');
  const app = await start({ server, as: 'ben' });
  const countThemes = () =>
    app.page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('cssCacheKey_')).length);
  for (const colour of ['#222', '#333']) {
    setTheme(colour);
    await app.restart();
  }
  // The package's own theme, that of the guests, and the one that Ben saw last
  await expect.poll(countThemes).toBe(3);

  await app.page.evaluate(() => {
    localStorage.removeItem('countries');
    // Fills the storage to the last character: values of 1,048,576 characters until one is
    // refused, then of half that length, and so on down to 1. The keys look like those of stored
    // themes, which lets the application remove them.
    for (let length = 2 ** 20; length >= 1; length /= 2) {
      for (let number = 1; ; number++) {
        try {
          localStorage.setItem(`cssCacheKey_${length}_${number}`, 'x'.repeat(length));
        } catch {
          break;
        }
      }
    }
  });
  await app.restart();
  await app.logIn('ben');
  // The countries were removed above and can only be back if the application has made room for
  // them. With fewer than four themes left, the entries that filled the storage are gone too.
  expect(await app.page.evaluate(() => localStorage.getItem('countries'))).toContain('DE');
  expect(await countThemes()).toBeLessThan(4);
});
