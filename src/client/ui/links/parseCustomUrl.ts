import { type MobilePageAnchor, resolveCommand } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { getProviderVisit } from '@/client/utils/access/providerVisits';
import { toRunParameter } from '@/client/utils/entities/operationParameters';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { isBlank } from '@/utils/MobileUtils';
import { parseParameters } from './parseParameters';
import { resolveLinkedEntityPage } from './resolveEntityPage';

/** The page that a link opens, with the command and the parameters of the link. */
export interface PageRedirectDescriptor {
  readonly command: string;
  readonly parameters: Parameters;
  readonly anchor: MobilePageAnchor;
}

const PAY = 'pay';
const CONFIRM = 'confirm';
const OPERATION_COMMANDS = ['runOperation', 'externalRedirect', 'wizardExternalRedirect'];

/**
 * The parameters by which a link says which custom operation to run, and how. All others are passed to the operation.
 */
const OPERATION_MEMBERS = ['id', 'key', 'ownerId', 'scope', 'token', 'body', 'headers'];

/** Null for a link that opens no page. A web link is opened outside the application. */
export function parseCustomUrl(link: string): PageRedirectDescriptor | null {
  if (isBlank(link)) return null;
  const { scheme, path } = splitLink(link);
  const command = /pay\/|\/pay/.test(path) ? PAY : path;
  if (command !== PAY && /^https?:/i.test(scheme)) {
    ScriptBridge.openUrl(link);
    return null;
  }
  const anchor = findAnchor(command);
  if (!anchor) return null;
  const parameters = Parameters.ofLink(/\?|pay\/#\//.test(link) ? readQuery(command, link) : []);
  if (command === 'externalRedirect') parameters.setValue('isExternalRedirect', true);
  return leadToEntity({ command, parameters, anchor });
}

/** Whether the link opens the confirmation page, which can be shown before the server's data are loaded. */
export function isConfirmationLink(link: string): boolean {
  const anchors = resolveCommand(splitLink(link).path);
  return link.includes('confirm?') && anchors.length === 1 && anchors[0] === 'CONFIRM_OPERATION';
}

function splitLink(link: string): { readonly scheme: string; readonly path: string } {
  // Look for the scheme only at the start: further on, "://" is part of a parameter's value.
  const [scheme = ''] = /^[a-z\d+.-]+:\/\//i.exec(link) ?? [];
  const [path = ''] = link.slice(scheme.length).split('?');
  return { scheme, path };
}

/** If several pages handle the command, the link is for the one on screen. */
function findAnchor(command: string): MobilePageAnchor | null {
  const anchors = resolveCommand(command);
  const current = shell().navigation.getCurrentAnchor();
  const found = anchors.length === 1 ? anchors[0] : anchors.find((anchor) => anchor === current);
  return found ?? (isAwaitedLogin(command) ? 'LOGIN' : null);
}

/**
 * Whether the link ends a login that the user began on this phone with an identity provider. If the phone has closed
 * the application meanwhile, the page that sent the user to the provider is gone: the login page handles the link.
 */
function isAwaitedLogin(command: string): boolean {
  return command === 'identityProviderLogin' && getProviderVisit('login') !== null;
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
  return [...parameters].map(([name, value]) => [
    OPERATION_MEMBERS.includes(name) ? name : toRunParameter(name),
    value,
  ]);
}

/** A point of sale has no list of notifications: it opens what the notification is about. */
function leadToEntity(link: PageRedirectDescriptor): PageRedirectDescriptor {
  if (!Configuration.isPosMode() || link.anchor !== 'NOTIFICATIONS') return link;
  return { ...link, ...resolveLinkedEntityPage(link.parameters) };
}
