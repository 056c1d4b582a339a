/*
 * Drives the user directory in a browser page against a demo server whose data the tests can read
 * and change. Each test starts an app of its own, acts through labels and buttons, and then
 * compares the page with the bank's data and with the queries that reached `/users` or
 * `/users/map`. Reading `app.requests()` also empties the record, so a call whose result is
 * dropped marks the point from which later requests count. Settings of the `Directory` decide what
 * the pages offer; the tests set them before the start, or between two openings to see the running
 * app react.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { Directory } from '../demo/server/features/users/Directory';
import { type App, journey } from './journey';
import { rowsOf, titlesOf } from './journey/rows';

/**
 * Has a value only inside the page. Use it in callbacks for `page.evaluate`, which run in the
 * browser; in the test process itself the name is undefined.
 */
declare const core: typeof Core;

const { start, demonstrate } = journey();

/**
 * Submits with Enter and returns without waiting for the answer, so the caller has to poll for the
 * new list.
 */
async function searchFor(app: App, keywords: string): Promise<void> {
  await app.fill('Search by keywords', keywords);
  await app.field('Search by keywords').press('Enter');
}

it('finds users by keywords and filters, and keeps the list for the way back from a profile', async () => {
  const app = await start({ as: 'demo' });
  const { members } = app.server.bank;
  // Keywords of nothing but spaces still have to give a list of members. One of them has markup as
  // a name, which can be found as text only if the page shows it escaped.
  await app.open('USER_SEARCH', { keywords: '  ' });
  await app.see('<img src=x onerror=alert(1)>', 'Amir Haddad');
  expect(app.lastQuery('/users')).toMatchObject({
    fromMenu: 'true',
    usersToExclude: members.get('demo').id,
  });
  await app.screenshot('users');

  await searchFor(app, 'honey');
  await expect.poll(() => titlesOf(app)).toEqual(['Felix Brandt']);
  await app.tap('Filters');
  // The words from the search box move to the filters, and clearing the selection there empties
  // the search box too, as the check after the search shows.
  expect(await app.field('Keywords').inputValue()).toBe('honey');
  await app.tap('Clear selection');
  await app.choose('Order by', 'Alphabetically descending');
  // An order alone does not count as a selection: with the filters cleared and just the order
  // changed, there is nothing left to clear.
  expect(await app.button('Clear selection').isDisabled()).toBe(true);
  await app.choose('Groups', 'Shops');
  await app.fill('City', 'river');
  await app.choose(app.text(/^Km/), /^5 /);
  await app.choose(app.text('Select where to measure from'), 'Home');
  await app.screenshot('filters');
  await app.tap('Search');
  // Compares just the first two titles, since their sequence is what shows the descending order:
  // Willow before Tulip.
  await expect.poll(async () => (await titlesOf(app)).slice(0, 2)).toEqual(['Willow Farm', 'Tulip Corner']);
  // The choices arrive translated: "river" as City becomes `address.city:river`, "5 km" becomes
  // `5`, and "Home" becomes the coordinates of the member's first address.
  expect(app.lastQuery('/users')).toMatchObject({
    groups: members.group('shops').id,
    profileFields: 'address.city:river',
    maxDistance: '5',
    addressResult: 'nearest',
    latitude: String(members.get('demo').addresses[0]?.location?.latitude),
  });
  expect(await app.field('Search by keywords').inputValue()).toBe('');
  await app.screenshot('filtered');

  await app.tap('Willow Farm');
  await app.until('USER_PROFILE');
  // Empties the record of requests. Without this, the searches above would still be in the list
  // that is expected to hold no `/users` request after Back.
  await app.requests();
  await app.back();
  await app.see('Shops', 'Tulip Corner');
  expect((await app.requests()).filter((request) => request.includes('/users'))).toEqual([]);
});

