import type { Turn } from '@/client/utils/Turn';
import type { AddressEdit } from '@/rest/api/users/AddressesApi';
import type { GeographicalCoordinate } from '@/rest/model/users/Address';
import { GoogleMapHelper } from './GoogleMapHelper';

/** Resolves to the position to save with an address, or to undefined if it can't be found for any reason. */
export function locateAddress(turn: Turn, address: AddressEdit): Promise<GeographicalCoordinate | undefined> {
  return turn.wait(
    GoogleMapHelper.geocode(address).catch(() => undefined),
    true,
  );
}
