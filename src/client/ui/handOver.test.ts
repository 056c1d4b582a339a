/*
 * Tests how a HandOver brings a value to the page opened next, and where the history leads when
 * that value is gone or money has moved. Two small pages cover both ways to get the value: one
 * fails without it, the other goes back. Each test starts on ACCOUNTS with HOME behind it, in a
 * new shell.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { HandOver } from '@/client/model/HandOver';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { element } from '@/client/widgets/core/element';
import { PageNotAvailableException, ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { moveMoney } from './frames/moveMoney';
import { LoggedUser } from './LoggedUser';
import { Page } from './Page';
import { registerPage } from './pageFactory';
import { type OpenShell, openShell } from './testing/openShell';

const preview = new HandOver<string>();

/**
 * Shows the value as its text, so that a test can tell from the main element which value the page
 * holds.
 */
class RefusingPage extends Page {
  title = () => '';
  createWidget = () => element('div', '', preview.require(this));
}

class ReturningPage extends Page {
  title = () => '';
  createWidget = () => (preview.take(this) ? element('div') : this.leadBack());
}

let shell: OpenShell;

/**
 * Runs the pending fake timers after the step, so that the page change has finished before the
 * text is read.
 */
function run(step: () => void): string | undefined {
  step();
  vi.runAllTimers();
  return document.querySelector('main')?.textContent;
}

const open = (anchor: MobilePageAnchor) => run(() => shell.navigation.open(anchor));

beforeEach(() => {
  // Comes before the shell is opened, so that timers started while opening it are fake, too.
  vi.useFakeTimers();
  shell = openShell();
  registerPage(() => RefusingPage, 'CONFIRM_PAYMENT');
  registerPage(() => ReturningPage, 'NFC_PERSONALIZE');
  open('HOME');
  open('ACCOUNTS');
});

afterEach(() => vi.useRealTimers());

it('keeps a value for the page that took it, also when rebuilt, but not for another opening', () => {
  const { navigation, layout, errors } = shell;
  preview.give('first');
  expect(open('CONFIRM_PAYMENT')).toBe('first');
  expect(run(() => layout.reload())).toBe('first');
  preview.give('second');
  expect(open('CONFIRM_PAYMENT')).toBe('second');
  // The history now holds two entries for the same anchor, and the earlier one still has its own
  // value.
  expect(run(() => navigation.back({ parameters: Parameters.ofIds('7') }))).toBe('first');
  open('HELP');
  open('CONFIRM_PAYMENT');
  // No value was given for this opening, so the page fails to build and the user stays on HELP.
  expect(errors).toEqual([expect.any(PageNotAvailableException)]);
  expect(navigation.getCurrentAnchor()).toBe('HELP');
  expect(run(() => navigation.back())).toBe('first');
});

it('leads back past a page that has moved money, unless the server has refused it', async () => {
  const { navigation } = shell;
  const page = () => navigation.getCurrentPage() as Page;
  const rules = { onUnknown() {} };
  const returnTo = (anchor: MobilePageAnchor) => {
    open('HELP');
    run(() => navigation.back({ anchors: [anchor] }));
    return navigation.getCurrentAnchor();
  };
  const refusal = new ServerMobileRestException(ResponseHttpStatus.FORBIDDEN, {});
  await expect(moveMoney(page(), () => Promise.reject(refusal), {}, rules)).rejects.toThrow();
  expect(returnTo('ACCOUNTS')).toBe('ACCOUNTS');
  // These rules don't set isOnce, so success marks the entry of ACCOUNTS as sent, and going back
  // to it ends on HOME. The refusal above left the entry unmarked.
  await moveMoney(page(), () => Promise.resolve('paid'), {}, rules);
  expect(returnTo('ACCOUNTS')).toBe('HOME');
});

it('drops all values when the session ends, and goes back from a page without its value', () => {
  preview.give('card');
  open('NFC_PERSONALIZE');
  open('HELP');
  preview.give('never taken');
  LoggedUser.clearSession();
  // The page had taken its value, but the end of the session dropped it. Rebuilt without it, the
  // page leads back to ACCOUNTS.
  run(() => shell.navigation.back());
  expect(shell.navigation.getCurrentAnchor()).toBe('ACCOUNTS');
  open('NFC_PERSONALIZE');
  expect(shell.navigation.getCurrentAnchor()).toBe('ACCOUNTS');
  // The page that led back has left no extra entry behind: HOME still comes directly before
  // ACCOUNTS.
  expect(shell.navigation.getPreviousAnchor()).toBe('HOME');
  expect(shell.navigation.switching).toBe(false);
});
