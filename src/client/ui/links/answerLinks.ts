import { resolveCommand } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { findDueAnswer, isSettled, postponeAnswers } from '@/client/utils/deliverSiteAnswer';
import { toHttpRequestData } from '@/client/utils/entities/operationParameters';
import { keepSiteAnswer } from '@/client/utils/store/siteAnswers';
import { host, type WaitingLink } from '@/host/HostLibrary';
import type { PageRedirectDescriptor } from './parseCustomUrl';

/** The links by which other sites send a user back, and the parameter that names what the user was doing. */
const COMMANDS: Readonly<Record<string, string>> = { externalRedirect: 'id', wizardExternalRedirect: 'key' };

/**
 * The link that stays, because phones without a screen lock can't store its answer. It is found again with each home
 * page, and must not bring the user back to a failing page each time.
 */
let onlyCopy: string | undefined;

/**
 * Keeps another site's answer apart from the stored link: it belongs to whoever went to that site, and no later link may
 * replace it.
 */
export function keepAnswer(
  { command, parameters }: PageRedirectDescriptor,
  waiting: WaitingLink | null,
): void {
  const id = parameters.getString(COMMANDS[command] ?? '') ?? '';
  const token = parameters.getString('token');
  const answer = { command, id, token, data: toHttpRequestData(parameters) };
  const dropLink = () => {
    if (host.getWaitingLink()?.url === waiting?.url) host.setWaitingLink(null);
  };
  if (isSettled(answer)) {
    dropLink();
    return;
  }
  if (waiting?.url !== onlyCopy) postponeAnswers(0);
  // The phone can end the application at any time: until the answer is stored, the link is the only copy.
  void keepSiteAnswer(answer).then((isStored) => {
    if (isStored || isSettled(answer)) dropLink();
    else onlyCopy = waiting?.url;
  });
}

/** The link to the page that sends the next answer to the server; null if there is none. */
export function getNextLink(isUrgent: boolean): PageRedirectDescriptor | null {
  if (isUrgent) postponeAnswers(0);
  const { command = '', id } = findDueAnswer() ?? {};
  const [anchor] = resolveCommand(command);
  const parameters = Parameters.of({ [COMMANDS[command] ?? '']: id, isExternalRedirect: true });
  return anchor ? { command, parameters, anchor } : null;
}
