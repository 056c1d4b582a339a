/*
 * Checks how the app moves between pages when something interferes: links from outside, failed
 * starts, slow answers, repeated taps and ended sessions. Answers are held or replaced, so that
 * the event falls at a chosen moment, and the page reached is compared afterwards. A link that
 * can't be followed yet waits in the local storage of the page, which tests also fill directly to
 * imitate a launch by link. Where requests matter, `getRequests` is called once beforehand to
 * empty the list, so that the later call returns what the tested step caused.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { Mailboxes } from '../demo/server/features/messaging/Mailboxes';
import { type App, journey } from './journey';
import { holdAnswer } from './journey/paying';

/**
 * Exists in the page, not in the test process, so it can be used just inside functions passed to
 * `evaluate`.
 */
declare const core: typeof Core;

const { start, demonstrate } = journey();

/**
 * Gives null when no link is waiting.
 */
const getWaitingLink = (app: App) => app.page.evaluate(() => localStorage.getItem('customUrlScheme'));

/** The requests since the last call, with their credentials. Sorted, since parallel connections mix the order. */
const getRequests = async (app: App) => (await app.requests({ withCredentials: true })).sort();

it.each([
  ['demo', 'Agreements'],
  ['ben', 'Events'],
])('shows a page at its former place when the user comes back (%s)', async (as, target) => {
  const app = await start({ as });
  // Ben's home page, which the bank wrote, is short.
  await app.page.setViewportSize({ width: 390, height: 240 });
  const getPosition = () => app.page.locator('#mainContent').evaluate(({ scrollTop }) => scrollTop);
  const leaveAndReturn = async (target: string) => {
    await app.button(target).scrollIntoViewIfNeeded();
    const position = await getPosition();
    // Near the top the test would prove little, since a page that forgets its position starts at 0
    // anyway.
    expect(position).toBeGreaterThan(100);
    await app.tap(target);
    await app.until();
    expect(await getPosition()).toBe(0);
    await app.back();
    // Polled, because the position can be restored only once the content is tall enough again.
    await expect.poll(getPosition).toBe(position);
  };
  await leaveAndReturn(target);
  await app.open('USER_PROFILE', { id: app.server.bank.members.get('anna').id });
  await leaveAndReturn('Set reference');
});

it('shows a success on the screen, however far down the home page its form was opened', async () => {
  const server = await demonstrate();
  // The block of 900 pixels pushes the link below the screen, so the form is opened from a page
  // scrolled far down.
  const content = '<p style="height: 900px">News</p><a href="tesmar://sendInvite">Invite a friend</a>';
  server.bank.views.userData.add(({ username }) =>
    username === 'ben' ? { homePage: { contentHash: 'long', content } } : {},
  );
  // The page that the bank wrote comes after the notice.
  server.faults.add({ path: 'homePageIf', delay: 600, times: 0 });
  const app = await start({ server });
  for (const [member, entry] of [
    ['demo', 'Invite external user'],
    ['ben', 'Invite a friend'],
  ] as const) {
    await app.logIn(member);
    await app.tap(entry);
    await app.until('SEND_INVITE');
    await app.content.locator('input[type=email]').fill('kim@example.org');
    await app.tap('Send');
    await app.seeNotice('successfully sent');
    await app.see(entry);
    // Content that comes late can still move the notice, so its place is measured after the page
    // has settled.
    await app.untilQuiet();
    // A notice scrolled out above the screen would have a negative position, and one without a box
    // gives undefined, which fails as well.
    expect((await app.notice.boundingBox())?.y, member).toBeGreaterThan(0);
  }
});

it('keeps a link until the user logs in, also across a restart', async () => {
  const app = await start({ phone: 'android' });
  await app.openLogin();
  await app.openLink('tesmar://help');
  await app.restart();
  await app.logIn('demo');
  await app.until('HELP');
  // A followed link has to be removed, or the next start would follow it again.
  expect(await getWaitingLink(app)).toBeNull();
  await app.back();
  await app.until('HOME');
});

