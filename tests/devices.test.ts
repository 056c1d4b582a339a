/*
 * Walks through the ways in which a member secures a phone: a device PIN, trust by a code or by
 * another phone, and a stored fingerprint. Each test operates the pages as a user would, then
 * compares what the page has stored with what the demo bank holds, since the two can drift apart
 * when an answer is lost. Bank objects such as policies and members are changed in the middle of a
 * test to reach the next case. Several tests restart the application to prove that a setting lasts
 * and decides how the login goes.
 */
import { describe, expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { DevicePolicies } from '../demo/server/features/devices/DevicePolicies';
import { DevicePins } from '../demo/server/features/devices/devicePins';
import { TrustedDevices } from '../demo/server/features/devices/trustedDevices';
import { type App, journey } from './journey';
import { answerAsDevice, confirmationCode } from './journey/confirming';
import { holdAnswer, typeAmount, UNCLEAR } from './journey/paying';
import { enterCode, openSecurity } from './journey/trusting';

/**
 * Exists only inside the page, so it can be used just in functions that are passed to evaluate.
 * The import above gives it a type and loads nothing.
 */
declare const core: typeof Core;

const { start, demonstrate } = journey();

/** What a phone says that has become trusted, if its owner isn't asked for anything at the next login. */
const LOGS_IN =
  /logged in automatically, unless you choose “Require authentication to login” in the settings/;

/**
 * Reads the settings from the page at each call, so a result that was kept earlier can be compared
 * with the present state.
 */
const stored = (app: App) => app.page.evaluate(() => core.Configuration.getSettings());
/** Found by its id, since the keypad has a key of the same name. */
const removeButton = (app: App) => app.content.locator('#remove');

it('sets a PIN, logs in with it, changes, names and removes it', async () => {
  const app = await start({ as: 'demo' });
  // Taken once and looked at again after the renaming and the removal, so it has to be the bank's
  // live list and not a copy.
  const pins = app.server.bank.use(DevicePins).all;
  await openSecurity(app, /^Set device PIN/);
  // Spreading the text presses one key for each digit. Three digits are refused but stay typed, so
  // the single 0 that follows completes 2580. The repetition 2581 then differs in its last digit.
  await app.press(...'258', 'Next');
  await app.seeNotice('New PIN must have 4 digits');
  await app.screenshot('pinNew');
  await app.press('0', 'Next', ...'2581', 'Next');
  await app.seeNotice('does not match');
  await app.press(...'1111', 'Next', ...'1111', 'Next');
  await app.seeNotice('too easy to guess');
  // A PIN with a leading zero shows that it is handled as text: as a number, 0258 would become 258
  // and be too short.
  await app.press(...'0258', 'Next', ...'0258', 'Next');
  await expect.poll(() => app.title.innerText()).toBe('Set device PIN');
  await app.field('Password').press('Enter');
  await app.seeNotice('Password is required');
  await app.fill('Password', 'wrong');
  await app.screenshot('pinPassword');
  await app.tap('Submit');
  await app.seeNotice('Invalid');
  await app.fill('Password', '1234');
  await app.tap('Submit');
  await app.until('SECURITY_SETTINGS');
  await app.seeNotice('PIN has been set successfully');
  await app.screenshot('security');

  await app.restart();
  await app.press(...'0258');
  await app.until('HOME');

  await openSecurity(app, /^Change device PIN/);
  await app.press(...'7913', 'Next', ...'7913', 'Next', 'Submit');
  await app.seeNotice('PIN is required');
  await app.tap('Use Password');
  // The notice about the missing PIN has to go first, so that the next one is surely about the
  // password.
  await app.notice.waitFor({ state: 'hidden' });
  await app.tap('Submit');
  await app.seeNotice('Password is required');
  // This password is typed and then given up in favour of the PIN. The request checked below must
  // hold the current PIN and no password.
  await app.fill('Password', 'not sent');
  await app.press('Use device PIN', ...'0258');
  await app.screenshot('pinCurrent');
  // Kept to prove that an unclear answer leaves the stored PIN data alone, and to work out what
  // the successful request has to contain.
  const former = (await stored(app)).pinResult;
  // A proxy may answer in place of the bank.
  app.server.faults.add({
    path: '/device-pins',
    method: 'POST',
    status: 200,
    body: { status: 'maintenance' },
  });
  // The answer has status 200 but not the content of a changed PIN, so success can't be judged by
  // the status alone. What was typed stays, and a second tap sends it again.
  await app.tap('Submit');
  await app.see(UNCLEAR);
  expect((await stored(app)).pinResult).toEqual(former);
  await app.tap('Submit');
  await app.seeNotice('PIN has been changed');
  // The new PIN goes out as typed, while the current one is preceded by the stored salt. The
  // locator tells the server which PIN is meant. An exact comparison also excludes further fields.
  expect(app.sent('POST /device-pins').at(-1)).toEqual({
    name: expect.any(String),
    pin: '7913',
    currentPin: `${former?.salt}0258`,
    pinLocator: former?.principal,
  });

  await app.open('CHANGE_DEVICE_NAME');
  // The spaces around the name are cut off, and the tags have to survive as plain text.
  await app.fill('Device name', ' <i>Mine</i> ');
  await app.screenshot('name');
  await app.tap('Submit');
  await app.seeNotice('Device name changed');
  expect(pins.map(({ name }) => name)).toEqual(['<i>Mine</i>']);

  await app.tap(/^Change device PIN/);
  // Going back from the removal returns to the page for changing the PIN and removes nothing. The
  // second attempt goes through.
  await app.tap(removeButton(app));
  await app.back();
  await app.see('Change device PIN');
  await app.tap(removeButton(app));
  await app.tap('Submit');
  await app.seeNotice('PIN is required');
  await app.press(...'7913', 'Submit');
  await app.until('SECURITY_SETTINGS');
  await app.seeNotice('PIN has been removed');
  // Each PIN or password that the server has refused or taken was typed.
  const sent = app.server.seen.filter(({ url, method }) => url.includes('/device-pins') && method !== 'GET');
  // In order: the wrong password, the right one, the change that got the unclear answer, the
  // change that worked, the renaming and the removal. Empty fields and PINs that the phone itself
  // refused never reached the server.
  expect(sent.map(({ method }) => method)).toEqual(['POST', 'POST', 'POST', 'POST', 'PUT', 'DELETE']);
  expect([pins, (await stored(app)).pinResult]).toEqual([[], null]);
});

it("loads a new screen keyboard for the password, and asks an old server's member for no password", async () => {
  const app = await start({ as: 'ben' });
  const { bank, settings } = app.server;
  const ben = bank.members.get('ben');
  ben.confirmation = 'keyboard';
  const keyboard = bank.credentials.inputFor(ben);
  bank.views.dataForLogin.add(() => ({ loginPasswordInput: keyboard }));
  // Leaves the page with the kind of password but no keys, so it has to fetch the keyboard before
  // the password can be typed. The view added above supplies the whole keyboard.
  await app.page.evaluate(
    (loginPasswordInput) => {
      Object.assign(core.Configuration.getGuestData()?.dataForLogin ?? {}, { loginPasswordInput });
    },
    { passwordType: keyboard?.passwordType },
  );
  await openSecurity(app, /^Set device PIN/);
  // Each key of the screen keyboard carries two digits. The four pressed here contain 1, 2, 3 and
  // 4 in turn, which spells the password.
  await app.press(...'2580', 'Next', ...'2580', 'Next', '1 7', '2 9', '6 3', '4 0', 'Submit');
  await app.seeNotice('PIN has been set');

  settings.tesmarVersion = '4.12';
  // The page has to load its data again to notice the older version. The removal then goes through
  // without a confirmation, and its request has an empty object as its body.
  await app.page.evaluate(() => core.shell().navigation.reloadGeneralData());
  await app.until('HOME');
  await openSecurity(app, /^Change device PIN/);
  await app.tap(removeButton(app));
  await app.seeNotice('PIN has been removed');
  expect(app.server.seen.find(({ method, url }) => method === 'DELETE' && url.includes('pins'))?.body).toBe(
    '{}',
  );
});

it('makes the phone trusted by a code, and then logs in by itself until that is switched off', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank, faults } = app.server;
  const demo = bank.members.get('demo');
  // With a second verified number the member has a choice of phones. The field for it is absent at
  // first and appears once SMS is chosen.
  demo.phones.push({ id: '9', kind: 'mobile', name: 'Work', number: '+49170555', verified: true });
  await openSecurity(app, /^Make this device trusted/);
  expect(await app.field('Phone').count()).toBe(0);
  await app.tap('Next');
  await app.see(/sent to demo@example.org.*spam folder/);
  await app.back();
  await app.tap('SMS');
  await app.tap(app.field('Phone'));
  await app.press('Work', 'Confirm');
  await app.screenshot('medium');
  await app.press('Next', 'Resend code');
  await app.seeNotice('code was sent');
  expect(bank.outbox.letters.at(-1)?.to).toBe('+49170555');
  await app.tap('Submit');
  await app.seeNotice('code is wrong');
  // The bank trusts the phone, but the phone never gets the key: it needs a new code.
  const answer = await holdAnswer(app, '**/devices/activate');
  answer.lose();
  await app.fill('Confirmation code', bank.outbox.lastCode());
  await app.tap('Submit');
  await app.see(UNCLEAR);
  // Takes back the trust whose key was lost. It would otherwise remain after the removal at the
  // end, where the bank must have no trusted device left.
  demo.trustedDevices.clear();
  await app.tap('Resend code');
  await app.seeNotice('code was sent');
  // A code with leading zeros has to arrive unshortened: read as a number, 004711 would be 4711
  // and no longer match.
  Object.assign(bank.use(TrustedDevices).candidates.get(demo) ?? {}, { code: '004711' });
  await app.fill('Confirmation code', '004711');
  await app.screenshot('code');
  await app.tap('Submit');
  await app.until('SECURITY_SETTINGS');
  await app.seeNotice('now activated as trusted');
  await app.seeNotice(LOGS_IN);
  await app.screenshot('trusted');

  await app.restart();
  await app.until('HOME');

  // If the bank refuses to change the session, the phone must not switch the automatic login off
  // on its own. Both settings are still true after the refusal, and the same tap works the next
  // time.
  faults.add({ path: '/auth/session', method: 'PUT', status: 403, body: { code: 'permissionDenied' } });
  await openSecurity(app, /^Require authentication/);
  await app.seeNotice('permission');
  expect(await stored(app)).toMatchObject({
    autoLoginWithTrustedDevice: true,
    loginWithTrustedDeviceMode: true,
  });
  await app.tap(/^Require authentication/);
  await app.seeNotice('is disabled');
  await app.restart();
  await app.until('LOGIN');

  await app.logIn('demo');
  await app.open('CHANGE_DEVICE_NAME');
  await app.fill('Device name', 'Old one');
  await app.tap('Submit');
  await app.seeNotice('Device name changed');
  // The new name has to reach the list of trusted devices too, which the bank keeps apart from the
  // PINs.
  expect([...bank.use(TrustedDevices).names.values()]).toContain('Old one');
  await openSecurity(app, /^Remove trusted device/);
  await app.tap('Yes');
  await app.until('DISABLE_TRUSTED_DEVICE');
  await app.fill('Password', '1234');
  await app.screenshot('disable');
  await app.tap('Confirm');
  await app.until('SECURITY_SETTINGS');
  await app.seeNotice('no longer trusted');
  expect([demo.trustedDevices.size, (await stored(app)).deviceActivation]).toEqual([0, null]);
});

