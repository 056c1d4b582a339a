import { decideOutcome, type OutcomeRules } from '@/client/utils/decideOutcome';
import type { Subject } from '@/client/utils/Subject';
import { shell } from '@/client/utils/shell';
import type { Call } from '@/rest/ask';
import { UnknownOutcomeException } from '@/rest/model/errors/exceptions';
import { neverSettles } from '@/utils/neverSettles';
import { getLayout } from '../MainLayout';
import { awaitedOutcome } from '../notices/awaitedOutcome';
import type { Page } from '../Page';
import { withoutWayBack } from '../withoutWayBack';

export interface MoneyMove<Result> extends OutcomeRules<Result> {
  /** The notice of success for a user who goes elsewhere before the outcome is on screen. */
  readonly lateNotice: string | ((result: Result) => string);
  /** Names the payment in all notices on other pages. */
  readonly subject: Subject;
  /** Shows, in place of the form, that the outcome is unknown. */
  readonly onUnknown: () => void;
}

/** Loads what must be known about the present before `moveMoney` sends the request. Call `moveMoney` at once after it. */
export async function loadBeforeMove<Request, Result>(
  page: Page,
  call: Call<Request, Result>,
  parameters: NoInfer<Request>,
  subject: Subject,
): Promise<Result> {
  if (!page.canWrite()) return neverSettles();
  // A user who comes back meanwhile must not confirm the same again.
  page.entry.wasSent = true;
  try {
    return await withoutWayBack(page.loadForWrite(call, parameters, { subject, outlivesSession: true }));
  } finally {
    page.entry.wasSent = false;
  }
}

/**
 * Pages send requests that move money only by this function. The promise resolves when the server has carried the
 * request out. A refusal is thrown, and leaves the page as it is for another try.
 */
export async function moveMoney<Request, Result>(
  page: Page,
  call: Call<Request, Result>,
  parameters: NoInfer<Request>,
  { onUnknown, lateNotice, subject, ...rules }: MoneyMove<Result>,
): Promise<Result> {
  if (!page.canWrite()) return neverSettles();
  shell().notices.hideNotice();
  page.entry.wasSent = true;
  try {
    const send = () => decideOutcome(call(parameters), rules);
    const isHere = getLayout().isTurnOf(page);
    const answer = page.write(send, {}, { lateNotice, subject, outlivesSession: true });
    // After `loadBeforeMove`, the user may be on another page, which keeps its way back.
    const result = await (isHere ? withoutWayBack(answer) : answer);
    // Compare the entries: the user may have left the page and come back, so that another one was built in its place.
    const here = getLayout().getPendingPage() ?? getLayout().mainPanel.currentPage;
    if (here?.entry === page.entry) {
      awaitedOutcome.expect(subject, typeof lateNotice === 'function' ? lateNotice(result) : lateNotice);
    }
    return result;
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
