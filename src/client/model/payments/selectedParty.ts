import { HandOver } from '@/client/model/HandOver';
import type { User } from '@/rest/model/users/User';

/** The other party of a payment: a user who was chosen, or a text that names one. */
export type Party = User | { readonly principal: string; readonly principalType: string };

/** From the choice of the party to the payment's form. */
export const selectedParty = new HandOver<Party>();
