import { getFieldsInSearch } from '@/client/utils/compatibility/users';
import { getProfileFieldDefinitions } from '@/client/utils/customFields/profileDefinitions';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { UsersDataForSearch } from '@/rest/model/users/UserSearch';

/** The parts of the profile and the custom fields by which users can be filtered. */
export function getProfileFilterFields(data: UsersDataForSearch): CustomField[] {
  const { customFields, basicFields: profileFields, addressFieldsInSearch } = data;
  return getProfileFieldDefinitions(getFieldsInSearch(data), {
    customFields,
    profileFields,
    addressFieldsInSearch,
  });
}
