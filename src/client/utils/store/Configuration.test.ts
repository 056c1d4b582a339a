/*
 * Checks what Configuration stores and finds again after restarts, failed or interrupted writes,
 * and changes by other tabs. A test sets values, waits for the two data files, backup and
 * no-backup, and calls start() anew, which loads fresh modules from the same storage. That storage
 * is localStorage in a browser, and files with a key store on the pretend phone. Instances from
 * earlier calls of start() stay usable, so two of them can act as two tabs.
 */
import '@/host/library';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Decimal } from '@/utils/Decimal';
import type { PretendPhone } from '../../../../demo/phone/PretendPhone';
import { startPhone } from '../../../../demo/phone/startPhone';

/**
 * The options of the build. Both prompts start at 5, on which the tests that count offers rely.
 */
const OPTIONS = { version: '2.15.2', firebaseEnabled: true, pinPrompt: 5, trustedDevicePrompt: 5 };

async function start() {
  // Makes the imports below create new modules, as a restart does. Otherwise the values still in
  // memory would be found, and nothing would be proved about the files. Session has to be imported
  // after this too, so that it is the one which the new Configuration uses.
  vi.resetModules();
  const { Configuration } = await import('./Configuration');
  const { Session } = await import('@/client/model/Session');
  await Configuration.loadDataFiles();
  // Gives the success of both files, backup first. Tests for failures look for a false in either
  // place.
  const saved = () => Promise.all([Configuration.saveBackupData(), Configuration.saveNoBackupData()]);
  // Leaves the traces of a login: the session, the remembered user, the principal and a token of a
  // session to be ended. For the id 7 the token is "token-7". Tests that skip logOut therefore
  // expect this token after a restart.
  const logIn = (id: string, principal: string) => {
    Session.data = { user: { id, display: `User ${id}` }, principal };
    Configuration.fillRememberedUserId(Session.data);
    Configuration.setCurrentUser(id);
    Configuration.setPrincipal(principal, 'username');
    Configuration.addEndingSession(`token-${id}`);
  };
  const logOut = () => {
    // Has to come before the session is cleared, because the token is derived from the id of its
    // user.
    Configuration.removeEndingSession(`token-${Session.data?.user?.id}`);
    Session.data = null;
  };
  return { Configuration, Session, saved, logIn, logOut };
}

// Runs before the hooks of the groups below, so a phone is started on empty browser storage and
// with the options of the build.
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  Object.assign(window, { isMobile: false, options: OPTIONS, log: () => {} });
});

