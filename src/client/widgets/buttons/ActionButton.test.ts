/*
 * Checks how a button gets its id and how its countdown blocks taps. Fake timers drive the
 * seconds, and the texts are placed in the shared host object, which is emptied again after each
 * test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { host } from '@/host/HostLibrary';
import { ActionButton } from './ActionButton';

beforeEach(() => {
  vi.useFakeTimers();
  const texts = { 'LOGIN.yes': 'Yes', 'UI.remainingSeconds': '({0})' };
  const keys = Object.entries(texts).map(([key, value]) => [key, { value, args: 0 }]);
  Object.assign(host, { keys: Object.fromEntries(keys) });
});

afterEach(() => {
  vi.useRealTimers();
  Object.assign(host, { keys: {} });
});

it('names its element after the key, the given id or the text', () => {
  const ids = [{ key: 'LOGIN.yes' }, { text: 'Send to E-mail' }, { text: 'Later', id: 'no' }, {}] as const;
  expect(ids.map((options) => new ActionButton(options).element.id)).toEqual([
    'yes',
    'sendtoeMail',
    'no',
    '',
  ]);
});

it('takes no taps until its countdown has run out', () => {
  const onTap = vi.fn();
  const button = new ActionButton({ key: 'LOGIN.yes', onTap });
  const seen: string[] = [];
  const follow = (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      vi.advanceTimersByTime(1000);
      button.element.click();
      seen.push(button.element.textContent);
    }
  };
  // The first tick shows the full 9. The restart replaces that timer, so three ticks show 3, 2 and
  // 1, and the fourth clears the number and enables the button just before the click.
  button.startCountdown(9);
  follow(1);
  button.startCountdown(3);
  follow(3);
  expect(onTap).not.toHaveBeenCalled();
  follow(1);
  expect(onTap).toHaveBeenCalledTimes(1);
  expect(seen).toEqual(['Yes (9)', 'Yes (3)', 'Yes (2)', 'Yes (1)', 'Yes']);
});
