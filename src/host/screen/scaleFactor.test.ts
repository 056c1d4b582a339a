/*
 * Checks which scale factor ends up in the style element when a given factor, a stored choice and
 * the phone's text zoom compete, and how `round` treats halves. The fake plugin answers
 * synchronously, so each expectation can directly follow the call.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { MobilePlugin } from '@/host/HostLibrary';
import { state } from '@/host/state';
import { round, setCurrentScaleFactor } from './scaleFactor';

beforeEach(() => {
  localStorage.clear();
  document.head.innerHTML = '';
  // A successful zoom answer overwrites `DEFAULT_SCALE_FACTOR`, which would otherwise carry over
  // into the next test.
  Object.assign(state, {
    DEFAULT_SCALE_FACTOR: 1,
    MIN_SCALE_FACTOR: 1,
    MAX_SCALE_FACTOR: 1.4,
    mobilePlugin: undefined,
  });
});

function withTextZoom(answer: (callback: Parameters<MobilePlugin['getTextZoom']>[0]) => void): void {
  state.mobilePlugin = { getTextZoom: answer } as MobilePlugin;
}

const written = () => document.getElementById('scaleFactor')?.textContent?.match(/[\d.]+/)?.[0];

it.each([
  ['90', '1.00'],
  ['100', '1.00'],
  ['112', '1.15'],
  ['115', '1.15'],
  ['140', '1.40'],
  ['200', '1.40'],
])('takes a text zoom of %s %% as %s', (zoom, factor) => {
  withTextZoom((callback) => callback.success(zoom));
  setCurrentScaleFactor();
  expect(written()).toBe(factor);
});

it("prefers the given factor, then the user's choice, then the phone's, and goes on without any", () => {
  const onFinish = vi.fn();
  withTextZoom((callback) => callback.success('115'));
  localStorage.setItem('currentScaleFactor', '1.3');
  setCurrentScaleFactor('1.2', onFinish);
  expect(written()).toBe('1.20');
  setCurrentScaleFactor(null, onFinish);
  expect(written()).toBe('1.30');
  // This isn't a number, so the default applies, which the plugin's 115 % has just set.
  localStorage.setItem('currentScaleFactor', 'large');
  setCurrentScaleFactor(null, onFinish);
  expect(written()).toBe('1.15');

  withTextZoom((callback) => callback.error('no answer'));
  setCurrentScaleFactor(null, onFinish);
  expect(onFinish).toHaveBeenCalledTimes(4);
});

it('rounds half up in spite of floating-point fractions', () => {
  expect([round(1.005, 2), round(1.255, 2), round(2.5, 0)]).toEqual([1.01, 1.26, 3]);
});
