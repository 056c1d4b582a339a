import type {
  ConflictErrorCode,
  ErrorKind,
  ForbiddenErrorCode,
  InputErrorCode,
  UnauthorizedErrorCode,
  UnavailableErrorCode,
} from '@/rest/model/enums';
import type { ErrorBody, PaymentError } from '@/rest/model/errors/ErrorBody';
import type { InputError } from '@/rest/model/errors/InputError';

/** What a route throws to refuse a request, in the server's own form of errors. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly answer: object,
  ) {
    super(`Refused with ${status} ${JSON.stringify(answer)}`);
  }
}

export const unauthorized = (code: UnauthorizedErrorCode, more: ErrorBody = {}) =>
  new Refusal(401, { code, ...more });

export const forbidden = (code: ForbiddenErrorCode = 'permissionDenied', more: ErrorBody = {}) =>
  new Refusal(403, { code, ...more });

export const notFound = (entityType: string) => new Refusal(404, { entityType });

export const conflict = (code: ConflictErrorCode) => new Refusal(409, { code });

/** To refuse the values of form fields, use `Validation` instead. */
export const unprocessable = (code: InputErrorCode, more: InputError = {}) =>
  new Refusal(422, { code, ...more });

export const unreadable = () => unprocessable('dataConversion');

/** An error for what the business rules forbid. Each kind of error has its own codes. */
export const failure = (kind: ErrorKind, code: string, more: ErrorBody = {}) =>
  new Refusal(500, { kind, code, ...more });

export const unavailable = (code: UnavailableErrorCode, more: ErrorBody = {}) =>
  new Refusal(503, { code, ...more });

/** The ledger's refusal of a payment. When a voucher is bought or topped up, it is sent inside a voucher error. */
export class PaymentRefusal extends Refusal {
  constructor(readonly paymentError: PaymentError) {
    super(500, { kind: 'payment', ...paymentError });
  }
}

/** Returns the entity; throws a 404 if it is null or undefined. */
export function found<T>(thing: T | null | undefined, entityType: string): T {
  if (thing === null || thing === undefined) throw notFound(entityType);
  return thing;
}

/** Throws a 403 unless the request is allowed. */
export function permit(isAllowed: boolean): asserts isAllowed {
  if (!isAllowed) throw forbidden();
}

/** Throws a 409 if somebody has changed the entity since the user loaded its form. */
export function expectVersion(sent: number | null | undefined, current: number): void {
  if (sent !== current) throw conflict('staleEntity');
}
