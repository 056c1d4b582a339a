/*
 * Checks two decisions about payments: the status and text that a payment's state leads to, and
 * whether a server answer lags behind what is already known. Both run as tables of small literal
 * transactions. The first compares finished wording, so the texts are put into the host before the
 * cases run.
 */
import { beforeAll, expect, it } from 'vitest';
import { host } from '@/host/HostLibrary';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { readBundle } from '../../../../scripts/keys.mjs';
import { getPaymentOutcome, isOutdated } from './outcomes';

beforeAll(() => {
  Object.assign(host, { keys: readBundle().texts });
});

// No case passes a kind, so only the plan and the authorization decide. The last row shows their
// order: a pending authorization wins over an open plan.
it.each<[Transaction, string, string]>([
  [{}, 'accepted', 'The payment was successful'],
  [{ scheduledPaymentStatus: 'open' }, 'accepted', 'This scheduled payment will be automatically processed'],
  [{ recurringPaymentStatus: 'open' }, 'accepted', 'This scheduled payment will be automatically processed'],
  [
    { scheduledPaymentStatus: 'blocked' },
    'waiting',
    'This scheduled payment will no longer be automatically processed',
  ],
  [{ recurringPaymentStatus: 'blocked' }, 'waiting', 'This recurring payment has been blocked'],
  [{ scheduledPaymentStatus: 'closed' }, 'accepted', 'The payment was successful'],
  [
    { scheduledPaymentStatus: 'open', authorizationStatus: 'pending' },
    'waiting',
    'The payment has been submitted to further authorization',
  ],
])('says of a payment with %o that it is %s: %s', (transaction, status, text) => {
  expect(getPaymentOutcome(transaction, undefined)).toEqual({ status, text });
});

const pending = { authorizationStatus: 'pending' } as const;

// In the third row the known ticket is processed but says nothing of an authorization, so a
// pending answer is news and not outdated.
it.each<[known: Transaction, answer: Transaction, expected: boolean]>([
  [{ ticketStatus: 'processed' }, { ticketStatus: 'approved' }, true],
  [{ ticketStatus: 'approved' }, { ticketStatus: 'open' }, false],
  [{ ticketStatus: 'processed' }, { ticketStatus: 'processed', transaction: pending }, false],
  [{ authorizationStatus: 'denied' }, pending, true],
  [pending, pending, false],
])('knows %o, so that the answer %o is outdated: %s', (known, answer, expected) => {
  expect(isOutdated({ transaction: answer }, { transaction: known })).toBe(expected);
});
