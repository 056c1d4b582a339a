/*
 * Checks that what the application keeps on a device survives restarts, interrupted writes, failed
 * reads and the move from an older format. Apart from the test of long texts, the tests serve a
 * bundled fixture script from a demonstration server and work on the state through applicationPage
 * inside the browser. The usual path is to connect, log in, change something, reload and compare
 * what getSettings returns. The script has to be built before startServer can run, and the query
 * string of the address selects the pretended phone.
 */
import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import type { PretendPhone } from '../demo/phone/PretendPhone';
import type { Demonstration } from '../demo/server/Demonstration';
import { bundleFixture, serveAsCore } from './bundleFixture';
import type { ApplicationPage } from './fixtures/applicationPage';
import { journey } from './journey';
import { Shell } from './shell/Shell';

/**
 * These two globals exist in the browser page, not in the test process, so they may be used only
 * inside functions that Playwright evaluates there.
 */
declare const applicationPage: ApplicationPage;
declare const pretendPhone: PretendPhone;

const { demonstrate, open, start } = journey();
let script: string;

// The bundle is built once and shared, because startServer hands the same script to each new
// server.
beforeAll(async () => {
  script = await bundleFixture('applicationPage');
});

/** A server whose address the application doesn't know, so that the user has to enter it. */
async function startServer(): Promise<Demonstration> {
  const server = await demonstrate({ options: { hostUrl: null } });
  serveAsCore(server, script);
  return server;
}

async function connect(page: Page, server: Demonstration): Promise<void> {
  await page.getByRole('textbox').fill(server.address);
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('button', { name: 'Continue to login' }).waitFor();
}

/** Waits until the application has read what the device has stored. */
async function untilRead(page: Page): Promise<void> {
  // The bar only has to be in the document. Without the state, waitFor would wait until it is
  // visible.
  await page.locator('#topBar').waitFor({ state: 'attached' });
}

async function restart(page: Page): Promise<void> {
  // Saving first makes the reload start from a completed write, so a loss after the reload can't
  // be blamed on a write that was still pending.
  await page.evaluate(() => applicationPage.save());
  await page.reload();
  await untilRead(page);
}

const getSettings = (page: Page) => page.evaluate(() => applicationPage.Configuration.getSettings());

it.each(['/', '/?phone=android', '/?phone=ios'])('a restart loses nothing: %s', async (path) => {
  const server = await startServer();
  server.bank.members.get('demo').trustedDevices.set('70', 'a secret');
  const page = await open(server.address + path);
  await connect(page, server);
  /** Whether a request since the last call had this path and this header. */
  const asks = (path: string, header: string, value: string) =>
    server.seen.splice(0).some(({ url, headers }) => url.includes(path) && headers[header] === value);

  // The two members get different settings on purpose: demo a payment flow and a device
  // activation, shop a device name and an access client. The later expectations can then tell
  // whether one member's values leak into the other's.
  await page.evaluate(async () => {
    const { Configuration, LoggedUser } = applicationPage;
    Configuration.languageChanged = true;
    Configuration.changeLocale('fr');
    await applicationPage.logIn('demo');
    Configuration.setPaymentSettings(null, 'USER_FIRST');
    Configuration.setDeviceActivation({ device: { id: '70' }, key: 'a secret' });
    LoggedUser.logout();
    await applicationPage.logIn('shop');
    Configuration.setDeviceName('Till');
    // The user's id has to be read before the logout that follows. The two middle arguments come
    // back joined, as the header "shop-pos".
    Configuration.setAccessClient('1', 'shop-', 'pos', LoggedUser.getUser()?.id ?? null);
    LoggedUser.logout();
  });

  // Drops the requests made before the restart, so that the French locale must come from a request
  // that the restarted page sends.
  server.seen.length = 0;
  await restart(page);
  await expect.poll(() => asks('/data-for-guest', 'preferred-locale', 'fr')).toBe(true);
  expect(await getSettings(page)).toMatchObject({
    principal: 'shop',
    deviceName: 'Till',
    paymentFlow: null,
    deviceActivation: null,
  });

  // Removing the stored shop user must also remove its device name, so logging in as shop again
  // begins with null instead of "Till".
  await page.evaluate(async () => {
    const { Configuration, LoggedUser } = applicationPage;
    Configuration.removeStoredUser(Configuration.getCurrentUserId() ?? '');
    await applicationPage.logIn('shop');
    LoggedUser.logout();
  });
  await restart(page);
  expect(await getSettings(page)).toMatchObject({ principal: 'shop', deviceName: null });

  // Goes back to the member who is first in the list. The access client was set before shop was
  // removed, and must still be sent.
  await page.evaluate(() => {
    const { Configuration } = applicationPage;
    Configuration.setCurrentUser(Configuration.getStoredUsers()[0]?.id ?? null);
    applicationPage.loadData(true);
  });
  await expect.poll(() => asks('/data-for-user', 'access-client-token', 'shop-pos')).toBe(true);
  // The poll before this emptied the list of seen requests, so the next one has to find the token
  // in a new request.
  await restart(page);
  await expect.poll(() => asks('/data-for-user', 'access-client-token', 'shop-pos')).toBe(true);
  await page.evaluate(() => applicationPage.LoggedUser.logout());
  expect(await getSettings(page)).toMatchObject({
    principal: 'demo',
    paymentFlow: 'USER_FIRST',
    deviceActivation: { key: 'a secret' },
  });
  const stored = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]));
  // In the plain browser the key can be read in web storage. With either phone it must appear in
  // neither storage, although the activation itself was restored above.
  expect(stored.includes('a secret')).toBe(path === '/');
});

