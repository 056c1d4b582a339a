import { MobilePageAnchor, resolveCommand } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { toRunParameter } from '@/client/utils/entities/operationParameters';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { isBlank } from '@/utils/MobileUtils';
import { parseParameters } from './parseParameters';
import { resolveLinkedEntityPage } from './resolveEntityPage';

/** What a link asks for. */
export interface PageRedirectDescriptor {
  readonly command: string;
  readonly parameters: Parameters;
  readonly anchor: MobilePageAnchor;
}

const PAY = 'pay';
const CONFIRM = 'confirm';
const OPERATION_COMMANDS = ['runOperation', 'externalRedirect', 'wizardExternalRedirect'];

/** Of a link to a custom operation, all other values are the operation's own. */
const OPERATION_MEMBERS = ['id', 'key', 'ownerId', 'scope', 'token', 'body', 'headers'];

/** Null for a link that leads to no page. One into the web opens outside the application. */
export function parseCustomUrl(link: string | null): PageRedirectDescriptor | null {
  if (link === null || isBlank(link)) return null;
  const [scheme = ''] = /^.*?:\/\//s.exec(link) ?? [];
  const [path = ''] = link.slice(scheme.length).split('?');
  const command = /pay\/|\/pay/.test(path) ? PAY : path;
  if (command !== PAY && /^https?:/i.test(scheme)) {
    ScriptBridge.openUrl(link);
    return null;
  }
  const anchor = findAnchor(command);
  if (!anchor) return null;
  const parameters = new Parameters();
  if (/\?|pay\/#\//.test(link)) {
    for (const [name, value] of readQuery(command, link)) parameters.set(name, value);
  }
  return leadToEntity({ command, parameters, anchor });
}

/** A command that several pages know is for the one on screen. */
function findAnchor(command: string): MobilePageAnchor | null {
  const anchors = resolveCommand(command);
  const current = shell().navigation.getCurrentAnchor();
  return (anchors.length === 1 ? anchors[0] : anchors.find((anchor) => anchor === current)) ?? null;
}

function readQuery(command: string, link: string): Iterable<[string, string]> {
  if (command === CONFIRM) return [['url', link]];
  const parameters = parseParameters(link);
  if (command === PAY) {
    const ticket = parameters.get('ticket');
    if (ticket !== undefined) return [['ticket', ticket]];
    return parameters.has('to') ? [['url', link]] : parameters;
  }
  if (!OPERATION_COMMANDS.includes(command)) return parameters;
  const own = [...parameters].map(([name, value]): [string, string] => [
    OPERATION_MEMBERS.includes(name) ? name : toRunParameter(name),
    value,
  ]);
  return command === 'externalRedirect' ? [['isExternalRedirect', 'true'], ...own] : own;
}

/** A point of sale has no list of notifications: it opens what the notification is about. */
function leadToEntity(link: PageRedirectDescriptor): PageRedirectDescriptor {
  if (!Configuration.isPosMode() || link.anchor !== MobilePageAnchor.NOTIFICATIONS) return link;
  return { ...link, ...resolveLinkedEntityPage(link.parameters) };
}
