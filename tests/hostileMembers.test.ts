/*
 * Puts markup and a trace into texts that members write, then walks through the application to see
 * that the markup stays without effect and that the texts are gone after the logout. The tours
 * supply the start options and the stops for each kind of user. Further tests hold back a server
 * answer until the session is over and deliver it then, to check that nothing late shows up on the
 * login page. The last one measures whether a link inside such a text can be tapped outside its
 * box.
 */
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import { isMember, notice, type Run, table } from '../demo/server/features/operations/Definition';
import { Operations } from '../demo/server/features/operations/Operations';
import { pay } from '../demo/server/features/transactions/payments';
import { type App, journey } from './journey';
import { addToWrittenTexts, MARKUP, readMemory } from './journey/hostility';
import { untilStill } from './journey/inspect';
import { accountOf, holdAnswer } from './journey/paying';
import { TOUR_TIMEOUT, TOURS, visit } from './journey/tour';

/**
 * Exists only for the compiler. The functions given to `evaluate` run in the browser, where the
 * page has this global; used outside them, it would throw a ReferenceError.
 */
declare const core: typeof Core;

const { start, demonstrate } = journey();
const { banking, community, ownAffairs, broker, administrator, shop, pointOfSale, guest } = TOURS;

/** Added to every text that members have written, to find those that remain after the logout. */
const TRACE = 'zq7zq';

test.each([
  ['a member', banking.start, [...banking.stops, ...community.stops, ...ownAffairs.stops]],
  ['a broker', broker.start, broker.stops],
  ['an administrator', administrator.start, administrator.stops],
  ['a shop', shop.start, shop.stops],
  ['a point of sale', pointOfSale.start, pointOfSale.stops],
])(
  'no markup of members runs on the pages of %s, and none of their texts remains after the logout',
  async (_, options, stops) => {
    // A server of its own, created before the start, so that the changed name is already there at
    // the login.
    const server = await demonstrate();
    // The user's own name doesn't contain TRACE, because it's stored on purpose for the next login.
    server.bank.members.get('as' in options ? options.as : 'shop').name += MARKUP;
    const app = await start({ ...options, server });
    // Has to come before the first stop, or pages would load texts without the trace.
    await addToWrittenTexts(app, MARKUP + TRACE);
    let tracedPages = 0;
    for (const stop of stops) {
      await visit(app, stop);
      await untilStill(app);
      // Markup shown as plain text has no element that matches; one match means that it was
      // inserted as HTML.
      expect(await app.page.locator('[onerror]').count(), stop.anchor).toBe(0);
      if ((await app.content.innerText()).includes(TRACE)) tracedPages++;
    }
    // Guards the checks below: if no page had shown the trace, its absence after the logout would
    // prove nothing.
    expect(tracedPages).toBeGreaterThan(0);

    // Handlers may still be busy with a request; their errors mustn't fail the test.
    await app.page.unrouteAll({ behavior: 'ignoreErrors' });
    await app.page.evaluate(() => core.shell().logout());
    await app.until('as' in options ? 'LOGIN' : 'WELCOME');
    const stored = await app.page.evaluate(() =>
      JSON.stringify([localStorage, sessionStorage, document.cookie]),
    );
    expect(stored).not.toContain(TRACE);
    expect((await app.page.content()).includes(TRACE)).toBe(false);
    // The memory includes the history of pages and the hand-overs.
    const memory = await readMemory(app);
    // Gives up to 80 characters before each trace, so a failure tells where it remained. "abc" +
    // TRACE + "def" splits into two parts, and dropping the last leaves "abc"; without a trace
    // nothing is left.
    expect(
      memory
        .split(TRACE)
        .slice(0, -1)
        .map((before) => before.slice(-80)),
    ).toEqual([]);
  },
  TOUR_TIMEOUT,
);

test('no markup of members runs on the pages of a guest', async () => {
  const app = await start(guest.start);
  await addToWrittenTexts(app, MARKUP);
  for (const stop of guest.stops) {
    await visit(app, stop);
    expect(await app.page.locator('[onerror]').count(), stop.anchor).toBe(0);
  }
});

