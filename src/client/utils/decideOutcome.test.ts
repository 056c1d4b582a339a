/*
 * Checks how failed requests that move money are sorted into those surely not carried out and
 * those whose outcome is open. The tables pass a status and a parsed body straight to `isRefusal`.
 * The gateway and proxy tests start from a raw response instead, so `toServerException` takes part
 * in the result before `isUndone` judges it. In both, false means that the money may have moved.
 */
import { expect, test } from 'vitest';
import {
  ConnectionException,
  ServerMobileRestException,
  UnsendableHeaderException,
} from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { toServerException } from '@/rest/RestRequest';
import { isRefusal, isUndone } from './decideOutcome';

type Answer = [status: ResponseHttpStatus, body: JsonObject | null];

const { INVALID_REQUEST, TIMED_OUT, BAD_REQUEST, UNAUTHORIZED, FORBIDDEN, NOT_FOUND } = ResponseHttpStatus;
const { UNPROCESSABLE_ENTITY, INTERNAL_SERVER_ERROR, SERVICE_UNAVAILABLE } = ResponseHttpStatus;
/**
 * Errors of kind `general` are judged by their exception type alone, so this one is a refusal
 * while a `NullPointerException` is not.
 */
const balance = 'org.tesmar.model.banking.InsufficientBalanceException';

/**
 * The default text isn't JSON, like the page of a proxy rather than an answer of the server.
 */
const answerOf = (status: number, text = '<html>') => ({ status, text, getHeader: () => null });
const isRefusedBy = ([status, body]: Answer, isOnce = false) =>
  isRefusal(new ServerMobileRestException(status, body), isOnce);

test.each<Answer>([
  [UNPROCESSABLE_ENTITY, { code: 'validation' }],
  [UNAUTHORIZED, { code: 'loggedOut' }],
  [FORBIDDEN, { code: 'invalidPassword' }],
  [INTERNAL_SERVER_ERROR, { kind: 'payment', code: 'dailyAmountExceeded' }],
  [INTERNAL_SERVER_ERROR, { kind: 'general', exceptionType: balance }],
  [INTERNAL_SERVER_ERROR, { kind: 'redeemVoucher', code: 'notAllowedForVoucher', voucherStatus: 'expired' }],
  [INTERNAL_SERVER_ERROR, { kind: 'redeemVoucher', code: 'userBlocked' }],
  [INTERNAL_SERVER_ERROR, { kind: 'otp', code: 'errorSendingSms' }],
  [SERVICE_UNAVAILABLE, { code: 'smsSending', smsStatus: 'maxMessagesReached' }],
])('status %i with %j is a refusal, also of a request that is carried out only once', (...answer) => {
  // The first result is for an ordinary request, the second for one with `isOnce`.
  expect([isRefusedBy(answer), isRefusedBy(answer, true)]).toEqual([true, true]);
});

test.each<Answer>([
  [FORBIDDEN, { code: 'illegalAction' }],
  [FORBIDDEN, { code: 'permissionDenied' }],
  [NOT_FOUND, { entityType: 'Order' }],
])('status %i with %j may refuse only the resent copy of a request that is carried out once', (...answer) => {
  expect([isRefusedBy(answer), isRefusedBy(answer, true)]).toEqual([true, false]);
});

// The voucher status decides the last row: `redeemed` may be the work of an earlier copy of the
// request, whereas `expired`, in the first table with the same code, can't be.
test.each<Answer>([
  [INVALID_REQUEST, null],
  [TIMED_OUT, null],
  [BAD_REQUEST, null],
  [SERVICE_UNAVAILABLE, null],
  [INTERNAL_SERVER_ERROR, { kind: 'general', exceptionType: 'java.lang.NullPointerException' }],
  [INTERNAL_SERVER_ERROR, { kind: 'payment', code: 'unexpected' }],
  [INTERNAL_SERVER_ERROR, { kind: 'topUpVoucher', code: 'payment', paymentError: { code: 'unexpected' } }],
  [INTERNAL_SERVER_ERROR, { kind: 'redeemVoucher', code: 'notAllowedForVoucher', voucherStatus: 'redeemed' }],
])('status %i with %j leaves open whether the money has moved', (...answer) => {
  expect(isRefusedBy(answer)).toBe(false);
});

test.each([
  '<html><h1>Service unavailable</h1></html>',
  '{"code":503,"message":"Upstream request timeout"}',
  '{"kind":"Status","status":"Failure","message":"no endpoints available"}',
  '{"code":"upstreamTimeout"}',
  '',
])("a gateway's error page %j leaves open whether the money has moved", (text) => {
  // Comparing the filtered statuses with an empty list makes a failure name the ones wrongly taken
  // as undone.
  expect(
    [500, 502, 503, 504].filter((status) => isUndone(toServerException(answerOf(status, text)))),
  ).toEqual([]);
});

test('without a response, only a request that was never sent counts as refused', () => {
  expect(
    [new ConnectionException(), new UnsendableHeaderException('')].map((error) => isRefusal(error)),
  ).toEqual([false, true]);
});

test('a proxy that refuses a request has not passed it on, unless it only waited too long', () => {
  // The results follow the order of the statuses, so 408 and 502 are the two that stay open.
  expect([403, 408, 413, 429, 502].map((status) => isUndone(toServerException(answerOf(status))))).toEqual([
    true,
    false,
    true,
    true,
    false,
  ]);
});
