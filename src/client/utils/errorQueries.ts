import {
  ConflictErrorCode,
  ErrorKind,
  ForbiddenErrorCode,
  InitializeNfcErrorCode,
  InputErrorCode,
  PersonalizeNfcErrorCode,
  UnauthorizedErrorCode,
} from '@/rest/model/enums';
import type { ErrorBody } from '@/rest/model/errors/ErrorBody';
import {
  ConnectionException,
  InvalidAmountException,
  InvalidNumberException,
  InvalidPeriodException,
  isAnswered,
  NumberMustBePositiveException,
  ServerMobileRestException,
  UnknownStatusException,
  UnsendableHeaderException,
  UserNotFoundException,
} from '@/rest/model/errors/exceptions';
import type { InputError } from '@/rest/model/errors/InputError';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { RequestHeader } from '@/rest/RequestHeader';
import { Configuration } from './store/Configuration';

// Names of exception classes on the server, which it sends with an error.
export const INSUFFICIENT_BALANCE = 'org.tesmar.model.banking.InsufficientBalanceException';
const TOKEN_IN_USE = 'org.tesmar.model.access.TokenAlreadyInUseException';

/** The error kind by which older servers report that a one-time password couldn't be sent. */
export const OTP = 'otp';

const POS_ACCESS_CODES: readonly string[] = [
  UnauthorizedErrorCode.INVALID_NETWORK,
  UnauthorizedErrorCode.UNAUTHORIZED_ADDRESS,
  UnauthorizedErrorCode.INVALID_ACCESS_CLIENT,
  UnauthorizedErrorCode.BLOCKED_ACCESS_CLIENT,
];

/** The body of an error response with this status; null for any other error. */
export function getBody(error: unknown, status: ResponseHttpStatus): ErrorBody | null {
  return isStatus(error, status)
    ? ((error as ServerMobileRestException).errorJson as ErrorBody | null)
    : null;
}

/** Whether the line or the server has failed. That says nothing about what the user has asked for. */
export function isBreakdown(error: unknown): boolean {
  if (error instanceof ServerMobileRestException) {
    return !isAnswered(error) || error.status >= ResponseHttpStatus.INTERNAL_SERVER_ERROR;
  }
  return error instanceof ConnectionException || error instanceof UnknownStatusException;
}

export function isStatus(error: unknown, status: ResponseHttpStatus): boolean {
  return error instanceof ServerMobileRestException && error.status === status;
}

/**
 * For a `catch`: returns null if the server responded "not found", and rethrows any other error. While the server is
 * away, a proxy may respond with the same status, but without a body.
 */
export function nullIfNotFound(error: unknown): null {
  if (getBody(error, ResponseHttpStatus.NOT_FOUND)) return null;
  throw error;
}

/** For a `catch`, like `nullIfNotFound`: for what the user may not see. */
export function nullIfForbidden(error: unknown): null {
  if (isStatus(error, ResponseHttpStatus.FORBIDDEN)) return null;
  throw error;
}

export function isValidationError(error: unknown): boolean {
  return getBody(error, ResponseHttpStatus.UNPROCESSABLE_ENTITY)?.code === InputErrorCode.VALIDATION;
}

/**
 * Whether a form field threw the error because its value is invalid. Callers that have hidden the form show it again,
 * so that the user can correct the field.
 */
export function isUnreadableField(error: unknown): boolean {
  const types = [
    InvalidAmountException,
    InvalidNumberException,
    InvalidPeriodException,
    NumberMustBePositiveException,
    UserNotFoundException,
  ];
  return types.some((type) => error instanceof type);
}

/** Whether the user has to correct a field of the form, and not only the credential that was asked for after it. */
export function refusesFields({ properties = [], customFields = [] }: InputError): boolean {
  return [...properties, ...customFields].some((name) => name !== 'confirmationPassword');
}

/** Whether somebody else has changed the same thing since the user has loaded it. */
export function isStale(error: unknown): boolean {
  return getBody(error, ResponseHttpStatus.CONFLICT)?.code === ConflictErrorCode.STALE_ENTITY;
}

export function isPermissionDeniedError(error: unknown): boolean {
  return getBody(error, ResponseHttpStatus.FORBIDDEN)?.code === ForbiddenErrorCode.PERMISSION_DENIED;
}

/** Whether the server refused the credential, or the credential holds characters that can't be sent. */
export function isInvalidPassword(error: unknown): boolean {
  if (error instanceof UnsendableHeaderException) return error.header === RequestHeader.CONFIRMATION_PASSWORD;
  return getBody(error, ResponseHttpStatus.FORBIDDEN)?.code === ForbiddenErrorCode.INVALID_PASSWORD;
}

export function isInternalErrorOfKind(error: unknown, kind: ErrorKind): boolean {
  return getBody(error, ResponseHttpStatus.INTERNAL_SERVER_ERROR)?.kind === kind;
}

/** Whether the server reports that the session has ended. */
export function isLogout(error: unknown): boolean {
  return getBody(error, ResponseHttpStatus.UNAUTHORIZED)?.code === UnauthorizedErrorCode.LOGGED_OUT;
}

/** Whether the card is already assigned to a user. */
export function isTokenInUse(error: unknown): boolean {
  const body = getBody(error, ResponseHttpStatus.INTERNAL_SERVER_ERROR);
  if (body?.kind === ErrorKind.GENERAL) return body.exceptionType === TOKEN_IN_USE;
  if (body?.kind === ErrorKind.INITIALIZE_NFC) return body.code === InitializeNfcErrorCode.TOKEN_IN_USE;
  return body?.kind === ErrorKind.PERSONALIZE_NFC && body.code === PersonalizeNfcErrorCode.TOKEN_IN_USE;
}

/** Whether the server no longer accepts this device as a point of sale. */
export function isPosAccessError(error: unknown): boolean {
  const code = getBody(error, ResponseHttpStatus.UNAUTHORIZED)?.code;
  return Configuration.isPosMode() && code !== undefined && POS_ACCESS_CODES.includes(code);
}
