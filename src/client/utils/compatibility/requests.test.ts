import { beforeEach, expect, test, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { type ApiCallback, SilentApiCallback } from '@/rest/ApiCallback';
import { ApiClient } from '@/rest/ApiClient';
import { buildPath } from '@/rest/buildPath';
import { restHooks, restSettings } from '@/rest/restHooks';
import { installShell, type Shell } from '../shell';
import { type AgreementContents, loadAgreementContents, loadPendingAgreements } from './agreements';
import { addContact, removeContact } from './contacts';
import {
  activateDevice,
  loadActivationData,
  loadRemoveDevicePasswordInput,
  subscribeConfirmationFeedback,
} from './devices';
import { loadPageContent } from './home';
import { getLocale } from './login';
import { loadAdImages } from './marketplace';
import { loadEasyInvoiceData, loadPaymentData, sendPayment, sendPaymentPreview } from './payments';
import { buyVouchers, loadVoucherSearchData, openAfterRedeem } from './vouchers';

let version = '';
let answers: unknown[] = [];
const sent: string[] = [];
const errors: unknown[] = [];

restSettings.getServerVersion = () => version;
restHooks.handleError = (error) => errors.push(error);
vi.spyOn(ApiClient, 'sendRequest').mockImplementation((request) => {
  const { method, path, pathParameters, queryParameters, body, convert } = request;
  const address = decodeURIComponent(buildPath(path, pathParameters, queryParameters));
  sent.push([method, address, ...(body ? [JSON.stringify(body)] : [])].join(' '));
  const callback: ApiCallback<unknown> = request.callback;
  const answer = answers.shift();
  if (answer instanceof Error) callback.onFailure(answer);
  else if (answer !== undefined) callback.onSuccess(convert(answer));
});

beforeEach(() => {
  Object.assign(host, { getLocalStorage: () => localStorage });
  for (const list of [sent, errors, answers]) list.length = 0;
  Configuration.setDeviceActivation({ device: { id: 'd' } });
});

const silent = new SilentApiCallback<never>();
const invoice = { to: '7', amount: '5' };
const payment = { owner: 'self', performPayment: { amount: '5' } };
const nothing = () => {};

test.each<[since: string, before: string, send: () => void, older: string | null, newer: string | null]>([
  [
    '4.12',
    '4.11',
    () => loadEasyInvoiceData('7', { type: 't' }, silent),
    'GET /tickets/data-for-easy-invoice/7?type=t',
    'GET /easy-invoices/data-for-perform/7?type=t',
  ],
  [
    '4.12',
    '4.11',
    () => loadPaymentData(invoice, { owner: 'self', type: 't' }, silent),
    'GET /self/payments/data-for-perform?type=t',
    'GET /easy-invoices/data-for-perform/7?amount=5&type=t',
  ],
  [
    '4.12',
    '4.11',
    () => loadPaymentData(null, { owner: 'self' }, silent),
    'GET /self/payments/data-for-perform',
    'GET /self/payments/data-for-perform',
  ],
  [
    '4.12',
    '4.11',
    () => sendPayment(true, payment, silent),
    'POST /self/payments {"amount":"5"}',
    'POST /easy-invoices {"amount":"5"}',
  ],
  [
    '4.12',
    '4.11',
    () => sendPayment(false, payment, silent),
    'POST /self/payments {"amount":"5"}',
    'POST /self/payments {"amount":"5"}',
  ],
  [
    '4.12',
    '4.11',
    () => sendPaymentPreview(true, payment, silent),
    'POST /self/payments/preview {"amount":"5"}',
    'POST /easy-invoices/preview {"amount":"5"}',
  ],
  [
    '4.11',
    '4.10',
    () => addContact('7', null, nothing),
    'POST /self/contacts/7',
    'POST /self/contact-list {"contact":"7"}',
  ],
  [
    '4.11',
    '4.10',
    () => removeContact('c', '7', nothing),
    'DELETE /self/contacts/7',
    'DELETE /contact-list/c',
  ],
  [
    '4.13',
    '4.12',
    () => activateDevice({ code: '1' }, silent),
    'POST /devices/activate?code=1',
    'POST /devices/activate {"code":"1"}',
  ],
  ['4.13', '4.12', () => loadRemoveDevicePasswordInput(nothing), null, 'GET /devices/d/password-for-remove'],
  [
    '4.16',
    '4.15',
    () => loadActivationData({ userAgentId: 'u', pinId: null, name: null }, nothing),
    'GET /devices/data-for-send',
    'POST /devices/activate-if-possible {"userAgentId":"u","pinId":null,"name":null}',
  ],
  ['4.16', '4.15', () => loadPageContent('9', silent), 'GET /mobile/page/9?id=9', 'GET /mobile/page/9'],
  ['4.17', '4.16', () => loadAdImages('9', {}, nothing), 'GET /marketplace/9/images', null],
  ['4.15', '4.14', () => loadVoucherSearchData(nothing), null, 'GET /self/vouchers/data-for-search'],
])('since %s, in place of %s', (since, before, send, older, newer) => {
  version = before;
  send();
  expect(sent.splice(0)).toEqual(older === null ? [] : [older]);
  version = since;
  send();
  expect(sent).toEqual(newer === null ? [] : [newer]);
});

test('tells whether a contact was added and removed', () => {
  const outcomes: unknown[] = [];
  const receive = (outcome: unknown) => outcomes.push(outcome);
  const refused = new Error('refused');
  version = '4.10';
  answers = [false, refused, refused, true];
  addContact('7', null, receive);
  addContact('7', null, receive, receive);
  addContact('7', null, receive);
  removeContact('c', '7', receive);
  version = '4.11';
  answers = ['c', refused, null];
  addContact('7', { contact: '7', customValues: { a: 'b' } }, receive);
  addContact('7', null, receive, receive);
  removeContact('c', '7', receive);
  expect(outcomes).toEqual([false, refused, true, true, true]);
  expect(errors).toEqual([refused, refused]);
  expect(sent).toContain('POST /self/contact-list {"contact":"7","customValues":{"a":"b"}}');
});

test.each<[string, unknown[], object]>([
  [
    'tells the status of the first one',
    [['a', 'b'], { status: 'pending' }],
    { vouchers: ['a', 'b'], voucherStatus: 'pending' },
  ],
  ['is done though nobody tells the status', [['a', 'b'], new Error('lost')], { vouchers: ['a', 'b'] }],
  ['asks nothing without vouchers', [[]], { vouchers: [] }],
])('a purchase of vouchers before 4.15 %s', (_, given, expected) => {
  version = '4.14';
  answers = [...given];
  const receive = vi.fn();
  buyVouchers({ user: 'self', buyVoucher: { count: 2 } }, 'secret', receive);
  expect(receive.mock.calls).toEqual([[expected]]);
  expect(errors).toEqual([]);
  expect(sent.slice(1)).toEqual(given.slice(1).map(() => 'GET /vouchers/a?fields=status'));
});

test('shows what was redeemed', () => {
  const replace = vi.fn();
  installShell(() => ({ navigation: { replace } }) as unknown as Shell);
  for (version of ['4.14', '4.15']) openAfterRedeem({ id: 't', voucherId: 'v' });
  expect(replace.mock.calls.map(([anchor, parameters]) => `${anchor}?${parameters.toQueryString()}`)).toEqual(
    ['VOUCHER_DETAILS?id=v&redeemDone=true', 'VOUCHER_TRANSACTION?id=t&redeemDone=true'],
  );
});

const agreements = [{ id: '1' }, { id: '2' }, { id: '3' }];

test('fetches the texts of pending agreements in the order of the server', () => {
  const contents: unknown[] = [];
  const receive = (map: AgreementContents) => contents.push([...map]);
  version = '4.14';
  answers = [{ agreements, accepted: { 2: { acceptedVersion: 1 } } }, { content: 'a' }, { content: 'c' }];
  loadPendingAgreements(receive);
  expect(sent).toEqual(['GET /self/agreements', 'GET /agreements/1/content', 'GET /agreements/3/content']);
  version = '4.13';
  answers = [[{ id: '2', content: 'own' }]];
  loadPendingAgreements(receive);
  expect(contents).toEqual([
    [
      [{ id: '1' }, 'a'],
      [{ id: '3' }, 'c'],
    ],
    [[{ id: '2', content: 'own' }, 'own']],
  ]);
});

test('a text that fails to come ends the others', () => {
  const receive = vi.fn();
  version = '4.13';
  answers = [{ content: 'a' }, new Error('lost')];
  loadAgreementContents(agreements, { 1: { acceptedVersion: 4 } }, receive);
  expect(sent).toEqual(['GET /agreements/1/content?version=4', 'GET /agreements/2/content']);
  expect(receive).not.toHaveBeenCalled();
  expect(errors).toHaveLength(1);
});

test('asks for the language only when the data lack it', () => {
  const receive = vi.fn();
  getLocale(true, { locale: 'de' }, receive);
  answers = [{ translations: { locale: 'fr' } }, { locale: 'es' }];
  getLocale(true, { translations: { contentHash: 'x' } }, receive);
  getLocale(false, null, receive);
  expect(sent).toEqual([
    'GET /mobile/data-for-guest?fields=translations.locale,-translations.countries',
    'GET /mobile/data-for-user?fields=-translations.countries,translations.locale',
  ]);
  expect(receive.mock.calls).toEqual([['de'], ['fr'], ['es']]);
});

test('hears only of the confirmation that it asked for', () => {
  const addHandler = vi.spyOn(PushNotifications, 'addHandler').mockReturnValue({ removeHandler: nothing });
  const receive = vi.fn();
  version = '4.12';
  expect(subscribeConfirmationFeedback('5', receive)).toBeNull();
  version = '4.13';
  Session.data = null;
  subscribeConfirmationFeedback('5', receive);
  const [, handler, options] = addHandler.mock.calls[0] ?? [];
  expect(options).toEqual({ isExclusive: true, query: 'deviceConfirmationId=5' });
  handler?.({ deviceConfirmation: { id: '6' }, successful: true });
  handler?.({ deviceConfirmation: { id: '5' }, successful: false });
  expect(receive.mock.calls).toEqual([[false]]);
});
