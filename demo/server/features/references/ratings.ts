/*
 * Selects, scores, searches and validates ratings without storing any. The callers pass in their
 * own collection, and `ratingsOf` narrows it to one user and direction before it is scored or
 * listed. Incoming ratings pass through `readRating` before a caller stores them.
 */
import type { ReferencesDataForSearch } from '@/rest/model/common/dataForSearch';
import type { ReferenceDirectionEnum, ReferenceLevelEnum } from '@/rest/model/enums';
import type { DateTime } from '@/rest/model/json/DateTime';
import type { ReferenceStatistics } from '@/rest/model/messaging/Reference';
import type { Bank } from '../../bank/Bank';
import { inPeriod, iso, newestFirst } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { isAmong } from '../../bank/search';
import { userView } from '../../bank/views';
import { type Paging, paged } from '../../http/paging';
import { Validation } from '../../http/Validation';

// What references and payment feedbacks have in common.

export interface GivenRating {
  /**
   * Who rated whom is fixed, while the date, level and comments change in place when a rating is
   * revised.
   */
  readonly id: string;
  readonly from: Member;
  readonly to: Member;
  date: Date;
  level: ReferenceLevelEnum;
  comments: string;
}

interface RatingQuery {
  readonly direction?: ReferenceDirectionEnum | null;
  readonly levels: readonly (ReferenceLevelEnum | null)[];
  readonly period: readonly (DateTime | null)[];
}

/**
 * The order is the scale: the position plus one is the number of stars, from 1 for 'veryBad' to 5
 * for 'veryGood'. Moving a level changes the scores.
 */
const LEVELS: readonly ReferenceLevelEnum[] = ['veryBad', 'bad', 'neutral', 'good', 'veryGood'];

/**
 * Administrators neither give nor receive ratings.
 */
export const takesPart = ({ role }: Member) => role === 'member' || role === 'broker';

export function dataForSearch(bank: Bank): ReferencesDataForSearch {
  return {
    query: { direction: 'received' },
    directions: bank.isOlderThan('4.15') ? undefined : ['given', 'received'],
  };
}

export function ratingsOf(
  all: Iterable<GivenRating>,
  user: Member,
  direction?: ReferenceDirectionEnum | null,
): GivenRating[] {
  // Any direction but 'given', also null or undefined, means received.
  return [...all].filter(({ from, to }) => (direction === 'given' ? from : to) === user);
}

export function scoreOf(ratings: readonly GivenRating[]): { score: number; count: number } {
  // A 'veryGood' and a 'neutral' make 5 + 3 = 8 stars, so the score is 8 / 2 = 4.
  const stars = ratings.reduce((sum, { level }) => sum + LEVELS.indexOf(level) + 1, 0);
  // The divisor is at least 1, so a user without ratings scores 0 instead of NaN.
  return { score: stars / Math.max(1, ratings.length), count: ratings.length };
}

export function statisticsOf(ratings: readonly GivenRating[]): ReferenceStatistics {
  const { score, count } = scoreOf(ratings);
  return { periods: [{ score, total: count }] };
}

export function searchRatings(all: Iterable<GivenRating>, user: Member, query: RatingQuery & Paging) {
  const isInPeriod = inPeriod(query.period);
  // `ratingsOf` returns a new array, so sorting leaves the caller's collection as it was.
  const wanted = ratingsOf(all, user, query.direction)
    .filter(({ level, date }) => isAmong(level, query.levels) && isInPeriod(date))
    .sort(newestFirst);
  // The related user is the other party: the receiver of a rating that the user gave, or else its
  // author.
  return paged(wanted, query, ({ id, from, to, date, level, comments }) => ({
    id,
    relatedUser: userView(from === user ? to : from),
    date: iso(date),
    level,
    comments,
  }));
}

export function readRating(level: ReferenceLevelEnum | null | undefined, text: string | null | undefined) {
  const validation = new Validation().check(!!level && LEVELS.includes(level), 'level', 'Level is required.');
  const comments = validation.required('comments', 'Comments', text);
  validation.done();
  // `done` has refused a missing level by now, so 'neutral' is never used and only satisfies the
  // type.
  return { level: level ?? 'neutral', comments };
}
