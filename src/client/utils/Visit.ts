/** Waits for something in a visit. */
export interface Visitor {
  /** The visit is over: what it waits for is no longer wanted. */
  drop(): void;
}

/**
 * One stay of a page, from its opening or its return until another page takes its place. While the next page loads,
 * nobody knows yet whether that one will come: until then, what arrives for this one is held back.
 */
export class Visit {
  /** Of the page that is on its way, else of the one on screen. */
  static current = new Visit();

  private isOver = false;
  private readonly visitors = new Set<Visitor>();
  private readonly held: (() => void)[] = [];

  static over(): Visit {
    const visit = new Visit();
    visit.end();
    return visit;
  }

  /** Takes the turn, for the first time or because the next page didn't come. */
  begin(): void {
    Visit.current = this;
    for (const action of this.held.splice(0)) action();
  }

  end(): void {
    this.isOver = true;
    this.held.length = 0;
    for (const visitor of [...this.visitors]) visitor.drop();
  }

  get isWaiting(): boolean {
    return this.visitors.size > 0;
  }

  add(visitor: Visitor): void {
    if (this.isOver) visitor.drop();
    else this.visitors.add(visitor);
  }

  remove(visitor: Visitor): void {
    this.visitors.delete(visitor);
  }

  /** At once, when the page has its turn again, or never. */
  inTurn(action: () => void): void {
    if (this.isOver) return;
    if (Visit.current === this) action();
    else this.held.push(action);
  }
}