describe.each(['browser', 'android', 'ios'] as const)('in the %s', (platform) => {
  let phone: PretendPhone | undefined;
  beforeEach(() => {
    // Undefined in a browser, by which the tests choose between files and localStorage.
    phone = platform === 'browser' ? undefined : startPhone(platform);
  });

  test('a restart keeps the data of the device, its users and its point of sale', async () => {
    const first = await start();
    first.Configuration.setAppUrl('bank.example', 'https://bank.example');
    first.Configuration.setMobileData({ tesmarVersion: '4.17.2', locale: 'fr' }, 'guestData');
    first.logIn('7', 'ann');
    first.Configuration.setPaymentSettings(Decimal.parse('12.50'), 'USER_FIRST');
    first.Configuration.setDeviceActivation({ device: { id: '70' }, key: 'secret of ann' });
    first.Configuration.setScaleFactor(1.2);
    first.logOut();
    first.logIn('15', 'ben');
    // Ben is logged in now and must not see the payment flow or the device activation that Ann has
    // set.
    expect(first.Configuration.getSettings()).toMatchObject({ paymentFlow: null, deviceActivation: null });
    first.Configuration.setQuickLogin(true);
    first.Configuration.setAccessClient('3', 'pre', 'value', '15');
    first.logOut();
    await first.saved();

    const { Configuration, saved } = await start();
    expect(Configuration.getRootUrl()).toBe('https://bank.example');
    expect(Configuration.getGuestData()?.locale).toBe('fr');
    // The token is the prefix and the value joined: "pre" and "value" give "prevalue".
    expect(Configuration.getAccessClientToken()).toBe('prevalue');
    expect(Configuration.getStoredUsers().map(({ id }) => id)).toEqual(['7', '15']);
    // Ben was the last to log in, so the restart selects him, although he has logged out.
    expect(Configuration.getSettings()).toMatchObject({ principal: 'ben', quickLogin: true });

    // Switching the user brings back Ann's own values. Quick login was set for Ben and stays false
    // for her.
    Configuration.setCurrentUser('7');
    expect(Configuration.getSettings()).toMatchObject({
      principal: 'ann',
      quickLogin: false,
      paymentFlow: 'USER_FIRST',
      deviceActivation: { key: 'secret of ann' },
      scaleFactor: 1.2,
    });
    expect(String(Configuration.getSettings().defaultPaymentAmount)).toBe('12.50');
    // The scale factor of the current user is also kept under a key of its own, outside the data
    // files.
    expect(localStorage.getItem('currentScaleFactor')).toBe('1.2');
    Configuration.removeStoredUser('7');
    await saved();

    const last = await start();
    // Ann was the current user when she was removed, and Ben doesn't take her place by himself: he
    // has to be chosen again.
    expect(last.Configuration.getCurrentUserId()).toBeNull();
    expect(last.Configuration.getStoredUsers()).toEqual([{ id: '15', display: 'ben' }]);
    last.Configuration.setCurrentUser('15');
    expect(last.Configuration.getSettings().quickLogin).toBe(true);
  });

  test('secrets are stored only in their own file, which a phone encrypts', async () => {
    const { saved, logIn, Configuration } = await start();
    logIn('7', 'ann');
    Configuration.setDeviceActivation({ key: 'the secret' });
    // The raw text of a file, without decryption. A missing one counts as empty.
    await saved();
    const read = (name: string) =>
      (phone ? phone.files.read(`${name}.txt`) : localStorage.getItem(name)) ?? '';
    expect(read('backup')).toContain('"principal":"ann"');
    expect(read('backup')).not.toMatch(/secret|token-7/);
    // Checks both directions: the text is readable in a browser's storage and must not be on
    // either phone.
    expect(read('no-backup').includes('the secret')).toBe(platform === 'browser');
  });
});

test('what is set before the data files are read is added to what they hold', async () => {
  const first = await start();
  first.logIn('7', 'ann');
  first.Configuration.setDeviceActivation({ key: 'the secret' });
  await first.saved();

  vi.resetModules();
  // Here loadDataFiles isn't called before the change. Saving has to read the stored data first
  // and add the new locale to them, or Ann's principal and activation would be lost. The loop
  // checks this in the running instance and after a restart.
  const { Configuration } = await import('./Configuration');
  Configuration.setMobileData({ locale: 'fr' }, 'guestData');
  await Promise.all([Configuration.saveBackupData(), Configuration.saveNoBackupData()]);
  for (const next of [Configuration, (await start()).Configuration]) {
    expect(next.getSettings()).toMatchObject({ principal: 'ann', deviceActivation: { key: 'the secret' } });
    expect(next.getGuestData()?.locale).toBe('fr');
  }
});

