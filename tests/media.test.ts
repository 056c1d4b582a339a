/*
 * Drives the application in a browser through uploading, viewing and ordering pictures, editing
 * formatted text and using maps, and compares the screen with what the test server holds. The
 * pictures are made in the page itself: `paint` draws one, `takePhoto` turns it into a large photo
 * with metadata, and `measure` reads the size of what the server has stored. Faults, held answers
 * and listeners must be in place before the step they are meant for, because the application sends
 * its requests as soon as it is tapped.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { Market } from '../demo/server/features/marketplace/Market';
import { journey, swipe } from './journey';
import { holdAnswer } from './journey/paying';
import { isIgnored, tapAgain } from './journey/taps';

const { start } = journey();

/**
 * The metadata of a photo that must be turned right to stand upright, taken with a camera named "Cam". Its latitude begins
 * with the bytes of "HOME".
 */
const EXIF = Buffer.from(
  'ffe10064457869660000' +
    '4d4d002a000000080003' +
    '010f00020000000443616d00' +
    '011200030000000100060000' +
    '882500040000000100000032' +
    '00000000' +
    '0001000200050000000300000044' +
    '00000000' +
    '484f4d450000000100000001000000010000000100000001',
  'hex',
);

/** What a file needs to be larger than the server accepts. Pictures may end with it. */
const PADDING = Buffer.alloc(5_300_000);

/**
 * Draws ten stripes and returns the encoded file. The canvas gives a data URL, of which only the
 * part after the comma is the base64 content.
 */
async function paint(page: Page, width: number, height: number, type: string): Promise<Buffer> {
  const address = await page.evaluate(
    (size) => {
      const canvas = Object.assign(document.createElement('canvas'), {
        width: size.width,
        height: size.height,
      });
      const pen = canvas.getContext('2d') as CanvasRenderingContext2D;
      for (let stripe = 0; stripe < 10; stripe++) {
        // The width sets the first hue, so that pictures of different sizes can be told apart on a
        // screenshot: 300 starts at 300 degrees, 800 at 80 (800 - 2 × 360).
        pen.fillStyle = `hsl(${size.width + stripe * 12} 60% 55%)`;
        // Every rectangle reaches to or beyond the right edge, and the next one paints over it
        // from its own start. This leaves no gaps between stripes, whatever the width.
        pen.fillRect((stripe * size.width) / 10, 0, size.width, size.height);
      }
      return canvas.toDataURL(size.type);
    },
    { width, height, type },
  );
  return Buffer.from(address.split(',')[1] ?? '', 'base64');
}

/**
 * Puts the metadata directly after the two bytes that open a JPEG, where readers look for it, and
 * the padding after the end of the image. The padding alone exceeds the limit, so the server can
 * accept this photo only once it has been scaled.
 */
async function takePhoto(page: Page): Promise<Buffer> {
  const photo = await paint(page, 4000, 3000, 'image/jpeg');
  return Buffer.concat([photo.subarray(0, 2), EXIF, photo.subarray(2), PADDING]);
}

/**
 * Gives the size of a picture as the browser decodes it. Content that is no picture makes
 * `createImageBitmap` reject, which fails the test instead of giving a misleading size.
 */
function measure(page: Page, address = ''): Promise<number[]> {
  return page.evaluate(async (url) => {
    const { width, height } = await createImageBitmap(await (await fetch(url)).blob());
    return [width, height];
  }, address);
}

/**
 * Swipes from a picture at rest, and waits until the next one is: its name appears already halfway, and the browser
 * ignores keys until the end. Hides the `scrollend` event from the application, which has to work without it in older
 * web views. On a busy machine, the event of the former scroll comes only during the swipe.
 */
async function swipeGallery(page: Page, from: number, to: number): Promise<void> {
  const glide = await page.locator('.carouselWrapper').evaluateHandle(async (slides) => {
    // Slides are as wide as their wrapper, so at a width of 360 a position of 720 is at rest and
    // 540 is halfway.
    const isAtRest = () => slides.scrollLeft % slides.clientWidth === 0;
    while (!isAtRest()) await new Promise(requestAnimationFrame);
    const start = slides.scrollLeft;
    const end = new Promise<void>((done) => {
      const take = (event: Event) => {
        event.stopPropagation();
        // An event at the starting position, or between two slides, belongs to the former scroll,
        // so the listener stays. It follows that a swipe which ends on the same picture never
        // resolves `end`.
        if (slides.scrollLeft === start || !isAtRest()) return;
        removeEventListener('scrollend', take, true);
        done();
      };
      // Listening on the window in the capture phase comes before any listener on the slides,
      // which is what lets `take` withhold the event from them.
      addEventListener('scrollend', take, true);
    });
    // The promise is wrapped in an object because `evaluateHandle` awaits a promise that it gets
    // directly: it would then wait for the end of a swipe that hasn't begun.
    return { end };
  });
  await swipe(page, from, to);
  await glide.evaluate(({ end }) => end);
}

