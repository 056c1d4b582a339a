/*
 * Checks how pages, their requests and the navigation affect one another when answers come late,
 * fail or arrive out of order. No server answers: `call` leaves each request's callback in `sent`,
 * and a test settles it by hand with success or failure. A test therefore opens a page or calls
 * its method, answers a callback, awaits `settle` and then compares what is on screen. Indexes
 * into `sent` follow the order of sending, while `pop` takes the newest request and removes it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { shell } from '@/client/utils/shell';
import { element } from '@/client/widgets/core/element';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { ApiCallback } from '@/rest/ApiCallback';
import { ask } from '@/rest/ask';
import { ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { type RestHooks, restHooks } from '@/rest/restHooks';
import './frames/showOutcome';
import { MobileErrorHandler } from './errors/MobileErrorHandler';
import { Page } from './Page';
import { registerPage } from './pageFactory';
import { type OpenShell, openShell } from './testing/openShell';

/** The callbacks of the requests in flight: the test calls them. */
let sent: ApiCallback<string>[];
let app: OpenShell;

const call = (_: object) => ask<string>((callback) => void sent.push(callback));
/**
 * Advancing the fake clock asynchronously also lets pending promises run, so page changes that
 * need both get done.
 */
const settle = () => vi.advanceTimersByTimeAsync(200);
const shown = () => document.querySelector('main > :not([hidden])')?.textContent;
/**
 * Gives false rather than a text when no notice is visible.
 */
const notice = () =>
  shell().notices.isNoticeVisible() && app.layout.mainPanel.notificationPanel.element.textContent;
const stopsTaps = () => /modal/.test(app.layout.topPanel.loadingBar.element.className);
const refusal = (status: ResponseHttpStatus, body: object) =>
  new ServerMobileRestException(status, { ...body });
const wrongAmount = () =>
  refusal(ResponseHttpStatus.UNPROCESSABLE_ENTITY, { code: 'validation', properties: ['amount'] });

/**
 * The field is registered under `amount`, the property that `wrongAmount` names, so a refusal can
 * be traced to this field.
 */
class FormPage extends Page {
  readonly amount = this.inputs.registerField(new TextField(), 'amount');
  title = () => this.anchor;

  protected override async createWidget(): Promise<HTMLElement> {
    return element('div', '', await this.load(call, {}));
  }

  async save(): Promise<void> {
    try {
      const text = await this.write(call, {});
      this.notificationHandler.deferToNextPage().showInfo(text);
      this.navigation.open('HELP');
    } catch (error) {
      MobileErrorHandler.handle(error);
    }
  }
}

/**
 * Popping the page's own request leaves `sent` empty, so a test's next request is `sent[0]`.
 */
async function openForm(text: string): Promise<FormPage> {
  app.navigation.open('PAYMENTS');
  sent.pop()?.onSuccess(text);
  await settle();
  return app.navigation.getCurrentPage() as FormPage;
}

beforeEach(() => {
  vi.useFakeTimers();
  sent = [];
  app = openShell();
  Object.assign(restHooks, {
    showLoading: (mode, request) => app.layout.showLoading(mode, request),
    hideLoading: (request) => app.layout.hideLoading(request),
  } satisfies Partial<RestHooks>);
  // Registering both anchors before each test also undoes a test's own registration for
  // `ACCOUNTS`.
  registerPage(() => FormPage, 'PAYMENTS', 'ACCOUNTS');
});

afterEach(() => vi.useRealTimers());

test.each<[string, (callback?: ApiCallback<string>) => void]>([
  ['success', (callback) => callback?.onSuccess('first')],
  ['failure', (callback) => callback?.onFailure(new Error('lost'))],
])('the late %s of an abandoned page does not affect the next page', async (_, answer) => {
  app.navigation.open('PAYMENTS');
  app.navigation.open('ACCOUNTS');
  // `sent[0]` belongs to the abandoned `PAYMENTS` page and is answered while `ACCOUNTS` still
  // waits for `sent[1]`.
  answer(sent[0]);
  await settle();
  sent[1]?.onSuccess('second');
  await settle();
  expect([shown(), app.errors, stopsTaps()]).toEqual(['second', [], false]);
});

test('a response waits while the next page loads, and arrives when that page fails', async () => {
  const page = await openForm('form');
  const receive = vi.fn();
  page.load(call, {}).then(receive);
  app.navigation.open('ACCOUNTS');
  // This answers the form's request; the one of `ACCOUNTS` is `sent[1]`, and its failure below
  // brings the form back and releases `rows`.
  sent[0]?.onSuccess('rows');
  await settle();
  expect(receive).not.toHaveBeenCalled();
  sent[1]?.onFailure(new Error('lost'));
  await settle();
  expect([shown(), receive.mock.calls]).toEqual(['form', [['rows']]]);
});

test('a page without a widget is an internal error, and the former page stays', async () => {
  await openForm('first');
  class EmptyPage extends FormPage {
    protected override createWidget = async () => null as never;
  }
  registerPage(() => EmptyPage, 'ACCOUNTS');
  app.navigation.open('ACCOUNTS');
  await settle();
  // Joining the errors into one string also proves that there was exactly one.
  expect([shown(), String(app.errors)]).toEqual(['first', 'Error: Page widget cannot be null']);
});

test('a renewed turn delivers only the response to its newest request', async () => {
  const turn = (await openForm('form')).createTurn();
  const receive = vi.fn();
  turn.load(call, {}).then(receive);
  turn.renew().load(call, {}).then(receive);
  // The newer request is answered first, so `anna` comes last and must still be dropped, without
  // leaving the turn running.
  sent[1]?.onSuccess('bert');
  sent[0]?.onSuccess('anna');
  await settle();
  expect([receive.mock.calls, turn.isRunning]).toEqual([[['bert']], false]);
});

test('a page has only one write in flight, and can write again after a refusal', async () => {
  const page = await openForm('form');
  const mark = vi.spyOn(page.amount, 'markAsError');
  page.save();
  page.load(call, {});
  // The newest request is the load, so the write stays in flight and the next `save` must add
  // nothing: one request remains.
  sent.pop()?.onSuccess('');
  await settle();
  page.save();
  expect([sent.length, stopsTaps()]).toEqual([1, true]);

  sent.pop()?.onFailure(wrongAmount());
  await settle();
  expect([mark.mock.calls.length, stopsTaps()]).toEqual([1, false]);
  page.save();
  sent.pop()?.onSuccess('Saved');
  await settle();
  // The form has been left by now, so this last `save` must send nothing and `sent` stays empty.
  page.save();
  expect([app.navigation.getCurrentAnchor(), notice(), sent]).toEqual([
    'HELP',
    expect.stringContaining('Saved'),
    [],
  ]);
});

test('a form that has saved is not shown again when the next page fails', async () => {
  // As a `FormPage`, `HELP` sends a request when it opens, which can then fail.
  registerPage(() => FormPage, 'HELP');
  (await openForm('form')).save();
  sent.pop()?.onSuccess('Saved');
  await settle();
  sent.pop()?.onFailure(new Error('lost'));
  await settle();
  await vi.dynamicImportSettled();
  expect(shown()).toMatch(/Saved.*close/i);
});

test('a form that has saved and stays is kept when a later page fails', async () => {
  // Writing directly, not through `save`, opens no next page, so the form stays on screen after
  // its success.
  void (await openForm('form')).write(call, {});
  sent.pop()?.onSuccess('Saved');
  await settle();
  app.navigation.open('ACCOUNTS');
  sent.pop()?.onFailure(new Error('lost'));
  await settle();
  await vi.dynamicImportSettled();
  expect(shown()).toBe('form');
});