describe('on a phone whose storage fails', () => {
  let phone: PretendPhone;
  // The tests of this group start from one server and one member, 7, who has the activation "old
  // key". She hasn't logged out, so "token-7" is stored as well.
  beforeEach(async () => {
    phone = startPhone('android');
    const { Configuration, saved, logIn } = await start();
    Configuration.setAppUrl('bank.example', 'https://bank.example');
    logIn('7', 'ann');
    Configuration.setDeviceActivation({ key: 'old key' });
    await saved();
  });

  test.each([
    ['the files', 'file.file', { code: 4 }],
    ['the key store', 'SecureStorage.keys', 'locked'],
  ])(
    'if %s can not be read at the start, the old data stay and later get the changes of this run',
    async (_, call, error) => {
      // Makes this call of the phone fail until the entry is deleted, so the second start below
      // fails to read as well.
      phone.answers[call] = { error };
      const { Configuration, saved, logIn } = await start();
      expect(Configuration.getSettings().deviceActivation).toBeNull();
      Configuration.setAppUrl('bank.example', 'https://bank.example');
      logIn('7', 'ann');
      // At least one file must refuse to be saved: writing it without having read it would replace
      // the old key.
      expect(await saved()).toContain(false);
      expect((await start()).Configuration.getSettings().deviceActivation).toBeNull();

      delete phone.answers[call];
      // With the storage readable again, the next save joins three things: the stored activation,
      // what was set while reading failed, and this name.
      Configuration.setDeviceName('My phone');
      expect(await saved()).toEqual([true, true]);
      const last = (await start()).Configuration;
      expect(last.getSettings()).toMatchObject({
        deviceActivation: { key: 'old key' },
        deviceName: 'My phone',
      });
      // The token was added in both runs, but is listed once.
      expect(last.getEndingSessions()).toEqual(['token-7']);
    },
  );

  test('wherever a change of server is interrupted, its members get no secret of the former ones', async () => {
    // Collects the state that a restart finds for each point of interruption. A Set keeps the
    // order of first insertion, so the expectation below also checks the order in which the states
    // appear.
    const ends = new Set();
    for (let changes = 0; changes < 24; changes++) {
      const { Configuration, saved } = await start();
      Configuration.setAppUrl('bank.example', 'https://bank.example');
      Configuration.setCurrentUser('7');
      Configuration.setDeviceActivation({ key: 'old key' });
      expect(await saved()).toEqual([true, true]);
      // The key store is locked during the change of server, so getting rid of the old secrets
      // can't depend on it.
      phone.answers['SecureStorage.keys'] = { error: 'locked' };
      // Lets this many changes of files go through before the phone refuses more. With 0 the old
      // state stays untouched, and a later round gets through to the new server.
      phone.files.changesLeft = changes;
      Configuration.resetAll();
      Configuration.setAppUrl('other.example', 'https://other.example');
      Configuration.setFcmDeviceToken('push token');
      // Saving starts with the setters themselves. This gives it time to run until it is finished
      // or stopped, without waiting for results.
      await new Promise((done) => setTimeout(done, 30));
      phone.files.changesLeft = Number.POSITIVE_INFINITY;
      delete phone.answers['SecureStorage.keys'];
      const next = (await start()).Configuration;
      // Ids are given by a server: member 7 of the other server is somebody else, who must not get
      // the old key.
      next.setCurrentUser('7');
      ends.add(`${next.getAppUrl()}: ${next.getSettings().deviceActivation?.key}`);
    }
    // The old key disappears before the new address is stored. The forbidden state would be
    // "other.example: old key". An interruption in between costs the old server's member the key,
    // but gives it to nobody else.
    expect([...ends]).toEqual([
      'bank.example: old key',
      'bank.example: undefined',
      'other.example: undefined',
    ]);
  });

  test('a lost key is replaced only when a new secret is saved', async () => {
    phone.secretStore.loseKeys();
    const { Configuration, saved, logIn } = await start();
    logIn('7', 'ann');
    // Neither this null nor the login is a new secret worth giving up the old file for: saving
    // fails, and the key store isn't cleared.
    Configuration.setPinResult(null);
    expect(await saved()).toContain(false);
    expect(phone.calls.map(({ name }) => name)).not.toContain('SecureStorage.clear');

    // A new activation is reason enough to make a new key. The unreadable old activation is
    // replaced, and the token that couldn't be saved before is stored with it.
    expect(await Configuration.setDeviceActivation({ key: 'new key' })).toBe(true);
    const last = (await start()).Configuration;
    expect(last.getSettings().deviceActivation).toEqual({ key: 'new key' });
    expect(last.getEndingSessions()).toEqual(['token-7']);
  });

  test('if the key is lost after the start, the data in memory are saved again with a new key', async () => {
    const { Configuration, saved } = await start();
    await saved();
    // Here the data were read at the start, so the old key is still in memory when the phone's key
    // is lost.
    phone.secretStore.setScreenLock(false);
    // Without a screen lock the secret isn't saved. The result says so, and nothing is cleared in
    // the attempt.
    expect(await Configuration.setPinResult({ salt: 'salt' })).toBe(false);
    expect(phone.calls.map(({ name }) => name)).not.toContain('SecureStorage.clear');
    phone.secretStore.setScreenLock(true);
    expect(await Configuration.setPinResult({ salt: 'salt' })).toBe(true);
    // The old activation can come from memory alone, as the file was encrypted with the lost key.
    // Both secrets are now in the new file.
    expect((await start()).Configuration.getSettings()).toMatchObject({
      deviceActivation: { key: 'old key' },
      pinResult: { salt: 'salt' },
    });
  });

  test('once the key can be read again, a new secret is saved beside the former ones', async () => {
    // The opposite of the test before: the key is intact, but can't be read at the start, so
    // memory lacks the old activation. Saving has to fetch it from the file before it adds the
    // PIN.
    phone.answers['SecureStorage.get'] = { error: 'busy' };
    const { Configuration } = await start();
    delete phone.answers['SecureStorage.get'];
    expect(await Configuration.setPinResult({ salt: 'salt' })).toBe(true);
    expect((await start()).Configuration.getSettings()).toMatchObject({
      deviceActivation: { key: 'old key' },
      pinResult: { salt: 'salt' },
    });
  });

  test('files that can never be read again are set aside, and the application starts without them', async () => {
    const sealed = phone.files.read('no-backup.txt');
    // The phone reports that it has no keys at all, which differs from an error: waiting wouldn't
    // make the encrypted file readable.
    phone.answers['SecureStorage.keys'] = { value: [] };
    // A text that is cut off in the middle is no JSON, so this file can't be read either.
    phone.files.put(`${phone.files.locations.persistentRoot}backup.txt`, '{"appUrl":"ba');
    const { Configuration, saved } = await start();
    delete phone.answers['SecureStorage.keys'];
    expect(sealed).not.toContain('old key');
    expect(Configuration.getAppUrl()).toBeNull();
    Configuration.setDeviceName('My phone');
    // Both files can be saved again, because the unreadable ones have got other names. Their
    // content is kept there and not overwritten.
    expect(await saved()).toEqual([true, true]);
    expect(phone.files.read('backup-unreadable.txt')).toBe('{"appUrl":"ba');
    expect(phone.files.list()).toContain('no-backup-unreadable.txt');
  });

  test('an unencrypted file of an older version is read, and encrypted when it is saved', async () => {
    // Plain JSON in place of the encrypted text. It belongs to member 7, who is still the current
    // user according to the other file.
    phone.files.put(
      `${phone.files.locations.persistentRoot}no-backup.txt`,
      '{"7":{"deviceName":"Old phone"}}',
    );
    const { Configuration, saved } = await start();
    expect(Configuration.getSettings().deviceName).toBe('Old phone');
    await saved();
    // Any save that writes the file encrypts it, even though the name itself hasn't changed.
    expect(phone.files.read('no-backup.txt')).not.toContain('Old phone');
    expect((await start()).Configuration.getSettings().deviceName).toBe('Old phone');
  });

  test('counts the offers of a PIN also after the screen lock was off, and afresh for another member', async () => {
    // Switching the lock off and on again loses the old key, so the counter has to survive without
    // it.
    phone.secretStore.setScreenLock(false);
    phone.secretStore.setScreenLock(true);
    // Three restarts see 5, 4 and 3: the count must be stored, or each start would begin with 5
    // again.
    for (const left of [5, 4, 3]) {
      const { Configuration, saved, logIn } = await start();
      logIn('7', 'ann');
      expect(Configuration.getPinPrompt()).toBe(left);
      Configuration.decrementPinPrompt();
      await saved();
    }
    const { Configuration, logIn } = await start();
    // The count belongs to the member and not to the phone, so Ben begins with 5.
    logIn('8', 'ben');
    expect(Configuration.getPinPrompt()).toBe(5);
  });

  test('without a screen lock, what is removed also leaves the unencrypted file of an older version', async () => {
    const file = `${phone.files.locations.persistentRoot}no-backup.txt`;
    // The till's key lies under "pos" and Ann's PIN under her id: the two removals below concern
    // one part each.
    const stored = { pos: { accessClientValue: 'till key' }, 7: { pinResult: { salt: 'salt of ann' } } };
    phone.files.put(file, JSON.stringify(stored));
    phone.secretStore.setScreenLock(false);
    const { Configuration, saved } = await start();
    Configuration.setAccessClient(null, null, null, null);
    Configuration.removeStoredUser('7');
    await saved();
    // The file can't be encrypted without a lock, yet what was removed must not stay in it as
    // readable text.
    expect(phone.files.read(file)).not.toMatch(/till key|salt of ann/);
    expect((await start()).Configuration.hasAccessClient()).toBe(false);

    // Once there is a lock, the next save encrypts the file, so the new name can't be found in its
    // text.
    phone.secretStore.setScreenLock(true);
    const next = await start();
    next.Configuration.setDeviceName('My phone');
    await next.saved();
    expect(phone.files.read(file)).not.toContain('My phone');
  });

  test('the next start has the old or the new state, wherever a write is interrupted', async () => {
    const names = new Set();
    for (let changes = 0; changes < 8; changes++) {
      const { Configuration, saved } = await start();
      // Brings the file back to a known state before the next interruption, as the former round
      // may have left "new" in it.
      Configuration.setDeviceName('old');
      await saved();
      phone.files.changesLeft = changes;
      Configuration.setDeviceName('new');
      await new Promise((done) => setTimeout(done, 30));
      phone.files.changesLeft = Number.POSITIVE_INFINITY;
      const { deviceName, deviceActivation } = (await start()).Configuration.getSettings();
      // Whichever name is found, the activation beside it must be complete: a half-written file
      // would lose it.
      expect(deviceActivation).toEqual({ key: 'old key' });
      names.add(deviceName);
    }
    // Both outcomes have to occur. If "new" were missing, 8 changes would be too few to reach the
    // end of a write, and the test would prove less than it says.
    expect([...names].sort()).toEqual(['new', 'old']);
  });

  test('a file that already holds the newest state is not written again', async () => {
    const { Configuration, saved } = await start();
    // Empties the phone's own list in place, so that the calls counted below are those made from
    // here on.
    phone.calls.length = 0;
    // There are no biometric settings to clear, so the state equals the file. Saving succeeds
    // without a write.
    Configuration.clearBiometricSettings();
    expect(await Configuration.saveBackupData()).toBe(true);
    expect(phone.calls.filter(({ name }) => name === 'file.write')).toEqual([]);

    // A real change afterwards must still be written: skipping applies to equal states and not to
    // later ones.
    Configuration.setQuickLogin(true);
    await saved();
    expect((await start()).Configuration.getSettings().quickLogin).toBe(true);
  });

  test('a failed write leaves the old file; the next one saves all changes, skipping outdated states', async () => {
    const { Configuration, saved } = await start();
    await saved();
    phone.files.diskFull = true;
    Configuration.setQuickLogin(true);
    expect(await saved()).toContain(false);
    // The restart reads the old file, which the failed write has left whole.
    expect((await start()).Configuration.getSettings().quickLogin).toBe(false);

    phone.files.diskFull = false;
    phone.calls.length = 0;
    for (const type of ['1', '2', '3', '4', '5']) Configuration.setStoredLoginPasswordType(type);
    await saved();
    // Five changes follow each other without a pause. At most three writes may result, for both
    // files together, so states that were outdated before their turn are left out. The quick login
    // from the failed write must be included.
    expect(phone.calls.filter(({ name }) => name === 'file.write').length).toBeLessThanOrEqual(3);
    expect((await start()).Configuration.getSettings()).toMatchObject({
      quickLogin: true,
      storedLoginPasswordType: '5',
    });
  });
});

