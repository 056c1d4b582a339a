import { HandOver } from '@/client/model/HandOver';
import type { User } from '@/rest/model/users/User';

// Whom a card is for, on the way to each of the card pages.

export const userForInitializeCard = new HandOver<User>();
export const userForInitializeForUser = new HandOver<User>();
export const userForNfcFinishInitialize = new HandOver<User>();
export const userForNfcPersonalize = new HandOver<User>();
