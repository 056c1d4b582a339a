/*
 * Checks how the system is recognised from the browser's `navigator` and `document`, which are
 * replaced in each case and put back afterwards. The cases cover an older and a newer Android
 * version, a phone and a tablet with iOS, and a Linux computer.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { getAndroidVersion, getFullAndroidVersion, isAndroid, isIos, isSupportTouchEvent } from './platform';

afterEach(() => vi.unstubAllGlobals());

const ANDROID = (version: string) => `Mozilla/5.0 (Linux; Android ${version}; Phone)`;

it.each([
  [ANDROID('4.4.2'), 'Linux', { android: true, ios: false, version: 4.4, full: '4.4.2', touch: false }],
  [ANDROID('10'), 'Linux', { android: true, ios: false, version: 10, full: '10', touch: false }],
  ['Mozilla/5.0 (iPhone)', 'iPhone', { android: false, ios: true, version: -1, full: false, touch: true }],
  // A tablet that reports a desktop system
  [
    'Mozilla/5.0 (Macintosh)',
    'MacIntel',
    { android: false, ios: true, version: -1, full: false, touch: true },
  ],
  [
    'Mozilla/5.0 (X11; Linux)',
    'Linux',
    { android: false, ios: false, version: -1, full: false, touch: true },
  ],
])('knows %s', (userAgent, platform, expected) => {
  vi.stubGlobal('navigator', { userAgent, platform });
  // All cases have touch, so the Linux one shows that touch alone doesn't mean iOS.
  vi.stubGlobal('document', { ontouchend: null });
  expect({
    android: isAndroid(),
    ios: isIos(),
    version: getAndroidVersion(),
    full: getFullAndroidVersion(),
    touch: isSupportTouchEvent(),
  }).toEqual(expected);
});
