/*
 * Declares the calls to create, edit and delete a user's addresses and to list the countries for
 * them. The calls that change something are marked `confirmed`, those that only read are not; a
 * new changing call needs the same decision.
 */
import { object, text } from './kinds';
import { operations } from './operations';

/**
 * One shape for new and edited addresses, with no field required by the compiler. `buildRequest`
 * writes JSON, which omits an undefined field but keeps a null one.
 */
export interface AddressEdit {
  readonly name?: string | null;
  readonly addressLine1?: string | null;
  readonly addressLine2?: string | null;
  readonly street?: string | null;
  readonly buildingNumber?: string | null;
  readonly complement?: string | null;
  readonly zip?: string | null;
  readonly poBox?: string | null;
  readonly neighborhood?: string | null;
  readonly city?: string | null;
  readonly region?: string | null;
  readonly country?: string | null;
  /**
   * Each coordinate is optional by itself, so the type also admits a latitude without a longitude.
   */
  readonly location?: { readonly latitude?: number; readonly longitude?: number } | null;
  readonly hidden?: boolean | null;
}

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
    query: { fields: [text] },
    result: object,
  },
  getAddressDataForNew: {
    send: 'GET /{user}/addresses/data-for-new',
    query: { fields: [text] },
    result: object,
  },
  getAddressesCountries: { send: 'GET /addresses/countries', result: [object] },
  updateAddress: { send: 'PUT /addresses/{id}', body: { addressEdit: object<AddressEdit> }, confirmed: true },
});
