/*
 * Keeps payment feedbacks in memory, along with the users whom each payer chose to ignore. What
 * may be rated is decided by `isRateable`, and `mayGive` adds the payer, the deadline and the
 * reply to that. Stored feedbacks are live objects: the routes change them in place, so whoever
 * holds one sees later edits.
 */
import type { Bank } from '../../bank/Bank';
import { daysAfter, daysAgo } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { found } from '../../http/refusals';
import type { BankTransaction, Payment } from '../transactions/records';
import { Transactions } from '../transactions/Transactions';
import type { GivenRating } from './ratings';

interface Remark {
  readonly text: string;
  readonly date: Date;
}

/**
 * `reply` comes from the receiver and ends the payer's right to change the rating. `remark` comes
 * from an administrator and has no such effect.
 */
export interface Feedback extends GivenRating {
  readonly payment: Payment;
  reply?: Remark;
  remark?: Remark;
}

const DAYS_TO_GIVE = 14;

const OPINIONS = [
  ['veryGood', 'Friendly and quick, as always.'],
  ['good', 'All as agreed.'],
  ['veryGood', 'Better than I had hoped.'],
  ['neutral', 'Fine in the end, after a long wait.'],
  ['good', 'A fair price.'],
] as const;

/**
 * A payment of 1 March has its deadline on 15 March.
 */
export const deadlineOf = ({ date }: Payment) => daysAfter(date, DAYS_TO_GIVE);

/** Members rate the payments that they made to each other. The initial ratings are created at the first use. */
export class Feedbacks {
  readonly all = new Set<Feedback>();
  private readonly ignored = new Map<Member, Set<Member>>();

  constructor(private readonly bank: Bank) {
    // Leaves the latest payments unrated, so that some still await feedback. It also keeps the
    // initial ratings, dated one day after their payment, out of the future.
    const isOld = ({ date }: Payment) => date < daysAgo(4);
    this.paymentsOf(bank.members.get('demo'))
      .filter(isOld)
      .slice(0, 60)
      .forEach((payment, index) => {
        const [level, comments] = OPINIONS[index % OPINIONS.length] ?? OPINIONS[0];
        const date = daysAfter(payment.date, 1);
        const feedback = this.add(payment, { level, comments, date });
        if (level === 'neutral') feedback.reply = { text: 'Sorry for that, it was a busy day.', date };
      });
  }

  /**
   * Doesn't look for an earlier feedback on the same payment, so callers must try `find` first to
   * keep one per payment.
   */
  add(payment: Payment, rating: Pick<GivenRating, 'level' | 'comments' | 'date'>): Feedback {
    const [from, to] = [found(payment.from.owner, 'User'), found(payment.to.owner, 'User')];
    const feedback = { ...rating, id: this.bank.nextId(), from, to, payment };
    this.all.add(feedback);
    return feedback;
  }

  /** Finds a feedback by its own id or that of its payment. */
  find(key: string): Feedback | undefined {
    return [...this.all].find(({ id, payment }) => id === key || payment.id === key);
  }

  /**
   * Stores a new set at once, because callers add to and delete from the returned set directly.
   */
  ignoredBy(member: Member): Set<Member> {
    const ignored = this.ignored.get(member) ?? new Set();
    this.ignored.set(member, ignored);
    return ignored;
  }

  /** Whether the member can give or change feedback: before the deadline, and only until the receiver has replied. */
  mayGive(member: Member, payment: Payment): boolean {
    // A payment without feedback has no reply either, so this covers both giving and changing.
    const isOpen = payment.from.owner === member && deadlineOf(payment) > new Date();
    return isOpen && isRateable(payment) && !this.find(payment.id)?.reply;
  }

  awaitedFrom(member: Member): Payment[] {
    const isIgnored = ({ to }: Payment) => !!to.owner && this.ignoredBy(member).has(to.owner);
    return this.paymentsOf(member).filter(
      (payment) => this.mayGive(member, payment) && !this.find(payment.id) && !isIgnored(payment),
    );
  }

  private paymentsOf(member: Member): Payment[] {
    return this.bank.use(Transactions).of(member).filter(isRateable);
  }
}

/**
 * Payments from or to an account without an owner, and those between accounts of one owner, have
 * nobody to rate.
 */
export function isRateable(transaction: BankTransaction): transaction is Payment {
  if (transaction.kind !== 'payment' || !transaction.transfer) return false;
  const { from, to } = transaction;
  return !!from.owner && !!to.owner && from.owner !== to.owner;
}
