import type { UserMenuEnum } from '@/rest/model/enums';
import type { Entity } from './Entity';

/** Something that the administration defines and that menus offer: a record type, an operation, a wizard, a page. */
export interface MenuItem extends Entity {
  /** The character of the icon font that shows the icon. */
  readonly icon?: string;
  /** The SVG markup of a picture, for an item without `icon`. */
  readonly customIconContent?: string;
  readonly userMenu?: UserMenuEnum;
}
