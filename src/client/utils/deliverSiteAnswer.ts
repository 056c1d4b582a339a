import type { ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { isRefusal } from './decideOutcome';
import { getSiteAnswers, nameOf, type SiteAnswer, settleSiteAnswer } from './store/siteVisits';

/** After a failure, answers aren't sent by themselves for this time, in ms: the user must be able to go on. */
const PAUSE = 60_000;

/** The names of the answers whose requests are in flight. */
const sending = new Set<string>();

/** By `performance.now()`, because the phone's clock may be put back. */
let restsUntil = 0;

const getUnsent = () => getSiteAnswers().filter((answer) => !sending.has(nameOf(answer)));

/**
 * What a site to which the current user went has answered last, as long as the server doesn't have it.
 * @param id names the callback of a custom operation, or the execution of a wizard
 */
export function findSiteAnswer(id: string): SiteAnswer | undefined {
  return getUnsent()
    .filter((answer) => answer.id === id)
    .pop();
}

/** The newest of these answers, unless answers rest after a failure. */
export function findDueAnswer(): SiteAnswer | undefined {
  return performance.now() < restsUntil ? undefined : getUnsent().pop();
}

export function postponeAnswers(time = PAUSE): void {
  restsUntil = performance.now() + time;
}

/**
 * Waits for the request that delivers the answer, which stays stored until the server has taken or refused it.
 * @param isOver whether the server needs no further answer: one that is the same then counts as a copy
 */
export async function deliverSiteAnswer<Result>(
  answer: SiteAnswer,
  delivery: Promise<Result>,
  isOver: (result: Result) => boolean = () => true,
): Promise<Result> {
  const name = nameOf(answer);
  sending.add(name);
  try {
    const result = await delivery;
    settleSiteAnswer(answer, isOver(result) ? 'taken' : 'open');
    return result;
  } catch (error) {
    if (isFinal(error)) settleSiteAnswer(answer, 'refused');
    throw error;
  } finally {
    sending.delete(name);
  }
}

/** Whether the server refuses the answer itself, and not the user, who may only have to log in again. */
export function isFinal(error: unknown): boolean {
  if (!isRefusal(error)) return false;
  const { status } = error as ServerMobileRestException;
  const isAboutUser =
    status === ResponseHttpStatus.UNAUTHORIZED ||
    (status === ResponseHttpStatus.FORBIDDEN && isRefusal(error, true));
  return !isAboutUser;
}
