import { HandOver } from '@/client/model/HandOver';
import { shell } from '@/client/utils/shell';
import type { User } from '@/rest/model/users/User';

// The user who was chosen to get a card, handed over to each of the card pages.

/**
 * For `PERSONALIZE_FOR_USER`: the user who gets a card, or one of whose operators does. Without a user, that page asks
 * for one.
 */
export const personalizeForUser = new HandOver<User>();
export const userForInitializeCard = new HandOver<User>();
export const userForInitializeForUser = new HandOver<User>();
export const userForNfcFinishInitialize = new HandOver<User>();
export const userForNfcPersonalize = new HandOver<User>();

/** The pages that write a card, each with the hand-over of the user who gets the card. */
const WRITERS = {
  NFC_FINISH_INITIALIZE: userForNfcFinishInitialize,
  NFC_PERSONALIZE: userForNfcPersonalize,
} as const;

export type Writer = keyof typeof WRITERS;

export function openCardFor(holder: User, writer: Writer): void {
  WRITERS[writer].give(holder);
  shell().navigation.open(writer);
}
