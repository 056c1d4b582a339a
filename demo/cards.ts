import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, randomBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import type { CardKeys } from '@/rest/model/access/Cards';

/*
 * The protocol between the pretend cards and the demonstration bank. The card sends a challenge; the bank signs it with
 * one of the card's keys; the card checks the signature and sends a response, which the bank checks. So each side
 * learns that the other has the key.
 */

export type { CardKeys };

export interface CardToken {
  readonly tokenTypeId: string;
  /** The id of the card's chip in hexadecimal digits. */
  readonly tokenValue: string;
}

export const FACTORY_KEY = '0'.repeat(32);

/** The token type of the cards that the bank has issued before the demonstration starts. */
export const CARD_TYPE_ID = 'memberCard';

/** The cards issued before the demonstration starts, by the usernames of their holders. */
export const ISSUED_CARDS = {
  demo: issue('04d30a01'),
  ben: issue('04be0b02'),
} as const;

export function createSecret(): string {
  return bytesToHex(randomBytes(16));
}

export function createCardKeys(): CardKeys {
  return { tagKey: createSecret(), applicationKey: createSecret(), operationalKey: createSecret() };
}

/**
 * The bank sends `tesmarChallenge` and `sessionKey` to the card, and keeps `expectedAnswer` to check the card's
 * response.
 */
export function challengeCard(key: string, tagChallenge: string, sessionKey = createSecret()) {
  return {
    tesmarChallenge: sign(key, 'bank', tagChallenge, sessionKey),
    sessionKey,
    expectedAnswer: sign(key, 'card', tagChallenge, sessionKey),
  };
}

function issue(tokenValue: string): { readonly token: CardToken; readonly keys: CardKeys } {
  const keyFor = (use: string) => sign('demonstration', tokenValue, use);
  return {
    token: { tokenTypeId: CARD_TYPE_ID, tokenValue },
    keys: { tagKey: keyFor('tag'), applicationKey: keyFor('application'), operationalKey: keyFor('use') },
  };
}

function sign(key: string, ...texts: readonly string[]): string {
  return bytesToHex(hmac(sha256, utf8ToBytes(key), utf8ToBytes(texts.join(' ')))).slice(0, 32);
}
