import type { Entity } from '@/rest/model/common/Entity';

export interface AdCategory extends Entity {
  /** The categories at the top have none. */
  readonly parent?: AdCategory;
  readonly children?: readonly AdCategory[];
}
