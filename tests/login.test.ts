/*
 * Checks the ways to log in (password, fingerprint or face, PIN, trusted device, identity
 * provider) and what the application remembers or forgets about its users. A test acts as the user
 * through `app`, while it changes the bank behind the application's back through `app.server`.
 * Settings that would take many steps to reach are written straight into the configuration in the
 * page. Most logins end in `untilIn`, which also checks who is logged in, since several users can
 * be remembered at once.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import type { PretendPhone } from '../demo/phone/PretendPhone';
import { EMAIL, LoginSettings } from '../demo/server/features/access/login';
import { DevicePins } from '../demo/server/features/devices/devicePins';
import { Registrations } from '../demo/server/features/registration/Registrations';
import { type App, journey } from './journey';
import { findPasswordBoxes } from './journey/inspect';
import { accountOf, enterPassword, holdAnswer } from './journey/paying';

/**
 * These two are globals of the page, not of the test. They can be used only in functions that are
 * handed over to run in the browser, and such functions can't see the variables of the test around
 * them.
 */
declare const core: typeof Core;
declare const pretendPhone: PretendPhone;

const { start, demonstrate } = journey();

/**
 * Compares the start of the address, because a login carries its parameters in the query. Refused
 * attempts are included.
 */
const logins = (app: App) =>
  app.server.seen.filter(({ method, url }) => method === 'POST' && url.startsWith('/api/auth/session'));
/**
 * Before any login, the defaults lead to an empty query and empty headers instead of an exception.
 */
const lastLogin = (app: App) => {
  const { url = '', headers = {} } = logins(app).at(-1) ?? {};
  return { query: Object.fromEntries(new URLSearchParams(url.split('?')[1])), headers };
};

/**
 * Being logged in isn't enough: with several remembered users, the wrong one could have got in.
 */
async function untilIn(app: App, name: string): Promise<void> {
  await app.untilLoggedIn();
  expect(await app.page.evaluate(() => core.Configuration.getAuth()?.user?.display)).toBe(name);
}

async function chooseUser(app: App, name: string | RegExp): Promise<void> {
  await app.tap('Select or remove user');
  await app.tap(name);
}

it('logs in by password with each kind of principal, and remembers the users', async () => {
  const app = await start();
  const { bank } = app.server;
  await app.tap('Continue to login');
  await app.seeNotice('unsecure server');
  await app.screenshot('login');
  await app.tap('Login');
  await app.seeNotice('Login fields can not be empty.');
  await app.submitLogin('demo', 'wrong');
  await app.seeNotice('The given user / password are incorrect');
  expect(await app.field('Password').inputValue()).toBe('');

  // While the answer is held, Enter is pressed on a login that is still running. Two requests in
  // all are right: the refused one from before and this one. A third would mean that the key had
  // sent the login again.
  const answer = await holdAnswer(app, /\/auth\/session/);
  await app.submitLogin('demo');
  await app.page.keyboard.press('Enter');
  answer.deliver();
  await untilIn(app, 'Dana Demmer');
  expect(logins(app)).toHaveLength(2);
  // The list is exact: a login by password on a phone without trust must not send the device
  // parameters that a trusted device adds.
  expect(Object.keys(lastLogin(app).query).sort()).toEqual(['mobileAppVersion', 'userAgentId']);

  // From now on the login offers the e-mail address first, which is why the loop taps 'E-mail' to
  // open the choice of types.
  bank.use(LoginSettings).defaultPrincipalType = 'email';
  const others = [
    ['E-mail', 'ben', bank.members.get('ben').email],
    ['Mobile phone', 'anna', bank.members.get('anna').phones[0]?.number],
    ['Account number', 'amir', accountOf(app, 'amir').number],
  ] as const;
  for (const [type, username, principal = ''] of others) {
    await app.openLogin();
    // The warning about the server, shown at the first visit, must not come back at later ones.
    expect(await app.notice.count()).toBe(0);
    await chooseUser(app, 'Add new user');
    await app.tap('E-mail');
    await app.tap(type);
    await app.tap('Confirm');
    await app.screenshot('principalTypes');
    await app.submitLogin(principal);
    await untilIn(app, bank.members.get(username).name);
  }

  await app.restart();
  await app.see('Amir Haddad');
  await app.tap('Select or remove user');
  await app.screenshot('users');
  await app.tap('Remove: Amir Haddad');
  await app.tap('Ben Okafor');
  await app.submitLogin('ben@example.org');
  await untilIn(app, 'Ben Okafor');
  await app.openLogin();
  await app.tap('Select or remove user');
  // These are the users left after the removal above. Once the last is gone there is nobody to
  // select, so the empty name field appears and the button for the selection disappears.
  for (const name of ['Anna Lindqvist', 'Ben Okafor', 'Dana Demmer'])
    await app.tap(new RegExp(`^Remove: .?${name}`));
  await app.field('E-mail').waitFor();
  expect(await app.button('Select or remove user').count()).toBe(0);
});