it.each(['4.17', '4.15', '4.13', '4.12', '4.10'])(
  'offers a PIN and to trust the device after the login to a %s server',
  async (version) => {
    const app = await start({ version, width: 320 });
    // Ends at the offer of a PIN. The second call thereby also proves that declining once doesn't
    // stop the offers.
    const logIn = async () => {
      await app.openLogin();
      await app.submitLogin('emma');
      await app.until('PIN_CONFIGURATION');
    };
    await logIn();
    await app.screenshot('pinWizard');
    await app.tap('Not now');
    await app.until('TRUSTED_DEVICE_ACTIVATION');
    await app.screenshot('trustWizard');
    await app.back();
    await app.seeNotice('not activated as trusted nor the PIN');
    // Leaving both steps is remembered per offer, which is what lets the application ask again at
    // the next login.
    expect(await stored(app)).toMatchObject({ pinPrompt: 2, trustedDevicePrompt: 2 });

    await logIn();
    await app.press(...'2580', 'Next', ...'2580', 'Next');
    await app.until('TRUSTED_DEVICE_ACTIVATION');
    await app.press('SMS', 'Next');
    await enterCode(app);
    await app.until('HOME');
    await app.seeNotice('activated as trusted and also the PIN');
    await app.seeNotice(LOGS_IN);
    // Reaching the home page without any input shows that the trusted device logs in by itself.
    // The PIN has to survive this restart as well.
    await app.restart();
    await app.until('HOME');
    expect((await stored(app)).pinResult).not.toBeNull();

    // The trusted device has started this session, which ends when the device is no longer trusted.
    app.server.bank.members.get('emma').confirmation = 'none';
    await openSecurity(app, /^Remove trusted device/);
    await app.tap('Yes');
    await app.until('LOGIN');
  },
);

