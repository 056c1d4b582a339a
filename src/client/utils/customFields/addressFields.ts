import { Configuration } from '@/client/utils/store/Configuration';
import { AddressFieldEnumTranslationHandler } from '@/client/utils/text/enumTranslationHandlers';
import type { CustomField, CustomFieldValue, PossibleValue } from '@/rest/model/common/CustomField';
import { AddressFieldEnum } from '@/rest/model/enums';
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

/** The enabled fields, without those that this version of the application doesn't know. */
function getEnabledFields(configuration: Maybe<AddressConfiguration>): AddressFieldEnum[] {
  return (configuration?.enabledFields ?? []).flatMap((field) => constantOf(AddressFieldEnum, field) ?? []);
}

/** @param address the initial values of the fields */
export function getAddressFieldDefinitions(
  configuration: Maybe<AddressConfiguration>,
  address: Address | null = null,
): CustomField[] {
  return getEnabledFields(configuration).map((field) => ({
    internalName: field,
    name: AddressFieldEnumTranslationHandler.translate(field),
    required: configuration?.requiredFields?.includes(field) ?? false,
    defaultValue: address?.[field],
    ...(field === 'country'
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
    return internalName === 'country'
      ? { field, enumeratedValues: [{ id: text }] }
      : { field, stringValue: text };
  });
}

/** Writes the field values of a form into the address. */
export function applyAddressValues(
  address: Maybe<Address>,
  values: Maybe<readonly CustomFieldValue[]>,
): void {
  if (!address) return;
  for (const { field, stringValue, enumeratedValues } of values ?? []) {
    if (!isProfileField('address', field)) continue;
    // A form with a single field for the whole address fills the first line.
    const member = constantOf(AddressFieldEnum, field?.internalName) ?? AddressFieldEnum.ADDRESS_LINE_1;
    const country = enumeratedValues?.[0];
    const isCountry = member === 'country';
    Object.assign(address, {
      // A country that the user didn't change has only an id, which is its code.
      [member]: isCountry ? (country?.internalName ?? country?.id) : stringValue,
    });
  }
}
