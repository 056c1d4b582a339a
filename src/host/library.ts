import { deviceFunctions } from './device/deviceFunctions';
import { loadFileContent, packageAddress } from './files';
import type { HostLibrary } from './HostLibrary';
import { hmacSha256 } from './hashes';
import * as languages from './languages';
import * as deepLinks from './links/deepLinks';
import * as links from './links/links';
import * as waitingLink from './links/waitingLink';
import * as logging from './logging';
import * as platform from './platform';
import { clearPushMessages, requestPushToken, setupFirebase } from './push';
import { reloadIfReplaced } from './reloadIfReplaced';
import { hideKeyBoard, onHideKeyBoard } from './screen/keyboard';
import { applyScaleFactor } from './screen/scaledSizes';
import { round, setCurrentScaleFactor } from './screen/scaleFactor';
import * as screen from './screen/screen';
import * as scrolling from './screen/scrolling';
import * as scripts from './scripts';
import { hasConnection, hideSplashScreen, reloadApp } from './shell';
import * as startUp from './startUp';
import * as storage from './storage';
import * as styles from './styles';
import * as theme from './theme';
import * as utilities from './utilities';

/** The functions that the core, server content, language bundles and plugins call by name. */
const functions = {
  ...deepLinks,
  ...deviceFunctions,
  ...languages,
  ...links,
  ...logging,
  ...platform,
  ...screen,
  ...scripts,
  ...scrolling,
  ...startUp,
  ...storage,
  ...styles,
  ...theme,
  ...utilities,
  ...waitingLink,
  applyScaleFactor,
  clearPushMessages,
  hasConnection,
  hideKeyBoard,
  hideSplashScreen,
  hmacSha256,
  loadFileContent,
  onHideKeyBoard,
  packageAddress,
  reloadApp,
  reloadIfReplaced,
  requestPushToken,
  round,
  setCurrentScaleFactor,
  setupFirebase,
};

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
