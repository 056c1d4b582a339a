import type { Address } from './Address';
import type { TimeInterval } from './ranges';
import type { StoredFile } from './StoredFile';
import type { User } from './User';

export interface Advertisement {
  readonly id?: string;
  readonly name?: string;
  readonly image?: StoredFile;
  /** Where the offer is, on the map. */
  readonly address?: Address;
  /** Who offers it. */
  readonly user?: User;
  readonly maxDeliveryTime?: TimeInterval;

  // In place of the two before 4.13
  readonly owner?: User;
  readonly deliveryTime?: TimeInterval;
}

/** What the server tells before an advertisement is made or changed. */
export interface AdDataForEdit {
  readonly images?: readonly StoredFile[];
  /** Whether the user may make another one. */
  readonly canCreate?: boolean;
  /** In place of `canCreate` before 4.17. */
  readonly canCreateNew?: boolean;
}
