/*
 * Feeds HTML as editors produce it into the places where the application shows a bank's own
 * content, and measures the result in a narrow window. The first test puts one awkward sample into
 * the welcome, home, help, agreement, operation and custom pages and applies the same readability
 * check to them. The second looks closely at flexible rows, which may be wider than the screen but
 * must then scroll as a whole. Sizes come from the browser's layout, so the pixel numbers in the
 * samples and in the checks belong together.
 */
import { expect, it } from 'vitest';
import { Agreements } from '../demo/server/features/access/agreements';
import { HomePages } from '../demo/server/features/home';
import { Operations } from '../demo/server/features/operations/Operations';
import { type App, journey, swipe } from './journey';
import { findOverflow } from './journey/inspect';

const { start, demonstrate } = journey();

/**
 * Twice as wide as high, 800 by 400. The check for distorted pictures relies on this ratio, so the
 * two must change together.
 */
const PICTURE =
  "data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' width='800' height='400'><circle r='400'/></svg>";

/** As a word processor and a film site write it. Its style sheet would hide the whole menu. */
const PASTED = `
<style>.menuAction { visibility: hidden }</style>
<p class="MsoToc1"><a href="#Geb%C3%BChren">Contents</a> <a href="">Empty</a> <a href>Bare</a></p>
<table width="800" height="900" style="margin-left: -5.4pt; width: 800px">
  <tr><td style="width: 700px; font-size: 12.0pt">Begin</td><td><b>End</b></td></tr>
</table>
<img width="800" height="400" src="${PICTURE}"> <img style="width: 800px; height: 400px" src="${PICTURE}">
<img width="800" height="400" style="width: 8.3in; height: 4.15in" src="${PICTURE}">
<span style="display: inline-block; overflow: hidden; width: 800px"><img width="800" height="400" src="${PICTURE}"></span>
<p style="white-space: nowrap">What each further account of a household costs is said in the list of prices</p>
<iframe width="560" height="315" srcdoc="Film" title="Film"></iframe>
<figure class="table" style="width: 800px"><table style="width: 100%"><tr><td>Price</td></tr></table></figure>
<div style="height: 900px"></div>
<h2><a name="Gebühren"></a>Prices</h2>
<div style="height: 900px"></div>`;

/**
 * Waits for the sample's first word, then for a layout in which nothing sticks out, and at last
 * compares the shape of the visible pictures. A picture shrunk from 800 by 400 to 320 by 160 still
 * gives 2; one whose width alone was limited to 320 gives 0.8 and fails. A picture without a box
 * gives 0 / 0, which is not close to 2 and fails as well.
 */
async function expectReadable(app: App): Promise<void> {
  await app.text('Begin').waitFor();
  await expect.poll(() => findOverflow(app)).toEqual([]);
  for (const picture of await app.page.locator('img[src^="data:image/svg"]:visible').all()) {
    const { width = 0, height = 0 } = (await picture.boundingBox()) ?? {};
    expect(width / height).toBeCloseTo(2);
  }
}

const frames = (app: App) => app.page.locator('iframe');

