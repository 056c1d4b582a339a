import { decideOutcome, type OutcomeRules } from '@/client/utils/decideOutcome';
import { shell } from '@/client/utils/shell';
import type { Call } from '@/rest/ask';
import { UnknownOutcomeException } from '@/rest/model/errors/exceptions';
import { neverSettles } from '@/utils/neverSettles';
import type { Page } from '../Page';
import { withoutWayBack } from '../withoutWayBack';

export interface MoneyMove<Result> extends OutcomeRules<Result> {
  /** The notice of the success if the user has left the page. Without it, the page shows the success itself. */
  readonly lateNotice?: string;
  /** Shows, in place of the form, that the outcome is unknown. */
  readonly onUnknown: () => void;
}

/**
 * The parameters of pages whose request was sent: rebuilt from the history, these pages would offer to send it again.
 */
const sentPages = new WeakSet<Page['parameters']>();

/**
 * For a page that is rebuilt from the history, after a link has taken the user away before the response came. If its
 * request was sent, the page goes back instead of offering the same payment again.
 */
export function wasSent({ parameters }: Page): boolean {
  return sentPages.has(parameters);
}

/**
 * Pages send requests that move money only by this function. The promise resolves when the server has carried the
 * request out. A refusal is thrown, and leaves the page as it is for another try.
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
    // The server carries such a request out only once, so the form may be offered again: the rebuilt page shows the
    // current state.
    if (rules.isOnce) sentPages.delete(page.parameters);
  }
}
