/*
 * Checks that members who share a phone, which may also be a till, don't get or lose each other's
 * data when a response arrives late or not at all. `kept` takes a snapshot for the current user,
 * `interrupt` runs a list of errands as the shop and cuts in before their responses, and a second
 * snapshot shows what has changed. The remaining tests deal with who may remove a till, and with
 * answers of the phone itself that `holdPhone` delays until the user has moved on.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { DevicePins } from '../demo/server/features/devices/devicePins';
import { type App, journey } from './journey';
import { holdAnswer } from './journey/paying';
import { assignTill, enterCode, openSecurity } from './journey/trusting';

declare const core: typeof Core;

const { start } = journey();

/** What the phone keeps for its current user, and as a point of sale. */
const kept = (app: App) =>
  app.page.evaluate(() => {
    const { Configuration } = core;
    // The device and the PIN are reduced to their identifiers, with null for a missing one, so
    // that two snapshots can be compared with `toEqual`. `tillOwner` comes from a separate entry:
    // it belongs to the phone and not to the current user.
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
  // The bank and the phone must hold the same principal, such as pin-ben, so the PIN is entered on
  // both sides. The phone's half goes to the settings of the current user, which is why the member
  // has to be logged in.
  const pin = { id: `PIN of ${username}`, principal: `pin-${username}` };
  const owner = getMember(app, username);
  app.server.bank.use(DevicePins).all.push({ ...pin, owner, name: '' });
  owner.devicePins.set(pin.principal, 'salt2580');
  await app.trustDevice(username, `phone of ${username}`);
  await app.page.evaluate((result) => core.Configuration.setPinResult(result), { ...pin, pin });
  await app.page.evaluate((name) => core.Configuration.setDeviceName(name), `Phone of ${username}`);
}

/**
 * The phone's question about storing the password has to be answered before the login can finish,
 * so accepting comes before the wait.
 */
async function logInWithFinger(app: App, username: string): Promise<void> {
  await app.openLogin();
  await app.submitLogin(username);
  await app.tapOnPhone('Accept');
  await app.untilLoggedIn();
}

/**
 * Sends one request, whose response changes what the phone keeps.
 * @param finish what the member does after the response
 */
type Errand = readonly [
  address: RegExp,
  run: (app: App) => Promise<void>,
  finish?: (app: App) => Promise<void>,
];

/**
 * The pattern of an errand picks the response to hold. The one for PINs ends at the collection, so
 * it doesn't match requests about a single PIN.
 */
const SETTING: readonly Errand[] = [
  [
    /\/clients\/activate/,
    async (app) => {
      await app.open('POS_ASSIGN');
      await app.fill('Activation code', '0815');
      await app.tap('Assign POS');
    },
  ],
  [
    /\/device-pins$/,
    async (app) => {
      await app.open('PIN_CONFIGURATION');
      // Spreading the text presses one key per digit: 2, 5, 8, 0, and the same again to confirm.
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
];

/**
 * The order matters. The password becomes 'secret' first, and removing the PIN later asks for that
 * one; the device is renamed before it is removed.
 */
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
      // There must be a till before it can be unassigned. The held pattern ends in `/unassign`, so
      // the requests of the assignment pass.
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

/** What can happen between a request and its response. */
const INTERRUPTIONS = [
  ['a logout comes', false],
  ['the application is closed', true],
] as const;

/** Sends the shop's requests one after the other, and interrupts each. */
async function interrupt(app: App, errands: readonly Errand[], isRestarted: boolean): Promise<void> {
  for (const [address, run, finish] of errands) {
    // Read from the bank each time, because an earlier errand may have changed it, even if the
    // phone never got the response.
    await app.logIn('shop', getMember(app, 'shop').password);
    // Set up before the errand runs, or its response could slip through.
    const answer = await holdAnswer(app, address);
    await Promise.all([answer.arrival, run(app)]);
    if (isRestarted) {
      // The held response is not delivered in this case: the page that asked for it is gone.
      await app.restart();
    } else {
      // As when the server refuses something else, because the session is over.
      await app.page.evaluate(() => core.shell().logout());
      // Delivered after the logout, so the page has to assign the result to the member who asked,
      // not to whoever is current.
      answer.deliver();
      await finish?.(app);
    }
  }
}

it.each(INTERRUPTIONS)('keeps new secrets apart when %s before they arrive', async (_, isRestarted) => {
  const app = await start({ as: 'ben', phone: 'android' });
  await equip(app, 'ben');
  const own = await kept(app);
  await interrupt(app, SETTING, isRestarted);

  const shop = getMember(app, 'shop');
  // The response names the till's owner. Lost with the restart, it leaves no till on the phone;
  // delivered late, it still makes the phone the shop's till.
  const tillOwner = isRestarted ? null : shop.id;
  await app.logIn('ben');
  expect(await kept(app)).toEqual({ ...own, tillOwner });
  await app.logIn('shop');
  expect(await kept(app)).toMatchObject({
    trust: isRestarted ? null : [...shop.trustedDevices.keys()][0],
    pin: isRestarted ? null : app.server.bank.use(DevicePins).all.at(-1)?.principal,
    tillOwner,
    // Nobody logs in by themselves on a till.
    logsInByItself: false,
  });
  if (!isRestarted) return;
  // The bank has used up the activation code.
  await app.open('POS_ASSIGN');
  await app.see('Verification code');
});

it.each(INTERRUPTIONS)('removes nothing of others when %s before the response', async (_, isRestarted) => {
  const app = await start({ phone: 'android' });
  await logInWithFinger(app, 'ben');
  await equip(app, 'ben');
  const own = await kept(app);
  await logInWithFinger(app, 'shop');
  await equip(app, 'shop');
  await interrupt(app, CHANGING, isRestarted);

  // The reverse of the test above: here the lost response is that of the unassignment, so the
  // phone still holds the till after a restart.
  const tillOwner = isRestarted ? getMember(app, 'shop').id : null;
  await app.logIn('ben');
  expect(await kept(app)).toEqual({ ...own, tillOwner });
  await app.openLogin();
  await app.tap('Select or remove user');
  await app.tap('Corner Bakery');
  await app.tap('Login with fingerprint');
  await app.tapOnPhone('Accept');
  // After a restart the fingerprint still unlocks the old password, which the bank refuses, so the
  // new one has to be typed and stored again. In the other case `finish` has stored it already.
  if (isRestarted) {
    await app.seeNotice('you have to enroll a new fingerprint');
    await app.submitLogin('shop', 'secret');
    await app.tapOnPhone('Accept');
  }
  await app.untilLoggedIn();
  const name = isRestarted ? 'Phone of shop' : 'Till';
  // The device and the PIN must be gone in both cases, even where the phone never saw the
  // responses to their removal. The name, in contrast, stays the old one if the response to
  // renaming was lost.
  const [trust, pin, finger] = [null, null, own.finger];
  expect(await kept(app)).toEqual({ trust, pin, name, logsInByItself: false, finger, tillOwner });
});

/** The phone answers this call only after `answerLate()`. */
function holdPhone(app: App, call: string): Promise<void> {
  // Runs in the page and puts the promise's resolver on `window`. A second held call would
  // overwrite it, so hold one at a time; `answerLate()` resolves it without a value.
  return app.onPhone(({ answers }, name) => {
    const value = new Promise((resolve) => Object.assign(window, { answerLate: resolve }));
    answers[name] = { value };
  }, call);
}

it('lets only its owner take a till off the phone', async () => {
  const app = await start({ as: 'ben', phone: 'android' });
  await assignTill(app);
  // The link leads to the page without the menu, so the page itself has to withhold the button
  // from other members.
  await app.openLink('tesmar://posAssign');
  await app.until('POS_ASSIGN');
  await app.see(/can not be unassigned/);
  expect(await app.buttons()).not.toContain('Unassign POS');
  await app.logIn('shop');
  await app.openLink('tesmar://posAssign');
  await app.tap('Unassign POS');
  await app.seeNotice('The POS has been unassigned');
});

it('lets another shop clear a till only once the bank says that it is gone', async () => {
  const app = await start({ as: 'cafe', phone: 'android' });
  const { bank, faults } = app.server;
  await assignTill(app);
  const expectProtected = async () => {
    await app.open('USER_CONFIGURATION');
    // Waits until the menu is there, since an empty page would pass the next check. That pattern
    // ignores case and so covers both 'Assign POS' and 'Unassign POS'.
    await app.see(/^General settings/);
    expect(await app.content.innerText()).not.toMatch(/assign POS/i);
  };
  await expectProtected();
  await app.open('POS_ASSIGN');
  await app.see(/can not be unassigned/);

  const shop = bank.members.get('shop');
  shop.status = 'blocked';
  bank.sessions.tills.splice(0);
  // Two dropped requests cover the two attempts that follow. As long as the bank can't be asked,
  // the till counts as the shop's; the opening after them gets the answer that it is gone.
  faults.add({ path: '/api/auth', drop: true, times: 2 });
  await expectProtected();
  await app.beginToOpen('POS_ASSIGN');
  await app.seeNotice('Could not connect');
  await app.until('USER_CONFIGURATION');

  await app.open('USER_CONFIGURATION');
  await app.tap(/^Unassign POS/);
  await app.seeNotice('is not available at the moment');
  await app.screenshot('tillGone');
  await app.tap('Unassign POS');
  await app.seeNotice('The POS has been unassigned');
  await app.tap(/^Assign POS/);
  await app.tap('Send to E-mail');
  await app.seeNotice('sent to');
  await app.content.locator('input[type=password]').fill(bank.outbox.lastCode());
  await app.tap('Assign POS');
  await app.seeNotice('The POS has been assigned');
  // `toMatchObject` also compares the length of an array, so the new till must be the sole one.
  expect(bank.sessions.tills).toMatchObject([{ owner: { username: 'cafe' }, status: 'active' }]);
});

it('takes nobody back who has left the page when the phone says at last whether it stored the password', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  await assignTill(app);
  getMember(app, 'shop').confirmation = 'password';
  await app.open('POS_ASSIGN');
  await holdPhone(app, 'touchid.save');
  await app.content.locator('input[type=password]').fill('1234');
  await app.tap('Unassign POS');
  // Waits until the phone has been asked, as '[]' is the text of an empty list of calls. Leaving
  // earlier would not test the late answer.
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
  // The launch must end the session that the member's unfinished login has opened, with the
  // member's own credentials.
  expect(await app.requests({ withCredentials: true })).toContain('DELETE /auth/session as member');
  const settingsOf = await app.page.evaluate(() => core.Configuration.getCurrentUserId());
  expect(settingsOf).toBe(getMember(app, 'shop').id);

  await app.open('RECEIVE_PAYMENT');
  // The member's login continues from here, and must not move the till away from its page.
  await app.page.evaluate('answerLate()');
  await app.untilQuiet();
  await app.until('RECEIVE_PAYMENT');
});
