/*
 * Checks the parser with texts cut at awkward places, and the stream's reconnecting against a
 * stubbed server. The clock is simulated and the random number fixed, so the seconds at which the
 * stream asks can be compared exactly.
 */
import { expect, it, vi } from 'vitest';
import { createParser, EventStream } from './EventStream';

// In the second case a line break is itself split between two parts. Two data lines are joined by
// a line feed, and only one space after the colon is dropped, so the second keeps one.
it.each([
  ['whole', ['event: newMessage\ndata: {"newMessages":3}\n\n'], [['newMessage', '{"newMessages":3}']]],
  ['cut anywhere', ['eve', 'nt:ticket\r', '\nda', 'ta: a\r\ndata:  b\r\n\r', '\n'], [['ticket', 'a\n b']]],
  ['without data', ['event: loggedOut\n\n'], [['loggedOut', '']]],
  ['among comments and other fields', [': alive\n\nid: 7\nretry: 10\nevent: a\n\n'], [['a', '']]],
])('reads events that arrive %s', (_, parts, expected) => {
  const events: string[][] = [];
  const parse = createParser((name, data) => events.push([name, data]));
  for (const part of parts) parse(part);
  expect(events).toEqual(expected);
});

interface Response {
  readonly status: number;
  readonly type?: string;
  readonly code?: string;
  /** After how many seconds the response breaks off. */
  readonly lasts?: number;
}

const breakingAfter = (lasts: number): Response => ({ status: 200, type: 'text/event-stream', lasts });

/** Opens a stream, and notes at which seconds it asks the server, which gives these responses in turn. */
function follow(responses: Response[], chance: number, isAwaited = true) {
  vi.useFakeTimers({ now: 0 });
  vi.spyOn(Math, 'random').mockReturnValue(chance);
  const asked: number[] = [];
  const received: string[] = [];
  vi.stubGlobal('fetch', async () => {
    asked.push(Date.now() / 1000);
    // Once the list is used up, each further request gets a 502.
    const { status, type = 'text/html', code, lasts = 0 } = responses.shift() ?? { status: 502 };
    // No data ever arrives: reading just fails after the given time.
    const read = () => new Promise((_, reject) => setTimeout(reject, lasts * 1000));
    const body = { getReader: () => ({ read }) };
    return { status, headers: new Map([['Content-Type', type]]), body, json: async () => ({ code }) };
  });
  const stream = new EventStream(
    '/push',
    new Map(),
    (name) => received.push(name),
    () => received.push(`connected at ${Date.now() / 1000}`),
    () => isAwaited,
  );
  return { stream, asked, received };
}

it('tries again less and less often, and never in the same second as all other phones', async () => {
  const proxy = { status: 200 };
  const responses = () => [
    { status: 502 },
    { status: 500 },
    proxy,
    { status: 404 },
    { status: 502 },
    breakingAfter(20),
  ];
  const { asked, received } = follow(responses(), 0);
  await vi.advanceTimersByTimeAsync(116_000);
  // The waits double: 3, 6, 12, 24 and 48 seconds. A 200 that isn't an event stream counts as a
  // failure too. The stream opened at 93 lasts 20 seconds, which brings the wait back to 3: 93 +
  // 20 + 3 = 116.
  expect(asked).toEqual([0, 3, 9, 21, 45, 93, 116]);
  expect(received).toEqual(['connected at 93']);

  const other = follow(responses(), 0.5);
  await vi.advanceTimersByTimeAsync(30_000);
  // Chance 0.5 makes each wait a quarter longer: 3.75, 7.5 and 15 seconds.
  expect(other.asked).toEqual([0, 3.75, 11.25, 26.25]);
});

it.each([
  [0, 23],
  [0.999, 50],
])('returns within half a minute after a break if nobody waits for an event: %d', async (chance, second) => {
  const { asked } = follow([breakingAfter(20), breakingAfter(60)], chance, false);
  await vi.advanceTimersByTimeAsync(55_000);
  // The break comes at 20, so the waits are 3 and about 30 seconds.
  expect(asked.map(Math.round)).toEqual([0, second]);
});

it('spares a server whose proxy ends each stream at once', async () => {
  const { stream, asked } = follow(Array(100).fill(breakingAfter(0)), 0);
  await vi.advanceTimersByTimeAsync(3_600_000);
  // Opening alone must not reset the wait, or a request every 3 seconds would add up to about 1200
  // in this hour.
  expect(asked.length).toBeLessThan(70);

  // Somebody opens a page that waits for a payment.
  asked.length = 0;
  stream.hurry();
  await vi.advanceTimersByTimeAsync(10_000);
  // Hurrying asks at once and starts again with the short waits.
  expect(asked).toHaveLength(3);
});

it.each([401, 403])(
  'asks a server that refuses it with %i once a minute, or when a page needs it',
  async (status) => {
    const { stream, asked, received } = follow(
      [{ status }, { status, code: 'blockedAccessClient' }, { status }],
      0,
    );
    await vi.advanceTimersByTimeAsync(100_000);
    expect(asked).toEqual([0, 60]);
    stream.hurry();
    stream.hurry();
    // The second call adds no request, as the first has just sent one.
    expect(asked).toEqual([0, 60, 100]);
    stream.close();
    stream.hurry();
    await vi.advanceTimersByTimeAsync(600_000);
    // After closing, neither hurrying nor a timer leads to another request.
    expect(asked).toHaveLength(3);
    expect(received).toEqual([]);
  },
);

it('reports a session that has ended as the event does', async () => {
  const { received } = follow([{ status: 401, code: 'loggedOut' }], 0);
  await vi.advanceTimersByTimeAsync(0);
  // The code in the response's body makes the difference: the refusals above report nothing.
  expect(received).toEqual(['loggedOut']);
});
