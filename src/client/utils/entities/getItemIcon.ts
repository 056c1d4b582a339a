import type { Icon } from '@/client/model/Icon';
import type { MenuItem } from '@/rest/model/common/MenuItem';
import { isBlank } from '@/utils/MobileUtils';

/** The picture that the administration chose for an item, or the usual one of its kind. */
export function getItemIcon({ icon, customIconContent }: MenuItem, usual: Icon): string {
  return [icon, customIconContent].find((chosen) => !isBlank(chosen)) ?? usual;
}
