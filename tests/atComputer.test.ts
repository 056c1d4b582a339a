/*
 * Checks what happens around the app in a desktop browser: ad blockers, page translation,
 * selecting with the mouse, and dropped files. The first two tests imitate the browser's part by
 * changing the page from outside, the other two send real mouse and drag events. What counts is
 * the effect: which page opens, what the server has stored, and whether the browser's own reaction
 * was cancelled.
 */
import { resolve } from 'node:path';
import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import { Market } from '../demo/server/features/marketplace/Market';
import { journey } from './journey';
import { titlesOf } from './journey/rows';

const { start } = journey();

test('with an ad blocker, members see the advertisements of the market', async () => {
  const app = await start({ as: 'demo' });
  // From the public lists that most ad blockers use, for all sites
  const hidden = '.adRow, .adHeader, .adHead, .adTitle, .advertisementHeader, .ads, #ads, .adResult';
  // An element of the app with one of these classes would vanish here, and the taps below would
  // not find it.
  await app.page.addStyleTag({ content: `:is(${hidden}) { display: none !important; }` });
  await app.open('BROWSE_AD_CATEGORIES');
  await app.tap('Books');
  await app.until('AD_SEARCH');
  await app.untilQuiet();
  const [first = ''] = await titlesOf(app);
  await app.tap(first);
  await app.until('VIEW_AD');
  await app.see(first);
  await app.button('Favorite').waitFor();
});

test("the browser's page translation doesn't get into what members save", async () => {
  const app = await start({ as: 'demo' });
  const ad = app.server.bank.use(Market).get('Piano lessons');
  const { description } = ad;
  await app.open('AD_DETAILS', { id: ad.id });
  await app.page.evaluate(() => {
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    // Collects the texts before replacing any, since replacing the current node would cut the
    // walker off from the rest.
    const found: Text[] = [];
    while (texts.nextNode()) found.push(texts.currentNode as Text);
    for (const text of found) {
      if (!text.data.trim() || text.parentElement?.closest('[translate=no], .notranslate')) continue;
      const translated = document.createElement('font');
      translated.textContent = 'Traducido';
      text.replaceWith(translated);
    }
  });
  // Proves that the replacement has reached the page. The labels are gone now, so the fields and
  // buttons below are found by their position.
  expect(await app.content.locator('.inputButton').last().innerText()).toBe('Traducido');
  await app.content.locator('input').first().fill('Piano lessons for two');
  await app.tap(app.content.locator('.actionPanel .inputButton').first());
  await expect.poll(() => ad.name).toBe('Piano lessons for two');
  // The description was on the form but not edited, so it must be saved without a trace of
  // 'Traducido'.
  expect(ad.description).toBe(description);
});

test('who selects a text with the mouse opens no row, and an unsteady click still does', async () => {
  const app = await start({ as: 'demo', hasMouse: true, width: 1200 });
  await app.open('ACCOUNT_DETAILS', { typeId: 'main' });
  const titles = app.content.locator('.rowTitle');
  const { mouse } = app.page;
  // Draws from 1 pixel inside the title to `length`, or to its far end: with a width of 120, from
  // 1 to 119. With a length of 8, the mouse moves only 7 pixels.
  const draw = async (row: number, length?: number) => {
    const { x, y, width, height } = (await titles.nth(row).boundingBox()) ?? {
      x: 0,
      y: 0,
      width: 0,
      height: 0,
    };
    await mouse.move(x + 1, y + height / 2);
    await mouse.down();
    await mouse.move(x + (length ?? width - 1), y + height / 2, { steps: 5 });
    await mouse.up();
  };
  await draw(0);
  expect(await app.page.evaluate(() => getSelection()?.toString())).toBe(await titles.first().innerText());
  // Gives a row that opens by mistake the time to do so, before the page is checked.
  await app.untilQuiet();
  await app.until('ACCOUNT_DETAILS');
  // A hand that trembles during the click may select a letter.
  await draw(1, 8);
  await app.until('TRANSFER_DETAILS');
});

test('an upload takes a photo that is dropped there, and elsewhere no browser opens it', async () => {
  const app = await start({ as: 'demo', hasMouse: true });
  await app.open('EDIT_CONTACT_INFO', { userId: 'self' });
  // Browsers open what is dropped unless the page cancels each of these events.
  const events = await app.page.evaluateHandle(() => {
    const cancelled: boolean[] = [];
    for (const type of ['dragover', 'drop']) {
      // Bubbling events reach the window last, so `defaultPrevented` shows what the app's own
      // handlers have decided.
      addEventListener(type, ({ defaultPrevented }) => cancelled.push(defaultPrevented));
    }
    return cancelled;
  });
  // The drag goes through the browser's debugging protocol, which can carry a file from the disk.
  // The built app must be there, as the icon comes from its folder.
  const session = await app.page.context().newCDPSession(app.page);
  const data = { items: [], files: [resolve('dist/www/img/icon.png')], dragOperationsMask: 1 };
  const drop = async (target: Locator) => {
    await target.scrollIntoViewIfNeeded();
    const { x = 0, y = 0 } = (await target.boundingBox()) ?? {};
    for (const type of ['dragEnter', 'dragOver', 'drop'] as const) {
      await session.send('Input.dispatchDragEvent', { type, x: x + 5, y: y + 5, data });
    }
  };
  await drop(app.content.locator('.upload'));
  await app.see(/^icon.png/);
  await drop(app.field('Name'));
  await drop(app.title);
  const cancelled = await events.jsonValue();
  // The list must be filled, or the absence of `false` would prove nothing. Three drops took
  // place, but only the one on the upload field may send a picture.
  expect([cancelled.length > 2, cancelled.includes(false)]).toEqual([true, false]);
  expect(app.sent('POST /images/temp')).toHaveLength(1);
});
