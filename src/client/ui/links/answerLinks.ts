import { resolveCommand } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { findDueAnswer, postponeAnswers } from '@/client/utils/deliverSiteAnswer';
import { toHttpRequestData } from '@/client/utils/entities/operationParameters';
import { keepSiteAnswer, SITE_COMMANDS, type SiteAnswer } from '@/client/utils/store/siteVisits';
import type { PageRedirectDescriptor } from './parseCustomUrl';

/** Keeps what the link brings from another site, if somebody went there from this phone. */
export function keepAnswer(link: PageRedirectDescriptor | null): void {
  const { parameters } = link ?? {};
  const command = link?.command as SiteAnswer['command'];
  const id = parameters?.getString(SITE_COMMANDS[command]);
  if (!parameters || !id) return;
  const token = command === 'externalRedirect' ? parameters.getString('token') : null;
  if (keepSiteAnswer({ command, id, token, data: toHttpRequestData(parameters) })) postponeAnswers(0);
}

/** The link to the page that sends the next answer to the server; null if there is none. */
export function getNextLink(isUrgent: boolean): PageRedirectDescriptor | null {
  if (isUrgent) postponeAnswers(0);
  const answer = findDueAnswer();
  if (!answer) return null;
  const { command, id } = answer;
  const [anchor] = resolveCommand(command);
  const parameters = Parameters.of({ [SITE_COMMANDS[command]]: id, isExternalRedirect: true });
  return anchor ? { command, parameters, anchor } : null;
}
