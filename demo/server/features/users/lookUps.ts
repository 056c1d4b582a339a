/*
 * Serves the searches for users as a paged list and as places on the map, the lookup of a single
 * user, and the list of a member's operators. List and map share `dataForSearch` for their forms
 * and `find` for their results, so a filter added to `find` affects both. The settings in
 * `Directory` decide how the search is presented and whether it needs keywords.
 */
import { OperatorsApi } from '@/rest/api/users/OperatorsApi';
import { UsersApi } from '@/rest/api/users/UsersApi';
import type { UsersDataForSearch } from '@/rest/model/users/UserSearch';
import type { Context } from '../../bank/Context';
import { passesFilters } from '../../bank/customFields';
import type { Member, MemberAddress } from '../../bank/Members';
import { hasKeywords, isAmong, kilometersBetween } from '../../bank/search';
import { distanceSearchView, userResultView, userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';
import { permit } from '../../http/refusals';
import { Contacts } from './contacts';
import { Directory } from './Directory';
import { mayViewProfile } from './profiles';

/**
 * The part of a search that `find` reads. The queries of the list and of the map both fit it.
 */
interface Query {
  readonly keywords?: string | null;
  readonly groups: readonly string[];
  readonly brokers: readonly string[];
  readonly usersToExclude: readonly string[];
  readonly profileFields: readonly string[];
  readonly excludeContacts?: boolean | null;
  readonly invitedBy?: string | null;
  readonly latitude?: number | null;
  readonly longitude?: number | null;
  readonly maxDistance?: number | null;
  readonly orderBy?: string | null;
}

/** How members find each other: in a list, on the map, or by a name that they know. */
export const lookUps: Feature = (bank, routes) => {
  const directory = bank.use(Directory);
  for (const guest of ['emma', 'jonas', 'zoe'])
    directory.invitedBy.set(bank.members.get(guest), bank.members.get('demo'));

  bank.views.userData.add(() => ({
    hideUsersSearchMenu: directory.isHidden,
    autoCompleteResults: 5,
    mapPreference: directory.mapPreference,
  }));

  routes.on(UsersApi.getUsersDataForSearch, (_, context) => dataForSearch(context));
  routes.on(UsersApi.searchUsers, (query, context) => {
    // With a hidden search menu, members can still look up someone by keywords, but can't browse.
    // Empty keywords count as none.
    permit(!directory.isHidden || Boolean(query.keywords));
    return paged(find(query, context), query, query.ignoreProfileFieldsInList ? userView : userResultView);
  });

  routes.on(UsersApi.getDataForMapSearch, (_, context) => ({
    ...dataForSearch(context),
    defaultMapLocation: directory.mapCentre,
    defaultMapZoomMobile: 13,
  }));
  // Gives one result per address, not per member: someone with two visible, located addresses
  // appears twice, and someone without any doesn't appear. The results aren't paged.
  routes.on(UsersApi.searchMapUsers, (query, context) =>
    find(query, context).flatMap((member) =>
      locatedAddresses(member).map((address) => ({
        ...userResultView(member),
        address,
        canViewProfile: mayViewProfile(member, context),
      })),
    ),
  );

  routes.on(UsersApi.locateUser, (parameters, { user }) => userView(user(parameters.user)));

  routes.on(OperatorsApi.searchUserOperators, (query, { managed }) => {
    const operators = bank.members.operatorsOf(managed(query.user));
    return paged(
      operators.filter(({ status }) => isAmong(status, query.statuses)),
      query,
      userView,
    );
  });
};

/**
 * Clients before 4.15 expect a single list of search fields, here 'district' and 'address'. Later
 * ones get the same fields divided into basic and advanced.
 */
function dataForSearch({ bank, member }: Context): UsersDataForSearch {
  const [basic, advanced] = [['district'], ['address']];
  return {
    query: bank.use(Directory).defaultQuery,
    allowKeywords: bank.use(Directory).allowsKeywords,
    groups: bank.members.listedGroups(),
    searchByDistanceData: distanceSearchView(member),
    customFields: bank.members.fields,
    basicFields: [{ field: 'name' }, { field: 'address' }],
    addressFieldsInSearch: ['city'],
    fieldsInList: ['name', 'about'],
    ...(bank.isOlderThan('4.15')
      ? { fieldsInSearch: [...basic, ...advanced] }
      : { fieldsInBasicSearch: basic, fieldsInAdvancedSearch: advanced }),
  };
}

/**
 * Resolves the keys in the query first, then narrows the listed members filter by filter; a member
 * must pass all of them. The result is sorted by name unless the query asks for another order.
 */
function find(query: Query, { bank, member: asker, user }: Context): Member[] {
  const { members } = bank;
  const excluded = query.usersToExclude.map(user);
  if (query.excludeContacts)
    excluded.push(
      ...bank
        .use(Contacts)
        .of(asker)
        .map(({ contact }) => contact),
    );
  const groups = query.groups.map((key) => members.group(key));
  // The type includes undefined because a member may have no broker, and `isAmong` compares that
  // value with this list.
  const brokers: (Member | undefined)[] = query.brokers.map(user);
  const inviter = query.invitedBy && user(query.invitedBy);
  // The city arrives among the profile fields: 'address.city:Delft' gives 'Delft'. Without such a
  // filter, it's undefined.
  const city = query.profileFields.find((filter) => filter.startsWith('address.city:'))?.split(':')[1];
  // The nearest visible address counts. Without any, `Math.min()` gives Infinity, so the member is
  // outside every distance limit and comes last when sorted by distance.
  const distanceOf = (member: Member) =>
    Math.min(...locatedAddresses(member).map(({ location = {} }) => kilometersBetween(query, location)));
  // Falsy if the query has no latitude or no maximum distance, in which case the distance filter
  // lets everyone pass.
  const reach = query.latitude != null && query.maxDistance;

  // `filter` makes a new array, so the sorting here and below leaves the bank's own list alone. A
  // hidden address takes part in the city filter as null, so a search doesn't reveal where it is.
  const found = members
    .listed()
    .filter((member) => !excluded.includes(member))
    .filter(({ name, username, customValues }) =>
      hasKeywords(query.keywords, name, username, customValues.about),
    )
    .filter(({ group, broker }) => isAmong(group, groups) && isAmong(broker, brokers))
    .filter(({ customValues }) => passesFilters(members.fields, customValues, query.profileFields))
    .filter(({ addresses }) =>
      hasKeywords(city, ...addresses.map((address) => (address.hidden ? null : address.city))),
    )
    .filter((member) => !inviter || bank.use(Directory).invitedBy.get(member) === inviter)
    .filter((member) => !reach || distanceOf(member) <= reach)
    .sort((one, other) => one.name.localeCompare(other.name));
  // These orders build on the sorting by name. As `sort` is stable, members who registered at the
  // same time or live equally far away stay in alphabetical order.
  if (query.orderBy === 'alphabeticallyDesc') found.reverse();
  if (query.orderBy === 'creationDate')
    found.sort((one, other) => other.registered.getTime() - one.registered.getTime());
  if (query.orderBy === 'distance' && query.latitude != null)
    found.sort((one, other) => distanceOf(one) - distanceOf(other));
  return found;
}

/**
 * Both the map and the distances use this, so a hidden address neither appears nor affects a
 * distance.
 */
function locatedAddresses({ addresses }: Member): MemberAddress[] {
  return addresses.filter(({ location, hidden }) => location && !hidden);
}
