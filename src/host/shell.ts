import { isAndroid } from './platform';
import { state } from './state';

/** The plugins of the application's shell that the start and the screen use. Each is absent in a browser. */
interface Shell {
  readonly cordova?: { readonly InAppBrowser?: { open(url: string, target: string): unknown } };
  readonly navigator: Navigator & {
    readonly app?: { loadUrl(url: string): void };
    readonly splashscreen?: { hide(): void };
    readonly connection?: { readonly type?: string };
  };
}

const shell = window as unknown as Shell;

export function hasBridge(): boolean {
  return Boolean(shell.cordova);
}

/** The splash screen stands until the first page does. */
export function hideSplashScreen(): void {
  if (state.isMobile) shell.navigator.splashscreen?.hide();
}

/** Only "none" means none: without an answer the request itself finds out. */
export function hasConnection(): boolean {
  try {
    return shell.navigator.connection?.type !== 'none';
  } catch {
    return true;
  }
}

/** Starts the host page again. */
export function reloadApp(): void {
  const app = shell.navigator.app;
  if (isAndroid() && app) app.loadUrl(location.href.replace(/#.*/, ''));
  else location.reload();
}

/** The address opens in the phone's browser; in a desktop browser in a window that can't reach back. */
export function openOutside(url: string): void {
  if (state.isMobile) shell.cordova?.InAppBrowser?.open(url, '_system');
  else window.open(url, '_system', 'noopener');
}
