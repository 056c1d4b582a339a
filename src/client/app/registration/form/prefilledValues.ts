/*
 * Turns what is already known of a new user into values for the fields of the registration form.
 * getUserValues brings a prefilled user into the flat shape of a provider's result, passes it
 * through getProviderValues and appends the address.
 */
import { MobileCustomFieldHelper as Helper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import { type CustomFieldTypeEnum, PhoneKind } from '@/rest/model/enums';
import type {
  PrefilledUser,
  ProviderRegistrationResult,
  UserDataForNew,
} from '@/rest/model/users/UserDataForNew';
import { isBlank } from '@/utils/MobileUtils';

/** The type and name of a form field that isn't a custom field, and the text with which it is filled. */
type CustomValueConfiguration = readonly [type: CustomFieldTypeEnum, name: string, text: string | undefined];

export function getProviderValues(
  known: ProviderRegistrationResult,
  data: UserDataForNew,
): CustomFieldValue[] {
  // The extension counts only along with a landline number: if landLinePhone is undefined, `&&`
  // gives undefined, and toValue drops the entry.
  const own: CustomValueConfiguration[] = [
    ['string', 'name', known.name],
    ['string', 'username', known.username],
    ['string', 'email', known.email],
    ['integer', PhoneKind.MOBILE, known.mobilePhone],
    ['integer', PhoneKind.LAND_LINE, known.landLinePhone],
    ['integer', Helper.OwnField.LAND_LINE_EXTENSION, known.landLinePhone && known.landLineExtension],
  ];
  // toValue returns an empty array for a field without a value, which flatMap removes from the
  // list.
  return [...own.flatMap(toValue), ...Helper.toCustomFieldValues(data.customFields, known.customValues)];
}

/**
 * Uses only the first phone of each kind and the first address; further ones are ignored.
 */
export function getUserValues(user: PrefilledUser, data: UserDataForNew): CustomFieldValue[] {
  const landLine = user.landLinePhones?.[0];
  const phones = {
    mobilePhone: user.mobilePhones?.[0]?.number,
    landLinePhone: landLine?.number,
    landLineExtension: landLine?.extension,
  };
  // The phones are spread last, so they win over properties of the same name in user.
  return [
    ...getProviderValues({ ...user, ...phones }, data),
    ...Helper.toAddressFieldValues(user.addresses?.[0], data.addressConfiguration),
  ];
}

function toValue([type, internalName, text]: CustomValueConfiguration): CustomFieldValue | [] {
  if (isBlank(text)) return [];
  return Helper.toCustomFieldValue(text, { internalName, type }, { keepIntegerText: true }) ?? [];
}
