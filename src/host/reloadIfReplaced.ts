import { packageAddress } from './files';
import { reloadPage } from './shell';

/** The script that imports the core. It names the newest core also where a bank keeps the host page of an earlier build. */
export const LOADER = 'mobile/mobile.nocache.js';

/** Finds the newest core in the loader, but not in a page that the web server sends in place of it. */
const NEWEST_CORE = /^[^<]*?(core-[\w-]+\.js)/;

/**
 * Called when a script of the package is missing. Reloads the application if the server has another build by now, unless
 * `isBusy` says that the user must first see the outcome of a change. Otherwise calls `tell`.
 * @param isBusy missing during the start: then also reloads if the browser had stored something else in place of a script
 */
export async function reloadIfReplaced(tell: () => unknown, isBusy?: () => boolean): Promise<void> {
  try {
    const own = document.querySelector<HTMLLinkElement>('link[rel=modulepreload]')?.href ?? '';
    const loader = packageAddress(LOADER);
    // Store nothing yet: during maintenance, a web server may send a page whatever is asked for.
    const [, newest] = NEWEST_CORE.exec(await (await fetch(loader, { cache: 'no-store' })).text()) ?? [];
    if (newest) {
      // Replace in the cache what the next start loads: else it could start the former core for years.
      const spoiled = await findSpoiledScripts();
      await Promise.all([loader, own, ...spoiled].map(renew));
      const isOutdated = !own.endsWith(newest) || (!isBusy && spoiled.length > 0);
      // Behind a proxy, old and new builds may take turns: reload only once for each.
      if (isOutdated && !isBusy?.() && !sessionStorage.getItem(newest)) {
        sessionStorage.setItem(newest, 'reloaded');
        reloadPage();
        return;
      }
    }
  } catch {} // Without a connection, it can't be told. Without storage, it could reload for ever.
  tell();
}

const renew = (url: string) => fetch(url, { cache: 'reload' });

/** The scripts that this run has asked for, and in whose place the browser has stored something else. */
async function findSpoiledScripts(): Promise<string[]> {
  const folder = new URL('.', location.href).href;
  const scripts = performance
    .getEntriesByType('resource')
    .map(({ name }) => name)
    .filter((name) => name.startsWith(folder) && /\.js(\?|$)/.test(name));
  const types = await Promise.all(
    scripts.map(async (url) => (await fetch(url, { cache: 'force-cache' })).headers.get('Content-Type')),
  );
  return scripts.filter((_, index) => !types[index]?.includes('javascript'));
}

/** Browsers list only the first 250 files: begin anew when the list is full, so that it holds a script that fails later. */
export function keepListingFiles(): void {
  performance.onresourcetimingbufferfull = () => performance.clearResourceTimings();
}
