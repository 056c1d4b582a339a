/*
 * Replays short sequences of key events on a fresh input and counts how often the command given to
 * `listenForEnter` has run. Each row of the table pins down one way in which a keyboard may report
 * Enter, or another key.
 */
import { expect, it, vi } from 'vitest';
import { listenForEnter } from './listenForEnter';

const enter = { key: 'Enter', keyCode: 13 };

it.each<[string, [type: string, init: KeyboardEventInit][], calls: number]>([
  [
    'Enter',
    [
      ['keydown', enter],
      ['keyup', enter],
    ],
    1,
  ],
  [
    'Enter, held down',
    [
      ['keydown', enter],
      ['keydown', { ...enter, repeat: true }],
      ['keyup', enter],
    ],
    1,
  ],
  ['an Enter that was pressed on the page before', [['keyup', enter]], 0],
  [
    'the end of a composition',
    [
      ['keydown', { ...enter, isComposing: true }],
      ['keyup', enter],
    ],
    0,
  ],
  [
    'the same in Safari',
    [
      ['keydown', { ...enter, keyCode: 229 }],
      ['keyup', enter],
    ],
    0,
  ],
  [
    '"Go" on Android',
    [
      ['keydown', { ...enter, isComposing: true }],
      ['keyup', { ...enter, isComposing: true }],
    ],
    1,
  ],
  ['another key', [['keydown', { key: 'a' }]], 0],
])('runs the command as often as it should: %s', (_name, events, calls) => {
  const input = document.createElement('input');
  // The mock returns undefined, not false, so the listener takes every counted Enter as handled
  // and prevents its default.
  const command = vi.fn();
  listenForEnter(input, command);
  for (const [type, init] of events) input.dispatchEvent(new KeyboardEvent(type, init));
  expect(command).toHaveBeenCalledTimes(calls);
});