test('after use as a point of sale, the former user and settings come back, even across restarts', async () => {
  const shop = { user: { id: '90' }, accessClient: { id: '3' } };
  const first = await start();
  first.logIn('7', 'ann');
  first.Configuration.setScaleFactor(1.2);
  first.logOut();
  first.Configuration.setPosMode(true);
  // The till gets its number format and access client from these data: a period as separator and
  // the client 3.
  first.Configuration.setMobileData({ auth: shop, numberFormat: 'periodAsDecimal' }, 'posData');
  first.Configuration.setCurrentUser('90');
  // Changes the till's factor and not Ann's, which stays 1.2 and returns below.
  first.Configuration.setScaleFactor(1.4);
  expect(first.Configuration.getDecimalSeparator()).toBe('.');
  expect(first.Configuration.getAccessClientId()).toBe('3');
  await first.saved();

  const { Configuration } = await start();
  expect(Configuration.isPosMode()).toBe(true);
  // Entering the mode in which the application already started must change nothing: the till's
  // user and its factor of 1.4 remain.
  Configuration.setPosMode(true);
  expect(Configuration.getCurrentUser()).toEqual({ id: '90' });
  expect(Configuration.getScaleFactor()).toBe(1.4);
  Configuration.setPosMode(false);
  expect(Configuration.getCurrentUserId()).toBe('7');
  expect(Configuration.getScaleFactor()).toBe(1.2);
  // Ann is the current user again, but she has logged out, so there are no data of a logged-in
  // user.
  expect(Configuration.getDataForUser()).toBeNull();
  // The till's owner, 90, was the current user for a while but isn't listed among the phone's
  // members.
  expect(Configuration.getStoredUsers()).toEqual([{ id: '7', display: 'ann' }]);
});

