import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { toObject, toText } from '@/client/utils/store/values';
import type { CustomField } from '@/rest/model/common/CustomField';
import { BasicProfileFieldEnum } from '@/rest/model/enums';
import { constantOf } from '@/rest/model/enums/serverEnum';
import type { User } from '@/rest/model/users/User';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';
import { toCustomFieldValue } from './valueTexts';

function getText(user: User, key: string, customFields: Maybe<readonly CustomField[]>): string {
  const profileField = constantOf(BasicProfileFieldEnum, key);
  if (profileField === 'image') return '';
  if (profileField === 'address') {
    return user.address ? formatter().formatAddressSummary(user.address) : '';
  }
  if (profileField) return user[profileField] ?? '';
  const field = EntityHelper.findByKey(customFields, key);
  const value = field && toCustomFieldValue(toText(toObject(user.customValues)?.[key]), field);
  return formatter().formatCustomFieldValue(value, true);
}

/** The texts of the profile fields by which the server wants users to be shown; if all are empty, the user's name. */
export function getUserFieldTexts(
  user: User,
  keys: Maybe<readonly string[]>,
  customFields: Maybe<readonly CustomField[]>,
): string[] {
  const texts = (keys ?? []).map((key) => getText(user, key, customFields)).filter((text) => !isBlank(text));
  return texts.length > 0 ? texts : [formatter().formatDisplayName(user)];
}

/** The title of a user's row: the text of the first field only. */
export function getUserTitle(
  user: User,
  keys: Maybe<readonly string[]>,
  customFields: Maybe<readonly CustomField[]>,
): string {
  const [title = ''] = getUserFieldTexts(user, keys?.slice(0, 1), customFields);
  return title;
}
