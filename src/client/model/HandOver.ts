import { PageNotAvailableException } from '@/rest/model/errors/exceptions';

interface Receiver {
  /** The page's entry in the history, which stays the same when the page is rebuilt. */
  readonly entry: object;
}

const handOvers = new Set<Pick<HandOver<unknown>, 'clear'>>();

/**
 * A value that one page gives to the next, and that no link can bring. The value waits until the next page takes it,
 * and then belongs to that page's entry in the history: the page gets it again when it is rebuilt, but a new opening of
 * the same anchor doesn't.
 */
export class HandOver<T> {
  private waiting: T | null = null;
  private taken = new WeakMap<Receiver['entry'], T>();

  constructor() {
    handOvers.add(this);
  }

  /** Runs when a session ends: no value of one user may reach the next. */
  static clearAll(): void {
    for (const handOver of handOvers) handOver.clear();
  }

  /** Call it right before opening the page that takes the value. */
  give(value: T): void {
    this.waiting = value;
  }

  /** Null when the page was opened without a value. */
  take({ entry }: Receiver): T | null {
    if (this.waiting !== null) this.taken.set(entry, this.waiting);
    this.waiting = null;
    return this.taken.get(entry) ?? null;
  }

  /** Like `take`, but without a value the page isn't opened: a notice is shown, and the current page stays. */
  require(receiver: Receiver): T {
    const value = this.take(receiver);
    if (value === null) throw new PageNotAvailableException('The page was opened without its hand-over');
    return value;
  }

  /**
   * Reads the value without taking it, for a value that several pages of one flow read. The flow clears the value at
   * its start and its end.
   */
  peek(): T | null {
    return this.waiting;
  }

  /** Drops a value that no page has taken, so that the next page doesn't get it by mistake. Taken values stay. */
  withdraw(): void {
    this.waiting = null;
  }

  /** Drops the waiting value and those that pages in the history have taken. */
  clear(): void {
    this.waiting = null;
    this.taken = new WeakMap();
  }
}
