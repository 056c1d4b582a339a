import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { TimeInterval } from '@/rest/model/json/ranges';
import type { Address } from '@/rest/model/users/Address';
import type { User } from '@/rest/model/users/User';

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