it("asks for the password in a plain box when the server doesn't say how", async () => {
  const server = await demonstrate();
  const passwordType = { id: '1', name: 'Secret word' };
  // Names the type of the password but no way to enter it. The label of the box must then come
  // from the name of the type.
  const dataForLogin = { loginPasswordInput: { passwordType } };
  server.faults.add({ path: '/data-for-guest', status: 200, body: { tesmarVersion: '4.17', dataForLogin } });
  const app = await start({ server });
  await app.field('Secret word').waitFor();
  await app.logIn('demo');
});

it('waits for the compatibility check, and shows its result', async () => {
  const server = await demonstrate();
  server.settings.compatibility = 'NONE';
  // The check takes longer than filling in the form, so the login is submitted before its result
  // is known. With the result NONE, no login request may leave the phone, and submitting must not
  // start a second check.
  server.faults.add({ path: '/mobile-compatibility/check', delay: 2500 });
  const app = await start({ server });
  await app.openLogin();
  await app.submitLogin('demo');
  await app.seeNotice('not compatible');
  expect(logins(app)).toEqual([]);
  expect(server.seen.filter(({ url }) => url.includes('compatibility'))).toHaveLength(1);

  server.settings.compatibility = 'PARTIAL';
  await app.restart();
  await app.openLogin();
  // A refused login tells of the password only. The hint about partial compatibility follows once
  // a login has succeeded.
  await app.submitLogin('demo', 'wrong');
  await app.seeNotice('incorrect');
  await app.logIn('demo');
  await app.seeNotice('partially compatible');
});

it('logs in by a fingerprint, and requests it by itself unless the user has just logged out', async () => {
  const app = await start({ phone: 'android' });
  // The question of the phone for a finger. Counting it shows whether the application has asked
  // without being told to.
  const sheet = app.page.locator('#pretendPhone').getByRole('button', { name: 'Accept' });
  await app.openLogin();
  await app.submitLogin('demo');
  await app.tapOnPhone('Accept');
  await untilIn(app, 'Dana Demmer');
  await app.page.evaluate(() => core.Configuration.setQuickLogin(true));
  // With the clock under control, a second passes at once, and a request for the finger that came
  // with a delay would show up within it.
  await app.page.clock.install();
  await app.openLogin();
  await app.screenshot('finger');
  await app.page.clock.runFor(1000);
  expect(await sheet.count()).toBe(0);

  // After a restart, unlike after a logout, the application asks by itself. Once the user has
  // refused, it must wait for the button.
  await app.restart();
  await app.tapOnPhone('Refuse');
  await app.page.clock.runFor(1000);
  expect(await sheet.count()).toBe(0);
  await app.tap('Login with fingerprint');
  await app.tapOnPhone('Accept');
  await untilIn(app, 'Dana Demmer');

  // The phone still releases the old password, but the bank refuses it. The stored password is
  // then useless, so the button for the fingerprint has to go.
  app.server.bank.members.get('demo').password = 'changed elsewhere';
  await app.restart();
  await app.tapOnPhone('Accept');
  await app.field('Password').waitFor();
  expect(await app.button('Use fingerprint').count()).toBe(0);
});