// A number of the server goes before that of the build. With 2 the prompt is offered at 2 and 1,
// then stays at 0 and doesn't become negative. The 9 means no limit and isn't counted down.
test.each([
  ['the build option', {}, [5, 4, 3, 2, 1, 0, 0]],
  ['the server', { pinPrompt: 2 }, [2, 1, 0, 0]],
  ['the server, without a limit', { pinPrompt: 9 }, [9, 9, 9]],
  ['the server, with no offers', { pinPrompt: 0 }, [0, 0]],
])('counts the offers of a device PIN that come from %s', async (_, data, counts) => {
  const { Configuration, logIn } = await start();
  logIn('7', 'ann');
  Configuration.setMobileData(data, 'userData');
  for (const count of counts) {
    expect(Configuration.getPinPrompt()).toBe(count);
    Configuration.decrementPinPrompt();
  }
  // The offers of trusting the device have their own counter, which the PIN's must not touch.
  expect(Configuration.getTrustedDevicePrompt()).toBe(5);
});

test("removes the balances that older versions stored with a member's home page and account", async () => {
  const account = { id: '70', number: '555', status: { balance: '343.35' } };
  const userData = { auth: { user: { id: '7' } }, homePage: { content: 'Balance: 343.35' } };
  // The balance occurs twice in an entry: in the account and in the text of the home page. The
  // till's data hold the page too, in the other file.
  const entry = { principal: 'ann', lastUsedAccount: account, userData };
  const data = { currentVersion: OPTIONS.version, '7': entry, '15': entry };
  localStorage.setItem('backup', JSON.stringify(data));
  localStorage.setItem('no-backup', JSON.stringify({ pos: { posData: userData } }));
  const { Configuration, saved, logIn } = await start();
  expect(Configuration.getStoredUsers()).toHaveLength(2);
  logIn('7', 'ann');
  expect(Configuration.getSettings().lastUsedAccount).toEqual({ id: '70' });
  // Sets the whole account again, to check that new values are also reduced to the id before they
  // are stored.
  Configuration.setLastUsedAccount(account);
  await saved();
  // Searches all that the browser holds, including the entry of member 15, who isn't logged in
  // here and whose data must be cleaned as well.
  const stored = Object.values({ ...localStorage }).join();
  expect(stored).toContain('"lastUsedAccount":{"id":"70"}');
  expect(stored).not.toMatch(/343|555/);
});