test('no notice of a payment remains after the logout, whether it was shown already or still pending', async () => {
  const app = await start({ as: 'anna' });
  const { bank } = app.server;
  const payAnna = () =>
    pay(bank, { from: accountOf(app, 'ben'), to: accountOf(app, 'anna'), amount: '7.31' });
  // A push sent before the application listens would be lost, and no notice would appear.
  await app.untilListening('anna');
  payAnna();
  await app.page.locator('.toastHolder').getByText('Ben Okafor').waitFor();
  // `void` drops the result, so nothing has to be passed back from the browser.
  await app.page.evaluate(() => void core.shell().notices.showSnackbar('Paid: 7.31', true));
  const details = /\/api\/trans(fer|action)s\//;
  const answer = await holdAnswer(app, details);
  // Waits until the details are requested: from then on the second notice is pending, held up by
  // the answer.
  await Promise.all([app.page.waitForRequest(details), payAnna()]);

  await app.openLogin();
  // Soft, so the pending notice is still checked if the one already shown has remained.
  expect.soft(await app.page.locator('body').textContent()).not.toContain('7.31');
  answer.deliver();
  await app.untilQuiet();
  expect(await app.page.locator('body').textContent()).not.toContain('7.31');
});

test("the outcome of a save isn't shown on the login page when the session has ended meanwhile", async () => {
  const app = await start({ as: 'demo' });
  const { members, sessions } = app.server.bank;
  await app.open('USER_PROFILE', { id: members.get('hugo').id });
  const answer = await holdAnswer(app, '**/contact-list');
  await app.tap('Add to contacts');
  // The session may end only after the save was sent; otherwise the test would cover an ordinary
  // expiry.
  await expect.poll(() => app.sent('POST /self/contact-list')).toHaveLength(1);
  sessions.expire(members.get('demo'));
  answer.deliver();
  await app.until('LOGIN');
  await app.seeNotice('Your session has expired');
  expect(await app.page.locator('body').textContent()).not.toContain(members.get('hugo').name);
});

/**
 * Returns the class names of the elements that a member's link sticks out of: a tap beside such an element would open
 * the link.
 */
function findSpilledLinks(app: App): Promise<string[]> {
  // The function runs in the page and can't see variables of the test, so the step is passed as an
  // argument.
  return app.page.evaluate((step) => {
    const found = new Set<string>();
    // Tests points 10 pixels apart (1, 11, 21 and so on), so a narrower spill can slip between
    // them.
    for (let x = 1; x < innerWidth; x += step) {
      for (let y = 1; y < innerHeight; y += step) {
        // Takes the topmost element at the point, which is the one that a tap would hit.
        const link = document.elementFromPoint(x, y)?.closest('[href="https://trap.example"]');
        for (let box = link?.parentElement; box; box = box.parentElement) {
          const { left, right, top, bottom } = box.getBoundingClientRect();
          // Boxes with `contents` have no area, and inline ones needn't enclose what is in them.
          // `inline-block` still counts, because the pattern for `inline` is anchored.
          const isBlock = !/contents|^inline$/.test(getComputedStyle(box).display);
          // Allows one pixel for rounding: for a box from 10 to 200, x = 201 is still inside and x
          // = 211 is not.
          const holds = x >= left - 1 && x <= right + 1 && y >= top - 1 && y <= bottom + 1;
          // Only the application's elements count: those in the member's text have no class.
          if (isBlock && !holds && box.className) found.add(box.className);
        }
      }
    }
    return [...found];
  }, 10);
}

test('no markup of members takes taps or room outside its box', async () => {
  const link = (style: string) => `<a href="https://trap.example" style="${style}">x</a>`;
  // Each piece grows by another means: padding, border with margin, font size, and a wide parent.
  const trap = [
    link('padding: 900px 200px'),
    link('border: 300px solid; margin: 0 300px'),
    link('font-size: 900px; line-height: 1px'),
    `<div style="width: 3000px; height: 1px">${link('font-size: 300px')}</div>`,
  ].join('');
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  const text = { property: 'text', header: 'Text' };
  const columns = [text, { property: 'other', header: 'Other' }, { property: 'more', header: 'More' }];
  // The plain rows above and below are the neighbours that the middle one could cover.
  const rows = ['Above', trap, 'Below'].map((text) => ({ text, other: 'Other', more: text }));
  // One, two and three columns and a notification, since each may be laid out differently.
  for (const [id, run] of [
    ['one', (run: Run) => table(run, columns.slice(0, 1), rows)],
    ['two', (run: Run) => table(run, columns.slice(0, 2), rows)],
    ['three', (run: Run) => table(run, columns, rows)],
    ['told', () => notice(trap)],
  ] as const) {
    const resultType = id === 'told' ? 'notification' : 'resultPage';
    const operation = { id, label: id, scope: 'internal', resultType, searchAutomatically: true } as const;
    bank.use(Operations).all.push({ operation, isFor: isMember, run });
    await app.beginToOpen('RUN_CUSTOM_OPERATION', { id, scope: 'INTERNAL' });
    // Without a link on the page, the empty result below would mean nothing.
    await app.page.locator('[href="https://trap.example"]').first().waitFor();
    await untilStill(app);
    await app.screenshot(`trap-${id}`);
    expect.soft(await findSpilledLinks(app), id).toEqual([]);
  }
});
