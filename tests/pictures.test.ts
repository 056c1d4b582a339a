/*
 * Checks how list pictures load and whether a page keeps its scroll position. Canned answers in
 * the server's `faults` supply a long list and slow or quick pictures, and the server's log of
 * requests tells how many pictures were asked for. `seePictures` judges the rows on screen, so a
 * test scrolls first and then waits with it.
 */
import { expect, it } from 'vitest';
import { type App, journey } from './journey';
import { rowsOf } from './journey/rows';
import { fillCart, productOf } from './journey/shopping';

const { start } = journey();

const ROWS = 60;
/**
 * In milliseconds. As a delay it outlasts the test, so the pictures stay on their way.
 */
const HOUR = 3_600_000;

const getPlace = (app: App) => app.page.locator('#mainContent').evaluate(({ scrollTop }) => scrollTop);
/**
 * Counts from the start of the server, so a reload shows up as a higher number.
 */
const askedPictures = (app: App) =>
  app.server.seen.filter(({ url }) => url.includes('/images/content/')).length;

/** Waits until each row on screen has its picture. */
const seePictures = (app: App) =>
  app.page.waitForFunction(() =>
    [...document.querySelectorAll<HTMLElement>('main .listPicture')]
      .filter((picture) => {
        // A row counts as soon as a part of it is on screen; a width of 0 rules out hidden ones.
        // If no picture qualifies, `every` is true and the wait ends at once.
        const { top, bottom, width } = picture.getBoundingClientRect();
        return width > 0 && bottom > 0 && top < innerHeight;
      })
      .every((picture) => picture.style.backgroundImage),
  );

it('lets the next page open while the pictures of a long list are on their way, and shows them all later', async () => {
  const app = await start({ as: 'demo' });
  const { faults, bank } = app.server;
  // The rows lead to the same member but have picture addresses of their own, so one loaded
  // picture can't serve for another.
  const body = Array.from({ length: ROWS }, (_, row) => ({
    id: `${row}`,
    subject: `Item ${row}`,
    entityType: 'user',
    entityId: bank.members.get('ben').id,
    relatedUser: { id: `${row}`, image: { url: `${app.server.address}/api/images/content/${row}` } },
  }));
  const list = { path: '/notifications?page=0', times: 0, status: 200, body };
  faults.add(list);
  faults.add({ path: '/images/content/', times: 0, delay: HOUR });
  await app.open('NOTIFICATIONS');
  await expect.poll(() => askedPictures(app)).toBeGreaterThan(0);
  await app.tap('Item 0');
  await app.until('USER_PROFILE');
  await app.see('Ben Okafor');
  // Fewer than 30 of the 60 pictures may have been requested, so the list must not ask for them in
  // one go.
  expect(askedPictures(app)).toBeLessThan(ROWS / 2);

  // Clearing removes the list along with the delay, so the list has to be added again before going
  // back.
  faults.clear();
  faults.add(list);
  faults.add({
    path: '/images/content/',
    times: 0,
    status: 200,
    contentType: 'image/svg+xml',
    body: '<svg/>',
  });
  await app.back();
  await seePictures(app);
  // Rows count from 0, so this visits the last row, the first and the middle one.
  for (const place of [ROWS - 1, 0, ROWS / 2]) {
    await rowsOf(app).nth(place).scrollIntoViewIfNeeded();
    await seePictures(app);
  }
});

it('keeps the place in a cart and its pictures when an item is changed or removed', async () => {
  const app = await start({ as: 'demo' });
  const { images } = productOf(app, 'Sourdough loaf');
  const id = fillCart(app, { 'Sourdough loaf': '1', 'Breakfast rolls': '5', 'Raspberry cake': '1' });
  // Without a picture in the cart, the equal counts at the end would prove nothing.
  expect(images.length).toBeGreaterThan(0);
  // The low window forces the cart to scroll; otherwise there would be no place to keep.
  await app.page.setViewportSize({ width: 390, height: 420 });
  await app.open('SHOPPING_CART_ITEMS', { id });
  await app.untilQuiet();
  const row = rowsOf(app).last();
  await row.scrollIntoViewIfNeeded();
  await seePictures(app);
  const [place, asked] = [await getPlace(app), askedPictures(app)];
  expect(place).toBeGreaterThan(50);

  await app.tap(row.getByText('(Change)'));
  await app.popup.getByRole('slider').fill('2');
  await app.tap('Confirm');
  await row.getByText('Quantity: 2').waitFor();
  await app.untilQuiet();
  expect(Math.abs((await getPlace(app)) - place)).toBeLessThan(5);
  await app.tap(
    rowsOf(app)
      .nth(1)
      .getByRole('button', { name: /^Remove/ }),
  );
  // On a busy machine, the test's own tap may scroll up to the row.
  await app.page.locator('#mainContent').evaluate((content, top) => content.scrollTo(0, top), place);
  await app.tap(app.popup.getByRole('button').first());
  await expect.poll(() => rowsOf(app).count()).toBe(2);
  await app.untilQuiet();
  expect(Math.abs((await getPlace(app)) - place)).toBeLessThan(5);
  await seePictures(app);
  // An unchanged count shows that neither the change nor the removal fetched a picture again.
  expect(askedPictures(app)).toBe(asked);
});
