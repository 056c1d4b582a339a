import { HandOver } from '@/client/model/HandOver';
import { shell } from '@/client/utils/shell';
import type { User } from '@/rest/model/users/User';

// Whom a card is for, on the way to each of the card pages.

/** For whom, or for whose operators, a card is personalised. Without one the page asks. */
export const personalizeForUser = new HandOver<User>();
export const userForInitializeCard = new HandOver<User>();
export const userForInitializeForUser = new HandOver<User>();
export const userForNfcFinishInitialize = new HandOver<User>();
export const userForNfcPersonalize = new HandOver<User>();

/** The pages that write a card for somebody. */
const WRITERS = {
  NFC_FINISH_INITIALIZE: userForNfcFinishInitialize,
  NFC_PERSONALIZE: userForNfcPersonalize,
} as const;

export type Writer = keyof typeof WRITERS;

export function openCardFor(holder: User, writer: Writer): void {
  WRITERS[writer].give(holder);
  shell().navigation.open(writer);
}
