/** Something that a page waits for, such as a response. */
export interface Visitor {
  /** Called when the visit is over, so that the result is no longer needed. */
  drop(): void;
}

/**
 * The time from opening a page, or returning to it, until another page replaces it. While the next page loads, results
 * for the current page are held back: they are delivered only if the next page fails to load.
 */
export class Visit {
  /** The visit of the page that is being opened, else of the page on screen. */
  static current = new Visit();

  private isOver = false;
  private readonly visitors = new Set<Visitor>();
  private readonly held: (() => void)[] = [];

  static over(): Visit {
    const visit = new Visit();
    visit.end();
    return visit;
  }

  /** Makes this visit the current one: when its page opens, or again when the next page failed to load. */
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

  /**
   * Runs the action now if this visit is the current one, otherwise when it becomes the current one again. If the visit
   * ends first, the action never runs.
   */
  inTurn(action: () => void): void {
    if (this.isOver) return;
    if (Visit.current === this) action();
    else this.held.push(action);
  }
}