it('hands the chosen user to the page that asked for one', async () => {
  const app = await start({ as: 'broker' });
  const { members } = app.server.bank;
  const [ben, shop] = [members.get('ben').id, members.get('shop').id];
  const request = { paymentMode: 'REQUEST' };
  // Each row holds the page to open, its parameters, its title and the place where a tap on Ben
  // leads. The first row also shows that a payment mode given to the list is passed on with the
  // user.
  const cases = [
    ['PAYMENT_USER_SELECT', request, 'Select user', `MAKE_PAYMENT?id=${ben}&paymentMode=REQUEST`],
    ['PAYMENT_CONTACT_SELECT', {}, 'Select contact', `MAKE_PAYMENT?id=${ben}`],
    ['PAYMENT_PAYER_USER_SELECT', {}, 'Select user', `FINISH_RECEIVE_PAYMENT?id=${ben}`],
    ['PAYMENT_PAYER_CONTACT_SELECT', {}, 'Select contact', `FINISH_RECEIVE_PAYMENT?id=${ben}`],
    ['PERSONALIZE_USER_SEARCH_SELECT', {}, 'Select user', /^(NFC_PERSONALIZE|PERSONALIZE_FOR_USER)$/],
    ['INITIALIZE_USER_SEARCH_SELECT', {}, 'Users', 'INITIALIZE_FOR_USER'],
  ] as const;
  for (const [anchor, parameters, title, destination] of cases) {
    await app.open(anchor, parameters);
    expect(await app.title.innerText()).toBe(title);
    // Given a string, `toMatch` also accepts a longer destination that contains it. The anchor is
    // the message that tells which row failed.
    expect(await app.destinationOf('Ben Okafor'), anchor).toMatch(destination);
  }
  // The last of these lists is for preparing a card. It contains only the members whom the logged-in broker manages.
  expect(await titlesOf(app)).toHaveLength(6);

  await app.open('PERSONALIZE_OPERATOR_SEARCH_SELECT', { id: shop });
  expect(await app.destinationOf('Olga Winter')).toBe('NFC_FINISH_INITIALIZE');
  await app.open('PERSONALIZE_OPERATOR_SEARCH_SELECT', { id: shop, personalize: 'true' });
  expect(await app.destinationOf('Olga Winter')).toBe('NFC_PERSONALIZE');

  // This page needs a list of users in its parameters. Opened without one, it gives a notice and
  // the former page stays.
  await app.beginToOpen('PAYMENT_ALLOWED_USER_SELECT');
  await app.seeNotice(/not available/);
  await app.until('PERSONALIZE_OPERATOR_SEARCH_SELECT');
  for (const [paymentMode, destination] of [
    ['MAKE', 'MAKE_PAYMENT?id=7'],
    ['REQUEST', 'MAKE_PAYMENT?id=7&paymentMode=REQUEST'],
    ['RECEIVE', 'FINISH_RECEIVE_PAYMENT?id=7&paymentMode=RECEIVE'],
  ] as const) {
    // The callback is sent to the browser as text and cannot see the variables of the test, so the
    // payment mode goes along as an argument. The users are set on the parameters object inside
    // the page.
    await app.page.evaluate((paymentMode) => {
      const parameters = core.Parameters.of({ paymentMode });
      parameters.setUsers([{ id: '7', display: 'Allowed' }]);
      core.shell().navigation.open('PAYMENT_ALLOWED_USER_SELECT', parameters);
    }, paymentMode);
    await app.until('PAYMENT_ALLOWED_USER_SELECT');
    expect(await app.destinationOf('Allowed')).toBe(destination);
  }
});

it('finds users of a hidden directory by keywords alone, and drops default filters for a payment', async () => {
  const server = await demonstrate({ version: '4.13' });
  const directory = server.bank.use(Directory);
  // The first search below sends the default group but not the default profile field. The payment
  // search keeps the default order.
  directory.isHidden = true;
  directory.defaultQuery = {
    groups: ['shops'],
    profileFields: ['district:harbour'],
    orderBy: 'alphabeticallyAsc',
  };
  const app = await start({ server, as: 'demo', width: 320 });
  await app.open('USER_SEARCH');
  await app.see('Filter by keywords to search');
  await app.screenshot('hidden');
  await app.tap('Filters');
  // `count` does not wait, but a hidden directory must not offer these fields at all, so zero is
  // the right answer at once.
  expect(await app.field(/Groups|City/).count()).toBe(0);
  await app.fill('Keywords', 'nobody');
  await app.tap('Search');
  await app.see('No search results');
  expect(app.lastQuery('/users')).toMatchObject({ groups: 'shops', pageSize: '5' });
  expect(app.lastQuery('/users')).not.toHaveProperty('profileFields');

  await app.open('PAYMENT_USER_SELECT', { keywords: 'wolfe' });
  await app.see(/^Wolfeschlegel/);
  await app.screenshot('long-row');
  expect(app.lastQuery('/users').orderBy).toBe('alphabeticallyAsc');

  // Changes the permission under the running app. The next attempt to open the search is refused,
  // and the payment page stays.
  directory.allowsKeywords = false;
  await app.beginToOpen('USER_SEARCH');
  await app.seeNotice('You do not have permission for searching users');
  await app.until('PAYMENT_USER_SELECT');
});

