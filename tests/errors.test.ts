/*
 * Checks what the user sees when something goes wrong: a server that can't be reached, an uncaught
 * error, and the popups and notices that tell about it. The first two tests run the real
 * application against a demonstration server. The last two load a fixture in its place through
 * `openPopups` and drive it from the browser by the global `popupsPage`.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { bundleFixture, serveAsCore } from './bundleFixture';
import type { PopupsPage } from './fixtures/popupsPage';
import { journey } from './journey';
import { tap } from './journey/taps';

declare const popupsPage: PopupsPage;

const { demonstrate, open, device, expectProblem } = journey();

it('finds no server at its start, tries again, and goes on', async () => {
  const demonstration = await demonstrate();
  const path = '/mobile/data-for-guest';
  // Two requests are dropped: the one at the start and the one of the first retry. The third gets
  // through.
  demonstration.faults.add({ path, drop: true, times: 2 });
  const page = await open(demonstration.address);
  const retry = page.getByRole('button', { name: 'Retry' });
  await page.getByRole('alert').getByText('Could not connect to the server').waitFor();
  await retry.click();
  // Waits until the first retry has reached the server. A second tap before that could not be told
  // from the first.
  await expect.poll(() => demonstration.seen.filter(({ url }) => url.includes(path)).length).toBe(2);
  await tap(retry);
  await page.getByRole('button', { name: 'Continue to login' }).waitFor();
  expect(await page.getByRole('alert').isVisible()).toBe(false);
});

it('shows an uncaught error as plain text, and keeps the page', async () => {
  // Announced before the error is thrown, since both messages are expected here.
  expectProblem('Uncaught: Error: <img src=x>');
  expectProblem('Internal error');
  const page = await open((await demonstrate()).address);
  const button = page.getByRole('button', { name: 'Continue to login' });
  await button.waitFor();
  await page.evaluate(() => {
    // Thrown from a timer, the error is uncaught in the page. Thrown directly, it would only
    // reject `evaluate`.
    setTimeout(() => {
      throw new Error('<img src=x>');
    });
  });
  // Finding the tag as text shows that it was not turned into an image element.
  await page.getByRole('alert').getByText('Internal error: <img src=x> (Unknown general error)').waitFor();
  expect(await button.isVisible()).toBe(true);
});

/** Opens a page with the real layout and theme, where the fixture `popupsPage` replaces the application. */
async function openPopups(): Promise<Page> {
  const demonstration = await demonstrate();
  // Must come before the page is opened, which loads the bundle that is served by then.
  serveAsCore(demonstration, await bundleFixture('popupsPage'));
  const page = await (await device()).newPage();
  await page.goto(demonstration.address);
  // Shown by the fixture, so `popupsPage` can be used from here on.
  await page.getByText('Behind').waitFor();
  return page;
}

it('keeps the buttons of a popup in reach, and what lies behind it out of reach', async () => {
  const page = await openPopups();
  await page.evaluate(() => {
    // The loading sign is put on top of an open popup, which must stay usable all the same.
    popupsPage.openLongPopup();
    popupsPage.getLayout().showLoading(null, {});
  });
  const popup = page.getByRole('dialog', { name: 'Rows' });
  // Scrolls to the last rows, so that "Close" has to be in reach from there too.
  await popup.getByText('40', { exact: true }).scrollIntoViewIfNeeded();
  const focused: string[] = [];
  // Collects where the focus goes in three steps. "Close" must be among them, and the button
  // behind the popup must not.
  for (let step = 0; step < 3; step++) {
    await page.keyboard.press('Tab');
    focused.push(await page.evaluate(() => document.activeElement?.textContent ?? ''));
  }
  expect(focused).toContain('Close');
  expect(focused).not.toContain('Behind');
  await popup.getByRole('button', { name: 'Close' }).click();
  expect(await popup.isVisible()).toBe(false);

  await page.evaluate(() => popupsPage.openLongPopup());
  // Close to the left edge of the screen and so beside the popup, which closes it.
  await page.mouse.click(4, 400);
  expect(await popup.isVisible()).toBe(false);
});

it('shows notices with enough contrast', async () => {
  const page = await openPopups();
  const contrasts = await page.evaluate(() => {
    const { notices } = popupsPage.shell();
    // Relative luminance as in WCAG: 0 for black, 1 for white. An alpha value, the fourth number
    // of a color, is left out.
    const luminance = (color: string) => {
      const [red = 0, green = 0, blue = 0] = (color.match(/[\d.]+/g) ?? []).map((part) => {
        const value = Number(part) / 255;
        return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
      });
      return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
    };
    const contrastOf = (selector: string) => {
      const { color, backgroundColor } = getComputedStyle(document.querySelector(selector) as Element);
      // Sorted by number, so it doesn't matter whether the text or its background is the darker
      // one. Black on white gives 1.05 / 0.05 = 21.
      const [dark = 0, light = 0] = [luminance(color), luminance(backgroundColor)].sort((a, b) => a - b);
      return (light + 0.05) / (dark + 0.05);
    };
    notices.showSnackbar('text', true);
    // Each notice is measured right after it is shown, because the next one is looked up by the
    // same selector.
    return [
      ...(['showError', 'showInfo', 'showWarning'] as const).map((show) => {
        notices[show]('text');
        return contrastOf('.pageNotification');
      }),
      contrastOf('#snackbar > div'),
    ];
  });
  // The worst of the four decides, and 7 is the limit for the strictest level of WCAG.
  expect(Math.min(...contrasts)).toBeGreaterThan(7);
});
