import { addStartByCardListener } from './device/tags';
import { setupLanguage } from './languages';
import { overrideLinks } from './links/links';
import { isAndroid, isIos, isNextGenerationIos } from './platform';
import { setupFirebase } from './push';
import { loadScript, writeScript } from './scripts';
import { hasBridge } from './shell';
import { state } from './state';
import { setupCss } from './theme';

/** The error writer of the host page. */
declare function reportMissingCore(cause: string): void;

const LOADER = 'mobile/mobile.nocache.js';

/** On a phone the sequence waits for the shell's bridge; a browser has none and starts at once. */
export function setupPlatform(): void {
  if (isAndroid() || isIos()) {
    writeScript('cordova.js');
    window.addEventListener('load', () => {
      // A phone's own browser opened the page: the event would never come.
      if (!hasBridge()) startInBrowser();
    });
  } else {
    startInBrowser();
  }
  document.addEventListener('deviceready', onDeviceReady);
}

function startInBrowser(): void {
  state.isMobile = false;
  onDeviceReady();
}

export function onDeviceReady(): void {
  // The plugin hands a card that started the application over at once, and only once.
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
  if (!isAndroid()) return;
  loadScript('js/clickbuster.js');
  state.clickBusterRunning = true;
}

/** From here on, uncaught errors are the core's. */
export function setupCore(): void {
  const load = () =>
    loadScript(LOADER, null, (failed) => failed && reportMissingCore(`${LOADER} is missing`));
  // In a browser the page may still be read, and the core builds its body.
  if (document.body) load();
  else document.addEventListener('DOMContentLoaded', load);
  state.initialized = true;
}
