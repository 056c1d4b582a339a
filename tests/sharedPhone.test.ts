import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { Passwords } from '../demo/server/features/access/passwords';
import { DevicePins } from '../demo/server/features/devices/devicePins';
import { type App, journey } from './journey';
import { balanceOf, confirmWithPassword, holdAnswer, typeAmount } from './journey/paying';
import { assignTill, enterCode, openSecurity } from './journey/trusting';

declare const core: typeof Core;

const { start } = journey();

/** What the phone keeps for its current user, and as a point of sale. */
const kept = (app: App) =>
  app.page.evaluate(() => {
    const { Configuration } = core;
    const { deviceActivation, pinResult, deviceName, ...others } = Configuration.getSettings();
    return {
      trust: deviceActivation?.device?.id ?? null,
      pin: pinResult?.principal ?? null,
      name: deviceName,
      logsInByItself: others.autoLoginWithTrustedDevice || others.loginWithTrustedDeviceMode,
      finger: others.storedLoginPasswordType,
      tillOwner: Configuration.getPosEntry().accessClientOwnerId,
    };
  });

const getMember = (app: App, username: string) => app.server.bank.members.get(username);

/** Gives a member who is logged in a PIN and a trusted device, without the pages that create them. */
async function equip(app: App, username: string): Promise<void> {
  const pin = { id: `PIN of ${username}`, principal: `pin-${username}` };
  const owner = getMember(app, username);
  app.server.bank.use(DevicePins).all.push({ ...pin, owner, name: '' });
  owner.devicePins.set(pin.principal, 'salt2580');
  await app.trustDevice(username, `phone of ${username}`);
  await app.page.evaluate((result) => core.Configuration.setPinResult(result), { ...pin, pin });
  await app.page.evaluate((name) => core.Configuration.setDeviceName(name), `Phone of ${username}`);
}

async function logInWithFinger(app: App, username: string): Promise<void> {
  await app.openLogin();
  await app.submitLogin(username);
  await app.tapOnPhone('Accept');
  await app.untilLoggedIn();
}

/**
 * Sends one request, whose response changes what the phone keeps.
 * @param finish what the member does after the response, if they are still logged in
 */
type Errand = readonly [
  address: RegExp,
  run: (app: App) => Promise<void>,
  finish?: (app: App) => Promise<void>,
];

const SETTING: readonly Errand[] = [
  [
    /\/device-pins$/,
    async (app) => {
      await app.open('PIN_CONFIGURATION');
      await app.press(...'2580', 'Next', ...'2580', 'Next');
      await app.fill('Password', '1234');
      await app.tap('Submit');
    },
  ],
  [
    /\/devices\/activate$/,
    async (app) => {
      await app.open('TRUSTED_DEVICE_ACTIVATION');
      await app.tap('Next');
      await enterCode(app);
    },
  ],
  [
    /\/clients\/activate/,
    async (app) => {
      await app.open('POS_ASSIGN');
      await app.fill('Activation code', '0815');
      await app.tap('Assign POS');
    },
  ],
  [
    /\/generate$/,
    async (app) => {
      await openSecurity(app, /Telephone code/);
      await app.tap('Activate');
    },
  ],
];

const CHANGING: readonly Errand[] = [
  [
    /\/change$/,
    async (app) => {
      await openSecurity(app, /^Change Password/);
      await app.fill('Old password', '1234');
      for (const label of ['New password', 'Confirm new password']) await app.fill(label, 'secret');
      await app.tap('Change');
    },
    (app) => app.tapOnPhone('Accept'),
  ],
  [/\/auth\/session$/, (app) => openSecurity(app, /^Login automatically/)],
  [
    /\/devices\/[^/]+$/,
    async (app) => {
      await app.open('CHANGE_DEVICE_NAME');
      await app.fill('Device name', 'Till');
      await app.tap('Submit');
    },
  ],
  [
    /\/unassign$/,
    async (app) => {
      await assignTill(app);
      await app.open('POS_ASSIGN');
      await app.tap('Unassign POS');
    },
  ],
  [
    /\/device-pins\/pin-/,
    async (app) => {
      await openSecurity(app, /^Change device PIN/);
      await app.tap(app.content.locator('#remove'));
      await app.tap('Use Password');
      await app.fill('Password', 'secret');
      await app.tap('Submit');
    },
  ],
  [
    /\/devices\/[^/]+$/,
    async (app) => {
      await openSecurity(app, /^Remove trusted device/);
      await app.tap('Yes');
    },
  ],
];

/** What happens after the requests were sent, and before their responses come. */
type Moment = 'left' | 'chosen' | 'replaced' | 'restarted';

