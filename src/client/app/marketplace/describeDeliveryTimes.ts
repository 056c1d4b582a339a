/*
 * Builds the labelled rows for the shortest and the longest delivery time. Both entries are in the
 * array even without a time: their value is then false instead of a text.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import type { DetailsRow } from '@/client/widgets/forms/DetailsBox';
import type { TimeInterval } from '@/rest/model/json/ranges';

type Time = TimeInterval | null | undefined;

/** A time of zero gets no row. */
export function describeDeliveryTimes(min: Time, max: Time): DetailsRow[] {
  const format = (time: Time) => (time?.amount ?? 0) > 0 && formatter().formatTimeInterval(time);
  return [
    [message('MARKETPLACE.minDeliveryTime'), format(min)],
    [message('MARKETPLACE.maxDeliveryTime'), format(max)],
  ];
}
