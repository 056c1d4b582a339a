import { HandOver } from '@/client/model/HandOver';
import type { User } from '@/rest/model/users/User';

/** For whom, or for whose operators, a card is personalised. Without one the page asks. */
export const personalizeForUser = new HandOver<User>();