it('goes on when the phone never says whether it stored or released a password', async () => {
  const app = await start({ phone: 'android' });
  await app.openLogin();
  await app.submitLogin('ben');
  await app.tapOnPhone('Accept');
  await untilIn(app, 'Ben Okafor');
  // From here on the phone answers neither a request to store a password nor one to release it.
  // Each login below has to get past both.
  await app.onPhone(({ answers }) => {
    Object.assign(answers, { 'touchid.save': 'never', 'touchid.verify': 'never' });
  });
  await app.openLogin();
  await app.tap('Login with fingerprint');
  await app.tap('Use Password');
  await app.fill('Password', '1234');
  await app.tap('Login');
  await untilIn(app, 'Ben Okafor');

  await app.openLogin();
  await app.tap('Login with fingerprint');
  await app.page.clock.install();
  await app.submitLogin('demo');
  // The time may pass only once the phone has been asked to store the password. If the clock ran
  // earlier, the wait for its answer would begin afterwards and not end, since the installed clock
  // is what its time limit would go by.
  await expect.poll(() => app.phoneCalls(`${app.server.bank.members.get('demo').id}:LOGIN`)).not.toBe('[]');
  await app.page.clock.runFor(15_000);
  await untilIn(app, 'Dana Demmer');
});

it('asks for the password once the phone has lost the stored one, or its biometrics', async () => {
  const app = await start({ phone: 'ios' });
  // The order matters: demo logs in last and is the current user below, while ben stays behind
  // with a stored password of his own for the last step.
  for (const username of ['ben', 'demo']) {
    await app.openLogin();
    await app.submitLogin(username);
    await app.tapOnPhone('Accept');
    await app.untilLoggedIn();
  }
  await app.openLogin();
  // After several failures, iOS checks no face until the phone is unlocked by its code.
  await app.onPhone(({ answers }) => Object.assign(answers, { 'touchid.verify': { error: '-1' } }));
  await app.tap('Login with Face ID');
  await app.field('Password').waitFor();
  // The failure has passed. The stored password must have survived it, so Face ID is still
  // offered.
  await app.onPhone(({ answers }) => Object.assign(answers, { 'touchid.verify': {} }));
  await app.tap('Use Face ID');
  // Deletes the stored password without telling the application, which finds out at the next try.
  // Unlike the failure above, this loss is final and is told to the user.
  await app.page.evaluate(`plugins.touchid.delete('fingerprintKey', () => {}, () => {})`);
  await app.tap('Login with Face ID');
  await app.seeNotice('Your Face ID has been invalidated');
  await app.submitLogin('demo');
  await app.tapOnPhone('Accept');
  await untilIn(app, 'Dana Demmer');

  // The script runs at each later load of the page, before the page's own scripts. It waits for
  // the parsed document because `pretendPhone` may not exist earlier.
  await app.page.addInitScript(() => {
    document.addEventListener('DOMContentLoaded', () => {
      pretendPhone.answers['touchid.isAvailable'] = { error: 'Touch ID not available' };
    });
  });
  await app.restart();
  await app.field('Password').waitFor();
  await chooseUser(app, 'Ben Okafor');
  await app.field('Password').waitFor();
});

