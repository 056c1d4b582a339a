import type { Member } from './Members';

const MAX_ATTEMPTS = 5;

/** Counts how many wrong passwords or codes each member has entered in a row. */
export class Attempts {
  private readonly wrong = new Map<Member, number>();

  isBlocked(member: Member): boolean {
    return (this.wrong.get(member) ?? 0) >= MAX_ATTEMPTS;
  }

  /** Adds a wrong attempt, or resets the count after a right one. Returns `isRight`. */
  count(member: Member, isRight: boolean): boolean {
    this.wrong.set(member, isRight ? 0 : (this.wrong.get(member) ?? 0) + 1);
    return isRight;
  }
}
