import type { Entity } from '@/rest/model/common/Entity';
import type { GroupKind } from '@/rest/model/enums';

/** A group of users, or a set of such groups. */
export interface Group extends Entity {
  readonly description?: string;
  readonly kind?: GroupKind;
  /** The key of the set that the group belongs to. */
  readonly groupSet?: string;
}
