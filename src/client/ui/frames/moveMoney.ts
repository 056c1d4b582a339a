import { decideOutcome, type OutcomeRules } from '@/client/utils/decideOutcome';
import { shell } from '@/client/utils/shell';
import type { Call } from '@/rest/ask';
import { UnknownOutcomeException } from '@/rest/model/errors/exceptions';
import { neverSettles } from '@/utils/neverSettles';
import type { Page } from '../Page';
import { withoutWayBack } from '../withoutWayBack';

export interface MoneyMove<Result> extends OutcomeRules<Result> {
  /** Tells of the success when the page was left meanwhile. Without it the page does. */
  readonly lateNotice?: string;
  /** Shows in place of the form that nobody knows how it ended. */
  readonly onUnknown: () => void;
}

/** By their parameters, the pages in the history that would send again what they have sent. */
const sentPages = new WeakSet<Page['parameters']>();

/**
 * For a page that is built anew from the history: a link may have led the user away before the answer came. It leads
 * back in place of offering the same once more.
 */
export function wasSent({ parameters }: Page): boolean {
  return sentPages.has(parameters);
}

/**
 * The one way to write what moves money. The answer means that it was carried out; a refusal is thrown, and leaves the
 * page as it is for another try.
 */
export async function moveMoney<Request, Result>(
  page: Page,
  call: Call<Request, Result>,
  parameters: NoInfer<Request>,
  { onUnknown, lateNotice, ...rules }: MoneyMove<Result>,
): Promise<Result> {
  if (!page.canWrite()) return neverSettles();
  shell().notices.hideNotice();
  sentPages.add(page.parameters);
  try {
    return await withoutWayBack(
      page.write(decideOutcome(call, rules), parameters, { lateNotice: lateNotice ?? null }),
    );
  } catch (error) {
    if (error instanceof UnknownOutcomeException) onUnknown();
    else sentPages.delete(page.parameters);
    throw error;
  } finally {
    // The server tells how it stands now.
    if (rules.isOnce) sentPages.delete(page.parameters);
  }
}
