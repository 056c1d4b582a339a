/*
 * Runs `DeviceHelper` and the helpers around it against a browser without a phone and against the
 * simulated phone of `startPhone`. Each test begins without a phone; those that need one start it,
 * then set a plugin's reply in `phone.answers` or present a card with `holdCard`. Results arrive
 * through callbacks, which two adapters turn into promises: `ask` shows the raw error text, while
 * `askDevice` rejects with an exception whose code can be compared.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { deviceFunctions } from '@/host/device/deviceFunctions';
import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import { DeferredPlatformResponseCallback } from '@/rest/PlatformResponseCallback';
import { ResponseCallback } from '@/rest/ResponseCallback';
import { challengeCard, createCardKeys, FACTORY_KEY } from '../../../../demo/cards';
import { startPhone } from '../../../../demo/phone/startPhone';
import { Application } from './Application';
import { askDevice } from './askDevice';
import { finishCardAuthentication, startCardAuthentication } from './cardSteps';
import { DeviceHelper } from './DeviceHelper';

/**
 * Resolves on failure too, with `{ error }`, so that a test can compare the exact text. If neither
 * callback is called, the promise stays pending and the test times out.
 */
const ask = (question: (callback: ResponseCallback) => void) =>
  new Promise((done) =>
    question(
      ResponseCallback.of(
        (value) => done(value),
        (error) => done({ error }),
      ),
    ),
  );

// The keys are listed with `undefined` because `Object.assign` overwrites only what it is given: a
// `device` set by one test would otherwise still be there in the next.
beforeEach(() => {
  Object.assign(window, deviceFunctions, {
    isMobile: false,
    device: undefined,
    mobilePlugin: undefined,
    plugins: undefined,
  });
});

test('outside a phone every probe returns "false" and every card operation fails with "0"', async () => {
  // `isBiometricAvailable` asks the host instead of going through `probe` like the others, but
  // must give the same answer.
  const probes = ['isSupportNfc', 'isSupportCamera', 'isSupportBluetooth', 'isBiometricAvailable'] as const;
  for (const probe of [...probes, 'disableScreenCapture'] as const) {
    expect(await ask(DeviceHelper[probe])).toBe('false');
  }
  for (const operation of ['isCardPersonalized', 'getPersonalizedData'] as const) {
    expect(await ask(DeviceHelper[operation])).toEqual({ error: '0' });
  }
  expect(await ask((callback) => DeviceHelper.formatCard(null, callback))).toEqual({ error: '0' });
  expect(DeviceHelper.getDeviceModel()).toBe('Web Browser');
  expect(DeviceHelper.getDeviceId()).toBe('123456789');
});

test('builds the name of the device from maker and model', () => {
  startPhone('android');
  expect(DeviceHelper.getDeviceModel()).toBe('Samsung SM-A515F');
  // The blank maker is trimmed to nothing and dropped before joining, so no space precedes the
  // "X".
  Object.assign(window, { device: { manufacturer: ' ', model: 'x' } });
  expect(DeviceHelper.getDeviceModel()).toBe('X');
});

test('queries biometrics only on phones that can support them', async () => {
  const old = startPhone('android', undefined, { version: '5.1' });
  expect(await ask(DeviceHelper.isBiometricAvailable)).toBe('false');
  // The answer for this version must come without any call to a plugin.
  expect(old.calls).toEqual([]);
  const phone = startPhone('ios');
  expect(await ask(DeviceHelper.isBiometricAvailable)).toBe('face');
  // A plugin's error counts as "no biometrics" here: it arrives as a success with "false", not as
  // a failure.
  phone.answers['touchid.isAvailable'] = { error: 'Not enrolled' };
  expect(await ask(DeviceHelper.isBiometricAvailable)).toBe('false');
});

test('an error is passed on as text, whatever the plugin reports', async () => {
  const phone = startPhone('android');
  phone.answers['camera.getPicture'] = { error: 'No Image Selected' };
  const photograph = () =>
    ask((callback) => DeviceHelper.takePicture(10, 10, { ...callback, onSuccess: () => {} }));
  // A picture that wasn't chosen gives an empty error text, not the plugin's own.
  expect(await photograph()).toEqual({ error: '' });
  phone.answers['file.resolveLocalFileSystemURL'] = { error: { code: 1 } };
  const ensure = (callback: ResponseCallback) =>
    DeviceHelper.ensureDownloadsFolder({ ...callback, onSuccess: () => {} });
  expect(await ask(ensure)).toEqual({ error: '{"code":1}' });
});

test('reads a card that the user holds to the phone', async () => {
  const phone = startPhone('android');
  const ready = vi.fn();
  const found = new Promise((done) =>
    DeviceHelper.addTagDiscoveredListener(new DeferredPlatformResponseCallback('READ_CARD', done, ready)),
  );
  // The card may be held to the phone only once the listener has reported that it is ready.
  await vi.waitFor(() => expect(ready).toHaveBeenCalled());
  phone.holdCard({ id: [10], token: { tokenTypeId: '7', tokenValue: '42' } });
  // The id's bytes become two hexadecimal digits each: 10 gives "0a", with its leading zero.
  expect(await found).toBe('0a');
  const read = await ask((callback) => DeviceHelper.startExternalAuthenticate(1, false, callback));
  expect(JSON.parse(read as string)).toMatchObject({ tokenTypeId: '7', tokenValue: '42' });
});

test('a removed activity listener is no longer called', () => {
  const phone = startPhone('android');
  const handler = vi.fn();
  const registration = Application.addActivityHandler('resume', handler);
  phone.resume();
  registration.removeHandler();
  // Removing a second time must do no harm.
  registration.removeHandler();
  phone.resume();
  // One call with an empty argument list: the handler doesn't receive the DOM event.
  expect(handler.mock.calls).toEqual([[]]);
});

test('a card can be initialised, and erased only with its master key', async () => {
  const phone = startPhone('android');
  const keys = createCardKeys();
  const format = (key: string | null) => askDevice((callback) => DeviceHelper.formatCard(key, callback));
  // Plays the server's part: the card's challenge is answered with `challengeCard`, using the key
  // under test, and the result goes back to the card. A wrong key is thus refused only in the
  // second step.
  const authenticate = async (which: 'master' | 'operational', key: string) => {
    const { challenge = '' } = await startCardAuthentication(which, null);
    await finishCardAuthentication(challengeCard(key, challenge), null);
  };
  const refusal = { code: ErrorCode.AUTHENTICATION_ERROR };

  phone.holdCard('blank');
  await askDevice((callback) =>
    DeviceHelper.initializeCard(keys.tagKey, keys.applicationKey, keys.operationalKey, '7', callback),
  );
  // Holding the card again doesn't empty it: the token type "7" given to `initializeCard` is read
  // back.
  phone.holdCard('blank');
  expect(await askDevice(DeviceHelper.getPersonalizedData)).toBe(
    '{"tokenTypeId":"7","tokenValue":"04a51f00"}',
  );
  // Initialising has replaced the factory key, so it no longer permits erasing.
  await expect(format(FACTORY_KEY)).rejects.toMatchObject(refusal);
  await expect(authenticate('master', keys.operationalKey)).rejects.toMatchObject(refusal);
  await authenticate('operational', keys.operationalKey);
  // Without a key, `format` depends on the authentication before it, and the operational one isn't
  // enough. The same call passes below, after the master key was used.
  await expect(format(null)).rejects.toMatchObject(refusal);
  await authenticate('master', keys.tagKey);
  await format(null);
  expect(await askDevice(DeviceHelper.isCardPersonalized)).toBe('false');
});
