import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { toObject, toTexts } from './values';

/** The session tokens in a stored document. Version 2.15.2 kept some of them in the entries of their users. */
export function readTokens({ endingSessions, ...entries }: JsonObject): string[] {
  const former = Object.values(entries).map((entry) => toObject(entry)?.lastSessionToken);
  return [...new Set([...toTexts(endingSessions), ...toTexts(former)])];
}
