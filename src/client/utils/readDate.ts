import type { DateTime } from '@/rest/model/DateTime';
import { toDateTime } from './store/values';

/** A date to show: a text that is none counts as absent. */
export function readDate<T extends object>(
  object: T | null | undefined,
  member: keyof T & string,
): DateTime | null {
  return toDateTime(object?.[member]);
}