it.each(['4.17', '4.12', '4.10'])(
  'logs in by a PIN until a %s server disables it, which deletes it',
  async (version) => {
    const app = await start({ as: 'demo', version, width: 320 });
    const owner = app.server.bank.members.get('demo');
    const pins = app.server.bank.use(DevicePins).all;
    pins.push({ id: '5', principal: 'pin-5', owner, name: 'Phone' });
    // The bank keeps the salt followed by the digits. The application must therefore be given the
    // same salt and principal below, or 2580 wouldn't match.
    owner.devicePins.set('pin-5', 'salt2580');
    await app.page.evaluate(() =>
      core.Configuration.setPinResult({ pin: { id: '5' }, principal: 'pin-5', salt: 'salt' }),
    );
    // Leaves the login data of another user in the application, which the failed load below must
    // not mix up with those of demo.
    await app.logIn('ben');
    await app.openLogin();

    // Dana's login data can't be loaded. Those of Ben are still there, but don't tell whether Dana has a PIN.
    app.server.faults.add({ path: '/data-for-login', status: 503, body: {} });
    await chooseUser(app, 'Dana Demmer');
    await app.notice.waitFor();
    await app.see('demo');
    await app.open('LOGIN');
    await chooseUser(app, 'Dana Demmer');
    // Spreading the text gives one key per digit: '1111' becomes four presses.
    await app.press(...'1111');
    await app.seeNotice('incorrect');
    await app.screenshot('pin');
    await app.press(...'2580');
    await untilIn(app, 'Dana Demmer');
    expect(lastLogin(app).headers['principal-type']).toBe('#');

    await app.openLogin();
    // The bank drops the PIN while the application still offers it. The right digits now fail, the
    // password takes over, and by the end of that login the application has sent one request to
    // delete the PIN.
    owner.devicePins.clear();
    await app.press(...'2580');
    await app.seeNotice('The device PIN is not active anymore');
    await app.submitLogin('demo');
    await untilIn(app, 'Dana Demmer');
    expect(app.sent('DELETE /device-pins/pin-5')).toEqual([{}]);
  },
);

it('logs in by a PIN whose owner has no login name and no password', async () => {
  const app = await start({ phone: 'android', width: 320 });
  const { bank } = app.server;
  const owner = bank.members.get('demo');
  // Without a login name, the provider is the way in here, and the PIN set up afterwards has to be
  // enough to log in again.
  Object.assign(owner, { username: '' });
  await app.openLogin();
  await app.signInAtProvider('Dana Demmer');
  await app.until('HOME');
  await app.open('PIN_CONFIGURATION');
  await app.press(...'2580', 'Next', ...'2580', 'Submit');
  await app.seeNotice('PIN has been set');
  await app.restart();
  await app.see('Dana Demmer');
  await app.screenshot('pinOnly');
  await app.press(...'2580');
  await untilIn(app, 'Dana Demmer');

  await app.open('EDIT_CONTACT_INFO', { userId: 'self' });
  await app.fill('Name', 'Evening work');
  await app.tap('Next');
  // The text gives the label of the box, its `autocomplete` value and the user it belongs to. As
  // this member has no login name, a dash stands in its place.
  expect(await findPasswordBoxes(app)).toEqual(['Password: one-time-code of "-"']);
});

it('logs a trusted device in, with a new proof when the old one expired, until it is trusted no more', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  await app.trustDevice('demo');
  await app.page.evaluate(() => core.Configuration.setAutoLoginWithTrustedDevice(true));
  await app.openLogin();
  await app.button('Scan QR').waitFor();
  await app.screenshot('trusted');
  // Changes the confirmation after the login page has loaded. The login must carry the new id 2,
  // and no `authorization` header, as no password is involved.
  bank.use(LoginSettings).confirmationId = '2';
  await app.tap('Login with trusted device');
  await untilIn(app, 'Dana Demmer');
  expect(lastLogin(app).query).toMatchObject({ deviceConfirmationId: '2', deviceId: '7' });
  expect(lastLogin(app).headers.authorization).toBeUndefined();

  await app.restart();
  await untilIn(app, 'Dana Demmer');
  await app.openLogin();
  // Refuses twice, so that a second try with a new proof fails too. Such a refusal doesn't end the
  // trust: the button is there again at the next login.
  app.server.faults.add({
    path: '/auth/session',
    method: 'POST',
    times: 2,
    status: 401,
    body: { code: 'login' },
  });
  await app.tap('Login with trusted device');
  await app.seeNotice('incorrect');
  await app.screenshot('trustRefused');
  await app.submitLogin('demo');
  await untilIn(app, 'Dana Demmer');

  await app.openLogin();
  bank.members.get('demo').trustedDevices.clear();
  await app.tap('Login with trusted device');
  await app.seeNotice('This device is not trusted anymore');
  await app.submitLogin('demo');
  await untilIn(app, 'Dana Demmer');
});