it('loses no picture of an advertisement whose upload has failed, and says which one is too large', async () => {
  const app = await start({ as: 'ben' });
  const picture = await paint(app.page, 300, 200, 'image/png');
  const breakUpload = (times: number) => app.server.faults.add({ path: '/images/temp', times, drop: true });
  const describe = async (title: string) => {
    await app.fill(/^Title/, title);
    await app.field(/^Description/).fill('For wrens and sparrows');
  };
  const picturesOf = (title: string) =>
    app.server.bank
      .use(Market)
      .get(title)
      .images.map(({ name }) => name);
  await app.open('AD_DETAILS');
  await describe('Bird house');
  await app.choose(/^Categories/, 'Garden');
  await app.addImage('large.png', Buffer.concat([picture, PADDING]));
  await app.seeNotice('The maximum file size is');
  expect(await app.text(/large.png/).count()).toBe(0);

  // The first drop hits the upload when the picture is added, the second the new attempt on
  // saving, which brings up the question. "Retry" then finds the fault used up.
  breakUpload(2);
  await app.addImage('house.png', picture);
  await app.content.locator('.itemValue-error').waitFor();
  await app.tap('Save and insert new');
  await app.see(/^There is an upload which has not been completed/);
  await app.screenshot('upload-failed');
  await app.tap('Retry');
  await app.seeNotice('created successfully');
  expect(picturesOf('Bird house')).toEqual(['house.png']);

  await describe('Bat box');
  // With a single drop, the attempt that saving makes gets through, so the advertisement is saved
  // with its picture and without a question.
  breakUpload(1);
  await app.addImage('box.png', picture);
  await app.content.locator('.itemValue-error').waitFor();
  await app.tap('Save');
  await app.until('VIEW_AD');
  expect(picturesOf('Bat box')).toEqual(['box.png']);
});

it('scales a photo upright, sends a small picture as it is, and swipes through them', async () => {
  const app = await start({ as: 'ben', phone: 'android', fixture: 'mediaTrial' });
  const { page, server } = app;
  await app.openTrial('Pictures');
  await app.screenshot('upload-empty');
  const photo = await takePhoto(page);
  const small = await paint(page, 800, 600, 'image/png');
  const answers: Promise<string>[] = [];
  // Must listen before the first upload. The text of each answer is the id of a stored picture,
  // and the answers are kept in order of arrival: first the photo, then the small picture.
  page.on('response', (response) => response.url().endsWith('/images/temp') && answers.push(response.text()));

  await app.addImage('photo.jpg', photo);
  await app.addImage('small.png', small);
  await app.addImage('false.png', Buffer.from('no picture'));
  await app.seeNotice('not a PNG, JPEG or GIF');
  await app.see(/maximum amount of items/);
  await app.screenshot('upload');
  const [scaled, unchanged] = (await Promise.all(answers)).map((id) => server.bank.images.find(id));
  expect(unchanged?.content).toEqual(small);
  // The camera's name must survive, which shows that the scaled file still has metadata. Only then
  // does the absence of "HOME" mean that the location was taken out.
  expect(['Cam', 'HOME'].map((part) => scaled?.content.includes(part))).toEqual([true, false]);
  // Turned upright, 4000 × 3000 becomes 3000 × 4000, and dividing both by the same factor gives
  // 900 × 1200. A photo scaled without regard to its orientation would be wider than high.
  expect(await measure(page, scaled?.view.url)).toEqual([900, 1200]);

  await app.tap(/^small.png/);
  await app.see('Holiday', 'small.png');
  // A swipe to the right leads back to the former picture, and `photo.jpg` was added before
  // `small.png`.
  await swipeGallery(page, 40, 350);
  await app.see('photo.jpg');
  await app.screenshot('gallery');
  await page.locator('.closeButtonHidden').waitFor();
  await page.touchscreen.tap(100, 400);
  await app.tap('Close');
  await app.tap(app.button('Remove').first());
  await expect.poll(() => server.bank.images.find(scaled?.id ?? '')).toBeUndefined();
});

