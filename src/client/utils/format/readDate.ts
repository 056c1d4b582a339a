import { toDateTime } from '@/client/utils/store/values';
import type { DateTime } from '@/rest/model/json/DateTime';

/** A date to show: a text that is none counts as absent. */
export function readDate<T extends object>(
  object: T | null | undefined,
  member: keyof T & string,
): DateTime | null {
  return toDateTime(object?.[member]);
}
