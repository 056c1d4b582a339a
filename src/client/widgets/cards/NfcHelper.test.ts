/*
 * Runs `NfcHelper` against a pretend phone, a mocked server call and a fake clock. The setup opens
 * a page, then each reading test holds cards, moves the clock by the delays of the server and of
 * the retry, and looks at what the reading resolved to and which errors were shown. `read` starts
 * a reading, `pass` lets time go by, and `expectedAnswers` collects what the server worked out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type OpenShell, openShell } from '@/client/ui/testing/openShell';
import { shell } from '@/client/utils/shell';
import { host } from '@/host/HostLibrary';
import { NfcApi } from '@/rest/api/access/NfcApi';
import { pause } from '@/utils/pause';
import { challengeCard, ISSUED_CARDS } from '../../../../demo/cards';
import type { PretendPhone } from '../../../../demo/phone/PretendPhone';
import { startPhone } from '../../../../demo/phone/startPhone';
import { NfcHelper, type ReadingOptions } from './NfcHelper';

const SERVER_TIME = 100;
/**
 * `quiet` silences only a reader that is off or missing. Errors from reading a card are still
 * shown, as the first test expects.
 */
const ALL_THE_TIME = { waitForTag: true, retry: true, quiet: true, popup: true };

let phone: PretendPhone;
let opened: OpenShell;
let expectedAnswers: string[];
/**
 * The async variant also runs promise callbacks between the timers, which the awaits of a reading
 * need. `pass(0)` therefore lets pending steps finish without moving the clock.
 */
const pass = (time: number) => vi.advanceTimersByTimeAsync(time);
const cancel = () => document.querySelector<HTMLElement>('[role=dialog] button')?.click();

beforeEach(async () => {
  // Comes first, so that the shell, the phone and the expiry, which is worked out from
  // `Date.now()`, all use the fake clock.
  vi.useFakeTimers();
  opened = openShell();
  phone = startPhone('android');
  expectedAnswers = [];
  // The server accepts only Ben's card.
  vi.spyOn(NfcApi, 'nfcExternalAuth').mockImplementation(async (parameters) => {
    const { tagChallenge = '' } = parameters.nfcExternalAuthenticateParameter ?? {};
    const session = challengeCard(ISSUED_CARDS.ben.keys.operationalKey, tagChallenge);
    // Recorded before the delay, so an empty list proves that no request reached the server at
    // all.
    expectedAnswers.push(session.expectedAnswer);
    await pause(SERVER_TIME);
    return session;
  });
  // A reading ties itself to the current visit, and its popup closes on Back only if the
  // navigation has a current anchor, so a page has to be open.
  opened.navigation.open('HOME');
  await pass(1000);
});

afterEach(() => vi.useRealTimers());

/**
 * Returns a mock instead of the promise, because a reading may stay unsettled: no calls means that
 * it is still going or was dropped, `[[null]]` that it ended without a token.
 */
function read(options: ReadingOptions) {
  const ended = vi.fn();
  NfcHelper.getInstance().startExternalAuthentication(options).then(ended);
  return ended;
}

test('keeps listening after wrong cards, and the token of the right card expires after three minutes', async () => {
  const ended = read(ALL_THE_TIME);
  for (const [card, commands] of [['blank'], ['foreign'], ['demo'], ['ben', 1]] as const) {
    phone.holdCard(card, commands);
    // Takes 100 + 2000 ms: the server's answer, then the pause before the phone listens again. A
    // card held earlier would find no listener.
    await pass(SERVER_TIME + NfcHelper.RETRY_DELAY);
  }
  // One error for each failed card, in the order in which they were held: the blank card gives
  // 106, and Ben's card with the extra argument 504.
  expect(opened.errors).toMatchObject([106, 109, 103, 504].map((code) => ({ code, context: 'PAYMENT' })));
  phone.holdCard('ben');
  await pass(SERVER_TIME);
  expect(ended.mock.calls).toEqual([[{ challenge: expectedAnswers.at(-1), ...ISSUED_CARDS.ben.token }]]);
  expect(shell().popups.isShowing()).toBe(false);

  opened.navigation.open('MAKE_PAYMENT');
  // The token lasts 180,000 ms from the moment the reading succeeded, and the last millisecond
  // already counts as expired. Opening another page must not reset this.
  await pass(179_999);
  expect(NfcHelper.isExpired()).toBe(false);
  await pass(1);
  expect(NfcHelper.isExpired()).toBe(true);
});

