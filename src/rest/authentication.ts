import { toBase64 } from '@/utils/bytes';
import { isBlank } from '@/utils/MobileUtils';
import { ForbiddenErrorCode, UnauthorizedErrorCode } from './model/enums';
import type { ServerMobileRestException } from './model/errors/exceptions';
import { ResponseHttpStatus } from './model/errors/ResponseHttpStatus';
import { RequestHeader } from './RequestHeader';
import { restSettings } from './restHooks';
import { isOnServer } from './rootAddress';

export type Header = readonly [name: string, value: string | null | undefined];

/** Tells the server that the request comes from the mobile application. */
const CHANNEL = 'mobile';

const guestHeaders = (): Header[] => [[RequestHeader.PREFERRED_LOCALE, restSettings.getGuestLocale()]];

/**
 * For each error by which the server refused or ended a session: the token of that session. It isn't stored in the
 * error itself, because errors are logged.
 */
const refusedSessions = new WeakMap<object, string | undefined>();

/** The error codes with which the server ends a session on this device. */
const ENDINGS: readonly unknown[] = [UnauthorizedErrorCode.LOGGED_OUT, ForbiddenErrorCode.DEVICE_PIN_REMOVED];

let headersOfMode: () => readonly Header[] = guestHeaders;

export function setBasicCredentials(principalType: string, principal: string, password: string): void {
  const headers: Header[] = [
    [RequestHeader.AUTHORIZATION, `Basic ${encodeBase64(`${principal}:${password}`)}`],
    [RequestHeader.PRINCIPAL_TYPE, principalType],
  ];
  headersOfMode = () => headers;
}

export function setSessionToken(token: string | null): void {
  headersOfMode = () => [[RequestHeader.SESSION_TOKEN, token]];
}

/** Authenticates this device as a point of sale. */
export function setAccessClientToken(token: string | null): void {
  headersOfMode = () => [[RequestHeader.ACCESS_CLIENT_TOKEN, token]];
}

/** The token of the session in which requests are sent; undefined without a session. */
export function getSessionToken(): string | undefined {
  return toHeaders(headersOfMode()).get(RequestHeader.SESSION_TOKEN);
}

export function clearAuthentication(): void {
  headersOfMode = guestHeaders;
}

export function getAuthenticationHeaders(): Header[] {
  return [[RequestHeader.CHANNEL, CHANNEL], ...headersOfMode()];
}

/**
 * If the error means that the server refused or ended the session, remembers the session token of the failed request.
 * The token is undefined if the request had none.
 */
export function noteRefusedSession(
  error: ServerMobileRestException,
  sentHeaders: ReadonlyMap<string, string> | undefined,
): void {
  const token = sentHeaders?.get(RequestHeader.SESSION_TOKEN);
  const isRefused = token !== undefined && error.status === ResponseHttpStatus.UNAUTHORIZED;
  if (isRefused || ENDINGS.includes(error.errorJson?.code)) refusedSessions.set(error, token);
}

/** Whether the server refused an earlier session, not the current one. */
export function isOfFormerSession(error: unknown): boolean {
  if (!(error instanceof Error) || !refusedSessions.has(error)) return false;
  return refusedSessions.get(error) !== getSessionToken();
}

/** The headers for an address that may be on another server: only the platform server gets credentials. */
export function getHeadersFor(address: string): ReadonlyMap<string, string> {
  return toHeaders(isOnServer(address) ? getAuthenticationHeaders() : []);
}

/** Builds the headers to send. Of those with the same name the last one counts; empty ones are left out. */
export function toHeaders(headers: readonly Header[]): ReadonlyMap<string, string> {
  return new Map(headers.flatMap(([name, value]) => (value && !isBlank(value) ? [[name, value]] : [])));
}

export function encodeBase64(text: string): string {
  return toBase64(new TextEncoder().encode(text));
}
