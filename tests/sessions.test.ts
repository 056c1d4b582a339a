/*
 * Checks how a session begins and ends, and what outlives it: links that arrive during it, steps a
 * member must pass after the login, settings kept through a bad start, and logouts that get lost.
 * Each test starts the app against a demo server, prepares faults or held answers there, and then
 * acts. Faults have to be in place before the restart or login that should meet them. The results
 * are read from the screen, from core.Configuration in the page and from the requests the server
 * has seen.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import type { PretendPhone } from '../demo/phone/PretendPhone';
import { type App, journey } from './journey';
import { holdAnswer } from './journey/paying';
import { passTime, untilAnswered } from './journey/quiet';

declare const core: typeof Core;
/**
 * Present in the page only when the app was started with a phone, so shared code must test for it
 * first.
 */
declare const pretendPhone: PretendPhone;

const { start, expectProblem } = journey();

const getUser = (app: App) => app.page.evaluate(() => core.Configuration.getAuth()?.user?.display);
const getSettings = (app: App) => app.page.evaluate(() => core.Configuration.getSettings());
const topButton = (app: App, name: string) => app.page.locator('#topBar').getByRole('button', { name });

it('asks a member before a page for guests ends the session', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { push, members } = app.server.bank;
  // Waits until the push connection is up. Otherwise the final check that nobody listens could
  // pass before the connection was ever made.
  await app.untilListening('demo');
  for (const link of ['forgotPassword?key=old', 'login', 'validateRegistration?key=old', 'register']) {
    await app.openLink(`tesmar://${link}`);
    await app.popup.getByText('Do you want to logout now?').waitFor();
    await app.tap('No');
    await app.until('HOME');
  }
  // A page that is open to members too, so it appears without the question.
  await app.openLink('tesmar://changeLanguage');
  await app.until('CHANGE_LANGUAGE');
  await app.openLink('tesmar://forgotPassword?key=old');
  await app.tap('Yes');
  await app.until('LOGIN');
  await app.seeNotice('The key used to recover your account is not valid');
  expect(await getUser(app)).toBeUndefined();
  await expect.poll(() => push.isListening(members.get('demo'))).toBe(false);
});

it.each([
  [
    'felix',
    'TRUSTED_DEVICE_ACTIVATION',
    /activate-if-possible/,
    async (app: App) => {
      await app.tap('Next');
      await app.field('Confirmation code').waitFor();
      await app.fill('Confirmation code', app.server.bank.outbox.lastCode());
      await app.tap('Submit');
    },
  ],
  [
    'tomas',
    'CHANGE_EXPIRED_PASSWORD',
    /self\/passwords\/1/,
    async (app: App) => {
      for (const label of ['New password', 'Confirm new password']) await app.fill(label, 'secret');
      await app.tap('Change');
    },
  ],
  [
    'zoe',
    'PENDING_AGREEMENTS',
    /self\/agreements/,
    async (app: App) => {
      await app.tap(/^I have read/);
      await app.tap('Accept');
    },
  ],
] as const)('lets no link lead %s past a required step', async (member, gate, address, pass) => {
  const app = await start();
  await app.openLogin();
  const data = await holdAnswer(app, address);
  // The wait for the request is set up before the login is submitted, as the elements of the array
  // are evaluated in order. The other way round, a quick request could be missed.
  await Promise.all([app.page.waitForRequest(address), app.submitLogin(member)]);
  await app.followLink('tesmar://help');
  // The link to the help page came while the data of the required step was still under way. The
  // step must win even then.
  data.deliver();
  await app.until(gate);
  await app.followLink('tesmar://changeLanguage');
  await app.page.evaluate('doHandleOpenURL("tesmar://accounts")');
  await app.until(gate);

  // The exception: a confirmation may open in front of the required step. It offers no button to
  // the home page, and closing it leads back to the step.
  await app.followLink('tesmar://confirm?id=7');
  await app.until('CONFIRM_OPERATION');
  await app.seeNotice('this is not a trusted device');
  expect(await topButton(app, 'Back to home').count()).toBe(0);
  await app.tap(app.content.locator('#close'));
  await app.until(gate);

  // The link is remembered, not dropped: once the step is passed, the accounts open in place of
  // the home page, and the way back from them leads to HOME.
  await app.followLink('tesmar://accounts');
  await pass(app);
  await app.until('ACCOUNTS');
  await app.back();
  await app.until('HOME');
});

