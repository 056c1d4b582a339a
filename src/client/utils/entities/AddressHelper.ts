import { Configuration } from '@/client/utils/store/Configuration';
import { AddressFieldEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { AddressFieldEnum } from '@/rest/model/enums';
import type { Address } from '@/rest/model/users/Address';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';

/** The order in which the fields of an address are shown. */
const FIELDS: readonly AddressFieldEnum[] = [
  AddressFieldEnum.ADDRESS_LINE_1,
  AddressFieldEnum.ADDRESS_LINE_2,
  AddressFieldEnum.STREET,
  AddressFieldEnum.BUILDING_NUMBER,
  AddressFieldEnum.COMPLEMENT,
  AddressFieldEnum.NEIGHBORHOOD,
  AddressFieldEnum.PO_BOX,
  AddressFieldEnum.ZIP,
  AddressFieldEnum.CITY,
  AddressFieldEnum.REGION,
  AddressFieldEnum.COUNTRY,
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
      const value = (field === AddressFieldEnum.COUNTRY ? AddressHelper.getCountryName(text) : text) ?? '';
      return isBlank(value) ? [] : [{ label: getLabel(field, address), value }];
    });
  },
};

function getLabel(field: AddressFieldEnum, { addressLine2 }: Address): string {
  return field === AddressFieldEnum.ADDRESS_LINE_1 && isBlank(addressLine2)
    ? message('ADDRESSES.addressSingleLine1')
    : AddressFieldEnumTranslationHandler.translate(field);
}
