/*
 * Drives the marketplace search in the running app against a demo server: by category, keyword,
 * filter, seller and map. A test starts its app with `start`, moves by visible labels, and waits
 * for an anchor such as 'AD_SEARCH' before it relies on a page. Results are checked on the screen
 * and, where the screen can't tell, in the query that was sent (`app.lastQuery`). The steps of a
 * test build on each other, because filters and history carry over from one to the next.
 */
import { expect, it } from 'vitest';
import { Market } from '../demo/server/features/marketplace/Market';
import { type App, journey } from './journey';
import { confirmWithPassword, holdAnswer, typeAmount } from './journey/paying';
import { search } from './journey/rows';

const { start, demonstrate } = journey();

/**
 * Compares the complete list in its order, so an extra, missing or moved row fails, too. It polls
 * because the rows arrive some time after the tap.
 */
const seeRows = (app: App, ...titles: string[]) =>
  expect.poll(() => app.content.locator('.rowTitle:visible').allInnerTexts()).toEqual(titles);
const crumbs = (app: App) => app.content.locator('.breadcrumbItem:visible').allInnerTexts();

it('walks the categories, filters, and finds each step again on the way back', async () => {
  const app = await start({ as: 'demo' });
  // `beginToOpen` fits pages that lead elsewhere: here the search ends on the categories, which
  // the next line waits for.
  await app.beginToOpen('AD_SEARCH');
  await app.until('BROWSE_AD_CATEGORIES');
  await app.screenshot('categories');
  await app.tap('Services');
  await app.tap('Lessons');
  await app.screenshot('categories-deep');
  await app.tap('Music');
  await seeRows(app, 'Piano lessons', 'Guitar for beginners');
  expect(await crumbs(app)).toEqual(['Main', 'Services', 'Lessons', 'Music']);
  expect(await app.button('Favorite').count()).toBe(1);
  await app.screenshot('list-category');

  await app.tap('Services');
  await seeRows(app, 'Lessons', 'Repairs', 'A helping hand');
  // One step back must show the main categories, not the Music list that was open just before
  // 'Services'.
  await app.back();
  await app.see('Food and drink');
  await app.fill('Search by keywords', 'box');
  await app.button('Search').waitFor();
  await app.field('Search by keywords').press('Enter');
  await seeRows(app, 'Vegetable box', 'A box of crime novels');
  // The search by keywords covers the whole market, although the user has walked through
  // categories before.
  expect(app.lastQuery('/marketplace')).not.toHaveProperty('category');

  await app.tap('Filters');
  await app.screenshot('filters');
  // Reading the requests also empties the record, so the next reading covers only the tap on
  // 'Clear selection'. Clearing changes the form and sends nothing before the user searches.
  await app.requests();
  await app.tap('Clear selection');
  expect(await app.requests()).toEqual([]);
  await app.choose('Currency', 'Euro');
  await app.choose('Condition', 'Used');
  const maximum = app.content.getByRole('group', { name: 'Price range' }).locator('input').last();
  await maximum.fill('1,200');
  await app.seeNotice('Type thousands without a separator');
  await maximum.fill('30');
  await search(app);
  // The chair costs 35.00, but its promotional price of 28.00 is below the maximum of 30, so it is
  // found. The lamp costs 18.00.
  await seeRows(app, 'Oak kitchen chair', 'Reading lamp');
  await app.see('€ 28.00', '€ 35.00', '€ 18.00');
  // The lower limit was left empty, hence nothing stands before the comma in ',30'.
  expect(app.lastQuery('/marketplace')).toMatchObject({
    priceRange: ',30',
    customFields: expect.stringMatching(/^condition:/),
  });
  await app.screenshot('list-filtered');

  await app.tap('Browse categories');
  await app.until('BROWSE_AD_CATEGORIES');
  // The filters must outlast the detour to the categories. They are cleared before the favorites
  // are searched, or 'Used' and 'Euro' would narrow that list as well.
  await app.tap('Filters');
  await app.see('Used', 'Euro');
  await app.tap('Clear selection');
  await app.tap('Show only favorites');
  await search(app);
  await seeRows(app, 'Honey from the mill', 'Vegetable box');
});

