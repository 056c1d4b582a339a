import * as languages from './languages';
import * as logging from './logging';
import * as platform from './platform';
import * as scripts from './scripts';
import * as shell from './shell';
import * as startUp from './startUp';
import * as storage from './storage';

/** What the core, server content, language bundles and plugins reach by name. */
const functions = {
  ...platform,
  ...languages,
  ...logging,
  ...scripts,
  ...shell,
  ...startUp,
  ...storage,
};

/** Hooks do nothing until the core installs its own. */
const state = {
  isMobile: true,
  cardStart: false,
  clickBusterRunning: false,
  keys: {},
  countries: [],
  pullUpAction: () => {},
  showPullDownRefresh: () => {},
  resizeScreen: () => {},
  handleCustomURL: null,
  copiedToClipboard: null,
  mapAuthFailure: null,
};

Object.assign(window, functions, state);
if (!storage.supportsLocal()) {
  Object.defineProperty(window, 'localStorage', { value: storage.getLocalStorage(), configurable: true });
}
