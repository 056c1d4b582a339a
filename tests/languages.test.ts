/*
 * Runs the application in several languages and checks which texts it loads and how they stand on
 * the screen. The locale is set on the demo server before the start, since the application is
 * loaded with it. Right-to-left text and line breaks can't be judged from the text in the
 * document, so the helpers measure characters and words with DOM ranges and return what a reader
 * would see.
 */
import { expect, test } from 'vitest';
import { Decimal } from '@/utils/Decimal';
import { readBundle } from '../scripts/keys.mjs';
import { type App, journey } from './journey';
import { accountOf, typeAmount } from './journey/paying';

const { start, demonstrate } = journey();

test("loads only the bundles of the device's and the server's language", async () => {
  const server = await demonstrate();
  server.settings.locale = 'pt_BR';
  const app = await start({ server });
  // Other requests yield an empty list, which `flatMap` drops. Repeated loads would stay in the
  // list and fail the comparison, and `pt_BR` brings its base language `pt` with it.
  const loaded = server.seen.flatMap(({ url }) => /keys_(\w+)\.js/.exec(url)?.[1] ?? []);
  expect(loaded.sort()).toEqual(['en', 'pt', 'pt_BR']);
  expect(await app.page.evaluate(() => document.documentElement.lang)).toBe('pt-BR');
});

test('shows the HTML entity in the French text of the last login as a space', async () => {
  const server = await demonstrate();
  server.settings.locale = 'fr';
  const app = await start({ server, as: 'demo' });
  await app.logIn('demo');
  // `\s` also matches a no-break space, whereas an entity left undecoded would stand there as
  // letters and signs.
  await app.see(/^Dernière connexion\s: \d/);
});

/** The characters of each line as they stand on the screen, from left to right. */
const readFromLeft = (app: App, selector: string) =>
  app.page
    .locator(selector)
    .first()
    .evaluate((line) => {
      const texts = document.createTreeWalker(line, NodeFilter.SHOW_TEXT);
      const lines = new Map<number, [left: number, character: string][]>();
      // Text nodes hold characters in the order of writing, which differs from the order on screen
      // once Arabic and Latin are mixed. So each character gets a range of its own, whose
      // rectangle tells where it is drawn.
      for (let text = texts.nextNode(); text; text = texts.nextNode()) {
        for (let at = 0; at < (text.nodeValue ?? '').length; at++) {
          const range = document.createRange();
          range.setStart(text, at);
          range.setEnd(text, at + 1);
          const { left, width, bottom } = range.getBoundingClientRect();
          // Characters with the same rounded lower edge form a line. Those without a width, such
          // as invisible direction marks, are left out.
          const line = lines.get(Math.round(bottom)) ?? [];
          if (width > 0) lines.set(Math.round(bottom), [...line, [left, range.toString()]]);
        }
      }
      // Sorting by the left edge restores the visible order: `a` at 30, `b` at 10 and `c` at 20
      // read `bca`.
      const read = (line: [left: number, character: string][]) =>
        line.sort(([one], [other]) => one - other).map(([, character]) => character);
      return [...lines.values()].map((line) => read(line).join('')).join('\n');
    });

test('shows names and dates within Arabic sentences in their own order, and shares them without marks', async () => {
  const server = await demonstrate();
  server.settings.locale = 'ar';
  const app = await start({ server, as: 'demo', phone: 'android' });
  await app.logIn('demo');
  expect(await readFromLeft(app, '.customHeader .title')).toMatch(/^Dana Demmer \p{Script=Arabic}/u);
  expect(await readFromLeft(app, '.customHeader .subtitle')).toMatch(
    /^\d\d\/\d\d\/\d{4} \d\d:\d\d :\p{Script=Arabic}/u,
  );

  await app.open('TRANSFER_DETAILS', { id: accountOf(app, 'demo').transfers.at(-1)?.id ?? '' });
  await app.tap(String(readBundle('ar').texts['PAYMENTS.shareUrl']));
  await expect.poll(() => app.phoneCalls('transferDetails')).toContain('يشاركك Dana Demmer هذه');
  // These two characters isolate a name from the direction of the text around it. They serve the
  // display only and must not get into a text that is handed to another application.
  expect(await app.phoneCalls()).not.toMatch(/[\u2068\u2069]/);
});