it('what an editor has pasted can be read whole on a small phone, and nothing of it is left after it', async () => {
  const server = await demonstrate();
  const { bank } = server;
  const item = { contentHash: 'pasted', content: PASTED };
  bank.views.guestData.add(() => ({ welcomePage: item }));
  // One member alone gets the sample as home page. The others keep the usual one, which the end of
  // the test needs to find the accounts.
  bank.views.userData.add(({ username }) => ({
    mobileHelp: item,
    ...(username === 'anna' ? { homePage: item, reloadHomePage: false } : {}),
  }));
  bank.use(HomePages).pages.push({ page: { id: '99', name: 'Pasted' }, content: PASTED });
  for (const terms of bank.use(Agreements).all) terms.content = PASTED;
  Object.assign(bank.use(Operations).get('proofOfFunds').operation, { informationText: PASTED });

  const app = await start({ server, width: 360 });
  await expectReadable(app);
  await app.logIn('zoe');
  await app.until('PENDING_AGREEMENTS');
  await expectReadable(app);
  await app.logIn('anna');
  await expectReadable(app);

  await app.logIn('demo');
  await app.open('HELP');
  await expectReadable(app);
  await app.open('USER_AGREEMENTS');
  await app.tap('Terms of use');
  await app.popup.waitFor();
  await expectReadable(app);
  await app.tap('Close');
  // The sample contains a frame, which makes it easy to see whether pasted content stays behind
  // after its popup is closed.
  expect(await frames(app).count()).toBe(0);
  await app.open('RUN_CUSTOM_OPERATION', { id: '84', scope: 'USER' });
  await expectReadable(app);

  await app.open('HOME');
  await app.open('CUSTOM_CONTENT', { id: '99' });
  await expectReadable(app);
  // Links with an empty address must lead nowhere. If they reloaded or left the page, the checks
  // that follow would not find the content.
  await app.tap('Empty');
  await app.tap('Bare');
  // True if the whole element lies within the window, not just a part of it. The inner function
  // runs in the page, where innerWidth and innerHeight are those of the phone.
  const isOnScreen = (text: string) =>
    app.text(text).evaluate((element) => {
      const { left, right, top, bottom } = element.getBoundingClientRect();
      return left >= 0 && right <= innerWidth && top >= 0 && bottom <= innerHeight;
    });
  // The word stands behind a cell of 700 pixels, far outside a window of 360. Three swipes of 320
  // each are enough to bring the end of the 800 pixels into view.
  for (let count = 0; count < 3; count++) await swipe(app.page, 340, 20);
  await expect.poll(() => isOnScreen('End')).toBe(true);
  expect(await isOnScreen('Prices')).toBe(false);
  // The link says "#Geb%C3%BChren" while its target is named "Gebühren", so the address must be
  // decoded before the target is sought. A block of 900 pixels above the heading keeps it off the
  // screen until then.
  await app.tap('Contents');
  await expect.poll(() => isOnScreen('Prices')).toBe(true);

  await app.back();
  await app.until('HOME');
  await app.see('Accounts');
  expect(await frames(app).count()).toBe(0);
});

it('columns and buttons beside each other keep their width, and scroll as a whole', async () => {
  const server = await demonstrate();
  // The minimum width is what makes a row too wide: three parts of 150 need 450 pixels, and the
  // window has 360.
  const part = (name: string, width = 150) =>
    `<div style="min-width: ${width}px">${name}: two accounts and a card</div>`;
  const content = `
<div style="display: flex; justify-content: center">${part('Basic')}${part('Plus')}${part('Family')}</div>
<div style="display: flex">${['Accounts', 'Payments', 'Marketplace', 'Settings'].map((name) => `<button style="padding: 12px">${name}</button>`).join('')}</div>
<div style="display: flex; flex-direction: column">${part('Above', 800)}${part('Below')}</div>
<div style="display: flex"><b>1</b><p>https://bank.example.org/prices-of-all-accounts-and-of-their-cards.pdf</p></div>
<div style="display: flex"><b>2</b>${part('Beside an icon', 320)}</div>`;
  server.bank.use(HomePages).pages.push({ page: { id: '99', name: 'Prices' }, content });
  const app = await start({ server, as: 'demo', width: 360 });
  await app.open('CUSTOM_CONTENT', { id: '99' });
  await expect.poll(() => findOverflow(app)).toEqual([]);

  const row = app.page.locator('.wideBox');
  // The sample has five flexible containers, but just two may become scrolling boxes. The rest has
  // to fit by other means, such as breaking lines.
  expect(await row.count()).toBe(2);
  const height = async (text: string) => (await app.text(text).boundingBox())?.height;
  expect(await height('Family: two accounts and a card')).toBe(
    await height('Basic: two accounts and a card'),
  );
  // A label or button squeezed to less than its natural width would grow in height, so a low
  // height shows that it kept its width.
  expect(await height('Settings')).toBeLessThan(50);
  for (const name of ['Basic', 'Family']) {
    const reach = app.text(`${name}: two accounts and a card`);
    await reach.scrollIntoViewIfNeeded();
    const { x = -1, width = 0 } = (await reach.boundingBox()) ?? {};
    // Leaves a margin of 16 on both sides of the 360 pixels, hence 16 and 344. Both the first and
    // the last part must be reachable by scrolling; a centred row that overflows would otherwise
    // lose its beginning on the left.
    expect([x >= 16, x + width <= 344, width]).toEqual([true, true, 150]);
  }

  await app.page.setViewportSize({ width: 844, height: 390 });
  const { x = 0, width = 0 } = (await app.text('Plus: two accounts and a card').boundingBox()) ?? {};
  // On 844 pixels the row of 450 fits and must be centred again, with its middle part around 422.
  // The precision of -1 allows a difference of less than 5.
  expect(x + width / 2, 'the middle of the centred row on the turned phone').toBeCloseTo(422, -1);
});
