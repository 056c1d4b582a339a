/*
 * Checks which requests the compatibility functions send to servers of different versions, and how
 * they turn the answers into results. A mock in place of ApiClient.sendRequest logs the requests
 * in `sent` and takes its answers from the queue `answers`, one per request, so nothing reaches a
 * network. The tests switch the server by assigning `version`, which the hook in restSettings
 * returns when asked. Both lists are emptied before each test, but `version` keeps its last value,
 * so a test that depends on it must set it before calling.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { getLocalStorage } from '@/host/storage';
import type { ApiCallback } from '@/rest/ApiCallback';
import { ApiClient } from '@/rest/ApiClient';
import { buildPath } from '@/rest/buildPath';
import { ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { restSettings } from '@/rest/restHooks';
import type { Navigator } from '../shell';
import { loadAgreementContents, loadPendingAgreements } from './agreements';
import { addContact, removeContact } from './contacts';
import {
  activateDevice,
  listenForConfirmationFeedback,
  loadActivationData,
  loadPasswordForRemoveDevice,
} from './devices';
import { loadPageContent } from './home';
import { getLocale } from './login';
import { loadAdImages } from './marketplace';
import { loadEasyInvoiceData, loadPaymentData, sendPayment, sendPaymentPreview } from './payments';
import { buyVouchers, loadVoucherSearchData, openRedeemResult } from './vouchers';

let version = '';
let answers: unknown[] = [];
const sent: string[] = [];

restSettings.getServerVersion = () => version;
vi.spyOn(ApiClient, 'sendRequest').mockImplementation((request) => {
  const { method, path, pathParameters, queryParameters, body, convert } = request;
  const address = decodeURIComponent(buildPath(path, pathParameters, queryParameters));
  sent.push([method, address, ...(body ? [JSON.stringify(body)] : [])].join(' '));
  const callback: ApiCallback<unknown> = request.callback;
  // Taking from an empty queue gives undefined, and then neither callback is called: the request
  // stays unanswered. An answer of null is different and counts as a success.
  const answer = answers.shift();
  if (answer instanceof Error) callback.onFailure(answer);
  else if (answer !== undefined) callback.onSuccess(convert(answer));
});

beforeEach(() => {
  Object.assign(host, { getLocalStorage });
  // Emptied in place, because the mock holds on to `sent`; for `answers` this clears whichever
  // array the last test assigned.
  for (const list of [sent, answers]) list.length = 0;
  Configuration.setDeviceActivation({ device: { id: 'd' } });
});

const invoice = { to: '7', amount: '5' };
const payment = { owner: 'self', performPayment: { amount: '5' } };
const nothing = () => {};

// Null means that no request is expected with that version. The rows for payments show that the
// flag alone isn't enough: with `isEasyInvoice` true, 4.11 still gets a plain POST to
// /self/payments.
test.each<[since: string, before: string, send: () => void, older: string | null, newer: string | null]>([
  [
    '4.12',
    '4.11',
    () => loadEasyInvoiceData({ to: '7', type: 't' }),
    'GET /tickets/data-for-easy-invoice/7?type=t',
    'GET /easy-invoices/data-for-perform/7?type=t',
  ],
  [
    '4.12',
    '4.11',
    () => loadPaymentData({ invoice, owner: 'self', type: 't' }),
    'GET /self/payments/data-for-perform?type=t',
    'GET /easy-invoices/data-for-perform/7?amount=5&type=t',
  ],
  [
    '4.12',
    '4.11',
    () => loadPaymentData({ owner: 'self' }),
    'GET /self/payments/data-for-perform',
    'GET /self/payments/data-for-perform',
  ],
  [
    '4.12',
    '4.11',
    () => sendPayment({ ...payment, isEasyInvoice: true }),
    'POST /self/payments {"amount":"5"}',
    'POST /easy-invoices {"amount":"5"}',
  ],
  [
    '4.12',
    '4.11',
    () => sendPayment({ ...payment, isEasyInvoice: false }),
    'POST /self/payments {"amount":"5"}',
    'POST /self/payments {"amount":"5"}',
  ],
  [
    '4.12',
    '4.11',
    () => sendPaymentPreview({ ...payment, isEasyInvoice: true }),
    'POST /self/payments/preview {"amount":"5"}',
    'POST /easy-invoices/preview {"amount":"5"}',
  ],
  [
    '4.11',
    '4.10',
    () => addContact({ userId: '7' }),
    'POST /self/contacts/7',
    'POST /self/contact-list {"contact":"7"}',
  ],
  [
    '4.11',
    '4.10',
    () => removeContact({ contactId: 'c', userId: '7' }),
    'DELETE /self/contacts/7',
    'DELETE /contact-list/c',
  ],
  [
    '4.13',
    '4.12',
    () => activateDevice({ code: '1' }),
    'POST /devices/activate?code=1',
    'POST /devices/activate {"code":"1"}',
  ],
  ['4.13', '4.12', () => loadPasswordForRemoveDevice(), null, 'GET /devices/d/password-for-remove'],
  [
    '4.16',
    '4.15',
    () => loadActivationData({ userAgentId: 'u', pinId: null, name: null }),
    'GET /devices/data-for-send',
    'POST /devices/activate-if-possible {"userAgentId":"u","pinId":null,"name":null}',
  ],
  ['4.16', '4.15', () => loadPageContent({ id: '9' }), 'GET /mobile/page/9?id=9', 'GET /mobile/page/9'],
  ['4.17', '4.16', () => loadAdImages('9', {}), 'GET /marketplace/9/images', null],
  ['4.15', '4.14', () => loadVoucherSearchData(), null, 'GET /self/vouchers/data-for-search'],
])('sends the newer request since %s, and the older one to %s', (since, before, send, older, newer) => {
  version = before;
  send();
  // Taking the entries out of the log leaves it empty, so that the second check sees the newer
  // request alone. The calls aren't awaited: the mock gets the request before `send` returns, and
  // with no answers queued nothing follows.
  expect(sent.splice(0)).toEqual(older === null ? [] : [older]);
  version = since;
  send();
  expect(sent).toEqual(newer === null ? [] : [newer]);
});

test('reports whether a contact was added and removed', async () => {
  const refused = new Error('refused');
  const contact = { contactId: 'c', userId: '7' };
  version = '4.10';
  // Used up in this order by the four calls: false is reported as false, null as true, the error
  // rejects the promise, and the last one belongs to the removal.
  answers = [false, null, refused, true];
  expect(await addContact(contact)).toBe(false);
  expect(await addContact(contact)).toBe(true);
  await expect(addContact(contact)).rejects.toBe(refused);
  expect(await removeContact(contact)).toBe(true);
  version = '4.11';
  answers = ['c', refused, null];
  // With data in `contact`, 4.11 gets a POST to /self/contact-list that carries the custom values,
  // not the POST to /self/contacts/7 that the plain call sends.
  expect(await addContact({ ...contact, contact: { contact: '7', customValues: { a: 'b' } } })).toBe(true);
  await expect(addContact(contact)).rejects.toBe(refused);
  expect(await removeContact(contact)).toBe(true);
  expect(sent).toContain('POST /self/contact-list {"contact":"7","customValues":{"a":"b"}}');
});

test.each<[string, unknown[], object]>([
  [
    'reports the status of the first voucher',
    [['a', 'b'], { status: 'pending' }],
    { vouchers: ['a', 'b'], voucherStatus: 'pending' },
  ],
  ['succeeds even without the status', [['a', 'b'], new Error('lost')], { vouchers: ['a', 'b'] }],
  ['requests no status without vouchers', [[]], { vouchers: [] }],
])('a purchase of vouchers before 4.15 %s', async (_, given, expected) => {
  version = '4.14';
  // Copied, because the mock takes answers out of the array, while the last check still needs the
  // whole of `given`.
  answers = [...given];
  expect(await buyVouchers({ user: 'self', buyVoucher: { count: 2 } })).toEqual(expected);
  // The first entry is the purchase. Two given answers mean one request for the status, of voucher
  // `a` but not of `b`; a single answer means none.
  expect(sent.slice(1)).toEqual(given.slice(1).map(() => 'GET /vouchers/a?fields=status'));
});

test('opens the redeemed voucher before 4.15, and its transaction since then', () => {
  const replace = vi.fn();
  const navigation = { replace } as unknown as Navigator;
  // The loop assigns the shared `version` itself, so that each round runs against another server.
  for (version of ['4.14', '4.15']) openRedeemResult(navigation, { id: 't', voucherId: 'v' });
  expect(replace.mock.calls.map(([anchor, parameters]) => `${anchor}?${parameters.toQueryString()}`)).toEqual(
    ['VOUCHER_DETAILS?id=v&redeemDone=true', 'VOUCHER_TRANSACTION?id=t&redeemDone=true'],
  );
});

const agreements = [{ id: '1' }, { id: '2' }, { id: '3' }];

test('fetches the texts of pending agreements in the order of the server', async () => {
  version = '4.14';
  // Agreement 2 has been accepted, so two texts are requested, and the answers `a` and `c` go to
  // agreements 1 and 3.
  answers = [{ agreements, accepted: { 2: { acceptedVersion: 1 } } }, { content: 'a' }, { content: 'c' }];
  expect([...(await loadPendingAgreements())]).toEqual([
    [{ id: '1' }, 'a'],
    [{ id: '3' }, 'c'],
  ]);
  expect(sent).toEqual(['GET /self/agreements', 'GET /agreements/1/content', 'GET /agreements/3/content']);
  version = '4.13';
  // Here the one answer already holds the text. A further request would find the queue empty and
  // stay unanswered.
  answers = [[{ id: '2', content: 'own' }]];
  expect([...(await loadPendingAgreements())]).toEqual([
    [{ id: '2', content: 'own', required: true }, 'own'],
  ]);
});

test('lists agreements also when a text fails to load, but not after the end of the session', async () => {
  version = '4.13';
  answers = [{ content: 'a' }, new Error('lost'), { content: 'c' }];
  // Agreement 1 has an accepted version, so 4 appears in the address of its text; the other two
  // are requested without a version.
  const accepted = { 1: { acceptedVersion: 4 } };
  const contents = await loadAgreementContents({ agreements, accepted });
  expect([...contents.values()]).toEqual(['a', undefined, 'c']);
  expect(sent.splice(0)).toEqual([
    'GET /agreements/1/content?version=4',
    'GET /agreements/2/content',
    'GET /agreements/3/content',
  ]);
  answers = [new ServerMobileRestException(401, null)];
  await expect(loadAgreementContents({ agreements })).rejects.toMatchObject({ status: 401 });
  // A single request shows that the texts are loaded one after another and that a 401 ends the
  // loading, unlike the plain error above.
  expect(sent).toHaveLength(1);
});

test('requests the language only when the data lack it', async () => {
  expect(await getLocale(true, { locale: 'de' })).toBe('de');
  // The first call takes none of these, as its data hold `de`. The two answers have the locale in
  // different places, inside `translations` and at the top.
  answers = [{ translations: { locale: 'fr' } }, { locale: 'es' }];
  expect(await getLocale(true, { translations: { contentHash: 'x' } })).toBe('fr');
  expect(await getLocale(false, null)).toBe('es');
  expect(sent).toEqual([
    'GET /mobile/data-for-guest?fields=translations.locale,-translations.countries',
    'GET /mobile/data-for-user?fields=-translations.countries,translations.locale',
  ]);
});

test('reports only the outcome of the requested confirmation', () => {
  const addHandler = vi.spyOn(PushNotifications, 'addHandler').mockReturnValue({ removeHandler: nothing });
  const receive = vi.fn();
  version = '4.12';
  listenForConfirmationFeedback('5', receive);
  // Before 4.13 success is reported at once, without waiting for a push notification. Removing the
  // recorded call keeps it out of the last check.
  expect(receive.mock.calls.splice(0)).toEqual([[true]]);
  version = '4.13';
  Session.data = null;
  listenForConfirmationFeedback('5', receive);
  const [, handler, options] = addHandler.mock.calls[0] ?? [];
  expect(options).toMatchObject({ isExclusive: true, query: 'deviceConfirmationId=5' });
  // Called by hand in place of a push notification. The success of confirmation 6 must be ignored,
  // which leaves the failure of 5 as the one report.
  handler?.({ deviceConfirmation: { id: '6' }, successful: true });
  handler?.({ deviceConfirmation: { id: '5' }, successful: false });
  expect(receive.mock.calls).toEqual([[false]]);
});
