import { Configuration } from '@/client/utils/store/Configuration';
import { AddressFieldEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import type { AddressFieldEnum } from '@/rest/model/enums';
import type { Address } from '@/rest/model/users/Address';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';

/** The order in which the fields of an address are shown. */
const FIELDS: readonly AddressFieldEnum[] = [
  'addressLine1',
  'addressLine2',
  'street',
  'buildingNumber',
  'complement',
  'neighborhood',
  'poBox',
  'zip',
  'city',
  'region',
  'country',
];

export interface AddressRow {
  readonly label: string;
  readonly value: string;
}

export const AddressHelper = {
  /** Each field has the same name as its property of the address. */
  getFieldValue: (field: AddressFieldEnum, address: Maybe<Address>): string | null =>
    address?.[field] ?? null,

  getCountryName: (code: Maybe<string>): string =>
    Configuration.getCountries().find((country) => country.code === code)?.name ?? '',

  /** The address as rows with a label and a value; blank fields have no row. */
  getRows(address: Address): AddressRow[] {
    return FIELDS.flatMap((field) => {
      const text = AddressHelper.getFieldValue(field, address);
      const value = (field === 'country' ? AddressHelper.getCountryName(text) : text) ?? '';
      return isBlank(value) ? [] : [{ label: getLabel(field, address), value }];
    });
  },
};

function getLabel(field: AddressFieldEnum, { addressLine2 }: Address): string {
  return field === 'addressLine1' && isBlank(addressLine2)
    ? message('ADDRESSES.addressSingleLine1')
    : AddressFieldEnumTranslationHandler.translate(field);
}
