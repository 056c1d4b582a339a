import { AddressesApi } from '@/rest/api/AddressesApi';
import type { Feature } from '../../Feature';

const COUNTRIES = [
  { code: 'DE', name: 'Germany' },
  { code: 'NL', name: 'Netherlands' },
  { code: 'UY', name: 'Uruguay' },
];

export const users: Feature = (bank, routes) => {
  bank.views.permissions.add(() => ({ users: { search: true, viewProfile: true } }));
  bank.views.guestData.add(() => ({
    groupsForRegistration: bank.settings.registration ? [bank.members.group('members')] : [],
  }));

  routes.on(AddressesApi.getAddressesCountries, () => COUNTRIES, { access: 'guests' });
};
