/*
 * Drives the demo application in a real browser and checks its home page, side menu and content
 * pages for members, an administrator and a point of sale. `start` gives an `app` whose `server`
 * lives in the same process, so a test changes the bank directly, by a payment, a push or a fault,
 * and then looks for the effect on the page. `app.requests()` hands over what was requested since
 * its last call: a call whose result is dropped marks where the next check begins. A fault is used
 * up by one answer unless it has `times: 0`, so a test can fail one attempt and let the next
 * succeed.
 */
import { expect, it } from 'vitest';
import type { PaymentOrder } from '../demo/server/bank/accounts';
import { HomePages } from '../demo/server/features/home';
import { Decimal } from '../src/utils/Decimal';
import { type App, drag, journey } from './journey';
import { findBarriers } from './journey/inspect';
import { accountOf } from './journey/paying';

const { start, demonstrate } = journey();

/**
 * Without `exact`, a role name also matches parts of longer labels. The search stays within the
 * bar, so a button of the same name in the page isn't found.
 */
const inTopBar = (app: App, name: string) =>
  app.page.locator('#topBar').getByRole('button', { name, exact: true });

/**
 * Only builds the order: callers pass it to `ledger.pay` or `ledger.book`.
 */
function fromBen(app: App, to: string, description: string): PaymentOrder {
  const [from, account] = [accountOf(app, 'ben'), accountOf(app, to)];
  // Owners can have several payment types between them. The first one that leaves from the type of
  // the paying account is taken; with none, the throw names the payee here instead of letting the
  // ledger get an order without a type.
  const type = app.server.bank.ledger
    .typesBetween(from.owner, account.owner)
    .find((one) => one.from === from.type);
  if (!type) throw new Error(`Ben can't pay ${to}`);
  return { from, to: account, type, amount: Decimal.of(5), description };
}

it('a member finds all permitted actions in order, sees what is new, and runs operations from the menu', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank, faults } = app.server;
  await app.see('Welcome back Dana Demmer');
  // `count()` doesn't wait, so this absence means something only because the welcome text has been
  // seen before.
  expect(await app.button('My profile').count()).toBe(0);
  const tiles = await app.page.locator('.formContent > .menuAction:visible').evaluateAll((all) =>
    all.map((tile) => {
      const { top, left } = tile.getBoundingClientRect();
      // One number that sorts tiles by row, then by column: top 200 and left 16 give 200016, left
      // 180 in the same row 200180, and the next row at 300 starts with 300016. This holds while
      // left stays below 1000. Top is rounded before it is multiplied, because 0.4 pixels would
      // otherwise weigh as much as 400 pixels of left.
      return { place: Math.round(top) * 1000 + Math.round(left), style: tile.classList[1] };
    }),
  );
  expect(tiles.slice(0, 3).map(({ style }) => style)).toEqual([
    'ha-accounts',
    'ha-scheduledPayments',
    'ha-payment',
  ]);
  // The copy is needed: `sort` works in place, and sorting `tiles` itself would compare the list
  // with itself.
  expect([...tiles].sort((one, other) => one.place - other.place)).toEqual(tiles);
  await app.screenshot('home');

  bank.push.send(bank.members.get('demo'), 'newMessage', { newMessages: 31 });
  await app.button('Messages (31)').waitFor();
  await app.requests();
  bank.ledger.pay(fromBen(app, 'demo', 'Thanks'));
  await app.button('Notifications (4)').waitFor();
  // Both counts changed by pushes alone, without asking the server again.
  expect(await app.requests()).toEqual([]);

  // The refusal comes first, so that the single request expected below also proves that "No" sent
  // nothing.
  await app.tap('Ask for a call');
  await app.tap('No');
  await app.tap('Ask for a call');
  await app.tap('Yes');
  await app.seeNotice('Thank you, Dana Demmer.');
  expect(app.sent('POST /self/operations/81/run-upload')).toEqual([
    expect.stringContaining('{"formParameters":{},"scannedQrCode":null}'),
  ]);

  // Spoils one answer only: the second tap on the same action must work, which shows that a
  // refusal doesn't block it.
  faults.add({ path: '/run-upload', status: 403, body: { code: 'permissionDenied' } });
  await app.tap('Download statement');
  await app.seeNotice(/permission/);
  await app.tap('Download statement');
  await app.seeNotice('File saved');

  await app.tap('Help');
  await app.see('Welcome!');
  await app.back();
  await app.until('HOME');
  await app.back();
  await app.tap('Yes');
  await app.until('LOGIN');
});

