import type { UserMenuEnum } from '@/rest/model/enums';
import type { Entity } from './Entity';

/** What the administration defines and menus offer: a record type, an operation, a wizard, a page. */
export interface MenuItem extends Entity {
  /** A character of the icon font. */
  readonly icon?: string;
  /** The markup of a drawing, for an item without an icon. */
  readonly customIconContent?: string;
  readonly userMenu?: UserMenuEnum;
}