it('logs in by password on a phone that somebody has stopped trusting meanwhile', async () => {
  const app = await start({ as: 'demo' });
  await app.trustDevice('demo');
  await app.openLogin();
  // The login page must have loaded while the phone was still trusted. Otherwise the application
  // would learn of the lost trust before the login instead of during it.
  await app.untilQuiet();
  app.server.bank.members.get('demo').trustedDevices.clear();
  await app.submitLogin('demo');
  await untilIn(app, 'Dana Demmer');
  await app.seeNotice('This device is not trusted anymore');
});

it('keeps the trust, the PIN and the user while a proxy answers in place of the bank', async () => {
  const app = await start({ as: 'demo' });
  await app.trustDevice('demo');
  await app.page.evaluate(() => {
    core.Configuration.setAutoLoginWithTrustedDevice(true);
    core.Configuration.setPinResult({ pin: { id: '5' }, principal: 'pin-5', salt: 'salt' });
  });
  const { faults } = app.server;
  // The answer looks like a success but holds nothing the bank would send. With `times: 0` it is
  // repeated until the faults are cleared.
  const answer = { times: 0, status: 200, body: { status: 'maintenance' } };
  faults.add({ path: '/api/', ...answer });
  await app.restart();
  await app.seeNotice('Could not connect');
  faults.clear();
  // Without login data in this answer, the application asks for them at the login.
  faults.add({ path: '/data-for-guest', status: 200, body: { tesmarVersion: '4.17' } });
  faults.add({ path: '/auth/', ...answer });
  await app.tap('Retry');
  await app.until('LOGIN');
  await app.tap('Login with trusted device');
  await app.seeNotice('Could not connect');
  const getSettings = () => app.page.evaluate(() => core.Configuration.getSettings());
  const trusted = { principal: 'demo', deviceActivation: { device: { id: '7' } } };
  expect(await getSettings()).toMatchObject({ ...trusted, pinResult: { principal: 'pin-5' } });

  faults.clear();
  // This time the fault is limited to the session path, so that the false answer meets the login
  // request itself.
  faults.add({ path: '/auth/session', ...answer });
  // The same notice was seen just before, so waiting for its text alone could pass too early. The
  // response is awaited as well, and the wait starts before the tap so as not to miss it.
  await Promise.all([app.page.waitForResponse(/\/auth\/session/), app.tap('Login with trusted device')]);
  await app.seeNotice('Could not connect');
  expect(await getSettings()).toMatchObject(trusted);
  faults.clear();
  await app.tap('Login with trusted device');
  await untilIn(app, 'Dana Demmer');
});

it('forgets the trust and the PIN at once if the bank has dropped both, and tells of one after the other', async () => {
  const app = await start({ as: 'demo' });
  const demo = app.server.bank.members.get('demo');
  await app.trustDevice('demo');
  // The application is told of a PIN that the bank doesn't have. Together with the cleared trust,
  // both are invalid at the next login.
  await app.page.evaluate(() =>
    core.Configuration.setPinResult({ pin: { id: '5' }, principal: 'pin-5', salt: 'salt' }),
  );
  demo.trustedDevices.clear();
  await app.openLogin();
  await app.seeNotice('This device is not trusted anymore');
  const settings = await app.page.evaluate(() => core.Configuration.getSettings());
  expect(settings).toMatchObject({ deviceActivation: null, pinResult: null });
  await app.logIn('ben');
  await app.openLogin();
  // The lost PIN belongs to demo, so nothing is told while ben is the current user. The notice
  // waits for demo's next login page, and is then shown once.
  expect(await app.notice.count()).toBe(0);
  await chooseUser(app, 'Dana Demmer');
  await app.submitLogin('demo');
  await untilIn(app, 'Dana Demmer');
  await app.openLogin();
  await app.seeNotice('The device PIN is not active anymore');
  await app.open('LOGIN');
  expect(await app.notice.count()).toBe(0);
});

