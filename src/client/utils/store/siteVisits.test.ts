/*
 * Checks how answers from other sites are matched to stored visits, kept once, and dropped when
 * settled or a day old. A test opens a visit, keeps answers for it and settles them; without a
 * matching visit, keeping returns false. Visits and answers live in local storage, which is
 * emptied before each test together with the session. The logged-in user decides which answers are
 * listed, and the faked clock decides a visit's age.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { openShell } from '@/client/ui/testing/openShell';
import { findDueAnswer, findSiteAnswer, postponeAnswers } from '../deliverSiteAnswer';
import { hasSiteVisits } from './hasSiteVisits';
import {
  beginSiteVisit,
  getSiteAnswers,
  isFurtherAnswer,
  keepSiteAnswer,
  type SiteAnswer,
  settleSiteAnswer,
} from './siteVisits';

/**
 * The token is part of an answer's purpose, the body only of its name. Answers that differ in the
 * body alone therefore replace each other, while different tokens let both be kept.
 */
const answer = (id: string, token: string | null = null, body: string | null = null): SiteAnswer => ({
  command: 'externalRedirect',
  id,
  token,
  data: { parameters: {}, headers: {}, body },
});
const answerWizard = (key: string): SiteAnswer => ({ ...answer(key), command: 'wizardExternalRedirect' });
/**
 * Works on the current user's answers only, so the right user must be entered first; an id that
 * isn't listed settles nothing.
 */
const settle = (id: string, outcome?: 'refused') => {
  for (const kept of getSiteAnswers()) if (kept.id === id) settleSiteAnswer(kept, outcome);
};
const enter = (id: string | null) => Object.assign(Session, { data: id && { user: { id } } });
const getIds = () => getSiteAnswers().map(({ id }) => id);

beforeEach(() => {
  vi.useFakeTimers();
  openShell();
  localStorage.clear();
  enter(null);
});

it('gives each answer to whoever went to the site, also when several visits are open', () => {
  enter('7');
  beginSiteVisit('a');
  enter('8');
  beginSiteVisit('b');
  beginSiteVisit();
  // The open visit can't take 'c', because it accepts only `externalRedirect` links.
  expect(['a', 'b', 'c'].map((id) => keepSiteAnswer(answerWizard(id)))).toEqual([true, true, false]);
  keepSiteAnswer(answer('5'));
  expect(getIds()).toEqual(['b', '5']);
  enter('7');
  expect(getIds()).toEqual(['a']);
});

it('takes the link of an earlier donation for a copy also during the next one, but not that of a wizard', () => {
  for (const [key, link] of [[undefined, answer('5')] as const, ['5', answerWizard('5')] as const]) {
    beginSiteVisit(key);
    keepSiteAnswer(link);
    settle('5');
    expect(keepSiteAnswer(link)).toBe(false);
    // With a key, this replaces the earlier visit and its settled names, so the same link counts
    // as new. Without one, the earlier visit stays and still marks the link as a copy.
    beginSiteVisit(key);
    expect(keepSiteAnswer(link)).toBe(key !== undefined);
  }
});

it('ends a visit after a day, with what nobody has taken', () => {
  beginSiteVisit();
  vi.advanceTimersByTime(23 * 60 * 60_000);
  expect(keepSiteAnswer(answer('5'))).toBe(true);
  // 23 + 1 hours make exactly 24, and a visit must be younger than that.
  vi.advanceTimersByTime(60 * 60_000);
  expect(getIds()).toEqual([]);
  expect(hasSiteVisits()).toBe(false);
});

it('keeps a visit when the clock is put back, but no longer than a day', () => {
  vi.setSystemTime('2030-02-10');
  beginSiteVisit();
  vi.setSystemTime('2030-02-01');
  expect(keepSiteAnswer(answer('5'))).toBe(true);
  postponeAnswers();
  vi.setSystemTime('2030-01-30');
  expect(findDueAnswer()).toBeUndefined();
  vi.advanceTimersByTime(60_000);
  expect(findDueAnswer()?.id).toBe('5');
  // Reading on 30 January moved the visit's start back to that day, so it is now about two days
  // old. With a start of 1 February it would still be open.
  vi.setSystemTime('2030-02-01');
  expect(getIds()).toEqual([]);
});

