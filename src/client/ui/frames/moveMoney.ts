import { decideOutcome, type OutcomeRules } from '@/client/utils/decideOutcome';
import { shell } from '@/client/utils/shell';
import type { Call } from '@/rest/ask';
import { UnknownOutcomeException } from '@/rest/model/errors/exceptions';
import { neverSettles } from '@/utils/neverSettles';
import type { Page } from '../Page';
import { withoutWayBack } from '../withoutWayBack';

export interface MoneyMove<Result> extends OutcomeRules<Result> {
  /** The notice of success for a user who has left the page. If missing, the page shows the success itself. */
  readonly lateNotice?: string;
  /** Shows, in place of the form, that the outcome is unknown. */
  readonly onUnknown: () => void;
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
  page.entry.wasSent = true;
  try {
    const send = () => decideOutcome(call(parameters), rules);
    return await withoutWayBack(
      page.write(send, {}, { lateNotice: lateNotice ?? null, outlivesSession: true }),
    );
  } catch (error) {
    if (error instanceof UnknownOutcomeException) onUnknown();
    else page.entry.wasSent = false;
    throw error;
  } finally {
    // The server carries out an `isOnce` request only once, even if it is sent again. So the page may be rebuilt from
    // the history, and then shows the current state of the payment or order.
    if (rules.isOnce) page.entry.wasSent = false;
  }
}
