import type { AddressEdit } from '@/rest/api/users/AddressesApi';
import type { GeographicalCoordinate } from '@/rest/model/users/Address';
import { GoogleMapHelper } from './GoogleMapHelper';

/** Resolves to the position to save with an address, or to undefined if it can't be found for any reason. */
export function locateAddress(address: AddressEdit): Promise<GeographicalCoordinate | undefined> {
  return GoogleMapHelper.geocode(address).catch(() => undefined);
}
