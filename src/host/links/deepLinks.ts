import { state } from '@/host/state';
import { setWaitingLink } from './waitingLink';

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
  take(url, user ?? null, true);
}

/** Stores the link until the core handles it, since the core may not run yet. */
function take(url: string, userId: string | null, isInside: boolean): void {
  setWaitingLink({ url, userId, isInside });
  state.handleCustomURL?.();
}
