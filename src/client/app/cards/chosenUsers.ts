import { HandOver } from '@/client/model/HandOver';
import { shell } from '@/client/utils/shell';
import type { User } from '@/rest/model/users/User';

// The user who was chosen to get a card. Each of the card pages takes the user from a hand-over of its own.

/**
 * For `PERSONALIZE_FOR_USER`, which asks whether this user or one of their operators gets the card. If no user was
 * handed over, the page asks for one.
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
