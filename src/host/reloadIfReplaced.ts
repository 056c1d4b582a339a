/**
 * Called when a script of the package is missing. Reloads the application if the server has another build by now, unless
 * the user `isBusy`. Otherwise calls `tell`.
 */
export async function reloadIfReplaced(tell: () => void, isBusy = () => false): Promise<void> {
  try {
    const core = await findServedCore();
    const isReplaced = core !== null && !document.querySelector(`link[href="mobile/${core}"]`);
    // Behind a proxy, old and new builds may take turns: reload only once for each.
    if (isReplaced && !isBusy() && sessionStorage.getItem('reloadedFor') !== core) {
      sessionStorage.setItem('reloadedFor', core);
      location.reload();
      return;
    }
  } catch {} // Without a connection, it can't be told. Without storage, it could reload for ever.
  tell();
}

/** Reads which core the host page names now. Asks past the cache, which may hold the former page for days. */
async function findServedCore(): Promise<string | null> {
  const page = await fetch(location.href, { cache: 'reload' });
  return /mobile\/(core-[^"]+)/.exec(await page.text())?.[1] ?? null;
}
