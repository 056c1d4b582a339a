import type { Entity } from './Entity';
import type { ClientStatusEnum } from './enums';

/** A device that a shop uses as a point of sale. */
export interface AccessClient extends Entity {
  readonly status?: ClientStatusEnum;
}
