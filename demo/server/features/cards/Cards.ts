import type { PrincipalType } from '@/rest/model/access/Auth';
import type { CardKeys } from '@/rest/model/access/Cards';
import { CARD_TYPE_ID, ISSUED_CARDS } from '../../../cards';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { forbidden } from '../../http/refusals';

export const MEMBER_CARD = {
  id: CARD_TYPE_ID,
  name: 'Member card',
  kind: 'token',
  tokenType: 'nfcTag',
} as const satisfies PrincipalType;

export interface IssuedCard {
  readonly typeId: string;
  readonly value: string;
  readonly keys: CardKeys;
  holder: Member | null;
  /** The right response of the card to the latest challenge. */
  expectedAnswer?: string;
}

/** The NFC cards that the bank has issued. */
export class Cards {
  readonly all = new Set<IssuedCard>();

  constructor({ members }: Bank) {
    for (const [username, { token, keys }] of Object.entries(ISSUED_CARDS)) {
      const holder = members.findByPrincipal(username);
      this.all.add({ typeId: token.tokenTypeId, value: token.tokenValue, keys, holder });
    }
  }

  find(type: string | null, value: string): IssuedCard | undefined {
    return this.findByKey(`${type}:${value}`);
  }

  /** Finds a card by "type:value", as payments refer to it. */
  findByKey(key: string | null | undefined): IssuedCard | undefined {
    return [...this.all].find(({ typeId, value }) => `${typeId}:${value}` === key);
  }

  /** Refuses the request unless the card has responded to the challenge: it isn't enough to know the card's number. */
  checkAnswer({ expectedAnswer }: IssuedCard, answer: string | null | undefined): void {
    if (!expectedAnswer || answer !== expectedAnswer) throw forbidden('illegalAction');
  }
}