it('starts with the operation that a link asks to confirm, and leads on from there', async () => {
  const app = await start({ phone: 'android' });
  await app.page.evaluate(() => localStorage.setItem('customUrlScheme', 'tesmar://confirm?id=7'));
  await getRequests(app);
  await app.restart();
  await app.seeNotice('this is not a trusted device');
  // The refusal for an untrusted device must come without asking the server for anything.
  expect(await getRequests(app)).toEqual([]);
  // No page precedes this one, so Back has to lead to the regular start.
  await app.tap('Back');
  await app.until('WELCOME');
});

it('follows a link for guests that arrives before the start or while the data load', async () => {
  const app = await start({ phone: 'android' });
  for (const [link, anchor] of [
    ['tesmar://confirm?id=7', 'CONFIRM_OPERATION'],
    ['tesmar://changeLanguage', 'CHANGE_LANGUAGE'],
  ] as const) {
    // Keeps the start waiting on its data, so the link arrives in the middle of loading.
    const answer = await holdAnswer(app, /data-for-guest/);
    await app.beginToOpen('LOAD_GENERAL_DATA');
    await app.openLink(link);
    answer.deliver();
    await app.until(anchor);
    expect(await getWaitingLink(app)).toBeNull();
  }
  await app.page.evaluate(() => localStorage.setItem('customUrlScheme', 'tesmar://register'));
  await app.restart();
  await app.until('PUBLIC_INITIAL_GROUP_SELECT');
});

/** Data that don't name their language, which is then requested. */
const NO_LANGUAGE = { status: 200, body: { tesmarVersion: '4.17', dataForLogin: {} } };

// Each row gives the failing step, the page that Back leads to at the end, the answers that come
// before the dropped one, and the action that sets the failure off.
it.each([
  ['start', 'WELCOME', [], (app: App) => app.restart()],
  ['start after a logout', 'LOGIN', [], (app: App) => app.page.evaluate(() => core.shell().logout())],
  ['request for the language', 'WELCOME', [NO_LANGUAGE], (app: App) => app.restart()],
] as const)(
  'follows a link for guests that arrives after a failed %s',
  async (_, firstPage, answers, fail) => {
    // Only the logout needs somebody logged in. For the other rows the condition is false, and
    // spreading false adds nothing.
    const app = await start({ phone: 'ios', ...(firstPage === 'LOGIN' && { as: 'ben' }) });
    // The answers are used in this order. In the last row the first request succeeds without
    // naming a language, and the request that follows from it is dropped.
    for (const answer of [...answers, { drop: true }]) {
      app.server.faults.add({ path: '/data-for-guest', ...answer });
    }
    await fail(app);
    await app.button('Retry').waitFor();
    // A request still under way could otherwise be taken for the one that the link has to cause.
    await app.untilQuiet();
    // The wait begins together with the link, since the request might already be gone if it began
    // afterwards.
    await Promise.all([app.page.waitForRequest(/data-for-guest/), app.openLink('tesmar://register')]);
    await app.until('PUBLIC_INITIAL_GROUP_SELECT');
    await app.see(/^Members/);
    await app.back();
    await app.until(firstPage);
  },
);

it('leads from the address page of a phone with a point of sale back to the start, which has failed', async () => {
  const server = await demonstrate({ options: { hostUrl: null } });
  const app = await start({ server, phone: 'ios' });
  await app.enterServer();
  await app.until('WELCOME');
  await app.page.evaluate(() => core.Configuration.setAccessClient('1', 'shop-', 'pos', '3'));
  // Makes the start after the restart fail, so the settings are opened from the failed start and
  // "Login" has to lead back there.
  server.faults.add({ path: '/data-for-guest', drop: true });
  await app.restart();
  await app.tap('Settings');
  await app.until('GUEST_CONFIGURATION');
  await app.screenshot('lockedAddress');
  await app.tap('Login');
  await app.until('WELCOME');
});