test('ends a reading at once when it is cancelled, and sends the card nothing more', async () => {
  phone.holdCard('ben');
  const ended = read({ popup: true });
  // Stops at 50 of the server's 100 ms, so the cancel falls between the two card steps. When the
  // answer arrives, the reading is no longer the current one and the second step is skipped.
  await pass(SERVER_TIME / 2);
  cancel();
  await pass(0);
  expect(ended.mock.calls).toEqual([[null]]);
  await pass(SERVER_TIME);
  expect(phone.calls.map(({ name }) => name)).not.toContain('mobilePlugin.finishExternalAuthenticate');
  expect(NfcHelper.isCancelled()).toBe(true);
});

test('Back closes the popup and does nothing else: the reading goes on, but sends nothing unseen', async () => {
  const act = vi.fn();
  opened.navigation.setBackAction(act);
  const holdAndGoBack = () => {
    phone.holdCard('ben');
    opened.navigation.runBackAction();
    expect([shell().popups.isShowing(), act.mock.calls]).toEqual([false, []]);
    return pass(SERVER_TIME);
  };
  const ended = read(ALL_THE_TIME);
  await holdAndGoBack();
  expect(ended.mock.calls).toMatchObject([[ISSUED_CARDS.ben.token]]);

  const registered = vi.fn();
  // This reading doesn't retry, so its token would be sent at once. With the popup closed, the
  // token is dropped and the phone listens again after 2000 ms, this time with the popup showing.
  NfcHelper.getInstance().readForPersonalization('members', false).then(registered);
  await holdAndGoBack();
  expect(registered).not.toHaveBeenCalled();
  await pass(NfcHelper.RETRY_DELAY);
  phone.holdCard('ben');
  await pass(SERVER_TIME);
  expect(registered.mock.calls).toMatchObject([[ISSUED_CARDS.ben.token]]);
});

test('reads the next card after a cancel when it retries', async () => {
  const ended = read(ALL_THE_TIME);
  phone.holdCard('ben');
  cancel();
  await pass(NfcHelper.RETRY_DELAY);
  // Without the cancel, the first card would have given its token after 100 ms.
  expect(ended).not.toHaveBeenCalled();
  phone.holdCard('ben');
  await pass(SERVER_TIME);
  expect(ended.mock.calls).toMatchObject([[ISSUED_CARDS.ben.token]]);
});

test('reads no card for a page that was left before the next attempt', async () => {
  phone.holdCard('blank');
  const ended = read({ retry: true });
  await pass(0);
  // Leaving the page cancels the reading and clears its retry timer, which still had 2000 ms to
  // run. The promise stays unsettled, so `ended` is never called.
  opened.navigation.open('ACCOUNTS');
  await pass(2 * NfcHelper.RETRY_DELAY);
  phone.holdCard('ben');
  await pass(SERVER_TIME);
  expect([expectedAnswers, ended.mock.calls]).toEqual([[], []]);
});

test.each([
  [true, []],
  [false, [{ code: 502 }]],
])('a reader that is off ends the reading; quiet: %s', async (quiet, errors) => {
  phone.reader.isOn = false;
  const ended = read({ waitForTag: true, quiet });
  await pass(0);
  expect(ended.mock.calls).toEqual([[null]]);
  expect(opened.errors).toMatchObject(errors);
});

test('formats with the factory key unless the build names another', () => {
  expect(NfcHelper.getFormatKey()).toBe('00000000000000000000000000000000');
  Object.assign(host, { options: { ...host.options, cardFormatKey: 'ab'.repeat(16) } });
  expect(NfcHelper.getFormatKey()).toBe('ab'.repeat(16));
});