async function chooseUser(app: App, name: string): Promise<void> {
  await app.tap('Select or remove user');
  await app.tap(name);
}

async function passTo(moment: Moment, app: App): Promise<void> {
  if (moment === 'restarted') await app.restart();
  if (moment === 'replaced') await app.logIn('ben');
  if (moment !== 'chosen') return;
  await app.openLogin();
  await chooseUser(app, 'Ben Okafor');
}

async function sendLate(app: App, errands: readonly Errand[], moment: Moment): Promise<void> {
  const answers: [Awaited<ReturnType<typeof holdAnswer>>, Errand[2]][] = [];
  for (const [address, run, finish] of errands) {
    answers.push([await holdAnswer(app, address), finish]);
    await Promise.all([app.page.waitForRequest(address), run(app)]);
    await app.open('HELP');
  }
  await passTo(moment, app);
  for (const [answer, finish] of answers) {
    answer.deliver();
    if (moment === 'left') await finish?.(app);
  }
  await app.untilQuiet();
}

const CASES: [told: string, moment: Moment][] = [
  ['has left the pages', 'left'],
  ['has logged out, while another one is chosen', 'chosen'],
  ['has logged out, while another one is logged in', 'replaced'],
  ['has closed the application', 'restarted'],
];

it.each(CASES)('keeps new secrets apart for a member who %s', async (_, moment) => {
  const app = await start({ as: 'ben', phone: 'android' });
  await equip(app, 'ben');
  const own = await kept(app);
  await app.logIn('shop');
  await sendLate(app, SETTING, moment);
  const { bank } = app.server;
  const code = bank.use(Passwords).telephoneCodes.get(getMember(app, 'shop'));
  if (moment !== 'left') expect((await app.notice.allInnerTexts()).join()).not.toContain(code);

  const isLost = moment === 'restarted';
  const tillOwner = isLost ? null : getMember(app, 'shop').id;
  await app.logIn('ben');
  expect(await kept(app)).toEqual({ ...own, tillOwner });
  await app.logIn('shop');
  expect(await kept(app)).toMatchObject({
    trust: isLost ? null : [...getMember(app, 'shop').trustedDevices.keys()][0],
    pin: isLost ? null : bank.use(DevicePins).all.at(-1)?.principal,
    tillOwner,
    // A till doesn't log in by itself: for a member who is still logged in, it depends on which response comes first.
    ...(moment !== 'left' && { logsInByItself: false }),
  });
  if (moment === 'chosen' || moment === 'replaced') await app.seeNotice(`value is ${code}`);
  if (!isLost) return;
  await app.open('POS_ASSIGN');
  await app.see('Verification code');
});

it.each(CASES)('removes nothing of others for a member who %s', async (_, moment) => {
  const app = await start({ phone: 'android' });
  await logInWithFinger(app, 'ben');
  await equip(app, 'ben');
  const own = await kept(app);
  await logInWithFinger(app, 'shop');
  await equip(app, 'shop');
  await sendLate(app, CHANGING, moment);

  const isLost = moment === 'restarted';
  const tillOwner = isLost ? getMember(app, 'shop').id : null;
  await app.logIn('ben');
  expect(await kept(app)).toEqual({ ...own, tillOwner });
  await app.openLogin();
  await chooseUser(app, 'Corner Bakery');
  await app.tap('Login with fingerprint');
  await app.tapOnPhone('Accept');
  if (moment !== 'left') {
    await app.seeNotice('you have to enroll a new fingerprint');
    await app.submitLogin('shop', 'secret');
    await app.tapOnPhone('Accept');
  }
  await app.untilLoggedIn();
  const name = isLost ? 'Phone of shop' : 'Till';
  const [trust, pin, finger] = [null, null, own.finger];
  expect(await kept(app)).toEqual({ trust, pin, name, logsInByItself: false, finger, tillOwner });
});

it('asks nobody for a second code who has logged in again before the phone became trusted', async () => {
  const app = await start({ as: 'felix', phone: 'android' });
  const answer = await holdAnswer(app, /\/devices\/activate$/);
  await app.tap('Next');
  await Promise.all([app.page.waitForRequest(/\/devices\/activate$/), enterCode(app)]);
  await app.logIn('felix');
  await app.until('TRUSTED_DEVICE_ACTIVATION');
  answer.deliver();
  await app.seeNotice('now activated as trusted');
  await app.tap('Next');
  await app.until('HOME');
  expect(getMember(app, 'felix').trustedDevices.size).toBe(1);
});

