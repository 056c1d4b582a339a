import { resolveCommand } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { findDueAnswer, isNewAnswer, postponeAnswers } from '@/client/utils/deliverSiteAnswer';
import { toHttpRequestData } from '@/client/utils/entities/operationParameters';
import { keepSiteAnswer } from '@/client/utils/store/siteAnswers';
import { host, type WaitingLink } from '@/host/HostLibrary';
import type { PageRedirectDescriptor } from './parseCustomUrl';

/** The links by which other sites send a user back, and the parameter that names what the user was doing. */
const COMMANDS: Readonly<Record<string, string>> = { externalRedirect: 'id', wizardExternalRedirect: 'key' };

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
  if (host.getWaitingLink()?.url === waiting?.url) host.setWaitingLink(null);
  if (!isNewAnswer(answer)) return;
  postponeAnswers(0);
  void keepSiteAnswer(answer).then((isStored) => {
    // Phones without a screen lock can't store secrets: they keep the link.
    if (!isStored && isNewAnswer(answer) && !host.getWaitingLink()) host.setWaitingLink(waiting);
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
