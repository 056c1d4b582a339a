/*
 * Checks whom Actor.current reports as logins, logouts and the till mode follow one another, and
 * when an actor kept from earlier still counts as present. The steps change the shared Session and
 * Configuration, which the hook resets before a test.
 */
import { beforeEach, expect, it } from 'vitest';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { openShell } from '@/client/ui/testing/openShell';
import { Actor } from './Actor';
import { Configuration } from './Configuration';

const ann = { id: '1', display: 'Ann' };
const shop = { id: '9', display: 'Shop' };

const logIn = () => {
  LoggedUser.login({ user: ann, role: 'administrator' }, 't', true);
  Configuration.setMobileData({ nameOfUser: 'Ann', auth: { user: ann } }, 'userData');
};
const logOut = () => LoggedUser.clearSession();
/**
 * The till's data name a role on purpose: the actor must still report null for it.
 */
const launchTill = () => {
  Configuration.setPosMode(true);
  Configuration.setMobileData({ nameOfUser: 'Shop', auth: { user: shop, role: 'administrator' } }, 'posData');
};
const leaveTill = () => Configuration.setPosMode(false);

beforeEach(() => {
  openShell();
  Configuration.resetAll();
  // The guest's auth is the one with permissions here, by which the first test tells it from a
  // session's auth.
  Configuration.setGuestAuth({ permissions: {} });
});

// The last column is the user whom Configuration remembers. After a logout that is still Ann,
// although the actor is a guest without an id.
it.each([
  ['on a new phone', [], 'guest', null, null, null, null],
  ['after a login', [logIn], 'member', '1', 'administrator', 'Ann', 'Ann'],
  ['on a phone that remembers a member', [logIn, logOut], 'guest', null, null, null, 'Ann'],
  ["at an administrator's till", [logIn, logOut, launchTill], 'till', '9', null, 'Shop', 'Shop'],
  [
    'at a till whose start has failed',
    [() => Configuration.setPosMode(true)],
    'till',
    null,
    null,
    null,
    null,
  ],
  ['after a till was left', [logIn, logOut, launchTill, leaveTill], 'guest', null, null, null, 'Ann'],
])('knows who is there %s', (_, steps, kind, userId, role, nameOfUser, current) => {
  for (const step of steps) step();
  const actor = Actor.current;
  expect(actor).toMatchObject({ kind, userId, role });
  expect(actor.data?.nameOfUser ?? null).toBe(nameOfUser);
  expect(actor.auth?.user?.id ?? null).toBe(userId);
  expect(actor.auth?.permissions !== undefined).toBe(kind === 'guest');
  expect(Configuration.getCurrentUser()?.display ?? null).toBe(current);
});

it("takes neither a guest nor the owner's till for the member who sent a request", () => {
  logIn();
  const asker = Actor.current;
  expect(asker.isHere()).toBe(true);
  logOut();
  expect(asker.isHere()).toBe(false);
  Configuration.setPosMode(true);
  // This till belongs to Ann, so its user id equals the asker's: the kind alone tells them apart.
  Configuration.setMobileData({ auth: { user: ann } }, 'posData');
  expect(asker.isHere()).toBe(false);
  launchTill();
  expect(asker.isHere()).toBe(false);
  leaveTill();
  // A new login of the same member makes the old actor valid again, as ids are compared and not
  // sessions.
  logIn();
  expect(asker.isHere()).toBe(true);
});
