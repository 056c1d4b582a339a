import { host } from '@/host/HostLibrary';

// A browser stores the text of a data file in its local storage, where everybody who uses the computer can read it. The
// tokens of sessions are left out there: they are only in the storage of the tab, which is gone when the tab is closed.

const withoutTokens = (text: string) =>
  text
    .replace(/"lastSessionToken":"[^"]*"/g, '"lastSessionToken":null')
    .replace(/"endingSessions":\[(?:"[^"]*",?)*\]/, '"endingSessions":[]');

export function readBrowserFile(name: string): string | null {
  const text = host.getLocalStorage().getItem(name);
  const ofTab = useTab((tab) => tab.getItem(name));
  return ofTab !== null && withoutTokens(ofTab) === text ? ofTab : text;
}

export function writeBrowserFile(name: string, text: string): void {
  const stored = withoutTokens(text);
  if (!host.getLocalStorage().setItem(name, stored)) throw new Error('The local storage is full');
  useTab((tab) => (stored === text ? tab.removeItem(name) : tab.setItem(name, text)));
}

/** A browser can refuse the tab's storage. The next start then can't end the session that was left open. */
function useTab<T>(use: (tab: Storage) => T): T | null {
  try {
    return use(sessionStorage);
  } catch {
    return null;
  }
}
