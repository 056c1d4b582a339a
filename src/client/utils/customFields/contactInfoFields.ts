/*
 * Turns contact information into form fields, and writes a form's values back into the contact
 * information of an address. Both directions rely on the internal names of the fields: a value
 * finds its property by the field that it refers to, and values of custom fields go to
 * `customValues`. The way back covers the email, the phones and the custom fields, but not the
 * name, the hidden flag or the picture.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { BasicProfileFieldEnum } from '@/rest/model/enums';
import type { Address } from '@/rest/model/users/Address';
import type { ContactInfo } from '@/rest/model/users/ContactInfo';
import type { PhoneConfiguration } from '@/rest/model/users/Phone';
import type { Maybe } from '@/utils/Maybe';
import { getPhoneFieldDefinitions, getPhoneText } from './phoneFields';
import { isExtension, isPhoneKindValue, isProfileField, OwnField } from './profileFields';
import { toStringValues } from './valueMaps';

type Fields = Maybe<readonly CustomField[]>;

/**
 * `mobileCountry` and `landLineCountry` take precedence over the country in `phoneConfiguration`,
 * which applies to a phone whose own country is unset.
 */
export interface ContactInfoFieldOptions {
  readonly mobileCountry?: string;
  readonly landLineCountry?: string;
  readonly phoneConfiguration?: PhoneConfiguration;
  readonly customFields?: readonly CustomField[];
  /** True for the contact information of an address: it has no name and no picture, and can't be hidden separately. */
  readonly reduced?: boolean;
}

/** @param contactInfo the initial values of the fields */
export function getContactInfoFieldDefinitions(
  contactInfo: Maybe<ContactInfo>,
  options: ContactInfoFieldOptions,
): CustomField[] {
  const { phoneConfiguration: phones = {}, customFields = [], reduced = false } = options;
  const { name, hidden = false, email, mobilePhone, landLinePhone, landLineExtension } = contactInfo ?? {};
  // Both variants contain these fields. The phones are given no `required`, so they are optional.
  const shared: CustomField[] = [
    {
      internalName: BasicProfileFieldEnum.EMAIL,
      type: 'string',
      control: 'text',
      name: message('USERS.email'),
      defaultValue: email,
    },
    ...getPhoneFieldDefinitions('mobile', {
      phone: { number: mobilePhone },
      country: options.mobileCountry ?? phones.country,
      example: phones.mobileExample,
    }),
    ...getPhoneFieldDefinitions('landLine', {
      phone: { number: landLinePhone, extension: landLineExtension },
      country: options.landLineCountry ?? phones.country,
      withExtension: phones.extensionEnabled,
      example: phones.landLineExample,
    }),
    ...customFields,
  ];
  if (reduced) return shared;
  // Default values are texts even for boolean fields, hence 'false' and `String(hidden)`.
  return [
    {
      internalName: OwnField.CONTACT_INFO_CONTROL,
      type: 'boolean',
      control: 'singleSelection',
      name: message('USERS.publicContactInformation'),
      defaultValue: 'false',
    },
    {
      internalName: BasicProfileFieldEnum.NAME,
      type: 'string',
      control: 'text',
      name: message('USERS.name'),
      defaultValue: name,
    },
    {
      internalName: OwnField.HIDDEN,
      type: 'boolean',
      control: 'checkbox',
      name: message('USERS.hidden'),
      defaultValue: String(hidden),
    },
    ...shared,
    {
      internalName: BasicProfileFieldEnum.IMAGE,
      type: 'image',
      control: 'upload',
      name: message('USERS.image'),
      maxFiles: 1,
    },
  ];
}

/** Writes a form's values into the contact information of an address. Does nothing if the address has none. */
export function applyContactInfoValues(
  address: Maybe<Address>,
  customFields: Fields,
  values: Maybe<readonly CustomFieldValue[]>,
): void {
  if (!address?.contactInfo) return;
  // The caller's list decides which custom values are kept: without a list, none are.
  const isCustom = ({ field }: CustomFieldValue) =>
    customFields?.some((customField) => EntityHelper.areSame(customField, field));
  // Pairs of a property and its new value, such as ['landLinePhone', '243'] for the integer 243. A
  // field without a value gives undefined, which clears the property; a property whose field isn't
  // in the form stays untouched.
  const own = (values ?? []).flatMap((value) => {
    const member = getMember(value);
    return member ? [[member, member === 'email' ? value.stringValue : getPhoneText(value)]] : [];
  });
  const custom = (values ?? []).filter((value) => !getMember(value) && isCustom(value));
  // `Object.assign` skips the `false` that results without custom values, so the stored ones stay.
  // Otherwise the new values are merged into the old, because assigning them alone would drop
  // those that the form doesn't contain.
  Object.assign(
    address.contactInfo,
    Object.fromEntries(own),
    custom.length > 0 && {
      customValues: { ...address.contactInfo.customValues, ...toStringValues(custom) },
    },
  );
}

/** The property of the contact information that holds the value; null for custom fields. */
function getMember(value: CustomFieldValue): keyof ContactInfo | null {
  if (isProfileField('email', value.field)) return 'email';
  if (!isProfileField('phone', value.field)) return null;
  if (isPhoneKindValue('mobile', value)) return 'mobilePhone';
  // A phone that isn't mobile belongs to the land line. Without this distinction, the extension
  // would overwrite the number.
  return isExtension(value.field) ? 'landLineExtension' : 'landLinePhone';
}
