import { state } from '@/host/state';
import { getAnswerLinks, isAnswerLink, setAnswerLinks, setWaitingLink } from './waitingLink';

/**
 * Longer links, in characters, are ignored. Real ones can be long: that of an identity provider brings a whole step of a
 * wizard, and that of a payment site a signed statement.
 */
const LONGEST_LINK = 200 * 1024;

/** How the user opens a link in server content: by a tap, by Enter in a box, or by a choice from a list. */
const USER_EVENTS = ['click', 'submit', 'keydown', 'keypress', 'keyup', 'change'];

/**
 * Called by the phone and by server content with a link of the application's own scheme. Server content calls it while
 * one of these events is handled, so a link at any other time comes from outside.
 */
export function handleOpenURL(url: string): void {
  const { event } = window;
  take(url, null, event?.isTrusted === true && USER_EVENTS.includes(event.type));
}

/** Handles a scanned link as one from outside, since anybody can print a code. */
export function handleScannedURL(url: string): void {
  take(url, null, false);
}

/** Handles the link of a push message as one from outside, because on Android every application can send such messages. */
export function doHandleOpenURL(url: string, user?: string | null): void {
  take(url, user ?? null, false);
}

/** Stores the link until the core handles it, since the core may not run yet. */
function take(url: string, userId: string | null, isInside: boolean): void {
  if (url.length > LONGEST_LINK) return;
  if (isAnswerLink(url)) setAnswerLinks([...getAnswerLinks(), url]);
  else setWaitingLink({ url, userId, isInside });
  state.handleCustomURL?.();
}
