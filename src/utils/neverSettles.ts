/**
 * The promise of a cancelled request: the code that awaits it doesn't go on. A rejection would look like a lost
 * response. No `finally` runs either, so a page checks `canWrite` before it changes what only the end of the write
 * restores.
 */
export function neverSettles(): Promise<never> {
  return new Promise(() => {});
}