it('power lost during a write leaves the old or the new state', async () => {
  const server = await startServer();
  const page = await open(`${server.address}/?phone=ios`);
  await connect(page, server);
  await page.evaluate(() => applicationPage.logIn('demo'));
  // Each number allows the write to get a little further before it is cut off. Every round first
  // saves "old" completely, so there are just two valid outcomes.
  for (const changes of [2, 3, 4, 5, 6]) {
    await page.evaluate(async (changes) => {
      applicationPage.Configuration.setDeviceName('old');
      await applicationPage.save();
      // Set after the save of "old", so that the allowance is spent on the write of "new" alone.
      pretendPhone.files.changesLeft = changes;
      applicationPage.Configuration.setDeviceName('new');
      // A fixed pause gives the write time to reach the point where it stops, without relying on a
      // save that may not complete.
      await new Promise((done) => setTimeout(done, 100));
    }, changes);
    await page.reload();
    await untilRead(page);
    const { principal, deviceName } = await getSettings(page);
    // The member must still be there too: a half-written file that is discarded as a whole would
    // lose the login along with the name.
    expect(principal).toBe('demo');
    expect(['old', 'new']).toContain(deviceName);
  }
});

it('a file that can not be read for a moment costs nothing', async () => {
  const server = await startServer();
  const page = await open(`${server.address}/?phone=ios`);
  await connect(page, server);
  await page.evaluate(async () => {
    await applicationPage.logIn('demo');
    await applicationPage.save();
  });
  // An init script runs before the page's own scripts on each load, so the failure is in place
  // when the application starts to read.
  await page.addInitScript(() => {
    document.addEventListener('DOMContentLoaded', () => {
      pretendPhone.answers['file.file'] = { error: { code: 4 } };
    });
  });
  await page.reload();
  await page.getByRole('textbox').fill(server.address);
  // The failure ends before the address is submitted. The application has asked for the server as
  // if nothing were stored, yet it must find demo again instead of overwriting the file with an
  // empty state.
  await page.evaluate(() => delete pretendPhone.answers['file.file']);
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.waitForFunction(() => applicationPage.Configuration.getGuestData());
  expect(await getSettings(page)).toMatchObject({ principal: 'demo' });
});

it.each(['android', 'ios'] as const)(
  'reads long texts of another alphabet as they were: %s',
  async (platform) => {
    const server = await demonstrate();
    // The application stores this text in a file, which the file plugin reads in slices of 256 KiB. Two slices end
    // within the text. Because of the "a", one of them ends in the middle of a two-byte letter.
    const text = `${'я'.repeat(2 ** 17)}a${'я'.repeat(2 ** 17)}`;
    // Each run of 2 ** 17 letters fills 2 ** 18 bytes, exactly one slice. If an even number of
    // bytes precedes the text, the first cut falls between two letters and the second, shifted by
    // the "a", inside one. An odd number swaps the two.
    server.settings.translations = { 'HELP.heading': text };
    const app = await start({ server, shell: new Shell(platform), as: 'demo' });
    await app.restart();
    await app.see('Dana Demmer');
    expect(
      await app.page.evaluate("core.Configuration.getGuestData().translations.translations['HELP.heading']"),
    ).toBe(text);
  },
);

it.each(['/', '/?phone=android'])('migrates the data of version 2.6.5, once: %s', async (path) => {
  const server = await startServer();
  server.bank.members.get('demo').trustedDevices.set('7', 'a secret');
  // A page of the same origin without the application, so that the old data can be put into
  // storage before the application first starts.
  server.faults.add({ path: '/blank', status: 200, body: '<p>' });
  const page = await open(`${server.address}/blank`);
  await page.evaluate((rootUrl) => {
    // The old format nests JSON as strings within JSON, which is why the inner objects are
    // converted separately before the whole.
    const text = JSON.stringify;
    const data = text({
      currentVersion: '2.6.5',
      appUrl: 'bank',
      rootUrl,
      currentUser: '1001',
      guestData: text({ tesmarVersion: '4.17.2', translations: { countries: [{ code: 'DE' }] } }),
      '1001': text({ principal: 'demo', deviceActivation: text({ device: { id: '7' }, key: 'a secret' }) }),
      '1003': text({ principal: 'shop' }),
    });
    const file = 'file:///data/user/0/org.tesmar.mobile/files/files/backup.txt';
    // The same data goes to both places, the browser's storage and the pretended phone's file, so
    // that one setup serves both paths.
    localStorage.setItem('fileData', data);
    sessionStorage.setItem('pretendPhone', text({ files: { [file]: data } }));
  }, server.address);

  let migrations = 0;
  // The listener belongs to the page and outlives navigation, so the count covers both starts.
  page.on('console', (message) => {
    if (message.text().includes("Running migration 'migrateFileToTypedJSON'")) migrations += 1;
  });
  for (const _start of ['first', 'second']) {
    await page.goto(server.address + path);
    await untilRead(page);
    expect(await getSettings(page)).toMatchObject({
      principal: 'demo',
      deviceActivation: { key: 'a secret' },
    });
    expect(await page.evaluate(() => applicationPage.Configuration.getStoredUsers())).toHaveLength(2);
    // Writes the converted state before the next start, which must then read it without migrating
    // again.
    await page.evaluate(() => applicationPage.save());
  }
  expect(migrations).toBe(1);
  expect(await page.evaluate(() => localStorage.getItem('fileData'))).toBeNull();
});
