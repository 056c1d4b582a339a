/*
 * Drives the settings pages of the client in a browser and compares them with the state of the
 * demo bank, the page's own configuration and the requests it sent. A test changes the server
 * directly, through `demonstrate()` or `app.server`, and then logs in or opens a page to see the
 * effect, so a change has to precede the login or opening that should reflect it. Fixed or failing
 * responses are queued in `faults`, while `stored` and `allow` reach into the running page through
 * `core`.
 */
import { readdirSync } from 'node:fs';
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { DevicePolicies } from '../demo/server/features/devices/DevicePolicies';
import { RemovalRequests } from '../demo/server/features/settings';
import { type App, journey } from './journey';

/**
 * A global of the page, not of the test process: the declaration gives a type to the callbacks
 * that `evaluate` sends there. Using it outside such a callback would throw a ReferenceError.
 */
declare const core: typeof Core;

const { start, demonstrate } = journey();

const entries = (app: App) => app.content.locator('.inputButtonText').allInnerTexts();
/**
 * The JSON round trip leaves plain data that can leave the page; functions and undefined fields
 * are dropped.
 */
const stored = (app: App) =>
  app.page.evaluate(() => JSON.parse(JSON.stringify(core.Configuration.getSettings())));

it('offers each user only the settings that apply to them', async () => {
  const server = await demonstrate();
  const { bank, faults, settings } = server;
  bank.views.permissions.add(() => ({
    banking: { payments: { pos: true }, accountVisibilitySettings: true },
    notificationSettings: { enable: true },
    clients: { my: [{ allowedForAccessInCurrentChannel: true, activate: true }] },
  }));
  const app = await start({ server, as: 'shop' });
  const shop = bank.members.get('shop');
  // The name holds markup on purpose. The menu has to show the tags as text, and the patterns for
  // the SMS entries match them literally.
  shop.phones.push({ id: '9', kind: 'mobile', name: '<b>Van</b>', number: '+49170555', verified: true });
  // Leaves the new phone as the one mobile: a list of mobile 1, landline 2 and mobile 9 becomes 2
  // and 9. The order is kept, so `at(-1)` below is still the new phone.
  shop.phones = shop.phones.filter(({ id, kind }) => id === '9' || kind !== 'mobile');
  await app.open('USER_CONFIGURATION');
  await app.screenshot('menu');
  expect((await entries(app)).slice(0, 7)).toEqual([
    'General settings',
    'Assign POS',
    'Payment settings',
    'Show / Hide accounts',
    'Notification settings',
    'Print settings',
    'Change language',
  ]);
  await app.tap(/^Enable <b>Van<\/b> for SMS/);
  await app.seeNotice('+49170555 is now enabled for SMS');
  await app.tap(/^Disable <b>Van<\/b> for SMS/);
  await app.seeNotice('was disabled for receiving SMS');
  expect(shop.phones.at(-1)?.enabledForSms).toBe(false);

  await app.tap(/^Delete my account/);
  await app.tap('Yes');
  await app.seeNotice('removal request has been sent');
  expect(bank.use(RemovalRequests).members.has(shop)).toBe(true);

  await app.tap(/^Security & passwords/);
  await app.tap(/^Change Password/);
  await app.until('CHANGE_PASSWORD');
  await app.open('USER_CONFIGURATION');
  await app.tap(/^Print settings/);
  await app.until('PRINT_SETTINGS');
  // Added while the print settings are open, so that going back meets the failure. The menu must
  // still end with its last two entries and show no notice.
  faults.add({ path: '/phones/list-data', status: 500 });
  await app.back();
  expect((await entries(app)).slice(-2)).toEqual([
    'Security & passwords',
    'Delete my account and all my data',
  ]);
  expect(await app.notice.count()).toBe(0);

  await app.logIn('admin');
  // Takes out the requests so far, including those of the login, so that the check for `/phones`
  // covers the opening of the menu alone.
  await app.requests();
  await app.open('USER_CONFIGURATION');
  expect((await entries(app)).join()).not.toMatch(/Print|Delete|SMS|POS/);
  expect((await app.requests()).join()).not.toContain('/phones');

  settings.tesmarVersion = '4.16';
  await app.logIn('ben');
  await app.open('USER_CONFIGURATION');
  expect((await entries(app)).join()).not.toContain('Delete');
});