it("keeps the general search apart from the search in a seller's advertisements", async () => {
  const app = await start({ as: 'demo' });
  await app.open('BROWSE_AD_CATEGORIES');
  await app.tap('List all advertisements');
  await app.see('Oak kitchen chair');
  await app.screenshot('list');
  await app.tap('Oak kitchen chair');
  await app.until('VIEW_AD');
  await app.tap('Ben Okafor');
  await app.tap('View advertisements');
  await seeRows(app, 'Oak kitchen chair', 'Fences and shelves mended');
  await app.content.locator('.form-search').getByText('Ben Okafor').waitFor();
  await app.screenshot('list-seller');

  // The seller's list has a page of categories beneath it in the history, so the first step back
  // lands there and not on the profile. Waiting for each anchor keeps two steps from running into
  // each other.
  for (const anchor of ['BROWSE_AD_CATEGORIES', 'USER_PROFILE', 'VIEW_AD', 'AD_SEARCH'] as const) {
    await app.back();
    await app.until(anchor);
  }
  await app.tap('Filters');
  await app.fill('Keywords', 'honey');
  await search(app);
  // This row was not in Ben's list, so finding it shows that the seller no longer limits the
  // search.
  await seeRows(app, 'Honey from the mill');

  const heart = app.page.getByTitle('Honey from the mill');
  // This is the server's own set, not a copy, so its size shows later whether the mark is really
  // gone.
  const { favoriteOf } = app.server.bank.use(Market).get('Honey from the mill');
  app.server.faults.add({ path: '/unmark-as-favorite', status: 500 });
  // Holding the answer makes the moment between tap and refusal visible: the heart changes at
  // once, and returns to 'true' when the 500 arrives. No notice appears. The fault is used up
  // then, so the second tap succeeds.
  const refusal = await holdAnswer(app, /\/unmark-as-favorite/);
  await app.tap(heart);
  expect(await heart.getAttribute('aria-pressed')).toBe('false');
  refusal.deliver();
  await expect.poll(() => heart.getAttribute('aria-pressed')).toBe('true');
  expect(await app.notice.isVisible()).toBe(false);
  await app.tap(heart);
  await expect.poll(() => favoriteOf.size).toBe(0);
});

it('goes back past the results after a payment, which drops the pages that the history has kept', async () => {
  const app = await start({ as: 'demo' });
  await app.open('USER_PROFILE', { id: app.server.bank.members.get('ben').id });
  await app.tap('View advertisements');
  await app.tap('Oak kitchen chair');
  await app.tap('Ben Okafor');
  await app.tap('Pay user');
  await app.until('MAKE_PAYMENT');
  await typeAmount(app, '2');
  await app.tap('Make payment');
  await confirmWithPassword(app);
  await app.until('PAYMENT_DETAILS');
  // MAKE_PAYMENT is not among the steps: from the payment's details, the way back leads straight
  // to the profile. The last USER_PROFILE is the page that the test opened first.
  for (const anchor of [
    'USER_PROFILE',
    'VIEW_AD',
    'AD_SEARCH',
    'BROWSE_AD_CATEGORIES',
    'USER_PROFILE',
  ] as const) {
    await app.back();
    await app.until(anchor);
  }
});

