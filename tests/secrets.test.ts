/*
 * Checks that the application copes when the phone's key store can not keep a secret, and that it
 * leaves none behind. The first three tests hand a Shell to the app and switch its secureStorage
 * between steps: no screen lock, or lost keys. The last two start with a pretended Android phone
 * and work on its files and its keychain. Several end with a restart, which shows what was really
 * stored.
 */
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import { DevicePolicies } from '../demo/server/features/devices/DevicePolicies';
import { type App, journey } from './journey';
import { Shell } from './shell/Shell';

/**
 * Exists in the page and not in the test process, so it may be used only inside functions passed
 * to evaluate.
 */
declare const core: typeof Core;

const { start } = journey();

const stored = (app: App) => app.page.evaluate(() => core.Configuration.getSettings());

test('without a screen lock no activation code of a point of sale is used up', async () => {
  const shell = new Shell('android');
  const app = await start({ shell, as: 'shop' });
  shell.secureStorage.setScreenLock(false);
  await app.open('POS_ASSIGN');
  await app.fill('Activation code', '0815');
  await app.tap('Assign POS');
  await app.seeNotice('screen lock is needed');
  await app.screenshot('screenLock');

  shell.secureStorage.setScreenLock(true);
  // The code is not typed again. That the same one is now accepted proves that the refused attempt
  // did not use it up.
  await app.tap('Assign POS');
  await app.until('HOME');
  await app.seeNotice('The POS has been assigned');
  await app.restart();
  expect(await app.page.evaluate(() => core.Configuration.hasAccessClient())).toBe(true);
});

test('without a screen lock no feature is offered whose secret the phone could not store', async () => {
  const shell = new Shell('android');
  shell.secureStorage.setScreenLock(false);
  const app = await start({ shell });
  await app.openLogin();
  await app.submitLogin('emma');
  await app.until('HOME');
  await app.open('PIN_CONFIGURATION');
  // Spreading the string gives one label for each digit: 2, 5, 8, 0, Next, and the same again to
  // confirm the PIN.
  await app.press(...'2580', 'Next', ...'2580', 'Next');
  await app.fill('Password', '1234');
  await app.tap('Submit');
  await app.seeNotice('screen lock is needed');
  expect((await stored(app)).pinResult).toBeNull();

  await app.logIn('felix');
  await app.until('TRUSTED_DEVICE_ACTIVATION');
  await app.seeNotice('screen lock is needed');
  await app.screenshot('requiredTrust');
  shell.secureStorage.setScreenLock(true);
  await app.tap(/logout/i);
  await app.tap('Yes');
  await app.until('LOGIN');
  await app.logIn('felix');
  await app.see('Receive code by');
});

test('a key that is missing after a restored backup is replaced when the phone is trusted again', async () => {
  const shell = new Shell('android');
  const app = await start({ shell, as: 'demo' });
  const { secrets } = shell.secureStorage;
  // A copy, because loseKeys and the login work on the store itself. The comparison below shows
  // that a login alone leaves the entries as they were.
  const formerKeys = [...secrets];
  shell.secureStorage.loseKeys();
  await app.restart();
  await app.logIn('demo');
  expect([...secrets]).toEqual(formerKeys);

  await app.open('TRUSTED_DEVICE_ACTIVATION');
  await app.tap('Next');
  await app.field('Confirmation code').waitFor();
  // The argument is evaluated before fill begins to wait, so the line above must first make sure
  // that the code has been sent.
  await app.fill('Confirmation code', app.server.bank.outbox.lastCode());
  await app.tap('Submit');
  await app.seeNotice('now activated as trusted');
  await app.restart();
  await app.until('HOME');
});

test('when a secret can not be stored, the failure is shown in place of the success', async () => {
  const app = await start({ as: 'ben', phone: 'android' });
  // With this policy no confirmation code is asked for, so opening the page is enough to reach the
  // saving, which the full disk then makes fail.
  app.server.bank.use(DevicePolicies).of(app.server.bank.members.get('ben')).activatesAtOnce = true;
  await app.onPhone((phone) => Object.assign(phone.files, { diskFull: true }));
  await app.beginToOpen('TRUSTED_DEVICE_ACTIVATION');
  await app.seeNotice('could not save the activation');
});

test('a user who is removed from the phone leaves no password in its key store', async () => {
  const app = await start({ phone: 'android' });
  const passwords = () =>
    app.page.evaluate(() => Object.values(JSON.parse(sessionStorage.getItem('pretendPhone') ?? '').keychain));
  await app.openLogin();
  await app.submitLogin('demo');
  await app.tapOnPhone('Accept');
  await app.until('HOME');
  // Shows that the password really was in the key store. Without this, the empty list at the end
  // would prove nothing.
  expect(await passwords()).toEqual(['1234']);
  await app.openLogin();
  await app.tap('Select or remove user');
  await app.tap(/^Remove: .?Dana Demmer/);
  // The removal goes on after the tap has returned, so the keychain is read repeatedly until it is
  // empty.
  await expect.poll(passwords).toEqual([]);
});
