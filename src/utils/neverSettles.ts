/**
 * The promise of a request that wasn't sent, or whose response is dropped. The code that awaits the promise never goes
 * on, not even in a `finally`. If the promise were rejected, that code would report a lost response. So before a page
 * changes something that it restores only after a write, it must check by `canWrite` that the write will be sent.
 */
export function neverSettles(): Promise<never> {
  return new Promise(() => {});
}