it.each([true, false])(
  'tells after a login that the phone logs in by itself, if the bank takes that: %s',
  async (takesIt) => {
    const app = await start();
    await app.openLogin();
    await app.submitLogin('emma');
    await app.until('PIN_CONFIGURATION');
    await app.tap('Not now');
    await app.until('TRUSTED_DEVICE_ACTIVATION');
    if (!takesIt) {
      // Takes the kinds of login away from the page's copy of the bank's data before the
      // activation, so the phone finds none that fits a trusted device and must not promise an
      // automatic login.
      await app.page.evaluate(() => {
        Object.assign(core.Configuration.getGuestData()?.dataForLogin ?? {}, { principalTypes: [] });
      });
    }
    await app.tap('Next');
    await enterCode(app);
    await app.until('HOME');
    // Waiting for this part first makes sure that the text read next belongs to the right notice.
    await app.seeNotice('activated as trusted but the PIN was not enabled');
    expect(LOGS_IN.test(await app.notice.innerText())).toBe(takesIt);
  },
);

it('asks for the password if the login is too long ago to set a PIN without it', async () => {
  const app = await start();
  // Refuses the PIN that is sent without a password. The page then asks for the password instead
  // of giving up, and the wizard goes on to its next step.
  app.server.faults.add({
    path: '/device-pins',
    method: 'POST',
    status: 403,
    body: { code: 'invalidPassword' },
  });
  await app.openLogin();
  await app.submitLogin('emma');
  await app.until('PIN_CONFIGURATION');
  await app.press(...'2580', 'Next', ...'2580', 'Next');
  await app.fill('Password', '1234');
  await app.tap('Submit');
  await app.until('TRUSTED_DEVICE_ACTIVATION');
});

