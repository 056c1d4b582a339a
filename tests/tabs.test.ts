/*
 * Checks how several tabs of one browser share stored members, sessions, a till and the choice of
 * server. openTab starts a fresh tab that shares only the browser's common storage, while copyTab
 * opens one that also inherits a copy of the session storage. hide simulates the user leaving a
 * tab or coming back. The tests combine these with actions in one tab, then look at the screen of
 * the other, at the stored members or at the requests that the server received.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { Mailboxes } from '../demo/server/features/messaging/Mailboxes';
import { journey } from './journey';
import { App } from './journey/App';
import { accountOf } from './journey/paying';
import { passTime } from './journey/quiet';
import { enterAmount, namePayer } from './journey/receiving';

declare const core: typeof Core;

const { demonstrate, open, start } = journey();

/** Opens the application in another tab of the same browser. */
async function openTab({ page, server }: App): Promise<App> {
  const tab = new App(await page.context().newPage(), server);
  await tab.page.goto(server.address);
  await tab.untilStarted();
  return tab;
}

/** Opens the application in a tab that begins with a copy of what the browser keeps for this one. */
async function copyTab({ page, server }: App, first: 'LOGIN' | 'WELCOME' = 'LOGIN'): Promise<void> {
  // The wait is set up before the window opens, or the event could be missed. A tab opened by
  // window.open starts with a copy of the opener's session storage, which a new page of the
  // context doesn't have.
  const copying = page.context().waitForEvent('page');
  await page.evaluate((address) => void window.open(address), server.address);
  const copy = new App(await copying, server);
  await copy.untilStarted();
  await copy.until(first);
  await copy.untilQuiet();
}

