import { state } from '@/host/state';
import { getLocalStorage } from '@/host/storage';

const LINK = 'customUrlScheme';
const USER = 'customUrlUser';
/** Repeats the stored link when the application itself brought it. Anybody can write the others. */
const INSIDE = 'customUrlInside';
const BACKUP_LINK = 'backupCustomUrlScheme';
const BACKUP_USER = 'backupCustomUrlUser';

/**
 * The phone and server content bring a link of the application's own scheme here. Server content does it
 * while a tap on it is handled; what comes at any other time comes from outside.
 */
export function handleOpenURL(url: string): void {
  take(url, null, window.event?.type === 'click' && window.event.isTrusted);
}

/** Anybody can print a code. */
export function handleScannedURL(url: string): void {
  take(url, null, false);
}

/** A push message of the server brings a link. */
export function doHandleOpenURL(url: string, user?: string | null): void {
  take(url, user, true);
}

/** The link stays stored until the core takes it: before the core runs, nobody hears the call. */
function take(url: string, user: string | null | undefined, isInside: boolean): void {
  storeCustomURL(url, user);
  if (isInside) put(INSIDE, url);
  else if (getLocalStorage().getItem(INSIDE) === url) put(INSIDE, null);
  state.handleCustomURL?.();
}

/** A link and its user go together: the user of an older link would keep a new one from its reader. */
export function storeCustomURL(url: string, user?: string | null): void {
  const storage = getLocalStorage();
  const waiting = storage.getItem(LINK);
  if (waiting && requiresCustomURLBackup(url)) {
    put(BACKUP_LINK, waiting);
    put(BACKUP_USER, storage.getItem(USER));
  }
  put(LINK, url);
  put(USER, user);
}

/** Login through an identity provider comes back by a link of its own, while another one may be waiting. */
export function requiresCustomURLBackup(url?: string | null): boolean {
  return Boolean(url?.includes('identityProviderLogin'));
}

export function restoreCustomURLBackup(): void {
  const storage = getLocalStorage();
  const link = storage.getItem(BACKUP_LINK);
  const user = storage.getItem(BACKUP_USER);
  if (link) put(LINK, link);
  if (link || user) put(USER, user);
  put(BACKUP_LINK, null);
  put(BACKUP_USER, null);
}

function put(key: string, value: string | null | undefined): void {
  if (value) getLocalStorage().setItem(key, value);
  else getLocalStorage().removeItem(key);
}
