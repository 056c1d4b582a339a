/*
 * Runs the application's start on stored data of former versions and checks what `Configuration`
 * returns afterwards. The tests fill the local storage or the files of a simulated phone, call
 * `start`, and start again after the save, because the converted data must also survive being
 * written and read back. `importAnew` gives each start fresh modules, so that stored data pass
 * from one start to the next, but module variables don't. The browser and the phone test for 2.6.5
 * share one set of data and one list of expectations.
 */
import '@/host/library';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { startPhone } from '../../../../../demo/phone/startPhone';

const text = JSON.stringify;
/**
 * Two conversions show in this value: the key loses its prefix and becomes `GENERAL.now`, and
 * `countries` disappears.
 */
const translations = { translations: { 'MOBILE.GENERAL.now': 'Jetzt' }, countries: [{ code: 'DE' }] };

/** Version 2.6.5 stored everything in one file, and objects as texts. */
const DATA_OF_2_6_5 = {
  currentVersion: '2.6.5',
  appUrl: 'bank.example',
  rootUrl: 'https://bank.example',
  currentUser: '7',
  guestData: text({ tesmarVersion: '4.11', translations }),
  posMode: true,
  pos: text({
    accessClientPrefix: 'pre',
    accessClientValue: 'value',
    posData: text({ auth: { user: { id: '90' } }, translations }),
  }),
  '7': text({
    principal: 'ann',
    quickLogin: true,
    defaultPaymentAmount: '12.50',
    lastUsedAccount: text({ id: '70' }),
    lastLogin: 'not JSON',
    userData: text({ auth: { user: { id: '7' } }, translations }),
    pinPrompt: 'three',
    trustedDevicePrompt: '4',
    deviceName: 'My phone',
    deviceActivation: text({ device: { id: '71' }, key: 'secret' }),
  }),
  '15': text({ principal: 'ben' }),
};

async function importAnew() {
  // Without the reset, the second import would return the cached modules, whose variables still
  // hold the data of the previous start, and a failed save would go unnoticed.
  vi.resetModules();
  await import('./migrate');
  return import('@/client/utils/store/Configuration');
}

async function start() {
  const { Configuration } = await importAnew();
  await Configuration.loadDataFiles();
  // Resolves to one result for each of the two files, so a test can wait for both before it looks
  // at the storage.
  const saved = () => Promise.all([Configuration.saveBackupData(), Configuration.saveNoBackupData()]);
  return { Configuration, saved };
}

/**
 * Unreadable values must become null without stopping the migration: `lastLogin` isn't JSON and
 * `pinPrompt` is 'three', while `trustedDevicePrompt` turns from '4' into the number 4. User 15
 * has no server data, so the principal 'ben' serves as the display name.
 */
function expectCarriedOver({ Configuration }: Awaited<ReturnType<typeof start>>): void {
  expect(Configuration.isPosMode()).toBe(true);
  expect(Configuration.getAccessClientToken()).toBe('prevalue');
  expect(Configuration.getPosData()?.auth?.user?.id).toBe('90');
  expect(Configuration.getGuestData()?.translations).toEqual({ translations: { 'GENERAL.now': 'Jetzt' } });
  expect(Configuration.getStoredUsers()).toEqual([{ id: '7' }, { id: '15', display: 'ben' }]);
  expect(Configuration.getSettings()).toMatchObject({
    principal: 'ann',
    quickLogin: true,
    lastUsedAccount: { id: '70' },
    lastLogin: null,
    pinPrompt: null,
    trustedDevicePrompt: 4,
    deviceName: 'My phone',
    deviceActivation: { device: { id: '71' }, key: 'secret' },
  });
  // Compared as text, so that the trailing zero of 12.50 counts too.
  expect(String(Configuration.getSettings().defaultPaymentAmount)).toBe('12.50');
}

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  Object.assign(window, { isMobile: false, options: { version: '2.15.2' }, log: () => {} });
});

test.each(['2.6.5', '2.15.2', 'R7'])(
  'migrates the single file of 2.6.5 in a browser, also if its number is %s',
  async (currentVersion) => {
    // The spread comes first, so the version of this case replaces 2.6.5. The data must be
    // migrated even if that version looks current or isn't a number.
    localStorage.setItem('fileData', text({ ...DATA_OF_2_6_5, currentVersion }));
    expectCarriedOver(await start());
    // The first start isn't followed by an explicit save here. The second must cope with whatever
    // state that start has left, and its save completes the two new files.
    await (await start()).saved();
    expect(Object.keys(localStorage).sort()).toEqual(['backup', 'no-backup']);
    const backup: JsonObject = JSON.parse(localStorage.getItem('backup') ?? '');
    expect(backup).toMatchObject({ currentVersion: '2.15.2', '7': { principal: 'ann' } });
    // `secret` is part of `deviceActivation`, which moves to the other file together with
    // `posMode`; the countries are dropped from both.
    expect(text(backup)).not.toMatch(/secret|countries|posMode/);
    expectCarriedOver(await start());
  },
);

