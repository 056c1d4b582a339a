import { beforeEach, test } from 'vitest';
import { journey } from './journey';
import { BadDay, SERVER_ERROR } from './journey/BadDay';
import { ERRANDS } from './journey/errands';
import { TOURS } from './journey/tour';
import { diceFor } from './journey/Weather';

const { start, expectProblem } = journey();

/** Other days, like SEEDS=7,8,9. Those stroll through every page; the fixed ones through a quarter. */
const SEEDS = process.env.SEEDS?.split(',').map(Number);
const LONG = { timeout: 240_000 };

function days<Name extends string>(fixed: Record<Name, number>): [Name, number][] {
  const names = Object.keys(fixed) as Name[];
  return names.flatMap((name) => (SEEDS ?? [fixed[name]]).map((seed): [Name, number] => [name, seed]));
}

beforeEach(() => expectProblem(SERVER_ERROR));

test.each(days({ demo: 2, shop: 1 }))(
  '%s saves once and learns how it ended, on day %i',
  LONG,
  async (as, seed) => {
    const day = await BadDay.begin(await start({ as, phone: 'android' }), seed);
    for (const errand of ERRANDS[as]) await day.run(errand);
  },
);

test.each(days({ banking: 2, community: 3, ownAffairs: 4, broker: 5, pointOfSale: 3 }))(
  'no page of the tour "%s" stays loading, on day %i',
  LONG,
  async (name, seed) => {
    const tour = TOURS[name];
    const day = await BadDay.begin(await start({ ...tour.start, phone: 'android' }), seed);
    for (const stop of tour.stops) {
      if (SEEDS || diceFor(seed, stop.anchor).between(1, 4) === 1) await day.stroll(stop);
    }
  },
);