it('lets nobody skip a required activation, which another trusted phone can approve', async () => {
  // Both phones share this server, so the second can be approved by the first. The policy is kept
  // in a variable because its mode is changed twice further down.
  const server = await demonstrate({ version: '4.15' });
  const policy = server.bank.use(DevicePolicies).of(server.bank.members.get('felix'));
  const first = await start({ server, as: 'felix', phone: 'android' });
  // Neither going back nor a button leads past the activation while it is required.
  await first.back();
  await first.until('TRUSTED_DEVICE_ACTIVATION');
  expect(await first.button('Not now').count()).toBe(0);
  await first.tap('Next');
  await enterCode(first);
  await first.until('HOME');
  await first.seeNotice('now activated as trusted');

  // The server offers only a way of sending codes that this application doesn't know.
  server.faults.add({ path: '/devices/data-for-send', status: 200, body: { mediums: ['letter'] } });
  const second = await start({ server, as: 'felix' });
  await second.seeNotice('you cannot receive a code');
  // The same notice has to appear whether the server names no usable way of sending or the policy
  // itself rules codes out. With the third mode, another device approves instead.
  policy.activationMode = 'requiredNoMediums';
  await second.logIn('felix');
  await second.seeNotice('you cannot receive a code');
  policy.activationMode = 'requiredWithDevice';
  await second.logIn('felix');
  const approve = async (code: string) => {
    await first.open('HOME');
    await first.tap(/^Scan QR/);
    await first.scan(code);
    await first.tap('Approve');
  };
  const code = await confirmationCode(second);
  await second.screenshot('otherPhone');
  // Losing this answer leaves the bank with a trusted device that no phone has the key for. With
  // the first phone and the second's later success, that makes the three counted below.
  const answer = await holdAnswer(second, '**/devices/activate');
  answer.lose();
  await approve(code);
  await second.see(UNCLEAR);
  await second.tap('Tap to reload');
  // A new code is needed, since the first was used up by the approval whose answer got lost.
  await approve(await confirmationCode(second, code));
  await second.until('HOME');
  // The bank also trusts the phone whose key was lost.
  expect(server.bank.members.get('felix').trustedDevices.size).toBe(3);

  await openSecurity(second, /^Require authentication/);
  await second.tap(/^Remove trusted device/);
  await second.see(/^A trusted device is required/);
  // Without a confirmation, a plain yes is enough to remove the trust. As the activation is still
  // required, the member lands there again and not on the settings.
  server.bank.members.get('felix').confirmation = 'none';
  await second.tap('Yes');
  await second.until('TRUSTED_DEVICE_ACTIVATION');
});

