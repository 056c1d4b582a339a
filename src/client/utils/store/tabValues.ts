import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';
import { toObject } from './values';

// A browser keeps the text of a data file in its local storage. All its tabs share it, and everybody who uses the
// computer can read it. So each tab keeps some values for itself, in a storage that is gone when the tab is closed.

/** Who uses the application. A new tab begins like the last one. */
const OF_TAB = ['currentUser', 'lastUser', 'posMode'] as const;
/**
 * These are in no other storage than the tab's, and there only while the page is hidden: a browser copies that storage when
 * the user duplicates the tab, and the copy must not end the session that is open in this one.
 */
const SECRETS = ['endingSessions'] as const;

export function pickTabValues(data: JsonObject): JsonObject {
  const members = [...OF_TAB, ...SECRETS].filter((member) => member in data);
  return Object.fromEntries(members.map((member) => [member, data[member]]));
}

export function withoutSecrets(data: JsonObject): JsonObject {
  return Object.fromEntries(
    Object.entries(data).filter(([member]) => !SECRETS.some((one) => one === member)),
  );
}

export function readTabValues(name: string): JsonObject {
  const text = useTab((tab) => tab.getItem(name));
  return pickTabValues(toObject(JSONUtils.parse(text, null)) ?? {});
}

export function writeTabValues(name: string, data: JsonObject): void {
  useTab((tab) => tab.setItem(name, JSON.stringify(pickTabValues(data))));
}

/** A browser can refuse the tab's storage. The next start then can't end the session that was left open. */
function useTab<T>(use: (tab: Storage) => T): T | null {
  try {
    return use(sessionStorage);
  } catch {
    return null;
  }
}
