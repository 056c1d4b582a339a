/** The script that imports the core. It names the newest core also where a bank keeps the host page of an earlier build. */
export const LOADER = 'mobile/mobile.nocache.js';

/**
 * Called when a script of the package is missing. Reloads the application if the server has another build by now, unless
 * `isBusy` says that the user must first see the outcome of a change. Otherwise calls `tell`.
 */
export async function reloadIfReplaced(tell: () => unknown, isBusy = () => false): Promise<void> {
  try {
    const core = await findNewestCore();
    const reloadedFor = sessionStorage.getItem('reloadedFor') ?? '';
    const isReplaced = core && !document.querySelector(`link[href="mobile/${core}"]`);
    // Behind a proxy, old and new builds may take turns: reload only once for each.
    if (isReplaced && !isBusy() && !reloadedFor.includes(core)) {
      sessionStorage.setItem('reloadedFor', `${reloadedFor} ${core}`);
      location.reload();
      return;
    }
  } catch {} // Without a connection, it can't be told. Without storage, it could reload for ever.
  tell();
}

/** Asks past the cache, which may hold the former loader for days. */
async function findNewestCore(): Promise<string | undefined> {
  const loader = await fetch(LOADER, { cache: 'reload' });
  return /core-[^']+/.exec(await loader.text())?.[0];
}
