/*
 * Keeps the terms of the bank together with the version that each member accepted, and tells the
 * application after login whether something is still to be accepted. Nothing is stored as pending:
 * `pendingFor` works it out from the version numbers whenever it is asked. Accepting writes the
 * current version into the map, which ends the pending state.
 */
import { AgreementsApi } from '@/rest/api/users/AgreementsApi';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { getByKey } from '../../bank/search';
import type { Feature } from '../../Feature';
import { FOR_GUESTS } from '../../http/Routes';
import { invalid } from '../../http/Validation';

export interface Terms {
  readonly id: string;
  readonly name: string;
  readonly required: boolean;
  /**
   * Raising this makes required terms pending again for everybody who accepted an earlier version.
   */
  version: number;
  content: string;
  /** The version that each member accepted. */
  readonly accepted: Map<Member, number>;
}

export class Agreements {
  readonly all: Terms[];

  constructor(bank: Bank) {
    const content = '<h3>Terms of use</h3><p>Members pay each other fairly and on time.</p>';
    // All members start with version 1 accepted, except zoe, who therefore has pending terms at
    // her first login.
    const accepted = new Map(bank.members.all.map((member) => [member, 1]));
    accepted.delete(bank.members.get('zoe'));
    this.all = [{ id: '1', name: 'Terms of use', required: true, version: 1, content, accepted }];
  }

  pendingFor(member: Member): Terms[] {
    // A member who never accepted has no entry, and undefined differs from every version, so the
    // terms are pending for them too.
    return this.all.filter(({ required, accepted, version }) => required && accepted.get(member) !== version);
  }
}

export const agreements: Feature = (bank, routes) => {
  const state = bank.use(Agreements);
  bank.views.auth.add((member) => ({ pendingAgreements: state.pendingFor(member).length > 0 }));

  routes.on(
    AgreementsApi.getUserAgreements,
    ({ user }, { managed }) => {
      const member = managed(user);
      const pending = state.pendingFor(member);
      // Required terms accepted in an outdated version count as pending, not as accepted. Optional
      // ones stay listed with the old version.
      const accepted = state.all.filter((terms) => terms.accepted.has(member) && !pending.includes(terms));
      return {
        agreements: state.all.map(({ id, name, required }) => ({ id, name, required })),
        accepted: Object.fromEntries(
          accepted.map((terms) => [terms.id, { acceptedVersion: terms.accepted.get(member) }]),
        ),
      };
    },
    { since: '4.14' },
  );
  routes.on(
    AgreementsApi.listPendingAgreements,
    (_, { member }) => state.pendingFor(member).map(({ id, name, content }) => ({ id, name, content })),
    { before: '4.14' },
  );
  routes.on(
    AgreementsApi.getAgreementContent,
    ({ key }) => ({ content: getByKey(state.all, key, 'Agreement').content }),
    FOR_GUESTS,
  );
  routes.on(AgreementsApi.acceptPendingAgreements, ({ agreements: ids }, { member }) => {
    // All pending terms must be accepted in one request. This check comes before the first change,
    // so a refused request records nothing.
    const missing = state.pendingFor(member).find(({ id }) => !ids.includes(id));
    if (missing) throw invalid(null, `You have to accept "${missing.name}".`);
    for (const terms of state.all) if (ids.includes(terms.id)) terms.accepted.set(member, terms.version);
  });
};
