import { functions } from './functions';
import type { HostLibrary } from './HostLibrary';
import * as languages from './languages';
import * as storage from './storage';

const state = {
  isMobile: true,
  cardStart: false,
  clickBusterRunning: false,
  keys: {},
  countries: [],
  timeout: 100,
  DEFAULT_SCALE_FACTOR: 1,
  MIN_SCALE_FACTOR: 1,
  MAX_SCALE_FACTOR: 1.4,

  // The core replaces these by its own functions. Until then they do nothing.
  pullUpAction: () => {},
  showPullDownRefresh: () => {},
  resizeScreen: () => {},
  handleCustomURL: null,
  handleBack: null,
  copiedToClipboard: null,
  mapAuthFailure: null,
};

/**
 * This type makes the compiler report a missing global that the core relies on. The host page itself declares
 * `initialized`.
 */
const library: Omit<HostLibrary, 'initialized'> = { ...functions, ...state };
Object.assign(window, library);

// On a phone the shell sets these globals. In a browser, set them to undefined: a script that checks one by its name
// would fail if the global didn't exist.
for (const name of ['cordova', 'device', 'mobilePlugin', 'nfc']) {
  if (!(name in window)) Object.assign(window, { [name]: undefined });
}

if (!storage.supportsLocal()) {
  Object.defineProperty(window, 'localStorage', { value: storage.getLocalStorage(), configurable: true });
}

// Load the texts while the page is parsed and the shell gets ready.
languages.fetchBundles();
