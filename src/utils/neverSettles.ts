/**
 * The promise of a request that wasn't sent, or whose response is dropped. It isn't rejected, because the user would
 * then be told about an error. The code that awaits it never continues, not even in a `finally`.
 */
export function neverSettles(): Promise<never> {
  return new Promise(() => {});
}