it("accepts an identity provider's response only when it was requested, and links an unknown account", async () => {
  const app = await start({ phone: 'ios' });
  const { bank } = app.server;
  await app.openLogin();
  // The session in this answer is a real one, so the link would log ben in if the application took
  // it. It must not even send a request with it.
  const forged = { status: 'loginLink', sessionToken: bank.sessions.start(bank.members.get('ben')).token };
  await app.openLink(`tesmar://identityProviderLogin?result=${encodeURIComponent(JSON.stringify(forged))}`);
  await app.seeNotice('unexpected error');
  expect(await app.requests()).toEqual([]);

  // The address for the provider's page leads back into the application instead of to a website,
  // and must be refused.
  app.server.faults.add({ path: '/townPass/login', status: 200, body: { url: 'tesmar://accounts' } });
  await app.tap('Close');
  await app.tap('Continue with TownPass');
  await app.seeNotice('unexpected error');

  await app.signInAtProvider('Robin Newcomer');
  await app.seeNotice(/robin@townpass.example.*'Continue with TownPass'/);
  await app.screenshot('noMatch');
  await app.logIn('ben');
  await app.openLogin();
  // This link is opened before anybody is logged in. It has to wait through the detour to the
  // provider and lead to the help page afterwards.
  await app.openLink('tesmar://help');
  await app.signInAtProvider('Robin Newcomer');
  await untilIn(app, 'Ben Okafor');
  await app.until('HELP');
});

it.each([
  { anchor: 'LOGIN', choice: 0, told: 'unexpected error' },
  { anchor: 'PUBLIC_REGISTRATION', choice: 1, told: 'Now you can login' },
  { anchor: 'PUBLIC_REGISTRATION', choice: 1, told: 'Now you can login', isLost: true },
] as const)(
  "leads on if a provider's answer at $anchor brings a session that has ended already, or can't be loaded",
  async (row) => {
    const app = await start({ phone: 'android' });
    const { bank } = app.server;
    bank.use(Registrations).trustsProviders = true;
    await app.open(row.anchor, { group: 'members' });
    const provider = await app.goOutside('Continue with TownPass');
    await provider.waitForLoadState();
    // The test sends the provider's form itself, to get the link as text. So it can end the
    // session, or cut the connection, before the application receives the link.
    const link = await (await fetch(`${provider.url()}?choice=${row.choice}`, { method: 'POST' })).text();
    // Only the last row has `isLost`, hence the check with `in`. In the other rows the sessions of
    // all members end, whichever of them the provider's answer has logged in.
    if ('isLost' in row) app.server.faults.add({ path: '/api/auth', drop: true });
    else for (const member of bank.members.all) bank.sessions.expire(member);
    await app.openLink(link);
    await app.seeNotice(row.told);
    await app.until('LOGIN');
    await app.signInAtProvider('Dana Demmer');
    await untilIn(app, 'Dana Demmer');
  },
);

it('validates a registration by its link, whose user becomes the current one only on a new device', async () => {
  const app = await start({ phone: 'android' });
  const validate = async (id: string, value: string) => {
    const principals = [
      { value, type: { id: '1', name: 'Login name' }, channels: [{ internalName: 'mobile' }] },
    ];
    const body = { status: 'active', user: { id, display: `User ${id}` }, principals };
    app.server.faults.add({ path: '/validate/registration/key', status: 200, body });
    await app.openLink('tesmar://validateRegistration?key=key');
    await app.seeNotice(`Login name: ${value}`);
  };
  // The tags in this value must appear in the notice as typed, not take effect as markup.
  await validate('1', '<b>new</b>');
  await validate('2', 'intruder');
  // The second link was valid too, but user 1 was there first and stays the current one.
  await app.see('User 1');
});

