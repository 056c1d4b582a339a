import type { KeyValueStorage } from './HostLibrary';

export const CACHE_KEY_PREFIX = 'cssCacheKey_';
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

/** Keeps values in cookies, for web views without local storage. What is refused there, too, lasts as long as this object. */
export function cookieStorage(): KeyValueStorage {
  const refused = new Map<string, string>();
  return {
    getItem: (key) => refused.get(key) ?? getCookie(key),
    setItem(key, value) {
      setCookie(key, value);
      const isStored = getCookie(key) === value;
      if (isStored) refused.delete(key);
      else refused.set(key, value);
      return isStored;
    },
    removeItem(key) {
      refused.delete(key);
      writeCookie(key, '', PAST);
    },
    clear() {
      refused.clear();
      for (const part of document.cookie.split(';')) writeCookie(part.split('=')[0]?.trim() ?? '', '', PAST);
    },
  };
}

function succeeds(change: () => void): boolean {
  try {
    change();
    return true;
  } catch {
    return false;
  }
}

/** The local storage. What it refuses lasts until the application ends, so that nothing has to stop for it. */
function lenientStorage(): KeyValueStorage {
  /** By key; null for one that couldn't be removed. */
  const refused = new Map<string, string | null>();

  function put(key: string, value: string | null, change: () => void): boolean {
    const isStored = succeeds(change);
    if (isStored) refused.delete(key);
    else refused.set(key, value);
    return isStored;
  }

  const removeItem = (key: string) => void put(key, null, () => window.localStorage.removeItem(key));

  return {
    getItem(key) {
      const value = refused.get(key);
      return value === undefined ? window.localStorage.getItem(key) : value;
    },
    setItem(key, value) {
      const set = () => window.localStorage.setItem(key, value);
      if (put(key, value, set)) return true;
      removeStoredLessEntries();
      return put(key, value, set);
    },
    removeItem,
    clear: () => [...Object.keys(window.localStorage), ...refused.keys()].forEach(removeItem),
  };
}

let storage: KeyValueStorage | undefined;

export function getLocalStorage(): KeyValueStorage {
  storage ??= supportsLocal() ? lenientStorage() : cookieStorage();
  return storage;
}

/**
 * Removes all stored themes but those with the given hashes. Nothing is removed from cookies, which replace a missing
 * local storage and can't be listed.
 */
export function removeStoredLessEntries(kept: readonly string[] = []): void {
  for (const key of Object.keys(window.localStorage)) {
    const isTheme = key.startsWith(CACHE_KEY_PREFIX);
    if (isTheme && !kept.includes(key.slice(CACHE_KEY_PREFIX.length))) getLocalStorage().removeItem(key);
  }
}
