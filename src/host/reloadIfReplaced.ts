import { packageAddress } from './files';

/** The script that imports the core. It names the newest core also where a bank keeps the host page of an earlier build. */
export const LOADER = 'mobile/mobile.nocache.js';

/**
 * Called when a script of the package is missing. Reloads the application if the server has another build by now, unless
 * `isBusy` says that the user must first see the outcome of a change. Otherwise calls `tell`.
 */
export async function reloadIfReplaced(tell: () => unknown, isBusy = () => false): Promise<void> {
  try {
    // Ask past the cache, and replace there what the next start loads: else it could start the former core for years.
    const own = document.querySelector<HTMLLinkElement>('link[rel=modulepreload]')?.href ?? '';
    const ask = (url: string) => fetch(url, { cache: 'reload' });
    const [loader] = await Promise.all([ask(packageAddress(LOADER)), ask(own)]);
    const [newest = ''] = /core-[\w-]+\.js/.exec(await loader.text()) ?? [];
    // Behind a proxy, old and new builds may take turns: reload only once for each.
    if (!own.endsWith(newest) && !isBusy() && !sessionStorage.getItem(newest)) {
      sessionStorage.setItem(newest, 'reloaded');
      location.reload();
      return;
    }
  } catch {} // Without a connection, it can't be told. Without storage, it could reload for ever.
  tell();
}
