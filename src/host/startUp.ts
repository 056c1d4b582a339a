import { followBrowserBack } from './browserBack';
import { addStartByCardListener } from './device/tags';
import { packageAddress } from './files';
import { setupLanguage } from './languages';
import { overrideLinks } from './links/links';
import { isAndroid, isIos, isNextGenerationIos } from './platform';
import { setupFirebase } from './push';
import { keepListingFiles, LOADER } from './reloadIfReplaced';
import { loadScript, writeScript } from './scripts';
import { hasBridge } from './shell';
import { state } from './state';
import { setupCss } from './theme';

/** Defined in `index.html`: shows the user that the application can't be loaded. */
declare function reportMissingCore(cause: string): void;

/** Starts the application: on a phone once the shell is ready, in a desktop browser at once. */
export function setupPlatform(): void {
  keepListingFiles();
  if (isAndroid() || isIos()) {
    writeScript('cordova.js');
    window.addEventListener('load', () => {
      // Without Cordova's native side, this page is open in the phone's own browser, where "deviceready" never comes.
      if (!hasBridge()) startInBrowser();
    });
  } else {
    startInBrowser();
  }
  document.addEventListener('deviceready', onDeviceReady);
}

function startInBrowser(): void {
  state.isMobile = false;
  followBrowserBack();
  onDeviceReady();
}

export function onDeviceReady(): void {
  // Register this listener before anything else: if a card started the application, the plugin reports the card
  // immediately, and never again.
  addStartByCardListener();
  setupViewport();
  setupClickBuster();
  setupCss(() => {
    state.mobilePlugin?.setDebug(state.options?.debug === true);
    setupFirebase();
    setupLanguage(null, () => {
      setupCore();
      overrideLinks();
    });
  });
}

export function setupViewport(): void {
  const content = isNextGenerationIos()
    ? 'width=device-width,height=device-height,minimum-scale=1,maximum-scale=1,user-scalable=no'
    : 'width=device-width,user-scalable=no,initial-scale=1';
  document.querySelector('meta[name=viewport]')?.setAttribute('content', content);
}

export function setupClickBuster(): void {
  loadScript(packageAddress('js/clickbuster.js'));
  state.clickBusterRunning = true;
}

/** Loads the core, which handles uncaught errors from here on. */
export function setupCore(): void {
  const load = () => {
    if (!state.options) return reportMissingCore('js/properties.js is missing or broken');
    loadScript(packageAddress(LOADER), null, (failed) => failed && reportMissingCore(`${LOADER} is missing`));
  };
  // Wait for the page's body, in which the core builds its pages. In a browser it may not be parsed yet.
  if (document.body) load();
  else document.addEventListener('DOMContentLoaded', load);
  state.initialized = true;
}
