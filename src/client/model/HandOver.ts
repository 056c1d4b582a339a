import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { Parameters } from './Parameters';

/** A page, as far as a hand-over knows it: its parameters stay the same for as long as it stands in the history. */
interface Receiver {
  readonly parameters: Parameters;
}

const handOvers = new Set<Pick<HandOver<unknown>, 'clear' | 'move'>>();

/**
 * What one page gives to the next and no link can bring. It waits until its page takes it, and then belongs to that
 * page's place in the history: the page finds it again when it's built anew, and no other opening does.
 */
export class HandOver<T> {
  private waiting: T | null = null;
  private taken = new WeakMap<Parameters, T>();

  constructor() {
    handOvers.add(this);
  }

  /** Nothing of one user may reach the next. */
  static clearAll(): void {
    for (const handOver of handOvers) handOver.clear();
  }

  /** A place in the history goes on with other parameters. */
  static moveAll(from: Parameters, to: Parameters): void {
    for (const handOver of handOvers) handOver.move(from, to);
  }

  /** Comes right before the page is opened. */
  give(value: T): void {
    this.waiting = value;
  }

  /** Null when the page was opened without it. */
  take({ parameters }: Receiver): T | null {
    if (this.waiting !== null) this.taken.set(parameters, this.waiting);
    this.waiting = null;
    return this.taken.get(parameters) ?? null;
  }

  /** Without it the opening is refused with a notice, and the current page stays. */
  require(receiver: Receiver): T {
    const value = this.take(receiver);
    if (value === null) throw new PageNotAvailableException('The page was opened without its hand-over');
    return value;
  }

  /** Leaves it waiting: for what several pages of one flow read. The flow clears it at its start and its end. */
  peek(): T | null {
    return this.waiting;
  }

  /** What waits was meant for another page. Those in the history keep what they took. */
  withdraw(): void {
    this.waiting = null;
  }

  /** Also the pages in the history lose what they took. */
  clear(): void {
    this.waiting = null;
    this.taken = new WeakMap();
  }

  move(from: Parameters, to: Parameters): void {
    const value = this.taken.get(from);
    if (value !== undefined) this.taken.set(to, value);
  }
}
