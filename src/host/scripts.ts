/**
 * Adds a script to the page. With a callback, a script whose id stands in the page already isn't loaded again, and a
 * failed one is removed, so that a later request tries it again.
 */
export function loadScript(
  url: string,
  id?: string | null,
  callback?: ((failed: boolean) => void) | null,
  tag?: string | null,
): void {
  if (id && callback && document.getElementById(id)) {
    callback(false);
    return;
  }
  const script = document.createElement('script');
  if (id) script.id = id;
  if (callback) {
    script.onload = () => callback(false);
    script.onerror = () => {
      script.remove();
      callback(true);
    };
  }
  script.src = url;
  document.getElementsByTagName(tag || 'head')[0]?.append(script);
}

/** Only while the page is being read: the script runs before what follows it. */
export function writeScript(path: string): void {
  const script = document.createElement('script');
  script.src = path;
  document.write(script.outerHTML);
}