function hide({ page }: App, isHidden = true): Promise<void> {
  return page.evaluate((value) => {
    // The browser doesn't hide the tab in reality, so the property is overridden and the event
    // sent by hand. It must stay configurable, or the second call, which shows the tab again,
    // would throw.
    Object.defineProperty(document, 'hidden', { value, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, isHidden);
}

const membersOf = (app: App) =>
  app.page.evaluate(() => core.Configuration.getStoredUsers().map(({ display }) => display));

it("keeps what another tab has stored, and offers each tab's own member", async () => {
  const first = await start({ as: 'anna' });
  await first.logIn('ben');
  const second = await openTab(first);
  await second.logIn('demo');
  // Gives demo a trusted device and a PIN, so that the end of the test can show that these survive
  // the writes of the other tab.
  await second.trustDevice('demo');
  first.server.bank.members.get('demo').devicePins.set('pin', 'salt2580');
  await second.page.evaluate(() => core.Configuration.setPinResult({ principal: 'pin', salt: 'salt' }));
  await second.openLogin();
  await second.tap('Select or remove user');
  await second.tap(/^Remove: .?Anna/);
  await second.tap('Dana Demmer');

  // The first tab still knows the list from before Anna's removal. Storing its own setting must
  // neither bring her back nor drop Dana.
  await first.open('GENERAL_SETTINGS');
  await first.fill('Screen and font size', '120');
  await first.tap('Save settings');
  await first.seeNotice('Settings saved');
  await first.openLogin();
  await first.see('Ben Okafor');
  for (const [tab, name] of [
    [second, 'Dana Demmer'],
    [first, 'Ben Okafor'],
  ] as const) {
    await tab.restart();
    await tab.until('LOGIN');
    await tab.see(name);
    // Both tabs show the same list after the restart, though each still offers its own last member
    // at the login.
    expect(await membersOf(tab)).toEqual(['Dana Demmer', 'Ben Okafor']);
  }
  await second.logIn('demo');
  expect(await second.page.evaluate(() => core.Configuration.getSettings())).toMatchObject({
    deviceActivation: { device: { id: '7' } },
    pinResult: { salt: 'salt' },
  });
});

it('leaves the session open that the user has in the tab from which another one was copied', async () => {
  const first = await start({ as: 'ben' });
  await copyTab(first);
  await first.open('SEND_INVITE');
  // The copy inherited the session but must not end it, because the first tab is still in use.
  // Once that tab itself restarts, the session has to end.
  expect(await first.requests()).not.toContain('DELETE /auth/session');
  await first.restart();
  await first.untilQuiet();
  expect(await first.requests()).toContain('DELETE /auth/session');
});

it('ends the session of a hidden tab that the browser has ended, when the user comes back to it', async () => {
  const app = await start({ as: 'ben' });
  // Hiding comes first: now the copy stands for the user's return to a tab that the browser had
  // closed, so the session it inherits should be ended.
  await hide(app);
  await copyTab(app);
  expect(await app.requests()).toContain('DELETE /auth/session');
});

it.each(['a restart', 'Launch POS'])('lets a till end that another tab has removed: %s', async (way) => {
  const till = await start({ as: 'anna' });
  await till.enterPointOfSale('shop-pos');
  const owner = await openTab(till);
  await owner.logIn('shop');
  // In this variant the till waits at the login page, where the button offers to launch it. In the
  // other it stays open on its home page.
  if (way === 'Launch POS') await till.openLogin();
  await till.restart();
  await till.until(way === 'Launch POS' ? 'LOGIN' : 'HOME');

  await owner.open('POS_ASSIGN');
  await owner.tap('Unassign POS');
  await owner.seeNotice('The POS has been unassigned');
  // This is the moment at which the till learns that it was removed. Either way it must withdraw
  // the button and offer Anna, who was logged in before.
  if (way === 'Launch POS') await till.tap(way);
  else await till.restart();
  await till.button('Launch POS').waitFor({ state: 'detached' });
  await till.until('LOGIN');
  await till.see(/^Anna/);
  // The owner's session must be unaffected by the end of the till.
  await owner.beginToOpen('LOAD_GENERAL_DATA');
  await owner.until('HOME');
});

it.each([
  ['browser', undefined],
  ['phone', 'android'],
] as const)('asks what has changed elsewhere when the user looks at the tab again: %s', async (_, phone) => {
  const app = await start({ as: 'demo', phone });
  const { bank } = app.server;
  const [account, demo] = [accountOf(app, 'demo'), bank.members.get('demo')];
  await app.open('ACCOUNTS');
  await app.untilListening('demo');
  // The result is ignored: this clears the earlier requests, so that the last line sees those made
  // after the tab was hidden.
  await app.requests();
  await hide(app);
  bank.ledger.book({ from: account, to: accountOf(app, 'ben'), amount: '3' });
  bank.use(Mailboxes).newMessages.set(demo, 12);
  await hide(app, false);
  // A phone tells the application itself when the user comes back.
  if (phone) await app.page.waitForTimeout(1000);
  else {
    // The balance is read after the booking of 3, so the page has to show the new amount. A
    // balance of 1234.5 would be looked for as "€ 1,234.50".
    await app.see(`€ ${account.balance.toNumber().toLocaleString('en', { minimumFractionDigits: 2 })}`);
    await app.page.locator('#topBar').getByText('12').waitFor();
  }
  const questions = ['GET /messages/status', 'GET /notifications/status', 'GET /self/accounts'];
  // Sorting makes the order of arrival irrelevant, and the expected list is already in
  // alphabetical order.
  expect((await app.requests()).sort()).toEqual(phone ? [] : questions);
});

it("leaves a customer's password in its box when the shop looks at another tab", async () => {
  const app = await start({ as: 'shop' });
  app.server.bank.members.get('shop').confirmation = 'password';
  // The clock is replaced before the page opens, so that timers started there follow the simulated
  // time.
  await app.page.clock.install();
  await app.open('RECEIVE_PAYMENT');
  await enterAmount(app, '4.00');
  await namePayer(app, 'ben');
  await app.tap('Next');
  const box = app.content.locator('.credentialStep input[type=password]:visible');
  await box.fill('1234');
  await hide(app);
  // Three minutes pass while the tab is hidden and five seconds after the return, yet the password
  // must still be in its box and usable for the payment.
  await app.page.clock.fastForward(180_000);
  await hide(app, false);
  await passTime(app.page, 5000);
  expect(await box.inputValue()).toBe('1234');
  await box.press('Enter');
  await app.see('The payment was successful');
});

it('sends no session of a hidden tab to the bank that another tab has changed to', async () => {
  const [server, other] = [await demonstrate({ options: { hostUrl: null } }), await demonstrate()];
  const first = await start({ server });
  await first.enterServer();
  await first.until('WELCOME');
  await first.logIn('ben');
  await hide(first);
  const second = await openTab(first);
  await second.open('GUEST_CONFIGURATION');
  await second.enterServer(other.address);
  await second.tap('Yes');
  await second.until('WELCOME');
  // Forgets what the second tab asked while it changed servers, so the rest concerns the copied
  // tab.
  other.seen.length = 0;
  await copyTab(first, 'WELCOME');
  // Proves that the copy did contact the other bank. Without this, the empty list of session
  // tokens below would prove nothing.
  expect(other.seen.map(({ url }) => url)).toContain('/api/auth');
  expect(other.seen.flatMap(({ headers }) => headers['session-token'] ?? [])).toEqual([]);
});

it('keeps the members of another tab when this one has room for its own at last', async () => {
  const server = await demonstrate();
  // Opens a plain script of the same origin, so the init script is registered before the
  // application loads for the first time.
  const first = new App(await open(`${server.address}/js/properties.js`), server);
  await first.page.addInitScript(() => {
    // The original method is kept to do the real work. The init script belongs to this page alone,
    // so the second tab can write to local storage throughout.
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function (...item) {
      if (this === localStorage && !('hasRoom' in window)) throw new Error('QuotaExceededError');
      setItem.apply(this, item);
    };
  });
  await first.page.goto(server.address);
  await first.untilStarted();
  await first.logIn('ben');
  const second = await openTab(first);
  await second.logIn('anna');
  await first.page.evaluate(() => Object.assign(window, { hasRoom: true }));
  // Nothing else happens after room is made, so hiding the tab must trigger the write. It has to
  // add Ben without overwriting Anna, whom the second tab stored meanwhile.
  await hide(first);
  expect(await membersOf(await openTab(first))).toEqual(['Ben Okafor', 'Anna Lindqvist']);
});

it('stores nothing whose owner and end are not declared', async () => {
  const declared = readFileSync(new URL('../src/client/utils/store/documents.ts', import.meta.url), 'utf8');
  // Takes the source text before the first "export", where the declarations are searched for as
  // text.
  const [table = ''] = declared.split('export');
  const app = await start({ as: 'demo' });
  await app.trustDevice('demo');
  await app.enterPointOfSale('shop-pos');
  const names = await app.page.evaluate(() =>
    [localStorage, sessionStorage].flatMap(Object.entries<string>).flatMap(([key, text]) => {
      // Other keys count by their own name, with whatever follows "cssCacheKey_" cut off because
      // it varies. The two backup entries are opened instead, and within them a numeric name is
      // replaced by the names of the values stored under it.
      if (!/^(no-)?backup$/.test(key)) return key.replace(/(?<=cssCacheKey_).*/, '');
      return Object.entries<object>(JSON.parse(text)).flatMap(([name, value]) =>
        /^\d+$/.test(name) ? Object.keys(value) : name,
      );
    }),
  );
  // Makes sure that the collection reached the values inside a member, since an empty list would
  // satisfy the next check.
  expect(names).toContain('deviceActivation');
  expect(names.filter((name) => !table.includes(name))).toEqual([]);
});
