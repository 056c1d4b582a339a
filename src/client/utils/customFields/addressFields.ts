import { Configuration } from '@/client/utils/store/Configuration';
import { AddressFieldEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import type { CustomField, CustomFieldValue, PossibleValue } from '@/rest/model/common/CustomField';
import { AddressFieldEnum, BasicProfileFieldEnum } from '@/rest/model/enums';
import { constantOf } from '@/rest/model/enums/serverEnum';
import type { Address, AddressConfiguration } from '@/rest/model/users/Address';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';
import { isProfileField } from './profileFields';

export function getCountryOptions(): PossibleValue[] {
  return Configuration.getCountries().map(({ code, name }) => ({
    id: code,
    internalName: code,
    value: name,
  }));
}

/** The enabled fields that this version knows. */
function getEnabledFields(configuration: Maybe<AddressConfiguration>): AddressFieldEnum[] {
  return (configuration?.enabledFields ?? []).flatMap((field) => constantOf(AddressFieldEnum, field) ?? []);
}

/** @param address what the fields hold at first */
export function getAddressFieldDefinitions(
  configuration: Maybe<AddressConfiguration>,
  address: Address | null = null,
): CustomField[] {
  return getEnabledFields(configuration).map((field) => ({
    internalName: field,
    name: AddressFieldEnumTranslationHandler.translate(field),
    required: configuration?.requiredFields?.includes(field) ?? false,
    defaultValue: address?.[field],
    ...(field === AddressFieldEnum.COUNTRY
      ? { type: 'singleSelection', control: 'singleSelection', possibleValues: getCountryOptions() }
      : { type: 'string', control: 'text' }),
  }));
}

export function toAddressFieldValues(
  address: Maybe<Address>,
  configuration: Maybe<AddressConfiguration>,
): CustomFieldValue[] {
  return getEnabledFields(configuration).flatMap((internalName) => {
    const text = address?.[internalName];
    if (isBlank(text)) return [];
    const field = { internalName };
    return internalName === AddressFieldEnum.COUNTRY
      ? { field, enumeratedValues: [{ id: text }] }
      : { field, stringValue: text };
  });
}

/** Writes what the fields of a form hold into the address. */
export function applyAddressValues(
  address: Maybe<Address>,
  values: Maybe<readonly CustomFieldValue[]>,
): void {
  if (!address) return;
  for (const { field, stringValue, enumeratedValues } of values ?? []) {
    if (!isProfileField(BasicProfileFieldEnum.ADDRESS, field)) continue;
    // A form without single fields asks for one line.
    const member = constantOf(AddressFieldEnum, field?.internalName) ?? AddressFieldEnum.ADDRESS_LINE_1;
    const country = enumeratedValues?.[0];
    const isCountry = member === AddressFieldEnum.COUNTRY;
    Object.assign(address, {
      // A country that nobody touched stands as it came: as a code without a name.
      [member]: isCountry ? (country?.internalName ?? country?.id) : stringValue,
    });
  }
}
