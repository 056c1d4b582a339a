/*
 * Runs tasks, page tours, logins and automatic starts of the application on a simulated Android
 * phone while server errors are allowed for. Each test first starts an application, then hands it
 * with a seed to BadDay.begin, and from there on acts only through the day that this returns. The
 * rows of the tests come from days, which multiplies each name by its seeds.
 */
import { beforeEach, test } from 'vitest';
import type * as Core from '@/client/main';
import { journey } from './journey';
import { BadDay, SERVER_ERROR } from './journey/BadDay';
import { ERRANDS } from './journey/errands';
import { TOURS } from './journey/tour';
import { diceFor } from './journey/Weather';

declare const core: typeof Core;

const { start, expectProblem } = journey();

/**
 * The variable SEEDS, such as SEEDS=7,8,9, replaces the fixed seeds below. It also makes the tours visit every page
 * instead of a quarter.
 */
const SEEDS = process.env.SEEDS?.split(',').map(Number);
const LONG = { timeout: 240_000 };

/** Pairs each user, tour or device with its seeds. Those with null are tested only when SEEDS is set. */
function days<Name extends string>(fixed: Record<Name, number | number[] | null>): [Name, number][] {
  const names = Object.keys(fixed) as Name[];
  // The flat() lets a single seed and a list of seeds pass the same way, and null becomes an empty
  // list. So tomas: [2, 14] gives two rows and zoe: null gives none, but with SEEDS=7,8 both names
  // get the rows 7 and 8.
  return names.flatMap((name) =>
    (SEEDS ?? [fixed[name] ?? []].flat()).map((seed): [Name, number] => [name, seed]),
  );
}

beforeEach(() => expectProblem(SERVER_ERROR));

test.each(days({ demo: 2, shop: 1, admin: 4, guest: 1 }))(
  '%s sends each form once and is shown the outcome, with seed %i',
  LONG,
  async (as, seed) => {
    const day = await BadDay.begin(
      await start({ as: as === 'guest' ? undefined : as, phone: 'android' }),
      seed,
    );
    for (const errand of ERRANDS[as]) await day.run(errand);
  },
);

test.each(
  days({
    banking: 2,
    community: 3,
    ownAffairs: 4,
    broker: 5,
    pointOfSale: 3,
    administrator: 1,
    shop: 1,
    guest: 1,
  }),
)('no page of the tour "%s" stays loading, with seed %i', LONG, async (name, seed) => {
  const tour = TOURS[name];
  const day = await BadDay.begin(await start({ ...tour.start, phone: 'android' }), seed);
  for (const stop of tour.stops) {
    // The dice are made from the seed and the anchor at each stop, not shared by the loop. With
    // SEEDS set, none are thrown.
    if (SEEDS || diceFor(seed, stop.anchor).between(1, 4) === 1) await day.stroll(stop);
  }
});

test.each(days({ demo: null, emma: 2, felix: null, tomas: [2, 14], zoe: null }))(
  '%s comes from the start through the login to the home page, with seed %i',
  LONG,
  async (username, seed) => {
    const day = await BadDay.begin(await start({ phone: 'android' }), seed);
    await day.arrive(username);
  },
);

test.each(days({ 'a trusted device': 2, 'a point of sale': null }))(
  '%s starts by itself, with seed %i',
  LONG,
  async (device, seed) => {
    const isTill = device === 'a point of sale';
    const app = await start({ phone: 'android', ...(isTill ? { pointOfSale: 'shop-pos' } : { as: 'demo' }) });
    if (!isTill) {
      // The device is prepared before the day begins, so the seed has no part in it.
      await app.trustDevice('demo');
      await app.page.evaluate(() => core.Configuration.setLoginWithTrustedDeviceMode(true));
    }
    await (await BadDay.begin(app, seed)).arrive('demo');
  },
);
