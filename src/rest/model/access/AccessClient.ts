import type { Entity } from '@/rest/model/common/Entity';
import type { ClientStatusEnum } from '@/rest/model/enums';

/** A device that a shop uses as a point of sale. */
export interface AccessClient extends Entity {
  readonly status?: ClientStatusEnum;
}
