/*
 * Declares the requests for a user's addresses as a table that `operations` turns into
 * `AddressesApi`. Creating an address and loading the data for a new one go through `{user}`,
 * while later steps use the address's own `{id}`.
 */
import { type Edited, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { Address } from '@/rest/model/users/Address';
import type { Country } from '@/rest/model/users/Country';
import type { AddressData } from '@/rest/model/users/profileEditing';

/**
 * `UserNew` in UsersApi takes a list of these too, so a change here also alters user registration.
 */
export type AddressEdit = Edited<Address & { hidden: boolean }>;

export const AddressesApi = operations('AddressesApi', {
  createAddress: {
    send: 'POST /{user}/addresses',
    body: { addressNew: object<AddressEdit> },
    confirmed: true,
    result: text,
  },
  deleteAddress: { send: 'DELETE /addresses/{id}', confirmed: true },
  getAddressDataForEdit: {
    send: 'GET /addresses/{id}/data-for-edit',
    result: object<AddressData>,
  },
  getAddressDataForNew: {
    send: 'GET /{user}/addresses/data-for-new',
    result: object<AddressData>,
  },
  getAddressesCountries: { send: 'GET /addresses/countries', result: [object<Country>] },
  updateAddress: { send: 'PUT /addresses/{id}', body: { addressEdit: object<AddressEdit> }, confirmed: true },
});
