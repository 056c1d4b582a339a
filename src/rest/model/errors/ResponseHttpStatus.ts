import { ConnectionException } from './exceptions';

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

/** With these statuses a proxy responds while the server is away. */
const GATEWAY_STATUSES: readonly number[] = [502, 504];

export function fromStatus(status: number): ResponseHttpStatus {
  const known = Object.values(ResponseHttpStatus).find((value) => value === status);
  if (known === undefined) {
    if (GATEWAY_STATUSES.includes(status)) {
      throw new ConnectionException(`The server's proxy answered with ${status}`);
    }
    throw new Error(
      `Unsupported HTTP Status code received from server: ${status}. Please add the corresponding status to this class and register a handler for it in the MobileErrorHandler class`,
    );
  }
  return known;
}
