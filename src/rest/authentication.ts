import { toBase64 } from '@/utils/bytes';
import { isBlank } from '@/utils/MobileUtils';
import { restSettings } from './restHooks';
import { isOnServer } from './rootAddress';

export type Header = readonly [name: string, value: string | null | undefined];

/** By which way the application talks to the server; the server tells its clients apart by it. */
const CHANNEL = 'mobile';

const guestHeaders = (): Header[] => [['Preferred-Locale', restSettings.getGuestLocale()]];

let headersOfMode: () => readonly Header[] = guestHeaders;

export function setBasicCredentials(principalType: string, principal: string, password: string): void {
  const headers: Header[] = [
    ['Authorization', `Basic ${encodeBase64(`${principal}:${password}`)}`],
    ['Principal-Type', principalType],
  ];
  headersOfMode = () => headers;
}

export function setSessionToken(token: string | null): void {
  headersOfMode = () => [['Session-Token', token]];
}

/** Authenticates as the point of sale that this device is. */
export function setAccessClientToken(token: string | null): void {
  headersOfMode = () => [['Access-Client-Token', token]];
}

export function clearAuthentication(): void {
  headersOfMode = guestHeaders;
}

export function getAuthenticationHeaders(): Header[] {
  return [['Channel', CHANNEL], ...headersOfMode()];
}

/** For addresses that come from outside: a foreign server gets no header of ours. */
export function getHeadersFor(address: string): ReadonlyMap<string, string> {
  return toHeaders(isOnServer(address) ? getAuthenticationHeaders() : []);
}

/** Of headers with the same name the last counts; those without a value aren't sent. */
export function toHeaders(headers: readonly Header[]): ReadonlyMap<string, string> {
  return new Map(headers.flatMap(([name, value]) => (value && !isBlank(value) ? [[name, value]] : [])));
}

export function encodeBase64(text: string): string {
  return toBase64(new TextEncoder().encode(text));
}