test('migrates all data on a phone, wherever the start is interrupted', async () => {
  // Each round interrupts the start one file change later than the round before, from no change at
  // all up to eleven, and uses a new phone so that no round inherits files.
  for (let changes = 0; changes < 12; changes++) {
    const phone = startPhone('android');
    phone.files.put(`${phone.files.locations.persistentRoot}backup.txt`, text(DATA_OF_2_6_5));
    phone.files.changesLeft = changes;
    // Import the modules before the timeout begins, because that may take longer than the timeout.
    void (await importAnew()).Configuration.loadDataFiles();
    // On a busy machine, the start may take long: it must have stopped before the next one.
    for (let calls = -1; calls < phone.calls.length; ) {
      // Waits until 100 ms pass without another call to the phone. Beginning at -1 makes the loop
      // wait at least once, even if no call has been made yet.
      calls = phone.calls.length;
      await new Promise((done) => setTimeout(done, 100));
    }
    // From here on, the phone accepts all changes, so the second start has to finish from the
    // files that the interrupted one left.
    phone.files.changesLeft = Number.POSITIVE_INFINITY;
    const second = await start();
    expectCarriedOver(second);
    expect(await second.saved()).toEqual([true, true]);
    expect(phone.files.read('backup.txt')).not.toContain('secret');
    expectCarriedOver(await start());
  }
});

// Here the settings are separate items, not yet grouped by user. 'much' stands for an amount that
// can't be read, and `fingerprintOwner` for a biometric login that can't be carried over.
describe('the local storage of 2.4.0', () => {
  beforeEach(() => {
    const items = {
      currentVersion: '2.4.0',
      principal: 'ann',
      principalType: 'username',
      appUrl: 'bank.example',
      rootUrl: 'https://bank.example',
      defaultPaymentAmount: 'much',
      paymentFlow: 'USER_FIRST',
      lastUsedAccount: '{"id":"70"}',
      fingerprintOwner: 'ann',
      accessClientPrefix: 'pre',
      accessClientValue: 'value',
      guestData: '{"tesmarVersion":"4.8"}',
    };
    for (const [key, value] of Object.entries(items)) localStorage.setItem(key, value);
  });

  test('is migrated to the user whom its data name', async () => {
    localStorage.setItem('userData', '{"auth":{"user":{"id":"7","display":"Ann"}}}');
    const { Configuration, saved } = await start();
    await saved();
    expect(Object.keys(localStorage).sort()).toEqual(['backup', 'no-backup']);
    expect(Configuration.biometricLoginRemoved).toBe(true);
    // Starts twice more from the new files alone, as the old items are gone by then.
    for (const { Configuration } of [await start(), await start()]) {
      expect(Configuration.getRootUrl()).toBe('https://bank.example');
      expect(Configuration.getServerVersion()).toBe('4.8');
      expect(Configuration.getAccessClientToken()).toBe('prevalue');
      expect(Configuration.getCurrentUser()).toEqual({ id: '7', display: 'Ann' });
      expect(Configuration.getSettings()).toMatchObject({
        principal: 'ann',
        defaultPaymentAmount: null,
        paymentFlow: 'USER_FIRST',
        lastUsedAccount: { id: '70' },
      });
    }
  });

  test('is assigned to the user at the next login if the id is unknown', async () => {
    const { Configuration, saved } = await start();
    // Without a `userData` item there is no id, so the entry gets the placeholder -1 and the
    // principal as its display name.
    expect(Configuration.getStoredUsers()).toEqual([{ id: '-1', display: 'ann' }]);
    const principalType = { id: '1', internalName: 'username' };
    Configuration.fillRememberedUserId({ user: { id: '15' }, principal: 'ben', principalType });
    // The login of 'ben' doesn't match the stored principal 'ann', so the placeholder stays. Only
    // the login of 'ann' replaces it with 7, and her settings move along.
    expect(Configuration.getCurrentUserId()).toBe('-1');
    Configuration.fillRememberedUserId({ user: { id: '7' }, principal: 'ann', principalType });
    await saved();
    const { getCurrentUserId, getSettings } = (await start()).Configuration;
    expect(getCurrentUserId()).toBe('7');
    expect(getSettings().paymentFlow).toBe('USER_FIRST');
  });
});

test.each(['2.14.0', '1.0.0', 'R7', null])(
  'leaves current data as they are, whatever number the installation gave its version: %s',
  async (currentVersion) => {
    const entry = { principal: 'ann', userData: { auth: { user: { id: '7' } } } };
    localStorage.setItem('backup', text({ currentVersion, currentUser: '7', '7': entry }));
    localStorage.setItem('no-backup', text({ posMode: false, '7': { deviceName: 'My phone' } }));
    const { Configuration, saved } = await start();
    expect(Configuration.getSettings()).toMatchObject({ principal: 'ann', deviceName: 'My phone' });
    await saved();
    // The entry must come back unchanged, while the save replaces the version number.
    expect(JSON.parse(localStorage.getItem('backup') ?? '')).toMatchObject({
      currentVersion: '2.15.2',
      '7': entry,
    });
  },
);
