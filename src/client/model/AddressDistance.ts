import type { Address } from '@/rest/model/Address';

/** How far a search reaches around an address. */
export interface AddressDistance {
  readonly maxDistance: number | null;
  readonly address: Address | null;
}