it('goes just one page back when the server trusts the phone at once', async () => {
  const app = await start({ as: 'ben' });
  // The activation then needs no code, so there is no page for entering one. Going back by two
  // pages would leave the security settings.
  app.server.bank.use(DevicePolicies).of(app.server.bank.members.get('ben')).activatesAtOnce = true;
  await openSecurity(app, /^Make this device trusted/);
  await app.seeNotice('now activated as trusted');
  await app.until('SECURITY_SETTINGS');
  await app.see('Remove trusted device');
});

it('goes on with a form when the server trusts the phone at once', async () => {
  const app = await start({ as: 'ben' });
  const { bank } = app.server;
  const ben = bank.members.get('ben');
  ben.confirmation = 'device';
  // The detour ends before a code is asked for, and the form must still hold the new name when the
  // member returns to it.
  bank.use(DevicePolicies).of(ben).activatesAtOnce = true;
  await app.open('EDIT_USER');
  await app.fill('Name', 'Ben Okafor-Lee');
  await app.press('Next', 'Activate as trusted device');
  await app.seeNotice('now activated as trusted');
  await app.press('Next', 'Confirm');
  await app.seeNotice('Profile has been edited');
  expect(ben.name).toBe('Ben Okafor-Lee');
});

describe('a member who has nothing to confirm with on this phone', () => {
  // The keys are also the values of the member's confirmation, so one word selects both the bank's
  // demand and the way to meet it. Each entry has the button offered, the steps behind it, and how
  // to confirm afterwards.
  const SET_UPS = {
    pin: {
      button: 'Set device PIN',
      async setUp(app: App) {
        await app.until('PIN_CONFIGURATION');
        await app.press(...'2580', 'Next', ...'2580', 'Next');
        await app.fill('Password', '1234');
        await app.tap('Submit');
        await app.seeNotice('PIN has been set');
      },
      // The fourth digit completes the confirmation, so no button is pressed after it.
      confirm: (app: App) => app.press(...'2580'),
    },
    device: {
      button: 'Activate as trusted device',
      async setUp(app: App) {
        await app.tap('Next');
        await enterCode(app);
        await app.seeNotice('now activated as trusted');
      },
      confirm: (app: App) => app.tap('Confirm'),
    },
  };

  it.each(['pin', 'device'] as const)('sets up a %s, and goes on with the form', async (mode) => {
    const { button, setUp, confirm } = SET_UPS[mode];
    const app = await start({ as: 'demo', phone: 'android' });
    const { members } = app.server.bank;
    const demo = members.get('demo');
    demo.confirmation = mode;
    // The PIN of another phone doesn't work on this one.
    demo.devicePins.set('other', 'salt2580');
    await app.open('EDIT_ADDRESS', { userId: 'self' });
    await app.fill('Name', 'Store');
    await app.fill('Address line 1', 'Quay 9');
    await app.fill('Zip code', '7411');
    await app.tap('Next');
    await app.seeNotice('To confirm');
    // The member can't confirm in any way yet, so setting one up has to be the sole button
    // offered.
    expect(await app.buttons()).toEqual([button]);
    await app.screenshot(`lacks-${mode}`);
    await app.tap(button);
    await app.until();
    // Abandons the set-up once, to check that the form can still be used and offers the same way
    // again.
    await app.back();
    await app.press('Next', button);
    await setUp(app);
    await app.until('EDIT_ADDRESS');
    // The form was left for another page and has to return with its entries. Once the address is
    // saved, a newly opened form must be empty, or the old entries would leak into the next
    // address.
    expect(await app.field('Address line 1').inputValue()).toBe('Quay 9');
    await app.tap('Next');
    await app.screenshot(`has-${mode}`);
    await confirm(app);
    await app.seeNotice('created successfully');
    expect(demo.addresses.at(-1)).toMatchObject({ name: 'Store', addressLine1: 'Quay 9' });
    await app.open('EDIT_ADDRESS', { userId: 'self' });
    expect(await app.field('Address line 1').inputValue()).toBe('');
  });

  it.each(['pin', 'device'] as const)('sets up a %s, and goes on with the payment', async (mode) => {
    const { button, setUp, confirm } = SET_UPS[mode];
    const app = await start({ as: 'demo' });
    const { members } = app.server.bank;
    members.get('demo').confirmation = mode;
    // Used twice: first by a member who still has to set something up, then by one who has it
    // already.
    const order = async () => {
      await app.open('MAKE_PAYMENT', { id: members.get('ben').id });
      await typeAmount(app, '5');
      await app.press('Make payment');
    };
    await order();
    await app.press('Next', button);
    await setUp(app);
    await app.until('CONFIRM_PAYMENT');
    await app.tap('Next');
    await confirm(app);
    await app.until('PAYMENT_DETAILS');
    await order();
    // In the second round the page for a PIN needs one more step before the digits can be typed,
    // while a trusted device can confirm right away.
    if (mode === 'pin') await app.tap('Next');
    await confirm(app);
    await app.until('PAYMENT_DETAILS');
    // Both orders were typed as 5 and sent as 5.00. The list must have exactly two entries, so the
    // interrupted first order was not paid twice.
    expect(app.sent('POST /self/payments')).toMatchObject([{ amount: '5.00' }, { amount: '5.00' }]);
  });
});

