/*
 * Composes the features around users: looking them up, profiles, contacts, optional agreements and
 * identification by QR code. It also serves the list of countries for addresses.
 */
import { AddressesApi } from '@/rest/api/users/AddressesApi';
import type { Feature } from '../../Feature';
import { FOR_GUESTS } from '../../http/Routes';
import { contacts } from './contacts';
import { identifications } from './identifications';
import { lookUps } from './lookUps';
import { optionalAgreements } from './optionalAgreements';
import { profiles } from './profiles';

const COUNTRIES = [
  { code: 'DE', name: 'Germany', dialingCode: '49' },
  { code: 'NL', name: 'Netherlands', dialingCode: '31' },
  { code: 'UY', name: 'Uruguay', dialingCode: '598' },
];

export const users: Feature = (bank, routes) => {
  // The callback ignores the member, so everyone gets the same permissions for users.
  bank.views.permissions.add(() => ({ users: { search: true, viewProfile: true, map: true } }));

  routes.on(AddressesApi.getAddressesCountries, () => COUNTRIES, FOR_GUESTS);
  lookUps(bank, routes);
  profiles(bank, routes);
  contacts(bank, routes);
  optionalAgreements(bank, routes);
  identifications(bank, routes);
};
