import { Session } from '@/client/model/Session';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Configuration } from '@/client/utils/store/Configuration';
import { ApiClient } from '@/rest/ApiClient';
import { type ConnectAction, ConnectRequest, redirectFileOf } from '@/rest/ConnectRequest';
import { isSameServer } from '@/rest/rootAddress';

/**
 * Where the server behind a typed address may be found, the likeliest place first: at the address itself, or where a
 * file on that site says that it has gone.
 */
export function getCandidates(text: string): ConnectAction[] {
  const sites = /https?:\/\//i.test(text) ? [text] : [`https://${text}`, `http://${text}`];
  return [
    ...sites.map((address) => ({ address })),
    ...sites.map((address) => ({ address: redirectFileOf(address), isRedirectFile: true })),
  ];
}

/** Null when no server answers. Servers that nobody knows yet are shown no credentials. */
export function findServer(text: string, receive: (rootUrl: string | null) => void): void {
  ApiClient.clearAuthentication();
  new ConnectRequest(getCandidates(text), (rootUrl) => {
    if (Session.data) ApiClient.setSessionToken(Configuration.getSettings().lastSessionToken);
    receive(rootUrl);
  }).start();
}

/** What the phone remembers belongs to its server: another server begins with nothing. */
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
