import { expect, it } from 'vitest';
import { createParser } from './EventStream';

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
