import type { KeyValueStorage } from './HostLibrary';

const LIFETIME_DAYS = 1825;
const PAST = 'Thu, 01 Jan 1970 00:00:00 GMT';

export function supportsLocal(): boolean {
  try {
    return Boolean(window.localStorage);
  } catch {
    return false;
  }
}

export function getCookie(name: string): string | null {
  for (const part of document.cookie.split(';')) {
    const end = part.indexOf('=');
    if (end >= 0 && part.slice(0, end).trim() === name) return decodeURIComponent(part.slice(end + 1));
  }
  return null;
}

function writeCookie(name: string, value: string, expires: string): void {
  // biome-ignore lint/suspicious/noDocumentCookie: the storage of web views that offer no other
  document.cookie = `${name}=${value}; expires=${expires}`;
}

export function setCookie(name: string, value: string): void {
  const expires = new Date();
  expires.setDate(expires.getDate() + LIFETIME_DAYS);
  writeCookie(name, encodeURIComponent(value), expires.toUTCString());
}

/** Keeps values in cookies, for web views without local storage. */
export function cookieStorage(): KeyValueStorage {
  return {
    getItem: getCookie,
    setItem: setCookie,
    removeItem: (key) => writeCookie(key, '', PAST),
    clear() {
      for (const part of document.cookie.split(';')) writeCookie(part.split('=')[0]?.trim() ?? '', '', PAST);
    },
  };
}

let cookies: KeyValueStorage | undefined;

export function getLocalStorage(): KeyValueStorage {
  if (supportsLocal()) return window.localStorage;
  cookies ??= cookieStorage();
  return cookies;
}
