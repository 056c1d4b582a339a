/*
 * Checks how links that reach the application are stored until the core handles them: answers of
 * other sites in a list, any other link in a single waiting place with one backup. The tests call
 * the handlers and then look at the storage or ask the functions of `waitingLink`. `beforeEach`
 * empties the storage and removes the core's handler, as links left by one test would change the
 * next.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { state } from '@/host/state';
import { doHandleOpenURL, handleOpenURL } from './deepLinks';
import {
  getAnswerLinks,
  getWaitingLink,
  restoreCustomURLBackup,
  setWaitingLink,
  storeCustomURL,
} from './waitingLink';

const PAYMENT = 'tesmar://transferDetails?id=7';
const LOGIN = 'tesmar://identityProviderLogin?requestId=1';

beforeEach(() => {
  localStorage.clear();
  state.handleCustomURL = null;
});

it('stores a link before it calls the core', () => {
  state.handleCustomURL = vi.fn(() => expect(localStorage.getItem('customUrlScheme')).toBe(PAYMENT));
  handleOpenURL(PAYMENT);
  expect(state.handleCustomURL).toHaveBeenCalledOnce();
});

it('ignores a link that is too long, and keeps the one that waits', () => {
  // These 200,038 characters stay below the limit of 204,800; twice as many exceed it.
  const long = `tesmar://identityProviderLogin?result=${'a'.repeat(200_000)}`;
  handleOpenURL(long);
  handleOpenURL(long + long);
  expect(getWaitingLink()?.url).toBe(long);
});

it('keeps what other sites have answered beside all other links', () => {
  const answers = ['tesmar://externalRedirect?id=1&paid=1', 'tesmar://wizardExternalRedirect?key=2'];
  // The https address is no answer although its path looks like one, so it only takes the waiting
  // place.
  for (const link of [PAYMENT, ...answers, LOGIN, 'https://evil.example/externalRedirect?id=1']) {
    handleOpenURL(link);
  }
  expect(getAnswerLinks()).toEqual(answers);
});

it('moves an answer that was stored as the waiting link, and keeps the link that it has replaced', () => {
  const answer = 'tesmar://externalRedirect?id=1&paid=1';
  handleOpenURL(PAYMENT);
  // This puts the answer straight into the waiting place and the payment link into the backup,
  // from where `getWaitingLink` brings it back.
  storeCustomURL(answer);
  expect(getWaitingLink()?.url).toBe(PAYMENT);
  storeCustomURL(answer);
  handleOpenURL(LOGIN);
  expect(getWaitingLink()?.url).toBe(LOGIN);
  expect(getAnswerLinks()).toEqual([answer, answer]);
});

it("doesn't store the user of an older link with a new one", () => {
  doHandleOpenURL(PAYMENT, '42');
  expect(localStorage.getItem('customUrlUser')).toBe('42');
  handleOpenURL('tesmar://createTicket');
  expect(localStorage.getItem('customUrlUser')).toBeNull();
});

it('restores the waiting link after a login through an identity provider', () => {
  setWaitingLink({ url: PAYMENT, userId: '42', isInside: true });
  handleOpenURL(LOGIN);
  // The second login link equals the waiting one, so the backup still holds the payment link.
  handleOpenURL(LOGIN);
  expect(getWaitingLink()).toMatchObject({ url: LOGIN, userId: null, isInside: false });
  setWaitingLink(null);
  restoreCustomURLBackup();
  expect(getWaitingLink()).toMatchObject({ url: PAYMENT, userId: '42', isInside: true });
});

it('forgets the link of a former login through an identity provider that never ended', () => {
  doHandleOpenURL(PAYMENT, '42');
  handleOpenURL(LOGIN);
  setWaitingLink(null);
  // Nothing waits now, so storing this link clears the backup that still held the payment link.
  handleOpenURL(LOGIN);
  restoreCustomURLBackup();
  expect({ ...localStorage }).toEqual({ customUrlScheme: LOGIN, customUrlTime: expect.any(String) });
});

it('trusts only a link that the user opens in the application, not those that anybody can write', () => {
  const isInside = () => localStorage.getItem('customUrlInside') === localStorage.getItem('customUrlScheme');
  const click = { type: 'click', isTrusted: true };
  for (const type of ['click', 'submit', 'keydown', 'keypress', 'keyup', 'change']) {
    vi.stubGlobal('event', { ...click, type });
    handleOpenURL(PAYMENT);
    expect(isInside(), type).toBe(true);
    // A push message can arrive during a tap.
    doHandleOpenURL(PAYMENT, '42');
    // The address is the same, but the push message removes the mark that the tap has left.
    expect(isInside()).toBe(false);
  }
  for (const event of [undefined, { ...click, isTrusted: false }, { ...click, type: 'load' }]) {
    vi.stubGlobal('event', event);
    handleOpenURL(PAYMENT);
    expect(isInside()).toBe(false);
  }
  vi.unstubAllGlobals();
});
