/*
 * Adds an optional survey to the agreements that the access feature keeps, and lets members change
 * their choices from 4.14 on.
 */
import { AgreementsApi } from '@/rest/api/users/AgreementsApi';
import type { Feature } from '../../Feature';
import { Agreements } from '../access/agreements';

/** Agreements that members may accept, and withdraw later. */
export const optionalAgreements: Feature = (bank, routes) => {
  const { all } = bank.use(Agreements);
  // Everyone except demo starts with version 1 accepted, so demo still has the choice to make.
  const others = bank.members.all.filter(({ username }) => username !== 'demo');
  all.push({
    id: bank.nextId(),
    name: 'Yearly survey',
    required: false,
    version: 1,
    content: '<p>Once a year we may ask you how the town could trade better.</p>',
    accepted: new Map(others.map((member) => [member, 1])),
  });

  bank.views.permissions.add(() => !bank.isOlderThan('4.14') && { agreements: { view: true } });
  routes.on(
    AgreementsApi.acceptOptionalAgreements,
    ({ agreements: ids }, { member }) => {
      // The ids are the complete choice: an optional agreement that's left out is withdrawn.
      // Required ones are skipped, so they can't be withdrawn here.
      for (const { id, accepted, version } of all.filter(({ required }) => !required)) {
        if (ids.includes(id)) accepted.set(member, version);
        else accepted.delete(member);
      }
    },
    { since: '4.14' },
  );
};
