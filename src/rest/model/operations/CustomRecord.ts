import type { Entity } from '@/rest/model/common/Entity';

/** A record of one of the types that the administration defines. */
export interface CustomRecord extends Entity {
  readonly type?: Entity;
}
