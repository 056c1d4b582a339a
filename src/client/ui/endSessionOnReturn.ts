import { Actor } from '@/client/utils/store/Actor';
import { host } from '@/host/HostLibrary';

/**
 * For browsers, which keep a page in memory after it was left by another address: if its member hasn't logged out, Back
 * would show it to anybody. It is loaded anew, which ends the session.
 */
export function endSessionOnReturn(): void {
  addEventListener('pageshow', ({ persisted }) => {
    if (!persisted || Actor.current.kind !== 'member') return;
    // The server may be slow, and the reload can be stopped.
    document.body.replaceChildren();
    host.reloadApp();
  });
}
