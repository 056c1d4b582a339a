import type { ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { isRefusal } from './decideOutcome';
import { getBody } from './errorQueries';
import {
  dropSiteAnswer,
  getSiteAnswers,
  isKept,
  type KeptAnswer,
  nameOf,
  type SiteAnswer,
} from './store/siteAnswers';

/** For how long an answer is sent again to a server that fails each time, in ms. */
const LONGEST_TRY = 24 * 60 * 60_000;

/** After a failure, answers aren't sent by themselves for this time, in ms: the user must be able to go on. */
const PAUSE = 60_000;

/** The names of the answers that are being sent, or were settled since the start. */
const handled = new Set<string>();

let restsUntil = 0;

/** False for an answer that the server has, or is getting. */
function isNewAnswer(answer: SiteAnswer): boolean {
  return !handled.has(nameOf(answer));
}

/** True for a copy of an answer that the server has taken or refused. */
export function isSettled(answer: SiteAnswer): boolean {
  return !isNewAnswer(answer) && !isKept(answer);
}

/**
 * What a site to which the current user went has answered, as long as the server doesn't have it.
 * @param id names the callback of a custom operation, or the execution of a wizard
 */
export function findSiteAnswer(id: string): KeptAnswer | undefined {
  return getSiteAnswers().find((answer) => answer.id === id && isNewAnswer(answer));
}

/** The newest of these answers, unless answers rest after a failure. */
export function findDueAnswer(): KeptAnswer | undefined {
  return Date.now() < restsUntil ? undefined : getSiteAnswers().filter(isNewAnswer).pop();
}

export function postponeAnswers(time = PAUSE): void {
  restsUntil = Date.now() + time;
}

/** Waits for the request that delivers the answer, which stays stored until the server has taken or refused it. */
export async function deliverSiteAnswer<Result>(
  answer: KeptAnswer,
  delivery: Promise<Result>,
): Promise<Result> {
  handled.add(nameOf(answer));
  try {
    const result = await delivery;
    dropSiteAnswer(answer);
    return result;
  } catch (error) {
    const hasFailed = getBody(error, ResponseHttpStatus.INTERNAL_SERVER_ERROR) !== null;
    if (isFinal(error) || (hasFailed && Date.now() - answer.since > LONGEST_TRY)) dropSiteAnswer(answer);
    else handled.delete(nameOf(answer));
    throw error;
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