test('null in the stored data of the server counts as missing', async () => {
  const guestData = { locale: 'fr', dataForDeviceConfirmationApproval: null, theme: { content: null } };
  localStorage.setItem('backup', JSON.stringify({ guestData }));
  const { Configuration } = await start();
  // The strict comparison would also notice a member that is present but undefined. Nulls are
  // removed at depth too: the theme stays as an empty object.
  expect(Configuration.getGuestData()).toStrictEqual({ locale: 'fr', theme: {} });
});

test('clearing all data keeps only the capabilities of the device', async () => {
  const { Configuration, Session, logIn, saved } = await start();
  Configuration.setBiometricAvailability('TOUCH');
  Configuration.setBooleanItem('nfcSupport', null);
  Configuration.setCustomUrlScheme('tesmar://accounts');
  logIn('7', 'ann');
  Session.data = null;
  // The second round clears what is already empty and must lead to the same result.
  for (const _time of ['once', 'again']) {
    await Configuration.clearAllData({ wait: (answer) => answer });
    await saved();
  }
  // What describes the device stays, while the stored URL scheme is gone. The data files still
  // exist, but hold no member.
  expect(Object.keys(localStorage).sort()).toEqual(['backup', 'biometricType', 'nfcSupport', 'no-backup']);
  expect(JSON.parse(localStorage.getItem('backup') ?? '')).toEqual({
    appUrl: null,
    rootUrl: null,
    currentUser: null,
    lastUser: null,
    guestData: null,
    currentVersion: '2.15.2',
  });
  // The phone's name for the sensor, "TOUCH", is translated to the one that the rest of the
  // application uses.
  expect(Configuration.getBiometricType()).toBe('FINGERPRINT');
});

