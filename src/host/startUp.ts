import { setupLanguage } from './languages';
import { isAndroid, isIos, isNextGenerationIos } from './platform';
import { loadScript, writeScript } from './scripts';
import { state } from './state';

/** On a phone the sequence waits for the shell's bridge; a browser has none and starts at once. */
export function setupPlatform(): void {
  if (isAndroid() || isIos()) {
    writeScript('cordova.js');
  } else {
    state.isMobile = false;
    onDeviceReady();
  }
  document.addEventListener('deviceready', onDeviceReady);
}

export function onDeviceReady(): void {
  setupViewport();
  setupClickBuster();
  setupLanguage(null, () => {
    setupCore();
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
  const load = () => loadScript('mobile/mobile.nocache.js');
  // In a browser the page may still be read, and the core builds its body.
  if (document.body) load();
  else document.addEventListener('DOMContentLoaded', load);
  state.initialized = true;
}