it('shows the search on the map, and distinguishes a failure from an empty result', async () => {
  const server = await demonstrate();
  // With this setting, a start towards the map ends on the list instead, so the test has to switch
  // to the map itself.
  server.bank.use(Market).initialSearch = 'ads';
  const app = await start({ server, as: 'demo', width: 320, phone: 'ios' });
  await app.beginToOpen('AD_MAP_SEARCH');
  await app.until('AD_SEARCH');
  await app.see('Oak kitchen chair');
  await app.screenshot('list-320');
  const searchFor = async (keywords: string) => {
    await app.tap('Filters');
    await app.fill('Keywords', keywords);
    await search(app);
  };

  // Matches a part of the query that the map sends, and serves for one request. It must be added
  // before the tap that searches.
  const refuseNext = () =>
    server.faults.add({ path: 'addressResult=all', status: 403, body: { code: 'permissionDenied' } });
  refuseNext();
  await app.tap('Map search');
  await app.seeNotice('permission');
  expect(await app.text('No search results').count()).toBe(0);
  await searchFor('zeppelin');
  await app.see('No search results');
  await app.screenshot('map-empty');
  // The page still says 'No search results' for 'zeppelin' at this point. The failure must take
  // that text away, not leave it beside the notice.
  refuseNext();
  await searchFor('chair');
  await app.seeNotice('permission');
  expect(await app.text('No search results').count()).toBe(0);

  await searchFor('oak');
  await app.tap(app.pins);
  expect(app.lastQuery('/marketplace')).toMatchObject({
    keywords: 'oak',
    pageSize: '999999999',
    addressResult: 'all',
  });
  await app.screenshot('map');
  await app.tap(app.page.locator('.infoWindowForm').getByRole('button', { name: 'Oak kitchen chair' }));
  await app.until('VIEW_AD');
  await app.screenshot('view-320');
  // Empties the record, so that the check below sees only what the way back requests. The pins
  // must return without any request.
  await app.requests();
  await app.back();
  await app.pins.waitFor();
  expect(await app.requests()).toEqual([]);

  await app.tap('Filters');
  await app.tap('Clear selection');
  await app.back();
  await app.open('VIEW_AD', { id: server.bank.use(Market).get('Oak kitchen chair').id });
  await app.tap('Favorite');
  await app.seeNotice('added');
  await app.back();
  await app.until('AD_MAP_SEARCH');
  // The filters were cleared above, but no search followed, so 'oak' still applies.
  expect(app.lastQuery('/marketplace')).toMatchObject({ keywords: 'oak' });

  await app.tap('Filters');
  await app.fill('Keywords', 'oak');
  await app.choose(app.content.locator('.address'), 'Home');
  await search(app);
  await expect.poll(() => app.lastQuery('/marketplace')).toHaveProperty('latitude');
  await app.tap('Filters');
  await app.choose(app.content.locator('.address'), 'Find near me');
  await search(app);
  await app.page.locator('#mapHolder .myLocation').waitFor();
  await app.screenshot('map-near-me');
  // The change from map to list keeps the keyword, which leaves only the chair.
  await app.tap('List all advertisements');
  await seeRows(app, 'Oak kitchen chair');
});

it('runs no script of a hostile description, in the list and on its page', async () => {
  const app = await start({ as: 'demo', version: '4.12' });
  const ad = app.server.bank.use(Market).get('<b>Bargain</b> <img src=x onerror=alert(1)>');
  const danger = app.content.locator('script, style, h1, [onclick], [onerror], [href^=javascript]');
  await app.open('BROWSE_AD_CATEGORIES');
  await app.tap('Books');
  await app.see(ad.name, 'Look here and here', ad.owner.name);
  // `count` doesn't wait, so the texts must be on the screen first. In the list, the rows may not
  // even contain links or images, which is stricter than on the advertisement's own page.
  expect(await danger.or(app.content.locator('.rowContent :is(a, img)')).count()).toBe(0);
  await app.tap(ad.name);
  await app.until('VIEW_AD');
  // An exact comparison: text from inside a removed element would fail here, too.
  expect(await app.content.locator('.adDescription').innerText()).toBe('Look here and here');
  expect(await danger.count()).toBe(0);
  await app.page.getByTitle(ad.name).waitFor();
});
