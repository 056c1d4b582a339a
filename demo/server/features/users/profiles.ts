/*
 * Serves a member's profile in as much detail as the viewer's relation to that member allows.
 * `mayViewProfile` decides whether the profile opens at all, then `profileView` builds it, and
 * `bank.views.profile` receives it as the base to which other features, such as contacts, add
 * their parts.
 */
import { UsersApi } from '@/rest/api/users/UsersApi';
import type { ProfileRights, PublicContact, UserProfile } from '@/rest/model/users/UserProfile';
import type { Context } from '../../bank/Context';
import { valueViews } from '../../bank/customFields';
import { iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { mayActFor, traderOf } from '../../bank/rights';
import { ownAccountView, userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { permit } from '../../http/refusals';
import { MAX_PROFILE_IMAGES } from '../media/albums';
import { Directory } from './Directory';
import { type PublicContactEntry, PublicContacts } from './PublicContacts';

const ALL_RIGHTS: ProfileRights = {
  editProfile: true,
  canCreateAddress: true,
  canCreateContactInfo: true,
  canCreateLandLine: true,
  canCreateMobile: true,
  manageAddresses: true,
  manageAddressesPrivacy: true,
  manageContactInfos: true,
  managePhones: true,
  managePhonesPrivacy: true,
  manageImages: true,
  maxImages: MAX_PROFILE_IMAGES,
  profileImageAvailability: 'optional',
};

export const profiles: Feature = (bank, routes) => {
  routes.on(UsersApi.viewUser, (parameters, context) => {
    const member = context.user(parameters.user);
    permit(mayViewProfile(member, context));
    return bank.views.profile.of(member, context, profileView(member, context));
  });
};

/**
 * A closed profile still opens for those who may act for the member. Contacts and the map search
 * ask here too, so their links agree with what the route permits.
 */
export function mayViewProfile(member: Member, { bank, member: viewer }: Context): boolean {
  return mayActFor(viewer, member) || !bank.use(Directory).closedProfiles.has(member);
}

/**
 * Distinguishes three relations. Whoever may act for the member sees the login name, the broker
 * and hidden entries. Of these, anyone but the member and the member's own operators also sees
 * accounts and online status. An operator who views the employer gets no rights to edit the
 * profile.
 */
function profileView(member: Member, context: Context): UserProfile {
  const { bank, member: viewer } = context;
  const { name, username, email, broker } = member;
  const isTrusted = mayActFor(viewer, member);
  const isEmployer = viewer.employer === member;
  const isManager = isTrusted && viewer !== member && !isEmployer;
  // Entries without a `hidden` flag count as visible to everyone.
  const isShown = ({ hidden }: { readonly hidden?: boolean }) => isTrusted || !hidden;
  const hasAccounts = (one: Member) => bank.ledger.accountsOf(one).length > 0;
  // Payments are made by the viewer's trader, who may differ from the viewer. The right is off if
  // that's the viewed member, or if either side has no account.
  const payer = traderOf(viewer);
  return {
    ...userView(member),
    name,
    email,
    ...(isTrusted && {
      username,
      activationDate: iso(member.registered),
      brokers: broker && [{ broker: userView(broker) }],
    }),
    ...(isManager && {
      online: bank.push.isListening(member) || undefined,
      accounts: bank.ledger.accountsOf(member).map(ownAccountView),
    }),
    customValues: valueViews(bank, bank.members.fields, member.customValues),
    phones: member.phones.filter(isShown),
    addresses: member.addresses.filter(isShown),
    contactInfos: bank
      .use(PublicContacts)
      .of(member)
      .filter(isShown)
      .map((entry) => publicContactView(entry, context)),
    permissions: {
      profile: isTrusted && !isEmployer ? ALL_RIGHTS : {},
      payment: { userToUser: payer !== member && hasAccounts(payer) && hasAccounts(member) },
    },
  };
}

/**
 * Takes out the members that need translating, and passes on the rest as they are. The address is
 * looked up by id among the owner's current addresses, so it's undefined if there's no match.
 */
function publicContactView(entry: PublicContactEntry, context: Context): PublicContact {
  const { bank } = context;
  const { owner, addressId, image, customValues, ...texts } = entry;
  return {
    ...texts,
    address: owner.addresses.find(({ id }) => id === addressId),
    image: image?.view,
    customValues: valueViews(bank, bank.use(PublicContacts).fields, customValues),
    ...bank.views.operations.of({ scope: 'contactInfo', id: entry.id }, context, {}),
  };
}
