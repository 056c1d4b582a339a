import type { Entity } from '@/rest/model/common/Entity';
import type { StoredFile } from '@/rest/model/common/StoredFile';

export interface AdCategory extends Entity {
  readonly image?: StoredFile;
  /** The categories at the top have none. */
  readonly parent?: AdCategory;
  readonly children?: readonly AdCategory[];
}
