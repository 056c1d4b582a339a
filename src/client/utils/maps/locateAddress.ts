import type { Turn } from '@/client/utils/Turn';
import type { AddressEdit } from '@/rest/api/users/AddressesApi';
import type { GeographicalCoordinate } from '@/rest/model/users/Address';
import { GoogleMapHelper } from './GoogleMapHelper';

/** The position to save with an address. One that isn't found, for whatever reason, is saved without. */
export function locateAddress(turn: Turn, address: AddressEdit): Promise<GeographicalCoordinate | undefined> {
  return turn.wait(
    GoogleMapHelper.geocode(address).catch(() => undefined),
    true,
  );
}