it('uses up no second code for a till that was assigned after its owner had opened the form again', async () => {
  const app = await start({ as: 'shop', phone: 'ios' });
  await app.open('POS_ASSIGN');
  await app.fill('Activation code', '0815');
  const answer = await holdAnswer(app, /\/clients\/activate/);
  await Promise.all([app.page.waitForRequest(/\/clients\/activate/), app.tap('Assign POS')]);
  await app.open('HELP');
  await app.open('POS_ASSIGN');
  answer.deliver();
  await app.untilQuiet();
  await app.requests();
  await app.fill('Verification code', '1234');
  await app.tap('Assign POS');
  await app.button('Unassign POS').waitFor();
  expect((await app.requests()).join()).not.toContain('POST');
});

it('shows the result of an operation to nobody else, and lets them run it, too', async () => {
  const app = await start({ as: 'demo' });
  const answer = await holdAnswer(app, /\/run/);
  const ask = async () => {
    await app.tap('Ask for a call');
    await app.tap('Yes');
  };
  await Promise.all([app.page.waitForRequest(/\/run/), ask()]);
  await app.logIn('shop');
  await ask();
  await expect.poll(() => app.notice.allInnerTexts()).toEqual([expect.stringMatching('Corner Bakery')]);
  await app.logIn('ben');
  answer.deliver();
  await app.untilQuiet();
  expect(await app.notice.count()).toBe(0);
});

it('tells the outcome of a payment after the end of the session, but to nobody who has logged in', async () => {
  const app = await start({ as: 'ben' });
  const { members, sessions } = app.server.bank;
  // Anybody can read the login page, so it doesn't name the other party.
  const told = '€ 2.50: The payment was successful';
  for (const [end, notice] of [
    [() => app.openLogin(), told],
    [async () => sessions.expire(members.get('demo')), told],
    [() => app.logIn('ben'), ''],
  ] as const) {
    await app.logIn('demo');
    await app.open('MAKE_PAYMENT', { id: members.get('ben').id });
    await typeAmount(app, '2.50');
    await app.tap('Make payment');
    await app.until('CONFIRM_PAYMENT');
    const answer = await holdAnswer(app, /\/self\/payments$/);
    const before = balanceOf(app, 'demo');
    await confirmWithPassword(app);
    await expect.poll(() => balanceOf(app, 'demo')).toBeLessThan(before);
    await end();
    answer.deliver();
    await app.until(notice ? 'LOGIN' : 'HOME');
    await app.untilQuiet();
    expect((await app.notice.allInnerTexts()).join()).toBe(notice);
  }
});

/** The phone answers this call only after `answerLate()`. */
function holdPhone(app: App, call: string): Promise<void> {
  return app.onPhone(({ answers }, name) => {
    const value = new Promise((resolve) => Object.assign(window, { answerLate: resolve }));
    answers[name] = { value };
  }, call);
}

it('lets only its owner take a till off the phone', async () => {
  const app = await start({ as: 'ben', phone: 'android' });
  await assignTill(app);
  await app.openLink('tesmar://posAssign');
  await app.until('POS_ASSIGN');
  await app.see(/can not be unassigned/);
  expect(await app.buttons()).not.toContain('Unassign POS');
  await app.logIn('shop');
  await app.openLink('tesmar://posAssign');
  await app.tap('Unassign POS');
  await app.seeNotice('The POS has been unassigned');
});

it('takes nobody back who has left the page when the phone says at last whether it stored the password', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  await assignTill(app);
  getMember(app, 'shop').confirmation = 'password';
  await app.open('POS_ASSIGN');
  await holdPhone(app, 'touchid.save');
  await app.content.locator('input[type=password]').fill('1234');
  await app.tap('Unassign POS');
  await expect.poll(() => app.phoneCalls('save')).not.toBe('[]');
  await app.open('HELP');
  await app.page.evaluate('answerLate()');
  await app.untilQuiet();
  await app.until('HELP');
});

it("launches a till for its shop while the phone still asks about storing a member's password", async () => {
  const app = await start({ as: 'ben', phone: 'android' });
  await assignTill(app);
  await app.openLogin();
  await holdPhone(app, 'touchid.save');
  await app.submitLogin('ben');
  await expect.poll(() => app.phoneCalls('save')).not.toBe('[]');
  await app.requests();
  await app.tap('Launch POS');
  await app.until('HOME');
  await app.see(/Owner: Corner Bakery/);
  expect(await app.requests({ withCredentials: true })).toContain('DELETE /auth/session as member');
  const settingsOf = await app.page.evaluate(() => core.Configuration.getCurrentUserId());
  expect(settingsOf).toBe(getMember(app, 'shop').id);

  await app.open('RECEIVE_PAYMENT');
  await app.page.evaluate('answerLate()');
  await app.untilQuiet();
  await app.until('RECEIVE_PAYMENT');
});
