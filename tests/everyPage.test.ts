import { expect, test } from 'vitest';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { journey, type StartOptions } from './journey';
import { findBarriers, findNameless, findOverflow, untilStill } from './journey/inspect';
import { POPUPS, TOUR_TIMEOUT, TOURS, visit } from './journey/tour';

const { start } = journey();

test('the tours leave no page out', () => {
  const visited = Object.values(TOURS).flatMap(({ stops }) => stops.map(({ anchor }) => anchor));
  // These pages hold only a loading sign and a notice, and are covered by the tests of the start.
  visited.push('LOAD_GENERAL_DATA', 'INFORMATION');
  // This page opens the next one at once if members have only one type of card, so the tour can't stop at it.
  visited.push('INITIALIZE_PERSONALIZE_CARD');
  expect(Object.values(MobilePageAnchor).filter((anchor) => !visited.includes(anchor))).toEqual([]);
});

/** The tours with the largest text or a dark theme. The other tours show each kind of page in the usual look. */
const LOOKS: Record<string, StartOptions['look']> = {
  community: 'large',
  ownAffairs: 'large',
  pointOfSale: 'dark',
  shop: 'dark',
  popups: 'dark',
};

test.each(Object.entries({ ...TOURS, popups: POPUPS }))(
  'every page fits the smallest phone and has no barrier: %s',
  async (name, tour) => {
    const app = await start({ ...tour.start, width: 320, look: LOOKS[name] });
    const findings: string[] = [];
    for (const [index, stop] of tour.stops.entries()) {
      await visit(app, stop);
      await untilStill(app);
      const errors = await app.page.locator('.errorNotification:visible').allInnerTexts();
      const found = [await findOverflow(app), await findBarriers(app), await findNameless(app)].flat();
      findings.push(...[...errors, ...found].map((finding) => `${stop.anchor}: ${finding}`));
      await app.screenshot(`${name}-${String(index).padStart(2, '0')}-${stop.anchor}`);
    }
    expect(findings).toEqual([]);
  },
  TOUR_TIMEOUT,
);
