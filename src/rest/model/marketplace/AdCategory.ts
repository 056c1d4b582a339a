import type { Entity } from '@/rest/model/common/Entity';
import type { StoredFile } from '@/rest/model/common/StoredFile';

export interface AdCategory extends Entity {
  readonly image?: StoredFile;
  /** Absent for the categories at the top. */
  readonly parent?: AdCategory;
  readonly children?: readonly AdCategory[];
}
