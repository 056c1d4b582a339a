import { message } from '@/client/utils/text/TranslationHelper';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { PhoneKind } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';
import { isExtension, isPhoneKindValue, isProfileField, OwnField } from './profileFields';

export interface PhoneFieldOptions {
  /** The initial values of the fields. */
  readonly phone?: Phone | null;
  /** The country by whose rules the number is checked and formatted. */
  readonly country?: string;
  readonly required?: boolean;
  /** Only land lines have extensions. */
  readonly withExtension?: boolean;
  readonly example?: string;
}

/** The fields for a phone number. Their values are texts: a number may begin with zeros. */
export function getPhoneFieldDefinitions(
  kind: PhoneKind,
  { phone, country, required = false, withExtension = false, example }: PhoneFieldOptions,
): CustomField[] {
  const isMobile = kind === 'mobile';
  const number: CustomField = {
    internalName: kind,
    type: 'integer',
    name: message(isMobile ? 'PHONES.mobilePhone' : 'PHONES.landlinePhone'),
    required,
    defaultValue: phone?.number,
    example: isBlank(example) ? undefined : example,
    country,
  };
  if (isMobile || !withExtension) return [number];
  return [
    number,
    {
      internalName: OwnField.LAND_LINE_EXTENSION,
      type: 'integer',
      name: message('PHONES.landlinePhoneExtension'),
      defaultValue: phone?.extension,
    },
  ];
}

/** The text of a phone number, which some forms hold as an integer. */
export function getPhoneText({ stringValue, integerValue }: CustomFieldValue): string | undefined {
  return stringValue ?? integerValue?.toString();
}

/** Copies the number and the extension that the user has entered in a form into `phone`. */
export function applyPhoneValues(
  kind: PhoneKind,
  phone: Maybe<Phone>,
  values: Maybe<readonly CustomFieldValue[]>,
): void {
  if (!phone) return;
  for (const value of values ?? []) {
    if (!isProfileField('phone', value.field) || !isPhoneKindValue(kind, value)) continue;
    Object.assign(phone, { [isExtension(value.field) ? 'extension' : 'number']: getPhoneText(value) });
  }
}
