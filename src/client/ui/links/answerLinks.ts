import { resolveCommand } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { isNewAnswer, postponeAnswers } from '@/client/utils/deliverSiteAnswer';
import { toHttpRequestData } from '@/client/utils/entities/operationParameters';
import { keepSiteAnswer, type SiteAnswer } from '@/client/utils/store/siteAnswers';
import { host, type WaitingLink } from '@/host/HostLibrary';
import { isBlank } from '@/utils/MobileUtils';
import type { PageRedirectDescriptor } from './parseCustomUrl';

/** The links by which other sites send a user back, and the parameter that names what the user was doing. */
const COMMANDS: Readonly<Record<string, string>> = { externalRedirect: 'id', wizardExternalRedirect: 'key' };

const getId = ({ command, parameters }: PageRedirectDescriptor) =>
  parameters.getString(COMMANDS[command] ?? '') ?? '';

/** Whether the link brings another site's answer for the server. */
export function isAnswerLink(link: PageRedirectDescriptor): boolean {
  return !isBlank(getId(link));
}

/**
 * Keeps another site's answer apart from the stored link: it belongs to whoever went to that site, and no later link may
 * replace it.
 */
export function keepAnswer(link: PageRedirectDescriptor, waiting: WaitingLink | null): void {
  const { command, parameters } = link;
  const token = parameters.getString('token');
  const answer = { command, id: getId(link), token, data: toHttpRequestData(parameters) };
  host.setWaitingLink(null);
  if (!isNewAnswer(answer)) return;
  postponeAnswers(0);
  void keepSiteAnswer(answer).then((isStored) => {
    // Phones without a screen lock can't store secrets: they keep the link.
    if (!isStored && isNewAnswer(answer) && !host.getWaitingLink()) host.setWaitingLink(waiting);
  });
}

/** The link to the page that sends the answer to the server. */
export function toLink({ command, id }: SiteAnswer): PageRedirectDescriptor | null {
  const [anchor] = resolveCommand(command);
  const parameters = Parameters.of({ [COMMANDS[command] ?? '']: id, isExternalRedirect: true });
  return anchor ? { command, parameters, anchor } : null;
}
