import type { Subject } from '@/client/utils/Subject';
import type { Html } from '@/utils/Html';
import { getLateNotices } from './getLateNotices';

interface Awaited {
  readonly subject: Subject;
  readonly text: string | Html;
  isPageComing: boolean;
}

let awaited: Awaited | null = null;

/**
 * The outcome of a payment, which the next page is going to show. If the user goes elsewhere before that page is on
 * screen, a notice tells it there.
 */
export const awaitedOutcome = {
  expect(subject: Subject, text: string | Html): void {
    awaited = { subject, text, isPageComing: false };
  },

  onPageOpened(): void {
    if (!awaited) return;
    const { subject, text, isPageComing } = awaited;
    awaited.isPageComing = true;
    if (!isPageComing) return;
    awaited = null;
    getLateNotices(subject).showInfo(text);
  },

  onPageShown(): void {
    awaited = null;
  },

  /** Now the page that sent the payment shows the outcome, unless an expired session opens the login page at once. */
  onPageDropped(): void {
    const dropped = awaited;
    setTimeout(() => {
      if (awaited === dropped) awaited = null;
    });
  },
};
