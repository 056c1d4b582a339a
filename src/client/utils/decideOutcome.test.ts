import { expect, test } from 'vitest';
import {
  ConnectionException,
  ServerMobileRestException,
  UnsendableHeaderException,
} from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { isRefusal } from './decideOutcome';

type Answer = [status: ResponseHttpStatus, body: JsonObject | null];

const { INVALID_REQUEST, TIMED_OUT, BAD_REQUEST, UNAUTHORIZED, FORBIDDEN, NOT_FOUND } = ResponseHttpStatus;
const { UNPROCESSABLE_ENTITY, INTERNAL_SERVER_ERROR, SERVICE_UNAVAILABLE } = ResponseHttpStatus;
const balance = 'org.tesmar.model.banking.InsufficientBalanceException';

const isRefusedBy = ([status, body]: Answer, isOnce = false) =>
  isRefusal(new ServerMobileRestException(status, body), isOnce);

test.each<Answer>([
  [UNPROCESSABLE_ENTITY, { code: 'validation' }],
  [UNAUTHORIZED, { code: 'loggedOut' }],
  [FORBIDDEN, { code: 'invalidPassword' }],
  [INTERNAL_SERVER_ERROR, { kind: 'payment', code: 'dailyAmountExceeded' }],
  [INTERNAL_SERVER_ERROR, { kind: 'general', exceptionType: balance }],
  [INTERNAL_SERVER_ERROR, { kind: 'redeemVoucher', code: 'notAllowedForVoucher', voucherStatus: 'expired' }],
])('a %i with %j is a refusal, also of what can be done once', (...answer) => {
  expect([isRefusedBy(answer), isRefusedBy(answer, true)]).toEqual([true, true]);
});

test.each<Answer>([
  [FORBIDDEN, { code: 'illegalAction' }],
  [FORBIDDEN, { code: 'permissionDenied' }],
  [NOT_FOUND, { entityType: 'Order' }],
])('a %i with %j may refuse the copy of what can be done once', (...answer) => {
  expect([isRefusedBy(answer), isRefusedBy(answer, true)]).toEqual([true, false]);
});

test.each<Answer>([
  [INVALID_REQUEST, null],
  [TIMED_OUT, null],
  [BAD_REQUEST, null],
  [SERVICE_UNAVAILABLE, null],
  [INTERNAL_SERVER_ERROR, { kind: 'general', exceptionType: 'java.lang.NullPointerException' }],
  [INTERNAL_SERVER_ERROR, { kind: 'payment', code: 'unexpected' }],
  [INTERNAL_SERVER_ERROR, { kind: 'topUpVoucher', code: 'payment', paymentError: { code: 'unexpected' } }],
  [INTERNAL_SERVER_ERROR, { kind: 'redeemVoucher', code: 'notAllowedForVoucher', voucherStatus: 'redeemed' }],
])('a %i with %j leaves open whether the money has moved', (...answer) => {
  expect(isRefusedBy(answer)).toBe(false);
});

test('only what failed before it was sent is sure to be refused without an answer', () => {
  expect(
    [new ConnectionException(), new UnsendableHeaderException('')].map((error) => isRefusal(error)),
  ).toEqual([false, true]);
});
