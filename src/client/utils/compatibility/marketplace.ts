import { ImagesApi } from '@/rest/api/common/ImagesApi';
import { ContentHelper } from '@/rest/files/ContentHelper';
import { isOlderThan } from '@/rest/isOlderThan';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { TimeInterval } from '@/rest/model/json/ranges';
import type { AdDataForEdit } from '@/rest/model/marketplace/AdData';
import type { UserAdsDataForSearch } from '@/rest/model/marketplace/AdSearch';
import type { BasicAd } from '@/rest/model/marketplace/Advertisement';
import type { DeliveryMethod, Order } from '@/rest/model/marketplace/Order';
import type { User } from '@/rest/model/users/User';
import type { Maybe } from '@/utils/Maybe';

/** Before 4.13 a single advertisement has an `owner`; in lists every server sends a `user`. */
export function getAdOwner(ad: Maybe<BasicAd>): User | null {
  return (isOlderThan(13, 0) && ad?.owner) || (ad?.user ?? null);
}

/** The longest delivery time of an advertisement, an order or a delivery method. */
export function getMaxDeliveryTime(
  delivery: Maybe<{ readonly maxDeliveryTime?: TimeInterval; readonly deliveryTime?: TimeInterval }>,
): TimeInterval | null {
  return (isOlderThan(13, 0) ? delivery?.deliveryTime : delivery?.maxDeliveryTime) ?? null;
}

export function getDeliveryMethod(order: Order): DeliveryMethod | null {
  if (!isOlderThan(15, 0)) return order.deliveryMethod ?? null;
  return {
    deliveryType: 'deliver',
    name: order.deliveryMethodName,
    minTime: order.minDeliveryTime,
    maxTime: getMaxDeliveryTime(order) ?? undefined,
    price: JsonHelper.getBigDecimal(order, 'deliveryPrice')?.toPlainString(),
  };
}

/** Whether the user can create an advertisement from the list of their own ones. */
export function canCreateAds(data: Maybe<UserAdsDataForSearch>): boolean {
  return (isOlderThan(17, 0) ? data?.createNew : data?.canCreate) === true;
}

/** Whether the user can create another advertisement after editing this one. */
export function canCreateAd(data: Maybe<AdDataForEdit>): boolean {
  return (isOlderThan(17, 0) ? data?.canCreateNew : data?.canCreate) === true;
}

export async function loadAdImages(ad: string, data: AdDataForEdit): Promise<readonly StoredFile[]> {
  return isOlderThan(17, 0) ? ImagesApi.listAdImages({ ad }) : (data.images ?? []);
}

/** The marker for the point on the map from which distances are measured; null without a theme. */
export function loadAlternateMarker(): string | null {
  return isOlderThan(17, 0)
    ? 'img/marker-alternate.png'
    : ContentHelper.getThemeImageUrl('MAP_MARKER_ALTERNATE');
}
