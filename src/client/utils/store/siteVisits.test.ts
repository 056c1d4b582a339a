import { beforeEach, expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { openShell } from '@/client/ui/testing/openShell';
import { findDueAnswer, postponeAnswers } from '../deliverSiteAnswer';
import { noBackup } from './documents';
import { hasSiteVisits } from './hasSiteVisits';
import { beginSiteVisit, getSiteAnswers, keepSiteAnswer, settleSiteAnswer } from './siteVisits';

const answer = (id: string) => ({ id, token: null, data: { parameters: {}, headers: {}, body: null } });
const enter = (id: string | null) => Object.assign(Session, { data: id && { user: { id } } });
const getIds = () => getSiteAnswers().map(({ id }) => id);

beforeEach(() => {
  vi.useFakeTimers();
  openShell();
  localStorage.clear();
  noBackup.startAnew({});
  enter(null);
});

it('gives each answer to whoever went to the site, also when several visits are open', () => {
  enter('7');
  beginSiteVisit('wizardExternalRedirect', 'a');
  enter('8');
  beginSiteVisit('wizardExternalRedirect', 'b');
  beginSiteVisit('externalRedirect');
  expect(['a', 'b', 'c'].map((id) => keepSiteAnswer('wizardExternalRedirect', answer(id)))).toEqual([
    true,
    true,
    false,
  ]);
  keepSiteAnswer('externalRedirect', answer('5'));
  expect(getIds()).toEqual(['b', '5']);
  enter('7');
  expect(getIds()).toEqual(['a']);
});

it('takes the link of an earlier donation for a copy also during the next one, but not that of a wizard', () => {
  for (const command of ['externalRedirect', 'wizardExternalRedirect'] as const) {
    const visit = () => beginSiteVisit(command, command === 'externalRedirect' ? null : '5');
    visit();
    keepSiteAnswer(command, answer('5'));
    for (const kept of getSiteAnswers()) settleSiteAnswer(kept);
    expect(keepSiteAnswer(command, answer('5'))).toBe(false);
    visit();
    expect(keepSiteAnswer(command, answer('5'))).toBe(command === 'wizardExternalRedirect');
  }
});

it('ends a visit after a day, with what nobody has taken', () => {
  beginSiteVisit('externalRedirect');
  vi.advanceTimersByTime(23 * 60 * 60_000);
  expect(keepSiteAnswer('externalRedirect', answer('5'))).toBe(true);
  vi.advanceTimersByTime(60 * 60_000);
  expect(getIds()).toEqual([]);
  expect(hasSiteVisits()).toBe(false);
});

it('keeps a visit when the clock is put back, but no longer than a day', () => {
  vi.setSystemTime('2030-02-10');
  beginSiteVisit('externalRedirect');
  vi.setSystemTime('2030-02-01');
  expect(keepSiteAnswer('externalRedirect', answer('5'))).toBe(true);
  postponeAnswers();
  vi.setSystemTime('2030-01-30');
  expect(findDueAnswer()).toBeUndefined();
  vi.advanceTimersByTime(60_000);
  expect(findDueAnswer()?.id).toBe('5');
  vi.setSystemTime('2030-02-01');
  expect(getIds()).toEqual([]);
});

it('still delivers what the former version kept', () => {
  const since = Date.now();
  noBackup.startAnew({
    siteAnswers: [{ ...answer('5'), command: 'externalRedirect', owner: '7', since }],
  });
  expect([hasSiteVisits(), getIds()]).toEqual([true, []]);
  enter('7');
  expect(getIds()).toEqual(['5']);
});
