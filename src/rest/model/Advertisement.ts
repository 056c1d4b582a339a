import type { Address } from './Address';
import type { StoredFile } from './StoredFile';

export interface Advertisement {
  readonly id?: string;
  readonly name?: string;
  readonly image?: StoredFile;
  /** Where the offer is, on the map. */
  readonly address?: Address;
}
