/*
 * Builds a filter that maps the single value of a distance field to five members of the query.
 * Reading combines the stored distance with the offered address whose id the query holds. Writing
 * splits the field's value again and replaces all five members together.
 */
import { AddressDistance } from '@/client/model/AddressDistance';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { DistanceField } from '@/client/widgets/fields/numbers/DistanceField';
import type { SearchByDistanceData } from '@/rest/model/common/dataForSearch';
import type { UserAddressResultEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { type Filter, fieldFilter, type Having } from './Filter';

type DistanceQuery = Having<'maxDistance' | 'latitude' | 'longitude', number> &
  Having<'addressId', string> &
  Having<'addressResult', UserAddressResultEnum>;

/** Null when the server doesn't search by distance. */
export function distanceFilter(query: DistanceQuery, data: SearchByDistanceData | undefined): Filter | null {
  if (!data) return null;
  const field = new DistanceField(data);
  const filter = fieldFilter(field, {
    label: 'UI.distance',
    read: () =>
      AddressDistance.of(
        JsonHelper.getDouble(query, 'maxDistance'),
        EntityHelper.findByKey(data.addresses, query.addressId),
      ),
    write: (distance) => {
      // A cleared field gives an empty object here, so maxDistance and addressResult become null
      // and the address members undefined.
      const { maxDistance = null, address } = distance ?? {};
      query.maxDistance = maxDistance;
      query.addressResult = maxDistance === null ? null : 'nearest';
      // An address without a location is left out entirely: its id isn't sent either, since there
      // are no coordinates to go with it.
      query.addressId = address?.location && address.id;
      query.latitude = address?.location?.latitude;
      query.longitude = address?.location?.longitude;
    },
    describe: (distance) => formatter().formatDistanceFilter(distance, distance?.address, data.distanceUnit),
  });
  return { ...filter, isSet: () => field.getValue() !== null };
}
