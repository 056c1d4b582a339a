import type { NfcSession } from '@/rest/api/access/NfcApi';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { JSONUtils } from '@/rest/model/json/JsonHelper';
import { askDevice } from './askDevice';
import { DeviceHelper } from './DeviceHelper';

/** What a card tells of itself; an empty one has no token. */
export interface CardData {
  readonly challenge?: string;
  readonly tokenTypeId?: string;
  readonly tokenValue?: string;
}

/** A card that has answered the server's challenge. */
export type TokenData = Required<CardData>;

/** Waits for a card, which makes a challenge for one of its keys. */
export async function startCardAuthentication(
  key: 'master' | 'operational',
  context: ContextAction | null,
): Promise<CardData> {
  const forFormat = key === 'master';
  const answer = await askDevice(
    (callback) => DeviceHelper.startExternalAuthenticate(forFormat ? 0 : 1, forFormat, callback),
    context,
  );
  return JSONUtils.parse<CardData | null>(answer, null) ?? {};
}

/** The card's answer to the server's challenge. */
export function finishCardAuthentication(
  { tesmarChallenge, sessionKey }: NfcSession,
  context: ContextAction | null,
): Promise<string> {
  return askDevice(
    (callback) => DeviceHelper.finishExternalAuthenticate(tesmarChallenge, sessionKey, callback),
    context,
  );
}