it('lets a member confirm who can do that only with a trusted phone', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  const { bank } = app.server;
  const shop = bank.members.get('shop');
  await app.open('POS_ASSIGN');
  await app.tap('Activate an unassigned client');
  await app.fill('Activation code', '0815');
  await app.tap('Assign POS');
  await app.seeNotice('has been assigned');
  // Set after the assignment, which therefore needed no trusted device. Undoing it does.
  shop.confirmation = 'device';

  // This phone isn't trusted yet.
  await app.open('POS_ASSIGN');
  await app.seeNotice('you need a trusted device');
  await app.screenshot('tillUntrusted');
  await app.tap('Activate as trusted device');
  await app.tap('Next');
  await enterCode(app);
  await app.seeNotice('now activated as trusted');
  // Others hold this phone, too, so it never logs its owner in by itself.
  expect(await app.notice.innerText()).not.toMatch(LOGS_IN);
  // The activation leads back to the page it was started from, where the unassignment can now be
  // confirmed.
  await app.until('POS_ASSIGN');
  await app.tap('Unassign POS');
  await app.seeNotice('has been unassigned');

  const other = { id: 'other', key: 'its key' };
  // A second trusted device is added because the removal below is confirmed by its answer to the
  // code shown. It must be the one that remains.
  shop.trustedDevices.set(other.id, other.key);
  await openSecurity(app, /^Remove trusted device/);
  await app.tap('Yes');
  const code = await confirmationCode(app);
  await app.screenshot('removeByOther');
  expect(await answerAsDevice(app, code, 'approve', other)).toBe(204);
  await app.seeNotice('no longer trusted');
  expect([...shop.trustedDevices.keys()]).toEqual(['other']);
});

