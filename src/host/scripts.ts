const loading = new WeakSet<Element>();

function createScript(url: string, id?: string | null): HTMLScriptElement {
  const script = document.createElement('script');
  if (id) script.id = id;
  loading.add(script);
  script.addEventListener('load', () => loading.delete(script));
  script.addEventListener('error', () => script.remove());
  script.src = url;
  return script;
}

/**
 * Adds a script to the page. With a callback, a script whose id is in the page already isn't loaded again: the callback
 * waits until it has loaded. A failed script is removed, so that the next call loads it again.
 */
export function loadScript(
  url: string,
  id?: string | null,
  callback?: ((failed: boolean) => void) | null,
  tag?: string | null,
): void {
  const present = id && callback ? document.getElementById(id) : null;
  if (present && !loading.has(present)) {
    callback?.(false);
    return;
  }
  const script = present ?? createScript(url, id);
  script.addEventListener('load', () => callback?.(false));
  script.addEventListener('error', () => callback?.(true));
  if (!present) document.getElementsByTagName(tag || 'head')[0]?.append(script);
}

/** Adds a script that runs before the rest of the page is parsed. Works only while the page is being parsed. */
export function writeScript(path: string): void {
  const script = document.createElement('script');
  script.src = path;
  document.write(script.outerHTML);
}
