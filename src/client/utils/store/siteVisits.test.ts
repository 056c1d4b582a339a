import { beforeEach, expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { openShell } from '@/client/ui/testing/openShell';
import { noBackup } from './documents';
import { hasSiteVisits } from './hasSiteVisits';
import { beginSiteVisit, getSiteAnswers, keepSiteAnswer } from './siteVisits';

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

it('ends a visit after a day, with what nobody has taken', () => {
  beginSiteVisit('externalRedirect');
  vi.advanceTimersByTime(23 * 60 * 60_000);
  expect(keepSiteAnswer('externalRedirect', answer('5'))).toBe(true);
  vi.advanceTimersByTime(60 * 60_000);
  expect(getIds()).toEqual([]);
  expect(hasSiteVisits()).toBe(false);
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
