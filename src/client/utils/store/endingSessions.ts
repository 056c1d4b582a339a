import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { isFormerServer } from '@/rest/rootAddress';
import { getRootUrl } from './device';
import { noBackup } from './documents';
import { saveNoBackupData } from './scaleFactor';
import { toObject, toText, toTexts } from './values';

/**
 * The tokens of the sessions that were opened on this device and that the server hasn't ended yet. The next start without
 * a user ends them: the application was closed without a logout, or the logout was lost. They are stored with the address
 * of their server, and no other server gets them.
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
  noBackup.change((data) => {
    data.endingSessions = { rootUrl: getRootUrl(), tokens: apply(readTokens(data)) };
  });
  saveNoBackupData();
}

function readTokens({ endingSessions }: JsonObject): string[] {
  const { rootUrl, tokens } = toObject(endingSessions) ?? {};
  return isFormerServer(getRootUrl() ?? '', toText(rootUrl) ?? '') ? toTexts(tokens) : [];
}
