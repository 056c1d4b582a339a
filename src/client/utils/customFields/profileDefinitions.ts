/*
 * Builds the form or search fields for a list of keys, where a key names a part of the profile or
 * a custom field. A key can yield no field, one or several: phones and addresses expand into
 * groups if their configuration is given, and shrink to a single text field otherwise. The groups
 * come from the builders for phones, addresses and contact information; this code decides which of
 * them run and with which countries, initial values and required flags.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import type { CustomField } from '@/rest/model/common/CustomField';
import { type AddressQueryFieldEnum, BasicProfileFieldEnum } from '@/rest/model/enums';
import { constantOf } from '@/rest/model/enums/serverEnum';
import type { AddressConfiguration } from '@/rest/model/users/Address';
import type { PhoneConfiguration } from '@/rest/model/users/Phone';
import type { ProfileField } from '@/rest/model/users/ProfileField';
import { isBlank } from '@/utils/MobileUtils';
import { getAddressFieldDefinitions } from './addressFields';
import { getContactInfoFieldDefinitions } from './contactInfoFields';
import { getPhoneFieldDefinitions } from './phoneFields';
import { OwnField } from './profileFields';

export interface ProfileFieldOptions {
  /** The custom fields that keys of `getProfileFieldDefinitions` can name, besides the parts of the profile. */
  readonly customFields?: readonly CustomField[] | null;
  /** The parts of the profile to include; by default all. */
  readonly profileFields?: readonly ProfileField[] | null;
  /** Without a configuration, the address is a single field, as in a search. */
  readonly addressConfiguration?: AddressConfiguration | null;
  /** Without a configuration, there is a single field for all phones. */
  readonly phoneConfiguration?: PhoneConfiguration | null;
  /**
   * Read only without `addressConfiguration`. Of its entries, just 'city' makes a difference.
   */
  readonly addressFieldsInSearch?: readonly AddressQueryFieldEnum[] | null;
  /**
   * The two countries for the user's own phones override the one in `phoneConfiguration`.
   */
  readonly mobileCountry?: string;
  readonly landLineCountry?: string;
  /**
   * The same for the phones in the contact information of the address, where the fallback is the
   * phone configuration inside `addressConfiguration`.
   */
  readonly contactInfoMobileCountry?: string;
  readonly contactInfoLandLineCountry?: string;
  /**
   * These two flags matter only with a `phoneConfiguration`. If neither is set then, the key
   * 'phone' yields no fields.
   */
  readonly withMobile?: boolean;
  readonly withLandLine?: boolean;
}

/** The labels of the profile fields that can be entered as a single text, unlike the picture. */
const TEXTS: Partial<Record<BasicProfileFieldEnum, PlainKey>> = {
  accountNumber: 'USERS.accountNumber',
  address: 'ADDRESSES.address',
  email: 'USERS.email',
  name: 'USERS.name',
  phone: 'PHONES.mobilePhone',
  username: 'USERS.username',
};

/**
 * Applies to the single text fields. Phones and addresses take their required flags from their
 * configurations.
 */
const REQUIRED: readonly BasicProfileFieldEnum[] = ['name', 'username'];

/** The fields for a list of keys, in its order. Unknown keys are skipped. */
export function getProfileFieldDefinitions(
  keys: readonly string[] | null | undefined,
  options: ProfileFieldOptions,
): CustomField[] {
  const { profileFields, customFields, phoneConfiguration, addressConfiguration } = options;
  return (keys ?? []).flatMap((key) => {
    const profileField = constantOf(BasicProfileFieldEnum, key);
    // Without a list of parts, the empty settings let any part through. With a list, a part that
    // isn't in it gets undefined and is treated below like a key that names no part.
    const settings = profileFields ? profileFields.find(({ field }) => field === profileField) : {};
    if (!profileField || !settings) return EntityHelper.findByKey(customFields, key) ?? [];
    // Without a configuration, 'phone' falls through to `getText` and becomes one text field.
    if (profileField === 'phone' && phoneConfiguration) {
      return getPhones(phoneConfiguration, options);
    }
    if (profileField === 'address') {
      return addressConfiguration ? getAddress(addressConfiguration, options) : getAddressFilter(options);
    }
    return getText(profileField, settings);
  });
}

