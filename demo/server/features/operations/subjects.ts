import type { Context } from '../../bank/Context';
import { mayActFor } from '../../bank/rights';
import { found, permit } from '../../http/refusals';
import { Market } from '../marketplace/Market';
import { Records } from '../records/Records';
import { Contacts } from '../users/contacts';
import { PublicContacts } from '../users/PublicContacts';

/** What an operation of each scope runs on; refused when it isn't there, or not for the asker. */
export const SUBJECTS = {
  advertisement: (id: string, { bank }: Context) => bank.use(Market).get(id),
  record: (id: string, { bank, member }: Context) => bank.use(Records).get(id, member),
  contact: (id: string, { bank, member }: Context) =>
    found(
      bank
        .use(Contacts)
        .of(member)
        .find((entry) => entry.id === id),
      'Contact',
    ),
  contactInfo: (id: string, { bank }: Context) =>
    found(
      bank.use(PublicContacts).all.find((entry) => entry.id === id),
      'ContactInfo',
    ),
  transfer(id: string, { bank, member }: Context) {
    const transfer = found(bank.ledger.transfers.get(id), 'Transfer');
    permit(mayActFor(member, transfer.from.owner) || mayActFor(member, transfer.to.owner));
    return transfer;
  },
};
