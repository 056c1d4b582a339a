/*
 * Maps the page anchors of the users feature to functions that import the matching page module.
 * The import runs when such a function is called, not when this table is read.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

/**
 * Eight anchors share this page, so a change to it reaches contact search, payments and card
 * handling alike.
 */
const search = () => import('./search/UsersSearchPage');
const profile = () => import('./profile/ViewUserProfilePage');

export const usersPages: FeaturePages = {
  USER_SEARCH: search,
  CONTACT_SEARCH: search,
  PAYMENT_CONTACT_SELECT: search,
  PAYMENT_PAYER_CONTACT_SELECT: search,
  PAYMENT_USER_SELECT: search,
  PAYMENT_PAYER_USER_SELECT: search,
  INITIALIZE_USER_SEARCH_SELECT: search,
  PERSONALIZE_USER_SEARCH_SELECT: search,
  PAYMENT_ALLOWED_USER_SELECT: () => import('./search/UsersListPage'),
  PERSONALIZE_OPERATOR_SEARCH_SELECT: () => import('./search/OperatorsSearchPage'),
  MY_PROFILE: profile,
  USER_PROFILE: profile,
  EDIT_CONTACT: () => import('./contacts/EditContactPage'),
  DIRECTORY: () => import('./directory/MapDirectoryPage'),
  USER_IDENTIFICATIONS: () => import('./own/UserIdentificationsPage'),
  VIEW_USER_IDENTIFICATION: () => import('./own/ViewUserIdentificationPage'),
  USER_AGREEMENTS: () => import('./own/UserAgreementsPage'),
};
