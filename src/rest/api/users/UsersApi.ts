/*
 * Declares the requests for searching, registering, viewing and editing users, and the types of
 * the data sent. Registration typically loads the possible groups, then the data for the chosen
 * group, and finally sends a `UserNew`, which embeds the address and phone types of the
 * neighbouring APIs. The list search and the map search share one set of parameters, so a filter
 * added there applies to both.
 */
import type { CaptchaResponse } from '@/rest/api/access/CaptchaApi';
import { boolean, dateTime, integer, number, object, PAGING, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import { RoleEnum, UserAddressResultEnum, UserOrderByEnum, UserStatusEnum } from '@/rest/model/enums';
import type { NewContactInfo } from '@/rest/model/users/ContactInfo';
import type { Group } from '@/rest/model/users/Group';
import type { UserDataForEdit } from '@/rest/model/users/profileEditing';
import type { User } from '@/rest/model/users/User';
import type { UserDataForNew } from '@/rest/model/users/UserDataForNew';
import type { UserProfile } from '@/rest/model/users/UserProfile';
import type { UserRegistrationResult } from '@/rest/model/users/UserRegistrationResult';
import type { DataForMapSearch, UsersDataForSearch } from '@/rest/model/users/UserSearch';
import type { AddressEdit } from './AddressesApi';
import type { PhoneEdit } from './PhonesApi';

/**
 * The body of `updateUser` and the base of `UserNew`: a field added here can be sent on
 * registration as well as on a later edit.
 */
export interface UserEdit {
  readonly name?: string | null;
  readonly username?: string | null;
  readonly email?: string | null;
  readonly customValues?: CustomValues | null;
}

/**
 * All four fields must be present. Where there is no type, value or confirmation, the caller
 * passes null explicitly; `checkConfirmation` can't be null.
 */
export interface NewPassword {
  readonly type: string | null;
  readonly value: string | null;
  readonly checkConfirmation: boolean;
  readonly confirmationValue: string | null;
}

/**
 * The whole registration in one body: profile, addresses, phones, passwords and agreements go to
 * the server together in `createUser`. The compiler requires none of the fields, so the form has
 * to make sure that the needed ones are filled.
 */
export interface UserNew extends UserEdit {
  readonly group?: string | null;
  readonly addresses?: readonly AddressEdit[] | null;
  /**
   * Phones are divided by kind into two lists, although both have the same element type.
   */
  readonly landLinePhones?: readonly PhoneEdit[] | null;
  readonly mobilePhones?: readonly PhoneEdit[] | null;
  /**
   * Unlike the neighbouring lists this one doesn't accept null; leave it out or pass an empty
   * array.
   */
  readonly contactInfos?: readonly NewContactInfo[];
  /** Identifiers of images that were uploaded before. */
  readonly images?: readonly string[] | null;
  readonly skipActivationEmail?: boolean | null;
  readonly acceptAgreements?: readonly string[] | null;
  /** In place of `acceptAgreements` on servers older than 4.13. */
  readonly acceptAgreement?: boolean | null;
  readonly captcha?: CaptchaResponse | null;
  readonly securityQuestion?: string | null;
  readonly securityAnswer?: string | null;
  /**
   * A list, so that one registration can set several passwords, each with its own `type`.
   */
  readonly passwords?: readonly NewPassword[] | null;
  readonly identityProviderRequestId?: string | null;
  /**
   * May be missing or null as a whole, but once given it needs all three texts; a token without
   * its challenge doesn't compile.
   */
  readonly nfcToken?: {
    readonly type: string;
    readonly token: string;
    readonly tesmarChallenge: string;
  } | null;
  readonly userAgentId?: string | null;
}

/** The parameters of a search for users, whether the results are shown in a list or on a map. */
const USER_SEARCH = {
  acceptedAgreements: [text],
  activationPeriod: [dateTime],
  addressResult: UserAddressResultEnum,
  brokers: [text],
  contactsOwner: text,
  creationPeriod: [dateTime],
  excludeContacts: boolean,
  fromMenu: boolean,
  groups: [text],
  hasBroker: boolean,
  ignoreProfileFieldsInList: boolean,
  includeGlobal: boolean,
  includeGroup: boolean,
  includeGroupSet: boolean,
  invitedBy: text,
  keywords: text,
  lastLoginPeriod: [dateTime],
  latitude: number,
  loggedIn: boolean,
  longitude: number,
  mainBrokerOnly: boolean,
  maxDistance: number,
  notAcceptedAgreements: [text],
  orderBy: UserOrderByEnum,
  ...PAGING,
  products: [text],
  productsIndividuallyAssigned: boolean,
  profileFields: [text],
  roles: [RoleEnum],
  statuses: [UserStatusEnum],
  usersToExclude: [text],
  usersToInclude: [text],
} as const;

/**
 * `getUserDataForNew` can't be called sensibly before a group is known, because `group` is its one
 * required parameter. `locateUser` and `viewUser` both take `{user}`, but the first resolves to a
 * `User` and the second to a `UserProfile`.
 */
export const UsersApi = operations('UsersApi', {
  createUser: {
    send: 'POST /users',
    body: { userNew: object<UserNew> },
    once: true,
    result: object<UserRegistrationResult>,
  },
  getDataForMapSearch: { send: 'GET /users/map/data-for-search', result: object<DataForMapSearch> },
  getGroupsForUserRegistration: {
    send: 'GET /users/groups-for-registration',
    query: { asMember: boolean },
    result: [object<Group>],
  },
  getUserDataForEdit: {
    send: 'GET /users/{user}/data-for-edit',
    result: object<UserDataForEdit>,
  },
  getUserDataForNew: {
    send: 'GET /users/data-for-new',
    query: {
      group: required(text),
      broker: text,
      inviteToken: text,
      externalPaymentToken: text,
      asMember: boolean,
    },
    result: object<UserDataForNew>,
  },
  getUsersDataForSearch: {
    send: 'GET /users/data-for-search',
    query: { broker: text, fromMenu: boolean },
    result: object<UsersDataForSearch>,
  },
  locateUser: { send: 'GET /users/{user}/locate', result: object<User> },
  searchMapUsers: {
    send: 'GET /users/map',
    query: USER_SEARCH,
    result: [object<User>],
  },
  searchUsers: {
    send: 'GET /users',
    query: USER_SEARCH,
    result: [object<User>],
  },
  updateUser: { send: 'PUT /users/{user}', body: { userEdit: object<UserEdit> }, confirmed: true },
  viewUser: {
    send: 'GET /users/{user}',
    query: { maxAccounts: integer },
    result: object<UserProfile>,
  },
});