it("takes further answers until the visit's day is over, since a stranger's may have come first", () => {
  const keep = (...answers: SiteAnswer[]) => answers.map(keepSiteAnswer);
  beginSiteVisit();
  keep(answer('5', "a stranger's"));
  settle('5');
  expect(keep(answer('6', 'a'))).toEqual([true]);
  settle('6');
  expect(keep(answer('5', "a stranger's"), answer('6', 'a'))).toEqual([false, false]);
  expect([answer('7'), answer('6', 'a', 'paid')].map(isFurtherAnswer)).toEqual([true, false]);
  // Whoever has cancelled can still pay.
  expect(keep(answer('6', 'a', 'paid'))).toEqual([true]);
  // The visit that stays open after settling inherits the first one's start, so further answers
  // don't prolong the day.
  vi.advanceTimersByTime(24 * 60 * 60_000);
  expect(keep(answer('7'))).toEqual([false]);
});

it('gives an answer to whoever still awaits one, before those who have theirs', () => {
  for (const [member, id] of [['7'], ['8', '5']] as const) {
    enter(member);
    beginSiteVisit();
    if (id) keepSiteAnswer(answer(id));
  }
  settle('5');
  // The visit of '8' that stayed open is newer but already answered, so the unanswered one of '7'
  // comes first.
  keepSiteAnswer(answer('6'));
  expect(getIds()).toEqual([]);
  enter('7');
  expect(getIds()).toEqual(['6']);
  // It was a stranger's.
  settle('6');
  // Both members are answered now, so the open visit added last gets it: that of '7', from
  // settling '6'.
  keepSiteAnswer(answer('9'));
  expect(getIds()).toEqual(['9']);
});

it('lets a refused answer neither come again nor stand for the true one', () => {
  const keep = () => [answer('5', 'forged'), answer('5', 'a')].map(keepSiteAnswer);
  beginSiteVisit();
  beginSiteVisit();
  keepSiteAnswer(answer('5', 'forged'));
  // A refusal records only the name; the visit stays unanswered and can take the true answer.
  settle('5', 'refused');
  expect(keep()).toEqual([false, true]);
  settle('5');
  expect(keep()).toEqual([false, false]);
  beginSiteVisit();
  expect(keep()).toEqual([false, false]);
});

it('counts an answer once if the user goes to the site again before the server has it', () => {
  for (let visit = 0; visit < 2; visit++) {
    beginSiteVisit('a');
    keepSiteAnswer(answerWizard('a'));
  }
  expect(getIds()).toEqual(['a']);
});

it('tells the server only of the payment if the user has cancelled before', () => {
  beginSiteVisit();
  const [cancelled, paid] = [answer('5', 'a', 'cancelled'), answer('5', 'a', 'paid')];
  keepSiteAnswer(cancelled);
  keepSiteAnswer(paid);
  expect(getSiteAnswers()).toEqual([paid]);
  // The request with the former answer was still under way.
  settleSiteAnswer(cancelled);
  // Settling removes by name, so the body 'paid' keeps this answer apart from the cancelled one.
  expect(getSiteAnswers()).toEqual([paid]);
});

it('tries the true answer before a forged one that came earlier', () => {
  beginSiteVisit();
  for (const token of ['forged', 'a']) keepSiteAnswer(answer('5', token));
  expect(findSiteAnswer('5')?.token).toBe('a');
});

it("stores neither a wizard's key nor more than the newest answers", () => {
  beginSiteVisit('secret');
  expect(localStorage.getItem('siteVisits')).not.toContain('secret');
  beginSiteVisit();
  for (const id of ['1', '2', '3', '4', '5']) keepSiteAnswer(answer(id));
  expect(getIds()).toEqual(['3', '4', '5']);
});
