import { isAndroid } from './platform';
import { state } from './state';

/** What this file uses of the application's shell and its plugins. In a browser any of it may be absent. */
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

/** To be called once there is something to see below the splash screen. */
export function hideSplashScreen(): void {
  if (state.isMobile) shell.navigator.splashscreen?.hide();
}

/**
 * False only if the phone reports the connection type "none". If it reports no type, a connection is assumed: without
 * one, the caller's next request fails.
 */
export function hasConnection(): boolean {
  try {
    return shell.navigator.connection?.type !== 'none';
  } catch {
    return true;
  }
}

/** Loads the host page again, which restarts the application. */
export function reloadApp(): void {
  const app = shell.navigator.app;
  if (isAndroid() && app) app.loadUrl(location.href.replace(/#.*/, ''));
  else reloadPage();
}

/** Reloads without the question that a browser may ask when the user does so. */
export function reloadPage(): void {
  window.onbeforeunload = null;
  location.reload();
}

/** Opens the address in the phone's browser, or in a new window that has no access to the application. */
export function openOutside(url: string): void {
  // A tab in which another site has led back bears this name, and the address would replace the application.
  window.name = '';
  if (state.isMobile) shell.cordova?.InAppBrowser?.open(url, '_system');
  else window.open(url, '_system', 'noopener');
}
