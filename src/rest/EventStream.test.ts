import { expect, it, vi } from 'vitest';
import { createParser, EventStream } from './EventStream';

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

it.each([401, 403])('tries again less and less often, until it is refused with %i', async (refusal) => {
  vi.useFakeTimers({ now: 0 });
  const statuses = [502, 500, 404, 200, 502, 502, 502, 200, refusal];
  const seconds: number[] = [];
  vi.stubGlobal('fetch', async () => {
    seconds.push(Date.now() / 1000);
    // Only the second response with status 200 is the server's own, the other is a proxy's.
    const headers = new Map([['Content-Type', statuses.length === 2 ? 'text/event-stream' : 'text/html']]);
    const body = { getReader: () => ({ read: async () => ({ done: true }) }) };
    return { status: statuses.shift(), headers, body };
  });
  const connected: number[] = [];
  new EventStream(
    '/push',
    new Map(),
    () => {},
    () => connected.push(Date.now() / 1000),
  );
  await vi.advanceTimersByTimeAsync(600_000);
  expect(seconds).toEqual([0, 3, 9, 21, 45, 93, 153, 213, 216]);
  expect(connected).toEqual([213]);
});
