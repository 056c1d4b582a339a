import type { Entity } from './Entity';
import type { GroupKind } from './enums';

/** A group of users, or a set of such groups. */
export interface Group extends Entity {
  readonly kind?: GroupKind;
  /** The key of the set that the group belongs to. */
  readonly groupSet?: string;
}