it('forgets a trust and a PIN that were removed elsewhere', async () => {
  const app = await start({ as: 'demo' });
  await app.trustDevice('demo');
  app.server.bank.members.get('demo').trustedDevices.clear();
  // Puts a PIN into the phone's settings that the bank has never had, which looks to the phone
  // like one removed elsewhere.
  await app.page.evaluate(() => core.Configuration.setPinResult({ pin: { id: '5' }, principal: 'pin-5' }));
  await openSecurity(app, /^Remove trusted device/);
  await app.tap('Yes');
  await app.seeNotice('no longer trusted');
  // The phone finds out when the page opens, drops its stored PIN and offers to set a new one,
  // rather than asking for a current PIN that can't be right.
  await app.tap(/^Change device PIN/);
  await app.seeNotice('The device PIN is not active anymore');
  expect(await app.title.innerText()).toBe('Set device PIN');
  expect(await stored(app)).toMatchObject({ deviceActivation: null, pinResult: null });
  await app.press(...'2580', 'Next', ...'2580', 'Next');
  await app.fill('Password', '1234');
  await app.tap('Submit');
  await app.seeNotice('PIN has been set');
});

it('stores the password for a fingerprint, which logs in at the start until it is removed', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  // Stops before the home page, because the phone may put its question about the fingerprint in
  // between.
  const logInByPassword = async () => {
    await app.openLogin();
    await app.submitLogin('demo');
  };
  await openSecurity(app, /^Manage fingerprint/);
  await app.tap(/^Disable fingerprint setup/);
  await app.seeNotice("You won't be asked");
  // With the set-up disabled, the login reaches the home page with no question from the phone.
  // After it is enabled again, the same login has to be accepted there.
  await logInByPassword();
  await app.until('HOME');
  await openSecurity(app, /^Manage fingerprint/);
  await app.tap(/^Enable fingerprint setup/);
  await logInByPassword();
  await app.tapOnPhone('Accept');
  await app.until('HOME');

  await openSecurity(app, /^Manage fingerprint/);
  await app.see('Stop asking to setup a fingerprint at confirmation');
  await app.screenshot('finger');
  await app.tap(/^Enable quick login/);
  await app.see('Disable quick login');
  // Quick login needs no typing after a restart, just the fingerprint.
  await app.restart();
  await app.tapOnPhone('Accept');
  await app.until('HOME');

  await openSecurity(app, /^Manage fingerprint/);
  await app.tap(/^Remove fingerprint/);
  await app.seeNotice('Fingerprint removed');
  // One button is left once the fingerprint is gone, so the settings that depend on it have
  // disappeared too. The stored password and the quick login are cleared with it.
  expect(await app.content.getByRole('button').count()).toBe(1);
  expect(await stored(app)).toMatchObject({ quickLogin: false, storedLoginPasswordType: null });
});
