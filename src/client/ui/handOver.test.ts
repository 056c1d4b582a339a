import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { HandOver } from '@/client/model/HandOver';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { Subject } from '@/client/utils/Subject';
import { element } from '@/client/widgets/core/element';
import { PageNotAvailableException, ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { moveMoney } from './frames/moveMoney';
import { LoggedUser } from './LoggedUser';
import { Page } from './Page';
import { registerPage } from './pageFactory';
import { type OpenShell, openShell } from './testing/openShell';

const preview = new HandOver<string>();

class RefusingPage extends Page {
  getTitle = () => '';
  createWidget = () => element('div', '', preview.require(this));
}

class ReturningPage extends Page {
  getTitle = () => '';
  createWidget = () => (preview.take(this) ? element('div') : this.leadBack());
}

let shell: OpenShell;

function run(step: () => void): string | undefined {
  step();
  vi.runAllTimers();
  return document.querySelector('main')?.textContent;
}

const open = (anchor: MobilePageAnchor) => run(() => shell.navigation.open(anchor));

beforeEach(() => {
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
  expect(run(() => navigation.back({ parameters: Parameters.ofIds('7') }))).toBe('first');
  open('HELP');
  open('CONFIRM_PAYMENT');
  expect(errors).toEqual([expect.any(PageNotAvailableException)]);
  expect(navigation.getCurrentAnchor()).toBe('HELP');
  expect(run(() => navigation.back())).toBe('first');
});

it('knows after a return that runs the page again that its request is on its way, until the server refuses it', async () => {
  const { navigation } = shell;
  let refuse: (error: Error) => void = () => {};
  const call = (_: object) =>
    new Promise<string>((_, reject) => {
      refuse = reject;
    });
  const runAgain = () => {
    open('HELP');
    run(() => navigation.back({ parameters: Parameters.of({ reRun: true }) }));
    return (navigation.getCurrentPage() as Page).entry.wasSent;
  };
  const rules = { lateNotice: 'Done', subject: new Subject('5.00'), onUnknown() {} };
  const move = moveMoney(navigation.getCurrentPage() as Page, call, {}, rules);
  expect(runAgain()).toBe(true);
  refuse(new ServerMobileRestException(ResponseHttpStatus.FORBIDDEN, {}));
  await expect(move).rejects.toThrow();
  expect(runAgain()).toBe(false);
});

it('drops all values when the session ends, and goes back from a page without its value', () => {
  preview.give('card');
  open('NFC_PERSONALIZE');
  open('HELP');
  preview.give('never taken');
  LoggedUser.clearSession();
  run(() => shell.navigation.back());
  expect(shell.navigation.getCurrentAnchor()).toBe('ACCOUNTS');
  open('NFC_PERSONALIZE');
  expect(shell.navigation.getCurrentAnchor()).toBe('ACCOUNTS');
  expect(shell.navigation.getPreviousAnchor()).toBe('HOME');
  expect(shell.navigation.switching).toBe(false);
});
