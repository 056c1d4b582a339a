/*
 * Registers new users, either by form or with the data of an identity provider, and activates
 * those who follow the link in their mail. Both ways pass `getGroup`, which refuses groups that
 * the asker may not use. `groupViews` is the one place that decides which groups those are, for
 * the lists shown to clients as well as for the checks. Members who still have to validate wait in
 * `Registrations`, by key.
 */
import { randomUUID } from 'node:crypto';
import { IdentityProvidersApi } from '@/rest/api/access/IdentityProvidersApi';
import { ValidationApi } from '@/rest/api/access/ValidationApi';
import { UsersApi } from '@/rest/api/users/UsersApi';
import type { ProviderRegistrationResult } from '@/rest/model/users/UserDataForNew';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import type { Member, MemberGroup } from '../../bank/Members';
import { isManager } from '../../bank/rights';
import type { Feature } from '../../Feature';
import { FOR_GUESTS } from '../../http/Routes';
import { found, permit } from '../../http/refusals';
import { Validation } from '../../http/Validation';
import { IdentityProviders, type Person } from '../access/identityProviders';
import { Captchas } from '../confirmation/captchas';
import { pinCreationTokenOf } from '../devices/devicePins';
import { dataForNewView } from './dataForNewView';
import { addNewUser, checkNewUser, enrol, resultView } from './newUsers';
import { Registrations } from './Registrations';

/**
 * The keys also decide which groups are open for registration, and in which order they are listed.
 * Each must be a group that the bank knows.
 */
const DESCRIPTIONS: Readonly<Record<string, string>> = {
  members: 'For everybody who lives in Riverside',
  shops: 'For businesses that take payments',
};

export const registration: Feature = (bank, routes) => {
  const { unvalidated } = bank.use(Registrations);
  bank.views.guestData.add(() => ({ groupsForRegistration: groupViews(bank) }));
  // A manager registers others as administration, a broker as a member who brings in new ones.
  bank.views.permissions.add((member) => ({
    users: { registerAsAdmin: isManager(member), registerAsMember: member.role === 'broker' },
  }));

  routes.on(UsersApi.getGroupsForUserRegistration, ({ asMember }, { member }) =>
    groupViews(bank, member, asMember),
  );
  routes.on(
    UsersApi.getUserDataForNew,
    ({ group }, context) => dataForNewView(context, getGroup(group, context)),
    FOR_GUESTS,
  );
  routes.on(
    UsersApi.createUser,
    ({ userNew = {} }, context) => {
      // Called only for its refusal; the group itself isn't needed here.
      getGroup(userNew.group, context);
      const validation = new Validation();
      checkNewUser(context, userNew, validation);
      // The captcha is checked last: it is valid only once, and the user may have to correct other errors first.
      validation.done();
      // Only guests have to solve a captcha, matching the form, which offers none to those with a
      // session.
      if (!context.session) bank.use(Captchas).check(userNew.captcha);
      return addNewUser(context, userNew);
    },
    FOR_GUESTS,
  );
  routes.on(
    ValidationApi.validateUserRegistration,
    ({ key }) => {
      const member = found(unvalidated.get(key), 'User');
      // Removing the key makes the link work once. A second visit finds no member and is refused.
      unvalidated.delete(key);
      member.status = 'active';
      return resultView(member);
    },
    FOR_GUESTS,
  );
  routes.on(
    IdentityProvidersApi.prepareIdentityProviderRegistration,
    ({ identityProvider, group: key }, context) => {
      // The group is checked now, while the asker is known. The callback runs later, when the
      // provider has delivered the person, and relies on this result.
      const group = getGroup(key, context);
      return bank
        .use(IdentityProviders)
        .prepare(identityProvider, 'identityProviderRegister', (person, id) =>
          registerPerson(bank, group, person, id),
        );
    },
    { ...FOR_GUESTS, since: '4.13' },
  );
};

/** @param asker undefined for a guest */
function groupViews(bank: Bank, asker?: Member, asMember = false) {
  // Guests see groups only if the bank's settings allow registration. Somebody logged in must be a
  // manager, whatever that setting says.
  if (!(asker ? isManager(asker) : bank.settings.registration)) return [];
  // Registering as a member leaves only the members' group, so a broker can't create a shop that
  // way.
  const keys = asMember ? ['members'] : Object.keys(DESCRIPTIONS);
  return keys.map((key) => ({ ...bank.members.group(key), description: DESCRIPTIONS[key] }));
}

function getGroup(key: string | null | undefined, { bank, session }: Context): MemberGroup {
  const group = bank.members.group(key);
  // Compares ids with the list that the asker would be shown, without `asMember`, so each listed
  // group is accepted.
  permit(groupViews(bank, session?.member).some(({ id }) => id === group.id));
  return group;
}

/**
 * Ends in one of three ways: an error if the mail address is taken, data to fill in the form, or a
 * finished registration with a session.
 */
function registerPerson(
  bank: Bank,
  group: MemberGroup,
  person: Person,
  requestId: string,
): ProviderRegistrationResult {
  const { name, email = '' } = person;
  // A run of other characters becomes one dot: 'Anna de Vries' gives 'anna.de.vries'.
  const username = name.toLowerCase().replace(/\W+/g, '.');
  if (bank.members.findByPrincipal(email))
    return { status: 'error', errorMessage: `${email} is registered already.` };
  // Without a mail address the form is needed even if providers are trusted. `person` is spread
  // last, so its values win over those set before it.
  if (!email || !bank.use(Registrations).trustsProviders) {
    return { status: 'registrationData', requestId, username, ...person };
  }
  // Nobody has typed a password on this path, so a random one is set.
  const member = enrol(bank, { group, name, email, username, password: randomUUID() });
  // Ties the provider's request to the account, which has to exist first. The session then logs
  // the new member in at once.
  bank.use(IdentityProviders).link(requestId, member);
  const session = bank.sessions.start(member);
  return {
    status: 'registrationDone',
    sessionToken: session.token,
    pinCreationToken: pinCreationTokenOf(session),
  };
}
