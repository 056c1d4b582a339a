import type { NfcSession } from '@/rest/api/access/NfcApi';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { JSONUtils } from '@/rest/model/json/JsonHelper';
import { askDevice } from './askDevice';
import { DeviceHelper } from './DeviceHelper';

/** The data that a card sends; an empty card has no token. */
export interface CardData {
  readonly challenge?: string;
  readonly tokenTypeId?: string;
  readonly tokenValue?: string;
}

/** The complete data of a card that belongs to a user. */
export type TokenData = Required<CardData>;

/** Waits for a card, which creates a challenge for the given key. */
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

/** Sends the server's challenge to the card, and resolves to the card's response. */
export function finishCardAuthentication(
  { tesmarChallenge, sessionKey }: NfcSession,
  context: ContextAction | null,
): Promise<string> {
  return askDevice(
    (callback) => DeviceHelper.finishExternalAuthenticate(tesmarChallenge, sessionKey, callback),
    context,
  );
}