// Uses the built application, where a worker scales the photo. The trial pages of the other tests have no worker, and
// scale the photo in the page.
it('scales a photo without drawing it in the page', async () => {
  const app = await start();
  const { page, server } = app;
  await app.open('PUBLIC_REGISTRATION', { group: 'members' });
  await app.tap(/^Fill/);
  const photo = await takePhoto(page);
  // Scaling on a canvas of the page would now throw. A worker has its own globals, so it isn't
  // affected.
  await page.evaluate(() => Reflect.deleteProperty(CanvasRenderingContext2D.prototype, 'drawImage'));
  // Waiting starts together with the upload, since an answer that came before it would be missed.
  const [answer] = await Promise.all([page.waitForResponse('**/images/temp'), app.addImage('me.jpg', photo)]);
  expect(await measure(page, server.bank.images.find(await answer.text())?.view.url)).toEqual([900, 1200]);
});

it("adds, orders and removes a profile's pictures", async () => {
  const app = await start({ as: 'ben', phone: 'android', fixture: 'mediaTrial' });
  const ben = app.server.bank.members.get('ben');
  const names = () => ben.images.map(({ name }) => name);
  await app.openTrial('Pictures');
  await app.tap('Manage');
  await app.see('ben-1.svg');
  // The profile has one picture at this point, and it can't be removed. The button appears once
  // there is a second.
  expect(await app.button('Remove').count()).toBe(0);

  // Called only to discard the requests made so far: each call returns those since the former one.
  await app.requests();
  await app.addImage('false.png', Buffer.from('no picture'));
  await app.seeNotice('not a PNG, JPEG or GIF');
  await app.screenshot('manage-refused');
  expect(await app.requests()).toEqual([`POST /${ben.id}/images`]);
  await app.tap('Take picture');
  await app.button('Remove').waitFor();
  // The upload succeeds, although the picture can't be loaded afterwards.
  app.server.faults.add({ path: '/api/images/', method: 'GET', drop: true });
  await app.addImage('third.png', await paint(app.page, 300, 200, 'image/png'));
  await app.see('third.png');
  // Three pictures are the maximum, so nothing more can be added.
  expect(await app.button(/Add image|Take picture/).count()).toBe(0);

  const [first, taken] = names();
  await app.tap('Main image');
  await app.page.locator('.imageGalleryAction-highlight').waitFor();
  expect(names()).toEqual(['third.png', first, taken]);
  // However fast the swipe, it shows the next picture and skips none.
  await swipeGallery(app.page, 350, 40);
  await app.see('ben-1.svg');
  await app.screenshot('manage');
  await app.page.locator('.carouselWrapper').press('ArrowRight');
  await app.see(taken ?? '');
  await app.tap(app.button('ben-1.svg'));
  await app.see('ben-1.svg');
  // Returns to `third.png`, so that the next swipe leads to `ben-1.svg`. If the button acted on
  // the former picture, `third.png` would disappear instead, and the names below would tell.
  await swipeGallery(app.page, 40, 350);
  await app.requests();
  const removal = await holdAnswer(app, /\/api\/images\/[^/]+$/);
  // Tap "Remove" at the end of the swipe, when the former picture still fills most of the screen, and again before the
  // server responds: only the picture that the user has swiped to must be removed.
  const trash = app.button('Remove');
  await trash.evaluate((button: HTMLElement) =>
    addEventListener('touchend', () => button.click(), { once: true }),
  );
  await swipe(app.page, 250, 150);
  await trash.click();
  removal.deliver();
  // Two taps, but a single DELETE: the second one, made while the answer was held back, has sent
  // nothing.
  expect((await app.requests()).map((request) => request.split(' ')[0])).toEqual(['DELETE', 'PUT']);
  expect(names()).toEqual(['third.png', taken]);
  await app.see('third.png');
  // The second tap of a double tap isn't meant for the next picture.
  expect(await tapAgain(app.page, 500)).not.toBeNull();
  expect(await isIgnored(app.page)).toBe(true);
});

