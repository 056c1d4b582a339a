/*
 * Tells which fields belong to the user's profile, going by their internal names. Phone kinds are
 * found first by stripping the extension suffix, and the check for one part of the profile builds
 * on that. The check for any part and the search for a part's text both repeat this single check,
 * so a change to its rules reaches them too.
 */
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import { AddressFieldEnum, BasicProfileFieldEnum, PhoneKind } from '@/rest/model/enums';
import { constantOf, valuesOf } from '@/rest/model/enums/serverEnum';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';

/** Names of fields that the application creates itself. More are in `BasicProfileFieldEnum` and `AddressFieldEnum`. */
export const OwnField = {
  LAND_LINE_EXTENSION: 'landLine.extension',
  ADDRESS_CITY: 'address.city',
  ADDRESS_CONTROL: 'address.control',
  CONTACT_INFO_CONTROL: 'contactInfo.control',
  HIDDEN: 'hidden',
} as const;

export function getPhoneKind(field: Maybe<CustomField>): PhoneKind | null {
  // The suffix is dropped before the lookup, so `landLine.extension` is looked up as `landLine`
  // and a number and its extension share one kind.
  return constantOf(PhoneKind, field?.internalName?.replaceAll('.extension', ''));
}

export function isExtension(field: Maybe<CustomField>): boolean {
  return field?.internalName?.includes('.extension') ?? false;
}

/** Whether the application created the field for this part of the profile. A field with an id is a custom field. */
export function isProfileField(profileField: BasicProfileFieldEnum, field: Maybe<CustomField>): boolean {
  if (!field || !isBlank(field.id)) return false;
  const { internalName } = field;
  if (internalName === profileField) return true;
  if (profileField === 'phone') return getPhoneKind(field) !== null;
  return (
    profileField === 'address' &&
    (internalName === OwnField.ADDRESS_CITY || constantOf(AddressFieldEnum, internalName) !== null)
  );
}

export function isAnyProfileField(field: Maybe<CustomField>): boolean {
  return valuesOf(BasicProfileFieldEnum).some((profileField) => isProfileField(profileField, field));
}

export function isPhoneKindValue(kind: PhoneKind, value: CustomFieldValue): boolean {
  return getPhoneKind(value.field) === kind;
}

export function getProfileFieldValue(
  profileField: BasicProfileFieldEnum,
  values: Maybe<readonly CustomFieldValue[]>,
): string | null {
  // Only the first match counts: with several phone fields, the order of `values` decides, and a
  // match without a `stringValue` gives null even if a later one has text.
  return values?.find(({ field }) => isProfileField(profileField, field))?.stringValue ?? null;
}
