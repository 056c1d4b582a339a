import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import type { Place } from '@/client/utils/failureNotes';
import type { Outcome } from './frames/showOutcome';
import type { Page } from './Page';

/** The server may have carried out the last write of a page, although the response was lost. */
export interface Doubt {
  /**
   * Where the user can check; null if nowhere. By default on the page before a form. A page without fields is rebuilt at
   * once: so it needs null if it would send the request again by itself.
   */
  readonly checkAt?: Place | null | undefined;
}

/**
 * One opening of a page, from which the page is built anew each time the user comes back. So what the page must still
 * know then is kept here; a `HandOver` finds its value by this object.
 */
export class HistoryEntry {
  /** Null if the page is rebuilt when the user returns. */
  page: Page | null = null;
  /** The page was on screen before. */
  isRevisited = false;
  /** The page has moved money, or may have. Rebuilt, it doesn't offer to send the same again: see `createSentWidget`. */
  wasSent = false;
  /** The user was sent back to the web shop, or told that this payment of the shop has ended. */
  successUrlHandled = false;
  /** The outcome that the page shows in place of its content. */
  outcome: Outcome | null = null;
  /** Until a write succeeds, the page shows a warning each time the user comes back to it. */
  doubt: Doubt | null = null;
  /** The title that the page had when the user left it. */
  title = '';
  /** Where the page was scrolled to when the user left it. */
  scrollPosition = 0;
  /** The place of the control that the user has used last among all controls of the page; -1 for none. */
  usedControl = -1;
  /** The data have changed since the page was left: if it was kept, its list has to be reloaded. */
  isOutdated = false;

  constructor(
    readonly anchor: MobilePageAnchor,
    public parameters: Parameters = new Parameters(),
  ) {}
}
