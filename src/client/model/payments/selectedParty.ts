import { HandOver } from '@/client/model/HandOver';
import type { User } from '@/rest/model/users/User';

/** The other party of a payment: a user whom the payer chose, or the text by which the server finds one. */
export type Party = User | { readonly principal: string; readonly principalType: string };

/** Hands the chosen party over to the payment form. */
export const selectedParty = new HandOver<Party>();
