import { Session } from '@/client/model/Session';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Configuration } from '@/client/utils/store/Configuration';
import { ApiClient } from '@/rest/ApiClient';
import { type ConnectAction, ConnectRequest, redirectFileOf } from '@/rest/ConnectRequest';
import { isSameServer } from '@/rest/rootAddress';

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

/**
 * Passes null to `receive` if no server responds. Clears the credentials first, because an unknown server must not
 * receive them.
 */
export function findServer(text: string, receive: (rootUrl: string | null) => void): void {
  ApiClient.clearAuthentication();
  new ConnectRequest(getCandidates(text), (rootUrl) => {
    if (Session.data) ApiClient.setSessionToken(Configuration.getSettings().lastSessionToken);
    receive(rootUrl);
  }).start();
}

/** The stored data belong to one server, so they're cleared when the user changes to another one. */
export async function changeServer(appUrl: string, rootUrl: string, done: () => void): Promise<void> {
  const use = () => {
    Configuration.setAppUrl(appUrl, rootUrl);
    done();
  };
  if (isSameServer(rootUrl, (await Configuration.findKeptServer()) ?? '')) {
    use();
    return;
  }
  LoggedUser.clearSession();
  Configuration.clearAllData(use);
}