test.each([
  ['en', 'Make payment', undefined],
  ['en', 'Make payment', 'large'],
  ['ar', String(readBundle('ar').texts['PAYMENTS.makePayment']), undefined],
] as const)(
  'keeps an amount in a notice together on every screen (%s, %s, %s)',
  async (locale, pay, look) => {
    const server = await demonstrate();
    server.settings.locale = locale;
    // The daily limit has to be the one that refuses the 2,000,000, as its amount is expected in
    // the notice. So the limit for a single payment goes, and the credit limit below as well.
    const limits = { maxAmount: undefined, maxAmountPerDay: Decimal.parse('1234567.89') };
    Object.assign(server.bank.ledger.paymentType('trade'), limits);
    const app = await start({ server, as: 'demo', look });
    accountOf(app, 'demo').creditLimit = undefined;
    await app.open('MAKE_PAYMENT', { id: server.bank.members.get('ben').id });
    await typeAmount(app, '2000000');
    await app.tap(pay);
    const text = app.notice.first();
    await text.waitFor();
    for (let width = 320; width <= 430; width += 5) {
      await app.page.setViewportSize({ width, height: 844 });
      const lines = await readFromLeft(app, '.pageNotificationText');
      // Lines are joined by a line break, so an amount that is split over two of them doesn't
      // match. Either bracket may come first, because right-to-left text puts the opening one on
      // the right. Soft checks let the loop go on and report each failing width from 320 to 430.
      expect.soft(lines, `${width}`).toMatch(/[()]€ 1,234,567\.89[()]/);
      expect.soft(await text.evaluate((box) => box.scrollWidth - box.clientWidth), `${width}`).toBe(0);
    }
    await app.page.setViewportSize({ width: 320, height: 844 });
    await app.screenshot(`notice-${locale}-${look ?? 'usual'}`);
  },
);

/** The words of a menu that the end of a line cuts in two. */
const readCutWords = (app: App) =>
  app.content.locator('.menuEntries :is(.inputButtonText, .inputButtonDescription)').evaluateAll((texts) =>
    texts.flatMap(({ firstChild }) => {
      const text = firstChild as Text;
      const range = document.createRange();
      // A range over a word has one rectangle for each line it touches, so more than one means a
      // cut. Only runs of letters count as words: a break after a hyphen is allowed. The element
      // must begin with a text node, or reading `data` fails.
      return [...text.data.matchAll(/\p{L}+/gu)].flatMap(({ 0: word, index }) => {
        range.setStart(text, index);
        range.setEnd(text, index + word.length);
        return range.getClientRects().length > 1 ? word : [];
      });
    }),
  );

const fontSizeOf = (app: App, selector: string) =>
  app.page
    .locator(selector)
    .first()
    .evaluate((text) => Number.parseFloat(getComputedStyle(text).fontSize));

test('with the largest text on the smallest phone, cuts no long German word in menus, and the title is large, too', async () => {
  const server = await demonstrate();
  server.settings.locale = 'de';
  const app = await start({ server, as: 'demo', width: 320, look: 'large' });
  for (const anchor of ['USER_CONFIGURATION', 'FEEDBACKS'] as const) {
    await app.open(anchor);
    expect(await readCutWords(app)).toEqual([]);
    // Compares computed sizes in pixels, so the title must have grown at least as far as the
    // entries of the menu.
    expect(await fontSizeOf(app, '.topBarTitle')).toBeGreaterThanOrEqual(
      await fontSizeOf(app, '.inputButtonText'),
    );
  }
});
