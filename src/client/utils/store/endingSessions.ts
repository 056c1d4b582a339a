import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { noBackup } from './documents';
import { readTokens } from './readTokens';
import { saveNoBackupData } from './scaleFactor';

/**
 * The tokens of the sessions that were opened on this device and that the server hasn't ended yet. The next start without
 * a user ends them: the application was closed without a logout, or the logout was lost.
 */
export function getEndingSessions(): string[] {
  return readTokens(noBackup.data);
}

export function addEndingSession(token: string): void {
  change((tokens) => [...new Set([...tokens, token])]);
}

export function removeEndingSession(token: string): void {
  change((tokens) => tokens.filter((other) => other !== token));
}

function change(apply: (tokens: string[]) => string[]): void {
  noBackup.change((data: JsonObject) => {
    data.endingSessions = apply(readTokens(data));
  });
  saveNoBackupData();
}
