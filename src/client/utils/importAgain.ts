import { StuckScriptException } from '@/rest/model/errors/exceptions';

/** How many addresses have failed for a script that could be had all the same. */
const failures = new Map<string, number>();

function addressOf(script: string): string {
  const count = failures.get(script);
  return count ? `${script}?again=${count}` : script;
}

/**
 * Imports a script of the package, also after the connection was lost for a moment. The build puts this in place of each
 * `import()`.
 * @throws StuckScriptException if a part that the script imports was lost: its address can't be changed
 */
export async function importAgain(script: string): Promise<unknown> {
  const address = addressOf(script);
  const load = () => import(/* @vite-ignore */ address);
  try {
    return await load();
  } catch (error) {
    if (!(await arrives(script))) throw error;
  }
  try {
    return await load();
  } catch {
    // Firefox and old versions of Chromium remember the failure, so the script needs another address there. Other browsers
    // have just asked again: with another address, they might run a second copy of what further scripts import.
    if (addressOf(script) === address) failures.set(script, (failures.get(script) ?? 0) + 1);
    return import(/* @vite-ignore */ addressOf(script)).catch((error) => {
      throw new StuckScriptException(String(error));
    });
  }
}

/** Whether the server sends the script now. Also replaces what the browser may have stored in place of it. */
function arrives(script: string): Promise<boolean> {
  return fetch(new URL(script, import.meta.url), { cache: 'reload' }).then(
    ({ ok, headers }) => ok && headers.get('Content-Type')?.includes('javascript') === true,
    () => false,
  );
}