it('shows the search for a payee as it was, when the user comes back from a wrong one', async () => {
  const app = await start({ as: 'demo' });
  await app.open('PAYMENT_USER_SELECT');
  await app.fill('Search by keywords', 'ben');
  await app.tap('Search');
  await expect.poll(() => rowsOf(app).count()).toBe(1);
  await app.tap('Ben Okafor');
  await app.until('MAKE_PAYMENT');
  await app.requests();
  await app.back();
  await app.until('PAYMENT_USER_SELECT');
  expect([await app.field('Search by keywords').inputValue(), await rowsOf(app).count()]).toEqual(['ben', 1]);
  // Both the keywords and the single row come from what the app kept: going back sends no request
  // of any kind.
  expect(await app.requests()).toEqual([]);
});

it('shows users on the map, searches them there, and comes back to it from a profile', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await app.open('USER_SEARCH');
  await app.tap('Map search');
  await app.page.locator('.mapPin').first().waitFor();
  await app.screenshot('map');

  await app.tap('Filters');
  await app.fill('Keywords', 'forgotten');
  // Back leaves the filters without applying them, so the typed word is gone when they are opened
  // again.
  await app.back();
  await app.tap('Filters');
  expect(await app.field('Keywords').inputValue()).toBe('');
  await app.fill('Keywords', 'sourdough');
  await app.choose('Groups', 'Shops');
  await app.fill('City', 'Riverside');
  await app.screenshot('map-filters');
  await app.tap('Search');
  const { latitude, longitude } = app.server.bank.members.get('shop').addresses[0]?.location ?? {};
  const view = () => app.page.locator('canvas[data-view]').getAttribute('data-view');
  // The view starts with latitude and longitude in four decimals, so the shop's coordinates are
  // rounded the same way before the comparison.
  await expect.poll(view).toBe(`${latitude?.toFixed(4)},${longitude?.toFixed(4)},15`);
  await app.tap(app.pins);
  await app.see('Corner Bakery');
  await app.screenshot('map-window');
  await app.tap('View profile');
  await app.until('USER_PROFILE');
  await app.back();
  // `waitFor` fails when a locator matches several elements, so this also checks that the map
  // returns with its one result and not with all pins.
  await app.pins.waitFor();

  await app.tap('Filters');
  await app.tap('Find near me');
  await expect
    .poll(() => app.lastQuery('/users/map'))
    .toMatchObject({ latitude: '52.2535', maxDistance: '10' });
  await app.tap('Filters');
  await app.tap('Clear selection');
  await app.tap('Search');
  // `toEqual` allows no other parameter: the coordinates, keywords, group and city must all be
  // gone, while the distance of 10 remains as a default.
  await expect.poll(() => app.lastQuery('/users/map')).toEqual({ maxDistance: '10' });
});

it.each(['filters', 'localMap'] as const)(
  'opens the map as the server prefers it: %s',
  async (preference) => {
    const server = await demonstrate();
    // The centre has longitude 6, whereas the local map is expected to ask for 6.1602. The query
    // thus shows that the position was used and not this centre.
    Object.assign(server.bank.use(Directory), {
      mapPreference: preference,
      mapCentre: { latitude: 52, longitude: 6 },
    });
    const app = await start({ server, as: 'demo', phone: 'android' });
    await app.open('DIRECTORY');
    if (preference === 'localMap') {
      await expect.poll(() => app.lastQuery('/users/map').longitude).toBe('6.1602');
      await app.pins.first().waitFor();
      // Lets the next map search fail. The view and the pins of the earlier search have to survive
      // the notice.
      server.faults.add({ path: '/users/map', status: 403, body: { code: 'permissionDenied' } });
      await app.tap('Filters');
      await app.tap('Search');
      await app.notice.waitFor();
      expect(await app.page.locator('canvas[data-view]').getAttribute('data-view')).toBe('52.2535,6.1602,15');
      expect(await app.pins.count()).toBeGreaterThan(0);
    } else {
      await app.see('Keywords');
      // The filters come first here, and the map is not requested until the user leaves them with
      // Back.
      expect(await app.requests()).not.toContain('GET /users/map');
      await app.back();
      await app.tap('Filters');
      await expect.poll(() => app.requests()).toContain('GET /users/map');
    }
  },
);
