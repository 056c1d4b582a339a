import { randomInt } from 'node:crypto';
import type { SendMediumEnum } from '@/rest/model/enums';

export interface Letter {
  readonly medium: SendMediumEnum;
  /** A mail address or a phone number. */
  readonly to: string;
  readonly text: string;
  /** The code in the text, for tests that have to type it. */
  readonly code?: string;
}

const MAX_LETTERS = 500;

/** The mails and text messages that a real server would send. */
export class Outbox {
  readonly letters: Letter[] = [];
  onSent: (letter: Letter) => void = () => {};

  send(letter: Letter): void {
    if (this.letters.push(letter) > MAX_LETTERS) this.letters.shift();
    this.onSent(letter);
  }

  /** Sends one new code to all recipients and returns it. The purpose reads like "Your activation code". */
  sendCode(medium: SendMediumEnum, recipients: readonly string[], purpose: string, digits = 6): string {
    const code = String(randomInt(10 ** (digits - 1), 10 ** digits));
    for (const to of recipients) this.send({ medium, to, text: `${purpose}: ${code}`, code });
    return code;
  }

  /** The latest code that was sent to the recipient or, if none is given, to anybody; empty if there is no code. */
  lastCode(recipient?: string): string {
    return this.letters.filter(({ to, code }) => code && (!recipient || to === recipient)).pop()?.code ?? '';
  }
}