it.each([
  ['felix', 'TRUSTED_DEVICE_ACTIVATION', '/activate-if-possible'],
  ['tomas', 'CHANGE_EXPIRED_PASSWORD', '/self/passwords/1'],
  ['zoe', 'PENDING_AGREEMENTS', '/self/agreements'],
] as const)('lets %s try again when a required step fails to load', async (member, gate, path) => {
  const app = await start();
  await app.openLogin();
  // No times is given, and the fault is spent by the first load, since the same request succeeds
  // after Retry.
  app.server.faults.add({ path, status: 403, body: { code: 'permissionDenied' } });
  await app.submitLogin(member);
  await app.button('Retry').waitFor();
  expect(await app.notice.count()).toBe(1);
  expect(await app.page.locator('.loginForm').count()).toBe(0);
  expect(await topButton(app, 'Back to home').count()).toBe(0);
  await app.screenshot(`failed-${member}`);
  await topButton(app, 'logout').waitFor();
  await app.tap('Retry');
  await app.until(gate);
});

it('lets a link skip an optional offer after the login, and opens the home page when the offer fails', async () => {
  const app = await start({ width: 320 });
  const path = '/activate-if-possible';
  // With times set to 0 the fault is not used up by the first request, unlike one without times.
  app.server.faults.add({ path, status: 403, body: { code: 'permissionDenied' }, times: 0 });
  await app.openLogin();
  await app.submitLogin('emma');
  await app.until('PIN_CONFIGURATION');
  await app.followLink('tesmar://help');
  await app.until('HELP');
  // Following the link has not answered the offer, so the way back leads to it again. After "Not
  // now" the next offer fails to load, and the home page opens without an error page between.
  await app.back();
  await app.until('PIN_CONFIGURATION');
  await app.tap('Not now');
  await app.until('HOME');
  await app.screenshot('failed-offer');
  expect(await getSettings(app)).toMatchObject({ trustedDevicePrompt: 2 });
});

/**
 * The caller prepares the fault first. The restart runs into it, Retry gets through because the
 * fault is then spent, and the login page is opened for the steps that follow.
 */
const tryAgainLater = async (app: App) => {
  await app.restart();
  await app.tap('Retry');
  await app.until('HOME');
  await app.openLogin();
};

it.each([
  [
    'a failed start',
    (app: App) => {
      expectProblem('Unknown server error');
      app.server.faults.add({ path: '/data-for-guest', status: 500, body: {} });
      return tryAgainLater(app);
    },
  ],
  [
    'a failed start that knows nothing of its server',
    async (app: App) => {
      expectProblem('Unknown server error');
      await app.page.evaluate(() => core.Configuration.setMobileData(null, 'guestData'));
      app.server.faults.add({ path: '/data-for-guest', status: 500, body: {} });
      await tryAgainLater(app);
    },
  ],
  [
    'a start without a connection',
    (app: App) => {
      app.server.faults.add({ path: '/data-for-guest', drop: true });
      return tryAgainLater(app);
    },
  ],
  [
    'a key store that is busy at the start',
    async (app: App) => {
      // The init script runs before the page's own scripts, so it waits for DOMContentLoaded, when
      // pretendPhone exists. The mark in sessionStorage outlives a reload, so the key store is
      // busy at the first start and not at later ones.
      await app.page.addInitScript(() =>
        document.addEventListener('DOMContentLoaded', () => {
          if (!sessionStorage.wasBusy) pretendPhone.answers['SecureStorage.get'] = { error: 'busy' };
          sessionStorage.wasBusy = true;
        }),
      );
      await app.restart();
      await app.page.evaluate(() => {
        delete pretendPhone.answers['SecureStorage.get'];
        // Saves on purpose after a start that could not read the key store: the trust and the PIN
        // must not be overwritten by the empty values the application holds. The returned promise
        // makes evaluate wait for the end of the saving.
        return core.Configuration.saveNoBackupData();
      });
      await app.open('LOGIN');
    },
  ],
])('keeps the trust, the PIN and the automatic login after %s', async (_, begin) => {
  const app = await start({ as: 'demo', phone: 'android' });
  const demo = app.server.bank.members.get('demo');
  await app.trustDevice('demo');
  // Must agree with the result stored below: the same principal "pin-5", and as value its salt
  // "salt" followed by the digits 2580.
  demo.devicePins.set('pin-5', 'salt2580');
  await app.page.evaluate(() => {
    core.Configuration.setPinResult({ pin: { id: '5' }, principal: 'pin-5', salt: 'salt' });
    core.Configuration.setAutoLoginWithTrustedDevice(true);
    core.Configuration.setLoginWithTrustedDeviceMode(true);
  });
  await begin(app);
  await app.untilQuiet();
  expect(await getSettings(app)).toMatchObject({
    deviceActivation: { device: { id: '7' } },
    pinResult: { principal: 'pin-5' },
    autoLoginWithTrustedDevice: true,
  });
  await app.tap('Login with trusted device');
  await app.until('HOME');
  expect(await getUser(app)).toBe('Dana Demmer');
  // This time nothing is tapped: reaching HOME shows that the automatic login still works.
  await app.restart();
  await app.until('HOME');
});

