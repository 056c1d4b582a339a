import type { Page, Request, Route } from 'playwright-core';
import { Dice } from '../../demo/server/town/Dice';

/**
 * What happens to a request. "thin" leaves optional properties out of the response or makes them null, "error" and
 * "gateway" respond with status 500 and 502, "dropped" never reaches the bank, and "lost" is carried out, but its
 * response never arrives.
 */
export type Fate = 'fine' | 'late' | 'thin' | 'error' | 'gateway' | 'dropped' | 'lost';

export interface Exchange {
  /** Like "POST /self/payments". */
  readonly request: string;
  readonly fate: Fate;
}

export const FAILURES: readonly Fate[] = ['error', 'gateway', 'dropped', 'lost'];
export const ANY_FATE: readonly Fate[] = [
  'fine',
  'fine',
  'late',
  'late',
  'thin',
  'thin',
  'thin',
  ...FAILURES,
];

/** Background requests, which are left alone: they're sent at varying times, so the seed couldn't repeat a failure. */
const SPARED = /\/api\/(push|firebase|images\/content)\b/;
/** Every server sends these properties, so a "thin" response keeps them, while it leaves out others at random. */
const ESSENTIAL = /^(id|key|kind|type|scope|internalName|sessionToken|auth|tesmarVersion|action|step|path)$/;
const DELAY = 200;

/** Random choices that depend on these words only, and not on earlier choices. */
export function diceFor(...words: (string | number)[]): Dice {
  return new Dice(words.join());
}

function thinOut(value: unknown, seed: string, path = ''): unknown {
  if (Array.isArray(value)) return value.map((item, index) => thinOut(item, seed, `${path}.${index}`));
  if (typeof value !== 'object' || value === null) return value;
  const share = diceFor(seed).between(10, 70);
  const thinned = Object.entries(value).map(([name, member]) => {
    const roll = ESSENTIAL.test(name) ? 100 : diceFor(seed, path, name).between(1, 100);
    if (roll > share) return [name, thinOut(member, seed, `${path}.${name}`)];
    return [name, roll % 2 === 0 ? null : undefined];
  });
  return Object.fromEntries(thinned);
}

/**
 * Stands between the application and the bank, and decides by a seed what happens to each request. This depends on the
 * request and on the user's gesture that led to it, never on other requests in flight.
 */
export class Weather {
  /** The requests since the last call of `turn`. */
  exchanges: Exchange[] = [];
  /** The number of requests that wait for their response. */
  open = 0;
  /** The application's own scripts that are still loading. */
  readonly scripts = new Set<Request>();
  private seed = '';
  private reads: readonly Fate[] = ['fine'];
  private writes: readonly Fate[] = ['fine'];
  private gestures = 0;
  /** True until the first write: what the page asks right before it is answered at once. */
  private awaitsWrite = false;
  private held: { readonly place: number; readonly answer: () => Promise<void> }[] | null = null;

  static async over(page: Page): Promise<Weather> {
    const weather = new Weather();
    page.on('request', (request) => request.resourceType() === 'script' && weather.scripts.add(request));
    page.on('requestfinished', (request) => weather.scripts.delete(request));
    page.on('requestfailed', (request) => weather.scripts.delete(request));
    await page.route(
      ({ pathname }) => pathname.startsWith('/api/') && !SPARED.test(pathname),
      async (route) => {
        weather.open++;
        await weather.take(route);
      },
    );
    return weather;
  }

  turn(seed: string, reads: readonly Fate[], writes = reads): void {
    [this.seed, this.reads, this.writes, this.exchanges, this.gestures] = [seed, reads, writes, [], 0];
  }

  clearUp(): void {
    this.turn('', ['fine']);
  }

  /**
   * Holds all responses back during the gestures, and then delivers them one by one. The seed decides their order.
   * @param awaitsWrite answers at once what the page asks before its first write
   */
  async holdDuring(gestures: () => Promise<void>, awaitsWrite = false): Promise<void> {
    this.awaitsWrite = awaitsWrite;
    const held: NonNullable<typeof this.held> = [];
    this.held = held;
    this.gestures++;
    await gestures();
    while (held.length > 0) {
      for (const { answer } of held.splice(0).sort((one, other) => one.place - other.place)) await answer();
    }
    this.held = null;
  }

  private async take(route: Route): Promise<void> {
    const sent = route.request();
    const request = `${sent.method()} ${new URL(sent.url()).pathname.slice('/api'.length)}`;
    // Without the ids in the path: the bank assigns them in the order of arrival, which varies.
    const seed = [this.seed, this.gestures, request.replace(/\b[\da-f-]{36}\b|\d+/g, '')].join();
    const dice = diceFor(seed);
    const isRead = sent.method() === 'GET';
    this.awaitsWrite &&= isRead;
    const isQuestion = this.awaitsWrite;
    const fate = isQuestion ? 'fine' : dice.pick(isRead ? this.reads : this.writes);
    this.exchanges.push({ request, fate });
    const answer = async () => {
      // The page may be closed before its response arrives.
      await this.answer(route, fate, seed).catch(() => {});
      this.open--;
    };
    if (this.held && !isQuestion) this.held.push({ place: dice.between(0, 1_000_000), answer });
    else await answer();
  }

  private async answer(route: Route, fate: Fate, seed: string): Promise<void> {
    if (fate === 'dropped') return route.abort('connectionreset');
    if (fate === 'error') return route.fulfill({ status: 500, json: { kind: 'general' } });
    if (fate === 'gateway')
      return route.fulfill({ status: 502, contentType: 'text/html', body: '<h1>502</h1>' });
    const response = await route.fetch();
    if (fate === 'lost') return route.abort('connectionreset');
    if (fate === 'late') await new Promise((resolve) => setTimeout(resolve, DELAY));
    const isThin = fate === 'thin' && response.ok() && response.headers()['content-type']?.includes('json');
    return route.fulfill(isThin ? { response, json: thinOut(await response.json(), seed) } : { response });
  }
}
