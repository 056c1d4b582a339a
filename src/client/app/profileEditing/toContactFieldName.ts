import { OwnField } from '@/client/utils/customFields/profileFields';
import { PhoneKind } from '@/rest/model/enums';

const PHONE_FIELDS = new Map<string, string>([
  ['mobilePhone', PhoneKind.MOBILE],
  ['landLinePhone', PhoneKind.LAND_LINE],
  ['landLineExtension', OwnField.LAND_LINE_EXTENSION],
]);

/** The field to mark when the server refuses a property of the contact information. */
export function toContactFieldName(property: string): string {
  return PHONE_FIELDS.get(property) ?? property;
}