/** The place of each button in the top bar, by its label without the count of news. */
const topButtons = (app: App) =>
  app.page.locator('.topBarButton:visible button').evaluateAll((buttons) =>
    Object.fromEntries(
      buttons.map((button) => {
        // The value is a text like "280,8,40" for x, rounded y and width, so two places can be
        // compared as plain strings.
        const { x, y, width } = button.getBoundingClientRect();
        // "Messages (31)" becomes "Messages"; otherwise a changed count would make the same button
        // look like another one.
        return [button.getAttribute('aria-label')?.replace(/ \(.*/, ''), [x, Math.round(y), width].join()];
      }),
    ),
  );

it.each([
  ['demo', '.homeImagePanel', 320],
  ['ben', '.rv-top', 820],
] as const)(
  'on the home page of %s, notices cover nothing, and buttons stand where other pages have them',
  async (as, head, width) => {
    const app = await start({ as, width });
    const atHome = await topButtons(app);
    // `beginToOpen` fits here because the page never arrives: the unknown id only leads to a
    // notice above the page that was open.
    await app.beginToOpen('CUSTOM_CONTENT', { id: '404' });
    await app.seeNotice('not found');
    expect(await topButtons(app)).toEqual(atHome);
    const [notice, below] = await Promise.all([
      app.notice.boundingBox(),
      app.page.locator(head).boundingBox(),
    ]);
    // If the element below is missing, it counts as 0 and the check fails.
    expect((notice?.y ?? 0) + (notice?.height ?? 0)).toBeLessThan(below?.y ?? 0);

    await app.open('HELP');
    const elsewhere = await topButtons(app);
    const shared = Object.keys(elsewhere).filter((label) => label in atHome);
    // Keeps the loop below from passing with nothing to compare.
    expect(shared).toHaveLength(3);
    // The label is on both sides only so that a failure names the button.
    for (const label of shared) expect([label, elsewhere[label]]).toEqual([label, atHome[label]]);
  },
);

it('the coloured band begins at the upper edge, however large the text is', async () => {
  const app = await start({ as: 'demo', look: 'large' });
  expect((await app.page.locator('.quickActions').boundingBox())?.y).toBe(0);
});

it('an administrator runs an operation with a scanned code for the system', async () => {
  const app = await start({ as: 'admin', phone: 'ios' });
  await app.tap('Check a member card');
  // Cancelling the scan must send nothing: the list at the end has one request for two taps.
  await app.tapOnPhone('Cancel');
  await app.tap('Check a member card');
  // Changed after the login and before the scan, so the markup reaches the page through the answer
  // of the operation. The image can't load, so its handler would run if the name were inserted as
  // HTML.
  app.server.bank.members.get('ben').name = 'Ben<img src="data:," onerror="x()">';
  await app.scan('ben');
  await app.seeNotice('The card belongs to Ben');
  expect(await app.notice.innerHTML()).not.toContain('onerror');
  expect(await app.requests()).toEqual(['POST /system/operations/83/run-upload']);
});

it('a point of sale of an old server loads the question of an operation first, and downloads no file', async () => {
  const app = await start({ pointOfSale: 'shop-pos', version: '4.10' });
  await app.see(/^Point of sale$/i, 'Owner: Corner Bakery', 'POS Details');
  await app.tap('Ask for a call');
  await app.tap('Yes');
  await app.seeNotice('Thank you');
  await app.tap('Download statement');
  await app.seeNotice('not currently supported');
  await app.tap('About our bank');
  await app.see('What it costs');
  // The unsupported download leaves no entry here: the application refuses it without asking the
  // server. The operation goes to `run`, not to `run-upload` as in the tests above.
  expect(await app.requests({ withQuery: true })).toEqual([
    'GET /self/operations/81/data-for-run',
    'POST /self/operations/81/run',
    'GET /mobile/page/71?id=71',
  ]);
});

it('names the login before this one as the last, also after the data have been loaded again', async () => {
  const app = await start();
  let day = 1;
  // The function reads `day` at each call, so setting the variable later is enough to move the
  // server's clock.
  app.server.bank.views.userData.add(() => ({ currentClientTime: `2026-05-0${day}T09:30:00.000+02:00` }));
  await app.logIn('demo');
  day = 2;
  await app.logIn('demo');
  await app.see(/^Last login: 01\/05\/2026/);
  day = 3;
  await app.beginToOpen('LOAD_GENERAL_DATA', { toHome: 'true' });
  await app.until('HOME');
  // Loading again on day 3 isn't a login. If it counted as one, the text would move on to
  // 02/05/2026.
  await app.see(/^Last login: 01\/05\/2026/);
});

it("the server's own home page stays current, and has the menu beside it", async () => {
  const app = await start({ as: 'anna', phone: 'android', look: 'dark' });
  const { bank, faults } = app.server;
  const anna = bank.members.get('anna');
  await app.see('Latest payments');
  expect(await findBarriers(app)).toEqual([]);
  expect(await app.button('Charge').count()).toBe(0);

  await app.requests();
  bank.ledger.book(fromBen(app, 'anna', 'For the <b>cake</b>'));
  bank.push.send(anna, 'newMessage', { newMessages: 1 });
  await app.see('For the <b>cake</b>');
  // The lookaheads accept the parameters in either order, and the comma plain or encoded.
  // `homePageIf` must have a value.
  expect((await app.requests({ withQuery: true })).pop()).toMatch(
    /^GET \/mobile\/data-for-user\?(?=.*fields=-translations.countries(,|%2C)homePage)(?=.*homePageIf=\w)/,
  );

  await app.tap(app.page.locator('.sideNavButton'));
  await app.see('Anna Lindqvist', 'Settings');
  expect(await app.page.locator('.sideNav .quickAction:visible').count()).toBe(0);
  await app.screenshot('side-menu');
  // Stands for a style sheet of the bank: a negative `order` has to move Help above Accounts.
  await app.page.addStyleTag({ content: '.ha-help { order: -1 }' });
  expect((await app.page.locator('.sideNav .ha-help').boundingBox())?.y).toBeLessThan(
    (await app.page.locator('.sideNav .ha-accounts').boundingBox())?.y ?? 0,
  );
  await app.requests();
  // With the menu closed, a drag like this loads the page again, as the fault below shows. With
  // the menu open it must request nothing.
  await drag(app.page, 200, 600);
  await app.tap('Close');
  expect(await app.requests()).toEqual([]);

  faults.add({ path: '/data-for-user', status: 403, body: { code: 'permissionDenied' } });
  await app.page.locator('.sideNav').waitFor({ state: 'hidden' });
  await drag(app.page, 300, 700);
  await app.seeNotice(/permission/);
  // A failed reload leaves the former content in place.
  await app.see('For the <b>cake</b>');

  faults.add({ path: '/accounts', drop: true });
  await app.tap(app.page.locator('.sideNavButton'));
  await app.tap('Accounts');
  await app.seeNotice(/connect/);
  await app.page.locator('.sideNav').waitFor({ state: 'hidden' });

  // Takes effect only when the general data are loaded again, hence the detour over another page.
  bank.use(HomePages).hideQuickActions = true;
  await app.tap('Events');
  await app.until('CUSTOM_CONTENT');
  await app.beginToOpen('LOAD_GENERAL_DATA', { toHome: 'true' });
  await app.until('HOME');
  expect(await app.page.locator('.quickAction:visible').count()).toBe(0);
  await app.tap(app.page.locator('.sideNavButton'));
  // The menu now offers the quick actions that it left out while the home page had them.
  await app.see('Scan QR', 'Notifications', 'Messages');
  await app.screenshot('side-menu-actions');
  bank.ledger.pay(fromBen(app, 'anna', 'Again'));
  await app.page.locator('.toastHolder').getByText('Ben Okafor').waitFor();
});

it("the bank's own script changes its home page once for each content, whenever that arrives", async () => {
  const server = await demonstrate();
  // Each call appends another mark, so a second call for the same content would give "!!" and a
  // skipped one no mark.
  const body = "function pageHandler(page) { page.querySelector('.rv-latest h2')?.append('!'); }";
  const answer = { status: 200, contentType: 'text/javascript', body };
  server.faults.add({ path: '/js/customizations.js', times: 0, ...answer });
  const app = await start({ server, as: 'ben' });
  const expectChanged = async () => {
    // Waits for quiet first, because a surplus call could come late.
    await app.untilQuiet();
    expect(await app.page.locator('.rv-latest h2').innerText()).toBe('Latest payments!');
  };
  await expectChanged();
  server.bank.ledger.book(fromBen(app, 'anna', 'For the cake'));
  server.bank.push.send(server.bank.members.get('ben'), 'newMessage', { newMessages: 1 });
  await app.see('For the cake');
  await expectChanged();
  // Lets the answer come at once, then 600 ms late, when the page may already be showing.
  for (const delay of [0, 600]) {
    await app.open('HELP');
    server.faults.add({ path: 'homePageIf', delay });
    await app.back();
    await app.until('HOME');
    await app.see(/^Latest payments/);
    await expectChanged();
  }
});

it('a content page stays open under popups and other pages, and frames only web sites', async () => {
  const server = await demonstrate();
  const drawing =
    '<svg xmlns="http://www.w3.org/2000/svg" onload="document.title = 1"><script>x()</script></svg>';
  server.bank.use(HomePages).pages.push({
    page: { id: '79', name: 'Trap', customIconContent: drawing, externalUrl: 'javascript:parent.x()' },
  });
  const app = await start({ server, as: 'demo', phone: 'android' });
  // One pattern checks both sides: the drawing is there, and neither its handler nor its script
  // is.
  expect(await app.page.locator('.mp-79').innerHTML()).toMatch(/^(?!.*(onload|<script)).*<svg/);
  await app.tap('Trap');
  await app.notice.waitFor();
  server.faults.add({ path: '/mobile/page', status: 403, body: { code: 'permissionDenied' } });
  await app.tap('About our bank');
  await app.seeNotice(/permission/);
  await app.until('HOME');
  expect(await app.popup.count()).toBe(0);

  // Set only now, so `handed` must hold exactly one text, that of the page opened next.
  await app.page.evaluate(
    `window.handed = []; window.pageHandler = ({ innerText }) => handed.push(innerText)`,
  );
  await app.tap('About our bank');
  await app.see('What it costs');
  expect(await app.page.evaluate('handed')).toEqual([expect.stringContaining('What it costs')]);
  await app.tap(app.page.locator('#topBar').getByRole('button', { name: /logout/i }));
  await app.tap('No');
  await app.see('What it costs');
  await app.beginToOpen('CUSTOM_CONTENT', { id: '404' });
  await app.seeNotice('The mobile page with id 404 was not found');
  await app.screenshot('content-notice');
  await app.tap('How the application works');
  await app.until('HELP');
  expect(await app.popup.count()).toBe(0);
  await app.back();
  await app.see('What it costs');
  await app.tap(inTopBar(app, 'Back'));
  await app.until('HOME');

  await app.requests();
  await app.tap('Town events');
  const site = app.page.frameLocator('iframe.mp-events');
  await site.getByText('This week in Riverside').waitFor();
  // The site is framed directly, without first asking the server for a content page.
  expect((await app.requests()).filter((request) => request.includes('/page'))).toEqual([]);
  const takeOver = () => {
    if (top) top.location.href = '/town/events';
  };
  // The function runs inside the frame, and the browser must refuse to let it navigate the window
  // around it.
  await expect(site.locator('body').evaluate(takeOver)).rejects.toThrow(/permission|SecurityError/);

  // Waiting starts before the click, since a download that begins earlier would be missed.
  const saved = app.page.waitForEvent('download');
  await site.locator('body').evaluate((body) => {
    body.innerHTML = '<a href="data:text/calendar,BEGIN" download="choir.ics">Save the date</a>';
  });
  await site.getByText('Save the date').click();
  expect((await saved).suggestedFilename()).toBe('choir.ics');

  // The framed site can link to a page of the application: the web view passes the link to the phone, which opens it.
  const link = app.page.waitForRequest('tesmar://home');
  await site.locator('body').evaluate((body) => {
    body.innerHTML = '<a href="tesmar://home">Back</a>';
  });
  // The browser can't load this scheme, so the click mustn't wait for a navigation.
  await site.getByText('Back').click({ noWaitAfter: true });
  await link;
});
