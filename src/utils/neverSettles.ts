/**
 * For a request that is dropped: whoever awaits it does nothing more. A rejection would be taken for a lost answer. No
 * `finally` runs either, so a page asks `canWrite` before it changes what only the end of the write puts back.
 */
export function neverSettles(): Promise<never> {
  return new Promise(() => {});
}
