import { state } from '@/host/state';
import { getLocalStorage } from '@/host/storage';

const LINK = 'customUrlScheme';
const USER = 'customUrlUser';
/** Holds the stored link a second time if it came from the application or its server. Other links aren't trusted. */
const INSIDE = 'customUrlInside';
const BACKUP_LINK = 'backupCustomUrlScheme';
const BACKUP_USER = 'backupCustomUrlUser';

/**
 * Called by the phone and by server content with a link of the application's own scheme. Server content calls it while
 * a tap is handled, so a link at any other time comes from outside.
 */
export function handleOpenURL(url: string): void {
  take(url, null, window.event?.type === 'click' && window.event.isTrusted);
}

/** Handles a scanned link as one from outside, since anybody can print a code. */
export function handleScannedURL(url: string): void {
  take(url, null, false);
}

/** Handles the link of a push message, which the server sends. */
export function doHandleOpenURL(url: string, user?: string | null): void {
  take(url, user, true);
}

/** Stores the link until the core handles it, since the core may not run yet. */
function take(url: string, user: string | null | undefined, isInside: boolean): void {
  storeCustomURL(url, user);
  if (isInside) put(INSIDE, url);
  else if (getLocalStorage().getItem(INSIDE) === url) put(INSIDE, null);
  state.handleCustomURL?.();
}

/**
 * Stores a link and the user it is meant for. If it is for any user, the stored user of an older link is removed, or
 * the new link would wait for the wrong user.
 */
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

/**
 * Whether the link brings the result of a login at an identity provider. Storing it would overwrite a link that still
 * waits to be opened, so that one is kept as a backup.
 */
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
