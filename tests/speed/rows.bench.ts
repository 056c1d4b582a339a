import type { Page } from 'playwright-core';
import { it } from 'vitest';
import { journey } from '../journey';
import { rowsOf } from '../journey/rows';
import { FRAME, report, slowedDown, startUnwatched } from './measuring';

const ROWS = 2000;
const FRAMES = 200;
const STRETCH = 25;
const PAYEES = ['ben', 'shop', 'anna', 'nora'];

const { demonstrate } = journey();

/** Scrolls on for `STRETCH` frames, and counts those that took too long. */
async function countDroppedFrames(page: Page): Promise<number> {
  const lengths = await slowedDown(page, () =>
    page.evaluate(
      async ([frames, stretch]) => {
        const area = document.getElementById('mainContent');
        if (!area) throw new Error('Nothing to scroll');
        // Never reaches the end: the application would load more rows there, but the page of `showBare` has no more.
        const step = (area.scrollHeight - 3 * area.clientHeight) / frames;
        const lengths: number[] = [];
        let last = await new Promise(requestAnimationFrame);
        while (lengths.length < stretch) {
          area.scrollTop += step;
          const now = await new Promise(requestAnimationFrame);
          lengths.push(now - last);
          last = now;
        }
        return lengths;
      },
      [FRAMES, STRETCH] as const,
    ),
  );
  return lengths.filter((length) => length > 1.5 * FRAME).length;
}

/** Runs in the page: shows only the texts of a list's rows, without styles, as the fastest page to compare with. */
function showBare(texts: string[]): void {
  const rows = texts.map((text) =>
    Object.assign(document.createElement('p'), { innerText: text.replace(/\n+/g, '\n') }),
  );
  document.querySelector('main')?.replaceChildren(...rows);
}

it("scrolls through an account's history", async () => {
  const server = await demonstrate({ options: { pageSize: ROWS } });
  const { ledger, members } = server.bank;
  const accountOf = (name = '') => ledger.account(members.get(name), 'main');
  for (let row = 0; row < ROWS; row += 1) {
    const [own, other] = [accountOf('demo'), accountOf(PAYEES[row % PAYEES.length])];
    const [from, to] = row % 3 === 0 ? [other, own] : [own, other];
    ledger.book({
      from,
      to,
      amount: `${1 + (row % 40)}.50`,
      description: `Bread and rolls for ${row} guests`,
    });
  }
  const app = await startUnwatched(server);
  await app.logIn('demo');
  await app.open('ACCOUNT_DETAILS', { id: 'main' });
  await rowsOf(app)
    .nth(ROWS - 1)
    .waitFor();

  const other = await startUnwatched(server);
  await other.page.evaluate(showBare, await rowsOf(app).allInnerTexts());
  await app.page.waitForTimeout(1000);

  // Measures the two pages in turns, so that other work of the machine affects both alike.
  let [real, bare] = [0, 0];
  for (let frame = 0; frame < FRAMES; frame += STRETCH) {
    real += await countDroppedFrames(app.page);
    bare += await countDroppedFrames(other.page);
  }
  report(real <= bare, `2,000 rows drop ${real} of ${FRAMES} frames, bare rows of text ${bare}`, 'no more');
});