it('formats text, and lets no script in, whether set, pasted or shown', async () => {
  const app = await start({ as: 'ben', width: 320, fixture: 'mediaTrial' });
  await app.openTrial('Text');
  const editor = app.page.getByRole('textbox', { name: 'Description' });
  await editor.click();
  await editor.press('Enter');
  await app.tap('Bulleted list');
  await app.tap('Bold');
  await app.page.keyboard.type('Rye');
  await app.tap('Bold');
  await app.page.keyboard.type(' rolls');
  // Browsers insert nothing for a paste event that a script dispatches, so the underlined word can
  // only get into the text through the editor's own handler.
  await editor.evaluate((target) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/html', '<u>daily</u><img src="data:," onerror="attacked = true">');
    target.dispatchEvent(new ClipboardEvent('paste', { clipboardData, cancelable: true }));
  });
  expect(await editor.innerHTML()).toMatch(/<i>bread<\/i>.*<li><b>Rye<\/b>(?:&nbsp;| )rolls<u>daily/);
  expect(await editor.innerHTML()).not.toContain('onerror');
  // Cuts the line and pastes it back with real keys, this time through the browser's clipboard,
  // which must neither lose the bold type nor spread it.
  for (const keys of ['Shift+Home', 'ControlOrMeta+X', 'ControlOrMeta+V']) await editor.press(keys);
  // Looks at the computed weight, because bold type may come back from the clipboard as a style
  // instead of a `<b>`. Normal text has 400, bold text 700.
  const isBold = (word: string) =>
    editor.getByText(word).evaluate((part) => Number(getComputedStyle(part).fontWeight) > 500);
  expect([await isBold('Rye'), await isBold('rolls')]).toEqual([true, false]);

  await app.tap('Show');
  await app.screenshot('editor');
  await app.tap('View');
  await app.popup.locator('li').first().waitFor();
  await app.screenshot('viewer');
  expect(await app.popup.innerHTML()).not.toContain('onerror');
  await app.tap('Close');
  // The address `data:,` holds no picture, so the pasted handler would have run on the loading
  // error if it had been kept anywhere. Checked last, when both the editor and the viewer have
  // shown the text.
  expect(await app.page.evaluate('window.attacked')).toBeUndefined();
});

it('groups, clusters and fits markers, and finds the phone and addresses on the map', async () => {
  const app = await start({ as: 'ben', phone: 'android', fixture: 'mediaTrial' });
  const { page, server } = app;
  // Latitude, longitude and zoom level, separated by commas, as in `52.2535,6.1602,15`.
  const view = () => page.locator('canvas[data-view]').getAttribute('data-view');
  // Counts how often the map script was requested: not before the first map opens, and still only
  // once after several maps.
  const loads = () => server.seen.filter(({ url }) => url.includes('maps.js')).length;
  expect(loads()).toBe(0);
  await app.openTrial('Map');
  await expect.poll(view).toMatch(/^52.25.*,14$/);
  const cluster = app.button(/Cluster of 4/);
  await cluster.waitFor();
  await app.screenshot('map');
  await app.tap(app.pins);
  await app.see('Bakery', 'Florist');
  await app.screenshot('map-window');
  await page.touchscreen.tap(200, 720);
  await app.text('Bakery').waitFor({ state: 'hidden' });
  // The exact position after a swipe isn't predictable, so the test only requires that it differs
  // from this one.
  const before = await view();
  await swipe(page, 100, 160);
  await expect.poll(view).not.toBe(before);

  await app.tap('Find near me');
  await expect.poll(view).toBe('52.2535,6.1602,15');
  await page.locator('.myLocation').waitFor();
  await app.screenshot('map-near');
  await app.tap('Zoom out');
  await app.tap(cluster);
  await expect.poll(() => app.pins.count()).toBe(5);

  await app.openTrial('Addresses');
  await app.tap('Riverside');
  await app.see('latitude,longitude');
  await expect.poll(view).toMatch(/^52.2.*,15$/);
  await app.screenshot('map-address');
  await app.tap('Close');
  await app.tap('Atlantis');
  await app.seeNotice('Could not retrieve the location');
  expect([await app.pins.count(), loads()]).toEqual([0, 1]);
  await app.tap('Close');

  // The key reaches the application with the user's data, so it must be replaced before the
  // application loads that data again. Only a map opened afterwards meets the refused key.
  server.bank.views.userData.add(() => ({ mapBrowserApiKey: 'expired' }));
  await app.beginToOpen('LOAD_GENERAL_DATA');
  await app.until();
  await app.openTrial('Map');
  await app.seeNotice('Cannot authenticate with Google Map');
});
