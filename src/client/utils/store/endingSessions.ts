import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { noBackup } from './documents';
import { saveNoBackupData } from './scaleFactor';
import { toText } from './values';

/** The tokens of the sessions that were left on this device and that the server hasn't ended yet. */
export function getEndingSessions(): string[] {
  return read(noBackup.data);
}

export function addEndingSession(token: string): void {
  change((tokens) => [...new Set([...tokens, token])]);
}

export function removeEndingSession(token: string): void {
  change((tokens) => tokens.filter((other) => other !== token));
}

function read({ endingSessions }: JsonObject): string[] {
  return Array.isArray(endingSessions) ? endingSessions.flatMap((token) => toText(token) ?? []) : [];
}

function change(apply: (tokens: string[]) => string[]): void {
  noBackup.change((data) => {
    data.endingSessions = apply(read(data));
  });
  saveNoBackupData();
}
