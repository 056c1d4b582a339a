/*
 * Tests how passwords are stored, released and removed behind the biometric check, on a simulated
 * Android phone and a simulated iPhone. The host's keychain calls are replaced by functions that
 * work on a plain object, so a test can inspect the entries, lose them or make the check fail.
 * Stored settings go through the real `Configuration`, and both sides have to agree: a password
 * counts as stored only if its type is recorded there. `usePhone` must run before anything else in
 * a test, since it resets this shared state.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { openShell } from '@/client/ui/testing/openShell';
import { AuthenticationHandler } from '@/client/utils/access/AuthenticationHandler';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { storeHooks } from '@/client/utils/store/storeHooks';
import { type HostLibrary, host } from '@/host/HostLibrary';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { readBundle } from '../../../../scripts/keys.mjs';
import { FingerprintHelper } from './FingerprintHelper';

const { storePassword, removeStoredPassword, updateStoredPasswords, isPasswordStored } = FingerprintHelper;
const input: PasswordInput = { passwordType: { id: 't1', name: 'Secret', inputMethod: 'textBox' } };

/**
 * Maps entry names to stored values. Android uses one entry per user and use, such as `1:LOGIN`;
 * iOS keeps a single `fingerprintKey` entry with JSON for all users.
 */
let keychain: Record<string, string>;
/** The error that the phone reports for the biometric check; null if the check succeeds. */
let refusal: string | null;
let errors: unknown[];

function usePhone(platform: 'android' | 'ios'): void {
  openShell();
  [keychain, refusal, errors] = [{}, null, []];
  // Changes the shared `host` object in place, because the tested code imports that same object.
  // The functions read `keychain` and `refusal` when called, so a test may reassign either one
  // later.
  Object.assign(host, {
    keys: readBundle().texts,
    isIos: () => platform === 'ios',
    isAndroid: () => platform === 'android',
    saveBiometricSecret(name, value, callback) {
      keychain[name] = value;
      callback.success('');
    },
    // A missing entry is reported as a success with an empty text, not as an error. On Android,
    // `retrievePassword` then finds no password and removes the record of it.
    verifyBiometricSecret: (name, _text, callback) =>
      refusal ? callback.error(refusal) : callback.success(keychain[name] ?? ''),
    removeBiometricSecret(name, callback) {
      delete keychain[name];
      callback.success('true');
    },
  } satisfies Partial<HostLibrary>);
  const { notices } = shell();
  vi.spyOn(notices, 'showError').mockImplementation((text) => {
    errors.push(text);
    return notices;
  });
  storeHooks.removePasswords = FingerprintHelper.removeUsers;
  Configuration.setBiometricType('FINGERPRINT');
  // The order matters: user 1 comes last and so stays the current user, which is why the Android
  // entries start with `1:`.
  for (const user of ['2', '1']) {
    Configuration.setCurrentUser(user);
    Configuration.clearBiometricSettings();
  }
}

/** Calls `retrievePassword`, and resolves to the values that its callbacks received. */
async function retrieve(asked = input): Promise<unknown[]> {
  // The array stays live after the return: a removal that happens later still adds 'removed'. An
  // empty array means that neither callback ran, and `[null]` that the user has to enter the
  // password.
  const heard: unknown[] = [];
  const hear = (value: unknown) => heard.push(value);
  await FingerprintHelper.retrievePassword('LOGIN', asked, hear, () => hear('removed'));
  return heard;
}

describe('on Android', () => {
  beforeEach(() => usePhone('android'));

  it.each<[string, PasswordInput, string]>([
    ['an approval', input, 'confirmation:77'],
    ['a one-time code', { passwordType: { id: 't1', mode: 'otp' } }, '1234'],
    ['the keys of a screen keyboard', { passwordType: { id: 't1', inputMethod: 'virtualKeyboard' } }, 'k|1'],
    ['the device PIN', { ...input, allowedCredentials: ['pin'], pinAvailability: 'required' }, '1234'],
  ])("doesn't store %s", async (_, asked, password) => {
    // The use has to be CONFIRMATION for the last case, because a required device PIN is turned
    // down only for that use.
    expect(await storePassword('CONFIRMATION', asked, password)).toBe(false);
    expect(keychain).toEqual({});
  });

  it('keeps the password after a cancelled check, and drops it after any other failure', async () => {
    await storePassword('LOGIN', input, 'pw');
    expect(keychain).toEqual({ '1:LOGIN': 'pw' });
    refusal = 'Cancelled';
    expect([await retrieve(), isPasswordStored('LOGIN')]).toEqual([[], true]);
    refusal = 'KeyPermanentlyInvalidatedException';
    expect([await retrieve(), keychain]).toEqual([['removed'], {}]);
    expect(errors).toEqual([expect.stringContaining('invalidated')]);
  });

  it('drops a password of another type, and one that the server refused', async () => {
    await storePassword('LOGIN', input, 'pw');
    Configuration.setQuickLogin(true);
    expect(await retrieve({ passwordType: { id: 't2', name: 'Other' } })).toEqual(['removed']);
    expect(Configuration.getSettings().quickLogin).toBe(false);

    // Storing works again only because the removal has cleared the recorded type; `storePassword`
    // does nothing while a password is stored.
    await storePassword('LOGIN', input, 'pw');
    const heard = await retrieve();
    // Relies on the preceding `retrieve`, which installed the store and the callback that this
    // call needs. The removal finishes later, hence the wait.
    AuthenticationHandler.dropRejectedBiometricSecret();
    await vi.waitFor(() => expect([heard, keychain]).toEqual([['pw', 'removed'], {}]));
    expect(errors).toEqual([
      expect.stringContaining('Other has been changed'),
      expect.stringContaining('not valid'),
    ]);
  });

  it('replaces a changed password and keeps quick login, even if storing one is no longer offered', async () => {
    await storePassword('LOGIN', input, 'old');
    await storePassword('CONFIRMATION', input, 'old');
    Configuration.setQuickLogin(true);
    // Makes `storePassword` return false from here on. `updateStoredPasswords` isn't affected,
    // since it saves without that check.
    Configuration.setDisabledFingerprintNotifications(true);
    // Type t2 matches neither stored password, so both are skipped and stay as they were.
    expect(await updateStoredPasswords({ passwordType: { id: 't2' } }, 'other')).toBe(false);
    expect(await updateStoredPasswords(input, 'new')).toBe(true);
    expect(keychain).toEqual({ '1:LOGIN': 'new', '1:CONFIRMATION': 'new' });
    // Removing the old login password switches quick login off, so the update has to note the
    // setting first and restore it after saving.
    expect(Configuration.getSettings().quickLogin).toBe(true);
  });
});

