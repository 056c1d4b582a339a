import { LoggedUser } from '@/client/ui/LoggedUser';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Turn } from '@/client/utils/Turn';
import { ApiClient } from '@/rest/ApiClient';
import { getSessionToken } from '@/rest/authentication';
import { type ConnectAction, ConnectRequest, redirectFileOf } from '@/rest/ConnectRequest';
import { isFormerServer } from '@/rest/rootAddress';

/**
 * Where to look for the server when the user has typed an address: first at the address itself, then in a redirect
 * file on that site, which names the server's address.
 */
export function getCandidates(text: string): ConnectAction[] {
  const sites = /https?:\/\//i.test(text) ? [text] : [`https://${text}`, `http://${text}`];
  return [
    ...sites.map((address) => ({ address })),
    ...sites.map((address) => ({ address: redirectFileOf(address), isRedirectFile: true })),
  ];
}

export interface FoundServer {
  readonly rootUrl: string;
  /** False if http led to the server. */
  readonly isSecure: boolean;
}

/**
 * Null if no server responds. Clears the credentials first, because an unknown server must not receive them.
 */
export function findServer(text: string): Promise<FoundServer | null> {
  const token = getSessionToken();
  ApiClient.clearAuthentication();
  return new Promise((resolve) =>
    new ConnectRequest(getCandidates(text), (rootUrl, _error, isSecure) => {
      // Somebody else may have logged in meanwhile.
      if (token && Actor.current.kind === 'member' && !getSessionToken()) ApiClient.setSessionToken(token);
      resolve(rootUrl === null ? null : { rootUrl, isSecure });
    }).start(),
  );
}

/** Whether members of another server are stored, or may be: their data would be cleared. */
export async function losesMembers({ rootUrl }: FoundServer): Promise<boolean> {
  const former = await Configuration.findKeptServer();
  return !isFormerServer(rootUrl, former ?? '') && Configuration.mayHaveStoredUsers();
}

/**
 * The stored data belong to one server, so they're cleared when the user changes to another one.
 * @param page the server stays if the user leaves the page meanwhile: somebody may have logged in there since
 */
export async function changeServer(
  page: Pick<Turn, 'wait'>,
  appUrl: string,
  { rootUrl, isSecure }: FoundServer,
): Promise<void> {
  if (!isFormerServer(rootUrl, Configuration.getRootUrl() ?? '')) {
    LoggedUser.clearSession();
    await Configuration.clearAllData(page);
  }
  Configuration.setAppUrl(appUrl, rootUrl, isSecure);
}
