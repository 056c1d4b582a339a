/*
 * Runs announcePayment with real API classes, conversion, formatting and texts, and replaces what
 * lies at both ends. ApiClient.sendRequest is mocked to answer at once, and the shell consists of
 * two mocks that record the notice and the page opened by a tap. A case gives the notification,
 * the server's answer, the expected text and the expected id.
 */
import '@/host/library';
import { expect, test, vi } from 'vitest';
import { type CircleNotice, installShell, type Shell } from '@/client/utils/shell';
import { unbroken } from '@/client/utils/text/unbroken';
import { ApiClient } from '@/rest/ApiClient';
import { ConnectionException } from '@/rest/model/errors/exceptions';
import { readBundle } from '../../../../scripts/keys.mjs';
import { announcePayment, type PushedNotification } from './announcePayment';

const open = vi.fn();
const showCircleNotification = vi.fn<(notice: CircleNotice) => void>();
Object.assign(window, { keys: readBundle().texts });
// The cast is needed because this shell has two functions and no popups or other handlers: code
// that reached for more would fail here.
installShell(() => ({ notices: { showCircleNotification }, navigation: { open } }) as unknown as Shell);

const euro = { prefix: '€ ', decimalDigits: 2 };
const ben = { kind: 'user', user: { display: 'Ben <b>' } };
const pool = { kind: 'system', type: { name: 'Pool' }, number: '7' };
/**
 * Goes through the same function as the amount in the notice, so the expected text holds the same
 * characters.
 */
const shownAmount = unbroken('€ 5,00');
const payment = { amount: '5', currency: euro, from: ben, to: pool, transfer: { id: '9' } };
const received = {
  type: 'paymentReceived',
  entityType: 'transaction',
  entityId: '1',
  message: 'Paid',
} as const;

/**
 * A null text means that no notice appears, a null id that a tap opens nothing.
 */
type Case = [notification: PushedNotification, answer: object, text: string | null, opened: string | null];

// A transaction opens its transfer's id, 9, while a transfer opens the entity id of the
// notification, 1.
test.each<Case>([
  [received, payment, `From: Ben &lt;b&gt;<br>Amount: ${shownAmount}`, '9'],
  [
    { ...received, type: 'allNonSmsPerformedPayments', entityType: 'transfer' },
    payment,
    `To: Pool - 7<br>Amount: ${shownAmount}`,
    '1',
  ],
  [received, { ...payment, from: undefined }, 'Paid', '9'],
  [received, new ConnectionException(), 'Paid', null],
  [{ ...received, message: ' ' }, new ConnectionException(), null, null],
  [{ ...received, entityType: 'voucher' }, payment, null, null],
  [{ ...received, type: 'adExpired' }, payment, null, null],
])('%j with the response %j shows: %s, and opens %s', async (notification, answer, text, opened) => {
  // Without this, lastCall could still hold the notice of the former case.
  vi.clearAllMocks();
  vi.spyOn(ApiClient, 'sendRequest').mockImplementation(({ callback, convert }) =>
    answer instanceof Error ? callback.onFailure(answer) : callback.onSuccess(convert(answer)),
  );
  await announcePayment(notification, ['paymentReceived', 'allNonSmsPerformedPayments'], 10_000);
  const notice = showCircleNotification.mock.lastCall?.[0];
  expect(notice ? String(notice.description) : null).toBe(text);
  notice?.tapAction?.();
  expect(open.mock.lastCall?.[1].getString('id') ?? null).toBe(opened);
});