it.each(['android', 'ios'] as const)(
  'on %s, no password outlives its user, the biometrics or the server',
  async (platform) => {
    usePhone(platform);
    await storePassword('LOGIN', input, 'of anna');
    await storePassword('CONFIRMATION', input, 'of anna');
    Configuration.setCurrentUser('2');
    await storePassword('LOGIN', input, 'of bert');
    Configuration.removeStoredUser('1');
    // iOS has one entry for all, and asks for the face before it opens it.
    expect(await retrieve()).toEqual(['of bert']);
    // Removal isn't awaited by the code that starts it, so the entries are polled. The second
    // `retrieve` then shows that the clean-up has spared the other user's password.
    await vi.waitFor(() => expect(JSON.stringify(keychain)).not.toContain('of anna'));
    expect(await retrieve()).toEqual(['of bert']);
    Configuration.clearBiometricSettings();
    await vi.waitFor(() => expect(keychain).toEqual({}));

    await storePassword('LOGIN', input, 'of bert');
    Configuration.resetAll();
    await vi.waitFor(() => expect(keychain).toEqual({}));
  },
);

it('offers no stored password while the phone has no biometrics', async () => {
  usePhone('android');
  await storePassword('LOGIN', input, 'pw');
  // Only hides the password: its recorded type and its entry remain, so it is offered again as
  // soon as any biometric type is set.
  Configuration.setBiometricType(null);
  expect(isPasswordStored('LOGIN')).toBe(false);
  Configuration.setBiometricType('FACE');
  expect(isPasswordStored('LOGIN')).toBe(true);
});

describe('on iOS', () => {
  beforeEach(() => usePhone('ios'));

  it('tells each user whose password is lost, and stores a new one', async () => {
    await storePassword('LOGIN', input, 'of anna');
    Configuration.setCurrentUser('2');
    await storePassword('LOGIN', input, 'of bert');
    // Loses the entry while the settings still record a password for both users. By user 2's turn
    // the entry exists again with user 1's new password, so the loss must be noticed for each user
    // separately.
    keychain = {};
    for (const user of ['1', '2']) {
      Configuration.setCurrentUser(user);
      expect(await retrieve()).toEqual(['removed']);
      // `splice(0)` also empties the list, so each user must get exactly one notice.
      expect(errors.splice(0)).toEqual([expect.stringContaining('invalidated')]);
      expect(await storePassword('LOGIN', input, `new of ${user}`)).toBe(true);
      expect(await retrieve()).toEqual([`new of ${user}`]);
    }
  });

  it('leaves only the placeholder when the first check is cancelled', async () => {
    refusal = '-2';
    expect(await storePassword('LOGIN', input, 'pw')).toBe(false);
    // The entry maps user to use to password, with "." as the placeholder. As saving failed, no
    // password type is recorded, and the password isn't offered.
    expect([keychain, isPasswordStored('LOGIN')]).toEqual([{ fingerprintKey: '{"1":{"LOGIN":"."}}' }, false]);
  });

  it('asks for the password unless the check was cancelled', async () => {
    await storePassword('LOGIN', input, 'pw');
    // The face wasn't recognised, the user has tapped "Enter Password", or there were too many failures.
    for (refusal of ['-1', '-3', '-8']) expect(await retrieve(), refusal).toEqual([null]);
    for (refusal of ['-2', '-4']) expect(await retrieve(), refusal).toEqual([]);
    expect(isPasswordStored('LOGIN')).toBe(true);
  });

  it('keeps the passwords of two users in one entry until the last password is removed', async () => {
    await storePassword('LOGIN', input, 'of anna');
    Configuration.setCurrentUser('2');
    await storePassword('LOGIN', input, 'of bert');
    expect(await retrieve()).toEqual(['of bert']);
    await removeStoredPassword('LOGIN');
    // User 2's recorded type is gone, so null comes back without a biometric check, although the
    // entry still holds user 1's password.
    expect(await retrieve()).toEqual([null]);
    Configuration.setCurrentUser('1');
    expect(await retrieve()).toEqual(['of anna']);
    await removeStoredPassword('LOGIN');
    expect(keychain).toEqual({});
  });
});
