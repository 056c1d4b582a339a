/*
 * Defines the profile fields that a registration asks for, and turns their values back into the
 * new user that is sent. getDefinitions filters the basic fields by the server's data and joins
 * them with the custom fields. readProfile takes the values of such fields, merges address and
 * phones into copies of the given objects, and leaves out those that hold nothing.
 */
import { MobileCustomFieldHelper as Helper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { isPropertyOn, Property } from '@/client/utils/store/buildOptions';
import { message } from '@/client/utils/text/TranslationHelper';
import type { UserNew } from '@/rest/api/users/UsersApi';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { BasicProfileFieldEnum, PhoneKind } from '@/rest/model/enums';
import type { Address } from '@/rest/model/users/Address';
import type { Phone } from '@/rest/model/users/Phone';
import type { UserDataForNew } from '@/rest/model/users/UserDataForNew';
import { isBlank } from '@/utils/MobileUtils';

const { ADDRESS, EMAIL, NAME, PHONE, USERNAME } = BasicProfileFieldEnum;

/** The server's objects that the form fills and sends back. Each may be missing. */
export interface ContactObjects {
  readonly address?: Address | null;
  readonly mobilePhone?: Phone | null;
  readonly landLinePhone?: Phone | null;
}

/** The fields of the profile, in the order of the form. */
export function getDefinitions(
  data: UserDataForNew,
  withMobile: boolean,
  withLandLine: boolean,
): CustomField[] {
  const { profileFieldActions = {}, addressConfiguration, customFields = [] } = data;
  // The username is asked unless the server generates it. Any other key is asked if
  // profileFieldActions contains it, whatever its value there; if that object is missing, only the
  // username can remain.
  const isAsked = (key: string) => (key === USERNAME ? !data.generatedUsername : key in profileFieldActions);
  // contactInfoEnabled is overridden in a copy, so the server's data stays unchanged. A missing
  // address configuration stays missing.
  const define = (...keys: string[]) =>
    Helper.getProfileFieldDefinitions(keys.filter(isAsked), {
      addressConfiguration: addressConfiguration && { ...addressConfiguration, contactInfoEnabled: false },
      phoneConfiguration: data.phoneConfiguration,
      mobileCountry: data.mobileCountries?.[0],
      landLineCountry: data.landLineCountries?.[0],
      contactInfoMobileCountry: data.addressContactInfoMobileCountries?.[0],
      contactInfoLandLineCountry: data.addressContactInfoLandLineCountries?.[0],
      withMobile,
      withLandLine,
    });
  // Two separate lists are made so that the custom fields can go between them: by default they
  // follow name, username and email, and come before phones and address.
  const [basic, contact] = [define(NAME, USERNAME, EMAIL), define(PHONE, ADDRESS)];
  return isPropertyOn(Property.PHONES_ADDRESS_ABOVE_FIELDS)
    ? [...basic, ...contact, ...customFields]
    : [...basic, ...customFields, ...contact];
}

/**
 * Reads the new user's properties from the profile's fields. They replace the prefilled ones, even when undefined.
 * @param hasAddress false leaves the address out
 */
export function readProfile(
  values: readonly CustomFieldValue[],
  data: UserDataForNew,
  objects: ContactObjects,
  hasAddress: boolean,
): UserNew {
  // An address field that is present but empty doesn't count as typed.
  const isTyped = values.some(
    (value) => Helper.isProfileField(ADDRESS, value.field) && !Helper.isEmpty(value),
  );
  // The form asks for no names, but the server refuses an address without one.
  const name = message('USERS.address');
  // The given address is spread after the default name, so a name of its own wins. With no given
  // address and only empty address fields, the result is null, and `addresses` below becomes
  // undefined.
  const address = hasAddress && (objects.address || isTyped) ? { name, ...objects.address } : null;
  // Fills the address in place, so it has to run before the result is built.
  Helper.applyAddressValues(address, values);
  return {
    group: EntityHelper.getIdentifier(data.group),
    name: Helper.getProfileFieldValue(NAME, values),
    username: Helper.getProfileFieldValue(USERNAME, values),
    email: Helper.getProfileFieldValue(EMAIL, values),
    customValues: Helper.toStringValues(values, true),
    addresses: address ? [address] : undefined,
    mobilePhones: readPhones(PhoneKind.MOBILE, objects.mobilePhone, values),
    landLinePhones: readPhones(PhoneKind.LAND_LINE, objects.landLinePhone, values),
  };
}

function readPhones(
  kind: PhoneKind,
  given: Phone | null | undefined,
  values: readonly CustomFieldValue[],
): Phone[] | undefined {
  const name = message(kind === PhoneKind.MOBILE ? 'PHONES.mobilePhone' : 'PHONES.landlinePhone');
  // The order matters: the given phone may replace the default name, but never the kind, which
  // comes last.
  const phone: Phone = { name, ...given, kind };
  Helper.applyPhoneValues(kind, phone, values);
  // The number is checked only after the form's values are applied, so a phone that was given but
  // now has a blank number is left out as well.
  return isBlank(phone.number) ? undefined : [phone];
}