function getText(internalName: BasicProfileFieldEnum, { example, mask }: ProfileField): CustomField[] {
  const key = TEXTS[internalName];
  // The picture has no label in `TEXTS`, so the key 'image' yields nothing.
  if (!key) return [];
  const isNumber = internalName === 'accountNumber';
  // Examples are passed on for account numbers and phones only, and the mask below for account
  // numbers only. A blank one counts as none.
  const hasExample = (isNumber || internalName === 'phone') && !isBlank(example);
  return [
    {
      internalName,
      type: 'string',
      control: 'text',
      name: message(key),
      required: REQUIRED.includes(internalName),
      example: hasExample ? example : undefined,
      pattern: isNumber && !isBlank(mask) ? mask : undefined,
    },
  ];
}

function getAddressFilter({ addressFieldsInSearch }: ProfileFieldOptions): CustomField[] {
  // A search by region and city asks for the city alone, while a search by region without the city
  // gets the general address field.
  if (!addressFieldsInSearch?.includes('city')) {
    return getText('address', {});
  }
  return [
    {
      internalName: OwnField.ADDRESS_CITY,
      type: 'string',
      control: 'text',
      name: message('ADDRESSES.addressFields.CITY'),
    },
  ];
}

/**
 * With the country 'UY' in the configuration and 'NL' as `mobileCountry`, the mobile phone gets
 * 'NL' and the land line 'UY'. The mobile phone comes first, whatever the order in the
 * configuration.
 */
function getPhones(phones: PhoneConfiguration, options: ProfileFieldOptions): CustomField[] {
  const mobile = () =>
    getPhoneFieldDefinitions('mobile', {
      phone: phones.mobilePhone,
      country: options.mobileCountry ?? phones.country,
      required: phones.mobileAvailability === 'required',
      example: phones.mobileExample,
    });
  const landLine = () =>
    getPhoneFieldDefinitions('landLine', {
      phone: phones.landLinePhone,
      country: options.landLineCountry ?? phones.country,
      required: phones.landLineAvailability === 'required',
      withExtension: phones.extensionEnabled,
      example: phones.landLineExample,
    });
  return [...(options.withMobile ? mobile() : []), ...(options.withLandLine ? landLine() : [])];
}

function getAddress(configuration: AddressConfiguration, options: ProfileFieldOptions): CustomField[] {
  const { address, availability, enabledFields, contactInfoEnabled } = configuration;
  // The user chooses here whether to enter an address: the form shows or hides the address fields below.
  const control: CustomField = {
    internalName: OwnField.ADDRESS_CONTROL,
    type: 'boolean',
    control: 'singleSelection',
    name: message('ADDRESSES.addressSingleLine1'),
    defaultValue: 'true',
  };
  const fields = getAddressFieldDefinitions(configuration, address);
  // The reduced variant leaves out the name, the picture and the hidden flag, and also the field
  // that switches the contact information on.
  const contactInfo = contactInfoEnabled
    ? getContactInfoFieldDefinitions(address?.contactInfo, {
        mobileCountry: options.contactInfoMobileCountry,
        landLineCountry: options.contactInfoLandLineCountry,
        phoneConfiguration: configuration.phoneConfiguration,
        customFields: configuration.contactInfoFields,
        reduced: true,
      })
    : [];
  // The choice is offered only if the address is optional and has enabled fields. The mark
  // `address: true` tells the contact fields of the address from other fields with the same
  // internal names, such as the user's own 'email' and 'mobile'.
  return [
    ...(enabledFields?.length && availability === 'optional' ? [control] : []),
    ...fields,
    ...contactInfo.map((field) => ({ ...field, address: true })),
  ];
}