it('shows that a push token or download has failed, and still opens the page that is loading', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const changeToken = async () => {
    await app.page.evaluate(() => {
      // An earlier token is stored before the event, so the app has a former one to deal with when
      // the token changes.
      core.Configuration.setFcmDeviceToken('former');
      document.dispatchEvent(new Event('pushTokenChanged'));
    });
  };
  for (const [address, begin] of [
    [/documents\/.*\/file/, () => app.tap(/^Statutes/)],
    [/fcm-tokens/, changeToken],
  ] as const) {
    await app.open('DOCUMENTS');
    const [side, page] = [await holdAnswer(app, address), await holdAnswer(app, /passwords\/list-data/)];
    // The side request has to be on its way before the next page is opened; otherwise there would
    // be nothing left to fail during the loading.
    await Promise.all([app.page.waitForRequest(address), begin()]);
    await app.beginToOpen('SECURITY_SETTINGS');
    // Fails while the page still waits for its data. The notice must appear without cancelling the
    // page.
    side.lose();
    await app.notice.getByText('Could not connect').waitFor();
    page.deliver();
    await app.until('SECURITY_SETTINGS');
  }
});

it('opens a slow page once, even if the user taps twice or presses Back meanwhile', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await app.open('USER_CONFIGURATION');
  const data = await holdAnswer(app, /\/passwords\/list-data/);
  // The second tap and the Back press both fall into the time when the data are still held.
  await app.text('Security & passwords').dblclick({ delay: 60 });
  await app.onPhone((phone) => phone.pressBack());
  data.deliver();
  await app.until('SECURITY_SETTINGS');
  // Had the page been opened twice, this step would show it again instead of the configuration.
  await app.back();
  await app.until('USER_CONFIGURATION');
  await app.back();
  await app.until('HOME');
});

it('updates the count of messages when the application resumes, and logs out without a notice', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank, faults } = app.server;
  await app.open('HELP');
  // Changes the count on the server alone, so the app can learn of it only by asking when it
  // resumes.
  bank.use(Mailboxes).newMessages.set(bank.members.get('demo'), 12);
  faults.add({ path: '/notifications/status', status: 500 });
  await getRequests(app);
  await app.onPhone((phone) => phone.resume());
  await app.page.locator('#topBar').getByText('12').waitFor();
  await app.tap(/logout/i);
  await app.tap('Yes');
  await app.until('LOGIN');
  expect(await app.notice.count()).toBe(0);
  // The status of the messages and that of the notifications are asked for separately, so the
  // failure of one leaves the count of the other intact and is not reported.
  expect(await getRequests(app)).toEqual([
    'DELETE /auth/session as member',
    'GET /auth as guest',
    'GET /messages/status as member',
    'GET /mobile/data-for-guest as guest',
    'GET /notifications/status as member',
    'GET /push/subscribe as member',
  ]);
});

it('begins again when the session has ended, and says so once', async () => {
  const app = await start({ as: 'demo' });
  await app.open('HELP');
  await getRequests(app);
  app.server.faults.add({ path: '/passwords', status: 401, body: { code: 'loggedOut' } });
  await app.beginToOpen('SECURITY_SETTINGS');
  await app.until('LOGIN');
  await app.seeNotice('Your session has expired. Please, login again.');
  // One refused request leads to one logout and a start as guest, with no second attempt at the
  // page.
  expect(await getRequests(app)).toEqual([
    'DELETE /auth/session as member',
    'GET /auth as guest',
    'GET /mobile/data-for-guest as guest',
    'GET /self/passwords/list-data as member',
  ]);
  // Opening the page again must not repeat the notice.
  await app.open('LOGIN');
  expect(await app.notice.count()).toBe(0);
});

it('launches the point of sale from the login page, and goes on for a guest when the server refuses it', async () => {
  const app = await start({ phone: 'android' });
  await app.page.evaluate(() => core.Configuration.setAccessClient('1', 'shop-', 'pos', '3'));
  await app.openLogin();
  await app.tap('Launch POS');
  await app.until('HOME');
  await getRequests(app);
  app.server.faults.add({ path: '/data-for-user', status: 401, body: { code: 'blockedAccessClient' } });
  await app.restart();
  await app.seeNotice('Your POS is currently blocked');
  // Other requests may occur besides these two. They show the change of credentials: first
  // "shop-pos", the second and third argument above put together, then guest.
  expect(await getRequests(app)).toEqual(
    expect.arrayContaining(['GET /mobile/data-for-guest as guest', 'GET /mobile/data-for-user shop-pos']),
  );
  // The refusal must also switch the mode off, or the app would remain a point of sale without
  // access.
  expect(await app.page.evaluate(() => core.Configuration.isPosMode())).toBe(false);
});
