import type { Address } from '@/rest/model/users/Address';

/** How far a search reaches around an address. */
export interface AddressDistance {
  readonly maxDistance: number | null;
  readonly address: Address | null;
}

export const AddressDistance = {
  /** Null when nothing limits the search. */
  of: (maxDistance: number | null, address: Address | null): AddressDistance | null =>
    maxDistance === null && !address ? null : { maxDistance, address },

  /** Limits the distance only: the user chooses the address later. */
  fromMaxDistance: (maxDistance: number | null): AddressDistance | null =>
    AddressDistance.of(maxDistance, null),

  getMaxDistance: (distance: AddressDistance | null): number | null => distance?.maxDistance ?? null,
};
