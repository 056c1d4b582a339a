import { ConnectionException, UnknownStatusException } from './exceptions';

/** The HTTP statuses of errors that the application handles, and two values for requests without a response. */
export const ResponseHttpStatus = {
  /** No response arrived. */
  INVALID_REQUEST: 0,
  /** The response didn't arrive in time. */
  TIMED_OUT: 1,
  UNAUTHORIZED: 401,
  FORBIDDEN: 403,
  NOT_FOUND: 404,
  CONFLICT: 409,
  UNPROCESSABLE_ENTITY: 422,
  INTERNAL_SERVER_ERROR: 500,
  SERVICE_UNAVAILABLE: 503,
  BAD_REQUEST: 400,
} as const;
export type ResponseHttpStatus = (typeof ResponseHttpStatus)[keyof typeof ResponseHttpStatus];

/** Throws an error for a status that isn't in the table. A proxy in front of the server may respond with any. */
export function fromStatus(status: number): ResponseHttpStatus {
  const known = Object.values(ResponseHttpStatus).find((value) => value === status);
  if (known !== undefined) return known;
  if (status >= 400 && status < 500) throw new UnknownStatusException(status);
  throw new ConnectionException(`The server's proxy answered with ${status}`);
}
