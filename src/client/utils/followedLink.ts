import { host, type WaitingLink } from '@/host/HostLibrary';
import { isLogout } from './errorQueries';

/**
 * The link that a member has just followed, until a page has got the first response after that. If the session has ended
 * while the phone slept, the application learns it only then.
 */
let followed: WaitingLink | null = null;

export function noteFollowedLink(link: WaitingLink): void {
  followed = link;
}

/** @param error the error if a page's request has failed */
export function settleFollowedLink(error?: unknown): void {
  if (!isLogout(error)) followed = null;
}

/** Called when the session turns out to be over: the link waits for the next login of this member. */
export function keepFollowedLink(userId: string | null): void {
  if (followed) host.setWaitingLink({ ...followed, userId });
  followed = null;
}
