import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import type { PretendPhone } from '../demo/phone/PretendPhone';
import type { Demonstration } from '../demo/server/Demonstration';
import { Mailboxes } from '../demo/server/features/messaging';
import { bundleFixture, serveAsCore } from './bundleFixture';
import type { ApplicationPage } from './fixtures/applicationPage';
import { journey } from './journey';

declare const applicationPage: ApplicationPage;
declare const pretendPhone: PretendPhone;

const { demonstrate, open } = journey();
let script: string;
let server: Demonstration;
let page: Page;

beforeAll(async () => {
  script = await bundleFixture('standInPages');
});

/** A guest's phone with the stand-in pages. */
async function start(): Promise<void> {
  server = await demonstrate();
  serveAsCore(server, script);
  page = await open(`${server.address}/?phone=android`);
  await page.getByRole('button', { name: 'Continue to login' }).waitFor();
}

async function logIn(): Promise<void> {
  await page.evaluate(async () => {
    await applicationPage.logIn('demo');
    applicationPage.loadData();
  });
}

const untilShown = (title: string) => page.getByRole('heading', { name: title, exact: true }).waitFor();
const pressBack = () => page.evaluate(() => pretendPhone.pressBack());
const getNotice = () => page.locator('.pageNotificationText').innerText();

/** What the server was asked since the last call, with the credentials. Several connections mix the order. */
function getRequests(): string[] {
  const requests = server.seen.splice(0).flatMap(({ method, url, headers }) => {
    if (!url.startsWith('/api/') || method === 'OPTIONS') return [];
    const credentials = headers['session-token']
      ? 'as member'
      : (headers['access-client-token'] ?? 'as guest');
    return `${method} ${url.slice(4).split('?')[0]} ${credentials}`;
  });
  return requests.sort();
}

it('keeps a link for the login, also across a restart', async () => {
  await start();
  await page.getByRole('button', { name: 'Continue to login' }).click();
  await untilShown('LOGIN');
  await page.evaluate(() => pretendPhone.openLink('tesmar://accounts'));
  await page.reload();
  await page.getByRole('button', { name: 'Continue to login' }).click();
  await untilShown('LOGIN');
  await logIn();
  await untilShown('ACCOUNTS');
  expect(await page.evaluate(() => localStorage.getItem('customUrlScheme'))).toBeNull();
  await pressBack();
  await untilShown('HOME');
});

it('starts with what a link asks to confirm, and leads on from there', async () => {
  await start();
  await page.evaluate(() => localStorage.setItem('customUrlScheme', 'tesmar://confirm?id=7'));
  getRequests();
  await page.reload();
  await page.getByText('tesmar://confirm?id=7').waitFor();
  expect(getRequests()).toEqual([]);
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Continue to login' }).waitFor();
});

it('follows a link to confirm that arrives while the data load', async () => {
  await start();
  server.faults.add({ path: '/data-for-guest', delay: 300 });
  await page.evaluate(() => {
    applicationPage.loadData();
    pretendPhone.openLink('tesmar://confirm?id=7');
  });
  await page.getByText('tesmar://confirm?id=7').waitFor();
  expect(await page.evaluate(() => localStorage.getItem('customUrlScheme'))).toBeNull();
});

it('returns to a list at its place, whoever taps twice', async () => {
  await start();
  await logIn();
  await page.getByRole('button', { name: 'Accounts' }).click();
  const row = page.getByRole('button', { name: 'Account 40' });
  await row.scrollIntoViewIfNeeded();
  const getPosition = () => page.locator('#mainContent').evaluate(({ scrollTop }) => scrollTop);
  const position = await getPosition();
  expect(position).toBeGreaterThan(100);

  server.faults.add({ path: '/accounts', delay: 500, times: 2 });
  await row.dblclick({ delay: 60 });
  await pressBack();
  await untilShown('ACCOUNT_DETAILS');
  expect(await getPosition()).toBe(0);
  await pressBack();
  await untilShown('ACCOUNTS');
  await expect.poll(getPosition).toBe(position);
  await pressBack();
  await untilShown('HOME');
});

it('counts anew when the user comes back, and logs him out', async () => {
  await start();
  await logIn();
  await untilShown('HOME');
  server.bank.use(Mailboxes).newMessages.set(server.bank.members.get('demo'), 12);
  server.faults.add({ path: '/notifications/status', status: 500 });
  getRequests();
  await page.evaluate(() => pretendPhone.resume());
  await page.locator('#topBar').getByText('12').waitFor();
  await page.getByRole('button', { name: 'Logout' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await untilShown('LOGIN');
  expect(await getNotice()).toBe('');
  expect(getRequests()).toEqual([
    'DELETE /auth/session as member',
    'GET /auth as guest',
    'GET /messages/status as member',
    'GET /mobile/data-for-guest as guest',
    'GET /notifications/status as member',
  ]);
});

it('begins again, once, when the session has ended', async () => {
  await start();
  await logIn();
  await page.getByRole('button', { name: 'Accounts' }).click();
  await untilShown('ACCOUNTS');
  getRequests();
  server.faults.add({ path: '/accounts', status: 401, body: { code: 'loggedOut' }, times: 2 });
  await page.getByRole('button', { name: 'Account 1', exact: true }).click();
  await untilShown('LOGIN');
  await expect.poll(getNotice).toBe('Your session has expired. Please, login again.');
  expect(getRequests()).toEqual([
    'DELETE /auth/session as member',
    'GET /auth as guest',
    'GET /mobile/data-for-guest as guest',
    'GET /self/accounts as member',
    'GET /system/accounts as member',
  ]);
});

it('goes on for a guest when the server refuses the point of sale', async () => {
  await start();
  await page.evaluate(async () => {
    applicationPage.Configuration.setAccessClient('1', 'shop-', 'pos', '3');
    applicationPage.loadData(true);
  });
  await untilShown('HOME');
  await page.evaluate(() => applicationPage.save());
  getRequests();
  server.faults.add({ path: '/data-for-user', status: 401, body: { code: 'blockedAccessClient' } });
  await page.reload();
  await expect.poll(getNotice).toContain('Your POS is currently blocked');
  expect(getRequests()).toEqual([
    'GET /auth as guest',
    'GET /mobile/data-for-guest as guest',
    'GET /mobile/data-for-user shop-pos',
  ]);
  expect(await page.evaluate(() => applicationPage.Configuration.isPosMode())).toBe(false);
});