it('shows a single security entry in the menu itself, and names the entry of a password by its state', async () => {
  const app = await start({ as: 'demo' });
  const { bank, faults } = app.server;
  // Edits the auth data held in the page, without the server: `allow(2)` yields two passwords that
  // may be changed, `allow(0)` an empty list. The count is passed as an argument because a
  // callback in the page can't see the variables of the test.
  const allow = (count: number) =>
    app.page.evaluate((length) => {
      const passwords = Array.from({ length }, () => ({ change: true }));
      const auth = core.Configuration.getAuth() ?? {};
      Object.assign(auth, { pinInput: undefined, permissions: { passwords } });
    }, count);
  const list = (...rows: (readonly [string, string, string, string])[]) => {
    const passwords = rows.map(([name, mode, status, right]) => ({
      type: { name, mode },
      status,
      permissions: { [right]: true },
    }));
    faults.add({ path: '/passwords/list-data', status: 200, body: { passwords } });
  };
  // Returns what stands between the language entry and the last one: a, b, c after 'Change
  // language' gives a and b. Without that entry `indexOf` is -1, and the slice would start at the
  // top of the menu.
  const securityEntries = async () => {
    await app.open('USER_CONFIGURATION');
    const all = await entries(app);
    return all.slice(all.indexOf('Change language') + 1, -1);
  };
  const deletion = 'Delete my account and all my data';

  await allow(0);
  expect(await securityEntries()).toEqual(['Make this device trusted', deletion]);
  // The policy changes before a new login, and `allow` follows that login because it edits the
  // data in the page.
  bank.use(DevicePolicies).of(bank.members.get('demo')).activationMode = 'disabled';
  await app.logIn('demo');
  await allow(1);
  list(['Secret', 'manual', 'expired', 'change']);
  // One password gets its own entry in the menu, after the deletion; two are grouped under
  // 'Security & passwords' before it.
  expect(await securityEntries()).toEqual([deletion, 'Change Secret']);
  await allow(2);
  expect(await securityEntries()).toEqual(['Security & passwords', deletion]);

  list(
    ['A', 'generated', 'neverCreated', 'generate'],
    ['B', 'manual', 'neverCreated', 'change'],
    ['C', 'generated', 'active', 'changeGenerated'],
    ['D', 'manual', 'active', 'unblock'],
  );
  await app.open('SECURITY_SETTINGS');
  // A and B were never created, so the mode decides between activating and creating. C is active
  // and can be changed. D has no other right than to unblock and gets no entry.
  expect(await entries(app)).toEqual(['Activate A', 'Create B', 'Change C']);

  for (const anchor of [
    'TRUSTED_DEVICE_ACTIVATION',
    'CHANGE_DEVICE_NAME',
    'DISABLE_TRUSTED_DEVICE',
    'MANAGE_FINGERPRINT',
  ] as const) {
    await app.beginToOpen(anchor);
    await app.seeNotice('not available');
    await app.until('SECURITY_SETTINGS');
  }
});

it('uses the chosen language from the next page on, for a member and for a guest', async () => {
  const app = await start({ as: 'demo' });
  const language = () => app.page.evaluate(() => document.documentElement.lang);
  await app.open('CHANGE_LANGUAGE');
  // Counts the entries of the folder, so a new translation needs no change here. The path is
  // relative and depends on the working directory of the run.
  expect(await app.content.getByRole('radio').count()).toBe(readdirSync('www/translation').length);
  expect(await app.field('English (EN)').isChecked()).toBe(true);
  await app.screenshot('languages');
  await app.tap('Deutsch (DE)');
  await app.tap('Save settings');
  await app.until('HOME');
  expect(await language()).toBe('de');
  await app.tap('Einstellungen');
  await app.see('Sprache ändern');
  await app.screenshot('menuGerman');

  // Ben's language isn't among the offered ones, and he has chosen no other: there is nothing to save.
  app.server.bank.members.get('ben').locale = 'xx';
  await app.logIn('ben');
  await app.open('CHANGE_LANGUAGE');
  await app.requests();
  await app.tap('Save settings');
  await app.until('CHANGE_LANGUAGE');
  expect(await app.requests()).toEqual([]);

  await app.openLogin();
  // Neither the German of the first member nor the unknown language of the second may stay behind
  // for a guest.
  expect(await language()).toBe('en');
  await app.open('CHANGE_LANGUAGE');
  await app.tap('Nederlands (NL)');
  await app.tap('Save settings');
  await app.until('LOGIN');
  await app.see('Inloggen');
  await app.restart();
  expect(await language()).toBe('nl');
});

it('keeps the size of the screen, the camera and the way to receive payments', async () => {
  const app = await start({ as: 'shop', width: 320 });
  await app.open('GENERAL_SETTINGS');
  await app.tap('Use front camera for QR codes');
  // Measured before saving, as the yardstick for the larger button; 135 percent is stored as the
  // factor 1.35.
  const before = (await app.button('Save settings').boundingBox())?.height ?? 0;
  await app.fill('Screen and font size', '135');
  await app.screenshot('general');
  await app.tap('Save settings');
  await app.seeNotice('Settings saved');
  await app.screenshot('generalLarge');
  expect((await app.button('Save settings').boundingBox())?.height).toBeGreaterThan(before);

  await app.open('PAYMENT_SETTINGS');
  await app.tap('Select user first');
  await app
    .field(/^Default amount/)
    .first()
    .pressSequentially('2.5');
  await app.tap('Save settings');
  await app.seeNotice('Settings saved');
  await app.screenshot('payment');
  await app.restart();
  await app.logIn('shop');
  // Read after a restart and a new login, so the values come from storage and not from the memory
  // of the page. The amount may be padded: 2.5 and 2.50 match, 2.05 doesn't.
  expect(await stored(app)).toMatchObject({
    preferFrontCamera: true,
    scaleFactor: 1.35,
    paymentFlow: 'USER_FIRST',
    defaultPaymentAmount: expect.stringMatching(/^2\.50*$/),
  });
  // The data is held back for 16 seconds, and the page must still open with the stored choice.
  app.server.faults.add({ path: '/data-for-pos', delay: 16_000 });
  await app.open('PAYMENT_SETTINGS');
  expect(await app.field('Select user first').isChecked()).toBe(true);

  await app.enterPointOfSale('shop-pos');
  await app.open('GENERAL_SETTINGS');
  expect(await app.content.getByRole('checkbox').or(app.content.getByRole('switch')).count()).toBe(0);
});
