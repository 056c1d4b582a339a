import type { AddressEdit } from '@/rest/api/users/AddressesApi';
import type { GeographicalCoordinate } from '@/rest/model/users/Address';
import { pause } from '@/utils/pause';
import { GoogleMapHelper } from './GoogleMapHelper';

/** How long the user waits for the search before their address is saved without its position, in ms. */
const LONGEST_SEARCH = 10_000;

/** Resolves to the position to save with an address, or to undefined if it can't be found for any reason. */
export async function locateAddress(address: AddressEdit): Promise<GeographicalCoordinate | undefined> {
  const position = GoogleMapHelper.geocode(address).catch(() => undefined);
  return (await Promise.race([position, pause(LONGEST_SEARCH)])) ?? undefined;
}
