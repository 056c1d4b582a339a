import { decideOutcome, type OutcomeRules } from '@/client/utils/decideOutcome';
import { shell } from '@/client/utils/shell';
import type { Call } from '@/rest/ask';
import { UnknownOutcomeException } from '@/rest/model/errors/exceptions';
import type { Page } from '../Page';

export interface MoneyMove<Result> extends OutcomeRules<Result> {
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
  { onUnknown, ...rules }: MoneyMove<Result>,
): Promise<Result> {
  shell().notices.hideNotice();
  // The server carries out an `isOnce` request only once, even if it is sent again. So the page may be rebuilt from the
  // history, and then shows the current state of the payment or order.
  const wasSent = !rules.isOnce;
  try {
    const result = await page.write(() => decideOutcome(call(parameters), rules), {});
    page.entry.wasSent = wasSent;
    return result;
  } catch (error) {
    if (error instanceof UnknownOutcomeException) {
      page.entry.wasSent = wasSent;
      onUnknown();
    }
    throw error;
  }
}