async function changeEmail(app: App, email: string, user = 'self'): Promise<void> {
  await app.open('EDIT_USER', { id: user });
  await app.fill('E-mail', email);
  await app.tap(/^(Next|Save)$/);
  const password = app.content.locator('.authenticationForm input[type=password]');
  // The form asks for a password only in some cases, such as when the first button is Next.
  // Without a password box, the change is already on its way.
  if ((await password.count()) > 0) await enterPassword(app);
  await app.seeNotice('has been edited');
}

it('remembers the name that members change themselves, and lets one that is refused be corrected', async () => {
  const app = await start({ as: 'broker', phone: 'android' });
  const ben = app.server.bank.members.get('ben');
  await app.openLogin();
  await app.submitLogin(ben.email);
  await app.tapOnPhone('Accept');
  await app.untilLoggedIn();
  await changeEmail(app, 'ben@river.example');
  await app.openLogin();
  await app.see('ben@river.example');
  await app.tap('Login with fingerprint');
  await app.tapOnPhone('Accept');
  await untilIn(app, 'Ben Okafor');

  await app.logIn('broker');
  // Now somebody else changes the address, of which ben's entry on the phone learns nothing. It
  // still holds the old one, and the bank refuses it.
  await changeEmail(app, 'okafor@river.example', ben.id);
  await app.openLogin();
  await chooseUser(app, 'Ben Okafor');
  expect(await findPasswordBoxes(app)).toEqual(['Password: current-password of "ben@river.example"']);
  await app.submitLogin('ben@river.example');
  await app.seeNotice('The given user / password are incorrect');
  expect(await findPasswordBoxes(app)).toEqual(['Password: current-password of User']);
  await app.screenshot('refusedName');
  const name = app.page.locator('.principalInput input');
  // The refused name is offered for correction instead of an empty box.
  expect(await name.inputValue()).toBe('ben@river.example');
  await name.fill('okafor@river.example');
  await app.fill('Password', '1234');
  await app.tap('Login');
  await untilIn(app, 'Ben Okafor');
  await app.openLogin();
  await app.see('okafor@river.example');
  // The corrected name is remembered by now. After a wrong password, typing the password again
  // must therefore be enough.
  await app.submitLogin('okafor@river.example', 'wrong');
  await app.seeNotice('The given user / password are incorrect');
  await app.fill('Password', '1234');
  await app.tap('Login');
  await untilIn(app, 'Ben Okafor');
});

it.each([
  ['password', undefined, undefined],
  ['fingerprint', 'android', 'username'],
] as const)('takes another name once the bank refuses addresses: %s', async (way, phone, type) => {
  const app = await start({ as: 'anna', phone });
  const { bank } = app.server;
  const { email } = bank.members.get('ben');
  const settings = bank.use(LoginSettings);
  const name = app.page.locator('.principalInput input');
  // The pattern fits the plain button as well as the one for the fingerprint. With a phone, the
  // finger has to be accepted at each try.
  const logIn = async () => {
    await app.tap(/^Login/);
    if (phone) await app.tapOnPhone('Accept');
  };
  await app.openLogin();
  await app.submitLogin(email);
  if (phone) await app.tapOnPhone('Accept');
  await app.untilLoggedIn();

  settings.principalTypes = settings.principalTypes.filter((taken) => taken !== EMAIL);
  settings.defaultPrincipalType = type;
  await app.openLogin();
  expect(await name.count()).toBe(0);
  // The password is typed once for both tries: when the bank refuses the name, the box must keep
  // its content.
  if (!phone) await app.fill('Password', '1234');
  await logIn();
  await app.seeNotice('The given user is invalid');
  await app.screenshot(`withdrawn-${way}`);
  expect(await name.inputValue()).toBe(email);
  await name.fill('ben');
  await logIn();
  await untilIn(app, 'Ben Okafor');
  await app.openLogin();
  await app.see('Ben Okafor', 'ben');
  // The box for the name was opened by the refusal of ben's name, and must not stay open for
  // another user.
  await chooseUser(app, /^Anna/);
  expect(await name.count()).toBe(0);
});
