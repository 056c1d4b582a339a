import type { Icon } from '@/client/model/Icon';
import type { MenuItem } from '@/rest/model/common/MenuItem';
import { isBlank } from '@/utils/MobileUtils';

/** The icon that the administration chose for a menu item, or the usual one. */
export function getItemIcon({ icon, customIconContent }: MenuItem, usual: Icon): string {
  return [icon, customIconContent].find((chosen) => !isBlank(chosen)) ?? usual;
}
