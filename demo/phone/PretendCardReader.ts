import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import {
  type CardKeys,
  type CardToken,
  challengeCard,
  createSecret,
  FACTORY_KEY,
  ISSUED_CARDS,
} from '../cards';

export interface Card {
  readonly id: readonly number[];
  /** A card that isn't the bank's, such as a bus ticket: it understands no command. */
  readonly isForeign?: boolean;
  token: CardToken | null;
  keys: CardKeys;
}

export type CardName = keyof typeof ISSUED_CARDS | 'blank' | 'foreign';
export type Wallet = Record<CardName, Card>;

const AUTHENTICATION_ERROR = '103';
const DUPLICATE = '108';
const INVALID_CARD = '109';
const NFC_DISABLED = '502';
const TAG_LOST = '504';

const FACTORY_KEYS: CardKeys = {
  tagKey: FACTORY_KEY,
  applicationKey: FACTORY_KEY,
  operationalKey: FACTORY_KEY,
};

export function createCard(members: Partial<Card> = {}): Card {
  return { id: [4, 165, 31, 0], token: null, keys: FACTORY_KEYS, ...members };
}

export function createWallet(): Wallet {
  const issued = (card: typeof ISSUED_CARDS.ben) => ({ ...card, id: [...hexToBytes(card.token.tokenValue)] });
  return {
    ben: issued(ISSUED_CARDS.ben),
    demo: issued(ISSUED_CARDS.demo),
    blank: createCard(),
    foreign: createCard({ id: [8, 66, 85, 83], isForeign: true }),
  };
}

export function toHex(bytes: readonly number[]): string {
  return bytesToHex(Uint8Array.from(bytes));
}

/** A card that is held to the phone, with the state of its authentication. */
interface Contact {
  readonly card: Card;
  commandsLeft: number;
  challenge?: { readonly text: string; readonly isForMasterKey: boolean };
  /**
   * True once the bank has proved that it has the card's master key: it can then erase the card without another key.
   */
  mayErase?: boolean;
}

/** The phone's NFC reader, and how cards respond to its commands. */
export class PretendCardReader {
  isOn = true;
  private contact: Contact | null = null;
  private readonly waiting: (() => void)[] = [];

  constructor(private readonly save: () => void) {}

  /** @param commands how many commands the card answers before it is taken away */
  hold(card: Card, commands = Number.POSITIVE_INFINITY): void {
    this.contact = { card, commandsLeft: commands };
    for (const goOn of this.waiting.splice(0)) goOn();
  }

  remove(): void {
    this.contact = null;
  }

  async startExternalAuthenticate(keyNumber: number): Promise<string> {
    if (this.isOn && !this.contact) await new Promise<void>((goOn) => this.waiting.push(goOn));
    const contact = this.command();
    contact.challenge = { text: createSecret(), isForMasterKey: keyNumber === 0 };
    return JSON.stringify({ challenge: contact.challenge.text, ...contact.card.token });
  }

  finishExternalAuthenticate(bankChallenge: string, sessionKey: string): string {
    const contact = this.command();
    const { card, challenge } = contact;
    delete contact.challenge;
    if (!challenge) throw AUTHENTICATION_ERROR;
    const key = challenge.isForMasterKey ? card.keys.tagKey : card.keys.operationalKey;
    const { tesmarChallenge, expectedAnswer } = challengeCard(key, challenge.text, sessionKey);
    if (bankChallenge !== tesmarChallenge) throw AUTHENTICATION_ERROR;
    contact.mayErase = challenge.isForMasterKey;
    return expectedAnswer;
  }

  /** Erases the card. Without a key, an authentication with the master key must have come before. */
  format(key: string | null): string {
    const { card, mayErase } = this.command();
    if (key === null ? !mayErase : key !== card.keys.tagKey) throw AUTHENTICATION_ERROR;
    return this.write(card, null, FACTORY_KEYS);
  }

  initialize(keys: CardKeys, tokenTypeId: string): string {
    const { card } = this.command();
    if (card.token) throw DUPLICATE;
    return this.write(card, { tokenTypeId, tokenValue: toHex(card.id) }, keys);
  }

  isPersonalized(): string {
    return String(this.command().card.token !== null);
  }

  getPersonalizedData(): string {
    return JSON.stringify({ ...this.command().card.token });
  }

  private command(): Contact {
    if (!this.isOn) throw NFC_DISABLED;
    if (this.contact && this.contact.commandsLeft-- <= 0) this.remove();
    if (!this.contact) throw TAG_LOST;
    if (this.contact.card.isForeign) throw INVALID_CARD;
    return this.contact;
  }

  private write(card: Card, token: CardToken | null, keys: CardKeys): string {
    Object.assign(card, { token, keys });
    this.save();
    return 'true';
  }
}