test("the server's time ages until the server sends a new one", async () => {
  const { Configuration } = await start();
  // A clock under the test's control, in ms, so that the age can be compared exactly.
  const now = vi.spyOn(performance, 'now').mockReturnValue(1000);
  Configuration.setMobileData({ currentClientTime: '10:00' }, 'guestData');
  now.mockReturnValue(3000);
  // The server's time is still 10:00, so the age counts from the first arrival: 3000 - 1000 =
  // 2000. The new locale doesn't restart it, but 10:01 does.
  Configuration.setMobileData({ currentClientTime: '10:00', locale: 'fr' }, 'guestData');
  expect(Configuration.getServerTimeAge()).toBe(2000);
  Configuration.setMobileData({ currentClientTime: '10:01' }, 'guestData');
  expect(Configuration.getServerTimeAge()).toBe(0);
  now.mockRestore();
});

test.each(['browser', 'android'] as const)(
  'finds what version 2.15.2 kept in another place, also without a screen lock: %s',
  async (platform) => {
    // These settings lay in the no-backup file, with the last session token of each user.
    const entry = {
      deviceName: 'My phone',
      scaleFactor: 1.3,
      preferFrontCamera: true,
      lastSessionToken: 'old',
    };
    const noBackup = JSON.stringify({ '7': entry, '15': { lastSessionToken: 'older' } });
    const rootUrl = 'https://bank.example';
    const backup = JSON.stringify({ currentVersion: OPTIONS.version, rootUrl, currentUser: '7', '7': {} });
    const phone = platform === 'android' ? startPhone(platform) : null;
    if (phone) {
      for (const [name, text] of Object.entries({ backup, 'no-backup': noBackup }))
        phone.files.put(`${phone.files.locations.persistentRoot}${name}.txt`, text);
    } else {
      localStorage.setItem('backup', backup);
      localStorage.setItem('no-backup', noBackup);
    }
    const first = (await start()).Configuration;
    // The tokens of both users are taken over as sessions to be ended, not just that of the
    // current one.
    expect(first.getEndingSessions()).toEqual(['old', 'older']);
    first.setDeviceName('Phone');
    await Promise.all([first.saveBackupData(), first.saveNoBackupData()]);
    // From here on the phone can't read the encrypted file. The camera setting is found after the
    // restart because the first run has moved it to the backup file; the new factor of 1.2 is
    // stored there as well.
    phone?.secretStore.setScreenLock(false);
    first.setScaleFactor(1.2);
    await first.saveBackupData();
    const { scaleFactor, preferFrontCamera } = (await start()).Configuration.getSettings();
    expect({ scaleFactor, preferFrontCamera }).toEqual({ scaleFactor: 1.2, preferFrontCamera: true });
  },
);

test("removing its owner leaves a point of sale's printer as it was set", async () => {
  const { Configuration, Session, logIn } = await start();
  logIn('7', 'shop');
  Configuration.setUserPrintSettings({ autoPrintOnReceive: true });
  // Makes member 7 the owner of the point of sale, to which the printer's settings then belong.
  Configuration.setAccessClient('3', 'pre', 'value', '7');
  Session.data = null;
  Configuration.removeStoredUser('7');
  expect([Configuration.getStoredUsers(), Configuration.getCurrentUserId()]).toEqual([[], null]);
  Configuration.setPosMode(true);
  Configuration.setCurrentUser('7');
  // The same id is used again as the till's user: the printer's settings are there, but the
  // principal went with the removed member.
  expect(Configuration.getUserPrintSettings()).toEqual({ autoPrintOnReceive: true });
  expect(Configuration.getSettings().principal).toBeNull();
});

