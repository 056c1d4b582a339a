/*
 * Maps a scope to the lookup of its subject. The keys double as scopes in the paths, so find can
 * pick the lookup by scope, and the runs of the operations use the same functions to get the
 * object.
 */
import type { Context } from '../../bank/Context';
import { getByKey } from '../../bank/search';
import { found, permit } from '../../http/refusals';
import { getVisibleAd } from '../marketplace/rights';
import { Records } from '../records/Records';
import { maySee } from '../transactions/rights';
import { Contacts } from '../users/contacts';
import { PublicContacts } from '../users/PublicContacts';

/** For each scope of operations, finds what the operation runs on. Refuses what the member may not see. */
export const SUBJECTS = {
  advertisement: (id: string, context: Context) => getVisibleAd(context, id),
  record: (id: string, { bank, member }: Context) => bank.use(Records).get(id, member),
  // Searches the member's own contacts, while contactInfo searches those of everybody.
  contact: (id: string, { bank, member }: Context) => getByKey(bank.use(Contacts).of(member), id, 'Contact'),
  contactInfo: (id: string, { bank }: Context) => getByKey(bank.use(PublicContacts).all, id, 'ContactInfo'),
  // A missing transfer is refused before maySee could be asked about it.
  transfer(id: string, { bank, member }: Context) {
    const transfer = found(bank.ledger.transfers.get(id), 'Transfer');
    permit(maySee(member, transfer));
    return transfer;
  },
};
