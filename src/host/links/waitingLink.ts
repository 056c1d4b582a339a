import type { WaitingLink } from '@/host/HostLibrary';
import { getLocalStorage } from '@/host/storage';

/** The storage keys of a link's address, its user, the address again if the link came from inside, and its time. */
type Keys = readonly [url: string, user: string, inside: string, time: string];

const WAITING: Keys = ['customUrlScheme', 'customUrlUser', 'customUrlInside', 'customUrlTime'];
const BACKUP: Keys = [
  'backupCustomUrlScheme',
  'backupCustomUrlUser',
  'backupCustomUrlInside',
  'backupCustomUrlTime',
];

/** Addresses that bring what another site has answered, such as the proof of a payment, wait beside all other links. */
const ANSWERS = 'customUrlAnswers';

/** Links come from anybody, and long ones would fill the storage. */
const MOST_ANSWERS = 3;

export function isAnswerLink(url: string): boolean {
  return /^(?!https?:)[^?]*externalRedirect\?/i.test(url);
}

/** The addresses by which other sites have answered. */
export function getAnswerLinks(): readonly string[] {
  return JSON.parse(getLocalStorage().getItem(ANSWERS) ?? '[]');
}

export function setAnswerLinks(urls: readonly string[]): void {
  put(ANSWERS, urls.length > 0 && JSON.stringify(urls.slice(-MOST_ANSWERS)));
}

/**
 * The link that waits until the core can follow it. An answer that was stored in its place, as former versions did, joins
 * the others, and the link that it has replaced waits again.
 */
export function getWaitingLink(): WaitingLink | null {
  const link = read(WAITING);
  if (!link || !isAnswerLink(link.url)) return link;
  setAnswerLinks([...getAnswerLinks(), link.url]);
  write(WAITING, null);
  restoreCustomURLBackup();
  return getWaitingLink();
}

/** The new link may lead nowhere, so the one that it replaces is kept as a backup. */
export function setWaitingLink(link: WaitingLink | null): void {
  const waiting = getWaitingLink();
  if (link && waiting?.url !== link.url && !requiresCustomURLBackup(waiting?.url)) write(BACKUP, waiting);
  write(WAITING, link);
}

/** Stores a link that isn't trusted, and the user it is meant for. */
export function storeCustomURL(url: string, user?: string | null): void {
  setWaitingLink({ url, userId: user ?? null, isInside: false });
}

/** Whether the link brings the result of a login at an identity provider. It never replaces the backup. */
export function requiresCustomURLBackup(url?: string | null): boolean {
  return Boolean(url?.includes('identityProviderLogin'));
}

export function restoreCustomURLBackup(): void {
  const link = read(BACKUP);
  if (link) write(WAITING, link);
  write(BACKUP, null);
}

function read([url, user, inside, time]: Keys): WaitingLink | null {
  const storage = getLocalStorage();
  const link = storage.getItem(url);
  return link
    ? {
        url: link,
        userId: storage.getItem(user),
        isInside: storage.getItem(inside) === link,
        time: Number(storage.getItem(time)),
      }
    : null;
}

function write([url, user, inside, time]: Keys, link: WaitingLink | null): void {
  put(user, link?.userId);
  put(inside, link?.isInside && link.url);
  put(time, link && String(link.time ?? Date.now()));
  put(url, link?.url);
}

function put(key: string, value: string | false | null | undefined): void {
  if (value) getLocalStorage().setItem(key, value);
  else getLocalStorage().removeItem(key);
}