it.each(['android', undefined] as const)('stores nothing that only a session may know: %s', async (phone) => {
  // Spreading undefined adds nothing, so in the second case the option phone is absent and the app
  // runs as in a plain browser.
  const app = await start({ as: 'ben', ...(phone && { phone }) });
  const token = await app.page.evaluate(() => core.Configuration.getEndingSessions().join());
  const findStored = async (...texts: string[]) => {
    const stored = await app.page.evaluate(async () => {
      const { Configuration } = core;
      // Forces both kinds of saving, so that whatever the application would write at some later
      // time is already there to be searched.
      await Promise.all([Configuration.saveBackupData(), Configuration.saveNoBackupData()]);
      const files = 'pretendPhone' in window ? pretendPhone.files : null;
      // Asks the browser's cache alone, without a request to the server; fetch allows this just
      // together with same-origin. If nothing is cached, the call may reject, and String turns the
      // error into harmless text.
      const fromCache = { cache: 'only-if-cached', mode: 'same-origin' } as const;
      const cached = await fetch('/api/self/accounts', fromCache).then((answer) => answer.text(), String);
      const read = files?.list().map((name) => files.read(name));
      return JSON.stringify([Object.values(localStorage), read, cached]);
    });
    return texts.filter((text) => stored.includes(text));
  };
  await app.see('Hello Ben', '€ 343.35');
  // The user can close the application at any time.
  expect(await findStored('Ben Okafor', '343.35', 'Sourdough', token)).toEqual(['Ben Okafor']);
  await app.restart();
  expect(await app.requests()).toContain('DELETE /auth/session');
});

it.each(['android', undefined] as const)('ends a session whose logout was lost: %s', async (phone) => {
  const app = await start({ as: 'ben', ...(phone && { phone }) });
  const { server } = app;
  // Read while the session is still running, since it is needed later to recognise the logout of
  // this very session among others.
  const token = await app.page.evaluate(() => core.Configuration.getEndingSessions().join());
  const logouts = () =>
    server.seen.filter(({ method, headers }) => method === 'DELETE' && headers['session-token'] === token);
  server.faults.add({ path: '/auth/session', method: 'DELETE', drop: true, times: 0 });
  await app.openLogin();
  await app.untilQuiet();
  expect(await app.page.evaluate(() => JSON.stringify(localStorage))).not.toContain(token);
  await app.logIn('demo');
  server.faults.clear();
  // Empties the server's own list in place, so the counts below cover just what comes after the
  // fault was cleared.
  server.seen.length = 0;
  await app.restart();
  await expect.poll(logouts).toHaveLength(1);
  await app.untilQuiet();
  await app.restart();
  await app.untilQuiet();
  // After the logout has got through once, a further restart must not send it again.
  expect(logouts()).toHaveLength(1);
});

it('lets the bank end the session of who is away, but not of who writes a long message', async () => {
  const app = await start({ as: 'demo' });
  // Timers set before the clock is installed keep to real time, so the pages that matter here are
  // opened after it.
  await app.page.clock.install();
  await app.beginToOpen('LOAD_GENERAL_DATA');
  await app.until('HOME');
  await app.open('SEND_INVITE');
  const pass = async (minutes: number) => {
    await app.page.clock.fastForward(minutes * 60_000);
    await untilAnswered(app.page);
  };
  await untilAnswered(app.page);
  const { seen } = app.server;
  // Some seconds after its start, the application also compares the styles.
  const urls = () => seen.map(({ url }) => url).filter((url) => !url.startsWith('/css/'));
  seen.length = 0;
  // Three steps of 61 minutes, 183 in all, pass without a key or a tap, and no request may keep
  // the session alive.
  for (let hour = 0; hour < 3; hour += 1) await pass(61);
  expect(urls()).toEqual([]);

  const box = app.content.locator('textarea, input').first();
  for (let minute = 0; minute < 8; minute += 1) {
    // Sends real key events for each character, which a plain fill would not, so the application
    // can notice that someone is writing.
    await box.pressSequentially('word ');
    await pass(1);
  }
  // Eight minutes of writing give four requests, one for every two minutes on average.
  expect(urls()).toEqual(Array(4).fill(expect.stringContaining('currentClientTime')));
});

it('tells once that the session has ended, after the user has closed what was open then', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { sessions, members } = app.server.bank;
  // A locator is looked up anew at each use, so it can be prepared before the question exists.
  const question = app.popup.getByText('Your session has expired');
  await app.untilListening('demo');
  await app.page.clock.install();
  await app.back();
  await app.see('Are you sure you want to logout?');
  sessions.expire(members.get('demo'));
  await passTime(app.page, 150_000);
  // The session ended 150 seconds ago, but the question about the logout is still open, and the
  // news must wait until it is closed.
  expect(await question.count()).toBe(0);
  await app.tap('No');
  await passTime(app.page, 1000);
  expect(await question.count()).toBe(1);
  await app.tap('No');
  await passTime(app.page, 150_000);
  // Another 150 seconds after the answer no popup is open, so the end of the session is not told a
  // second time.
  expect(await app.popup.count()).toBe(0);
});