test('a tab neither takes over the members of another server nor brings its own ones back', async () => {
  const first = await start();
  first.Configuration.setAppUrl('a', 'https://a.example');
  first.logIn('7', 'ann');
  first.Configuration.setPinResult({ salt: 'salt' });
  await first.saved();
  const second = await start();
  // The second tab changes to another server, which replaces the stored data that the first tab
  // still has in memory.
  second.Configuration.resetAll();
  second.Configuration.setAppUrl('b', 'https://b.example');
  second.logIn('8', 'ben');
  await second.saved();

  // Browsers send this event to the other tabs only. Both instances share one window here, so the
  // test sends it itself.
  for (const key of ['no-backup', 'backup']) window.dispatchEvent(new StorageEvent('storage', { key }));
  first.Configuration.setQuickLogin(true);
  await first.saved();
  // The first tab goes on with its own server, member and PIN in memory, but must not write them
  // over the data of the second one.
  expect(first.Configuration.getRootUrl()).toBe('https://a.example');
  expect(first.Configuration.getStoredUsers()).toEqual([{ id: '7', display: 'ann' }]);
  expect(first.Configuration.getSettings().pinResult).toEqual({ salt: 'salt' });
  expect(localStorage.getItem('no-backup')).not.toContain('salt');
  const { Configuration } = await start();
  expect(Configuration.getRootUrl()).toBe('https://b.example');
  expect(Configuration.getStoredUsers()).toEqual([{ id: '8', display: 'ben' }]);
});

test('a tab follows another one to the same server by https, and goes on storing what its user changes', async () => {
  const first = await start();
  first.Configuration.setAppUrl('a', 'http://a.example');
  first.logIn('7', 'ann');
  await first.saved();
  const second = await start();
  // The same host by https counts as the same server, unlike in the test before. The first tab
  // takes over the new address, and its changes are still stored.
  second.Configuration.setAppUrl('a', 'https://a.example');
  await second.saved();
  first.Configuration.setQuickLogin(true);
  await first.saved();
  expect(first.Configuration.getRootUrl()).toBe('https://a.example');
  expect((await start()).Configuration.getSettings().quickLogin).toBe(true);
});

test('no server gets the session of another one, but members keep their PIN if only the address has changed', async () => {
  const first = await start();
  first.Configuration.setAppUrl('a', 'http://a.example');
  first.logIn('7', 'ann');
  first.Configuration.setPinResult({ salt: 'salt' });
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  await first.saved();
  // The first address differs from the stored one by https and a slash at the end, so the token
  // may be used there. The second has another host: the token is dropped, but the member's PIN
  // remains.
  for (const [hostUrl, tokens] of [
    ['https://a.example/', ['token-7']],
    ['https://new.example', []],
  ]) {
    Object.assign(window, { options: { ...OPTIONS, hostUrl } });
    const { Configuration } = await start();
    expect(Configuration.getEndingSessions()).toEqual(tokens);
    expect(Configuration.getSettings().pinResult).toEqual({ salt: 'salt' });
  }
  vi.restoreAllMocks();
});

test('what is changed while the browser has no room is stored once it has, beside what another tab stored', async () => {
  const first = await start();
  first.logIn('7', 'ann');
  await first.saved();
  // Keeps the real storage under the same name. Without it, getItem of the stub below would call
  // itself.
  const { localStorage } = window;
  const refuse = () => {
    throw new Error('full');
  };
  vi.stubGlobal('localStorage', { getItem: (key: string) => localStorage.getItem(key), setItem: refuse });
  first.Configuration.setQuickLogin(true);
  // Reading still works while writing throws, so the change stays in the first tab's memory and
  // the save reports the failure.
  expect(await first.saved()).toContain(false);
  vi.unstubAllGlobals();
  const second = await start();
  expect(second.Configuration.getSettings().quickLogin).toBe(false);
  second.Configuration.setPreferFrontCamera(true);
  await second.saved();
  // The later save has to join the change that waited with the camera setting stored by the second
  // tab meanwhile. Writing memory alone would lose the latter.
  expect(await first.saved()).toEqual([true, true]);
  expect((await start()).Configuration.getSettings()).toMatchObject({
    quickLogin: true,
    preferFrontCamera: true,
  });
});

test('a tab goes on with its own user while another one is a till', async () => {
  const first = await start();
  first.logIn('7', 'ann');
  await first.saved();
  const second = await start();
  second.Configuration.setPosMode(true);
  await second.saved();
  first.Configuration.setQuickLogin(true);
  await first.saved();
  // The tab with Ann saved last, so the next start is hers and not that of a till.
  expect((await start()).Configuration.isPosMode()).toBe(false);
});
