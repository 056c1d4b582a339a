import type { DateTime } from '@/rest/model/DateTime';
import { JsonHelper } from '@/rest/model/JsonHelper';

/** A date to show: a text that is none counts as absent. */
export function readDate<T extends object>(
  object: T | null | undefined,
  member: keyof T & string,
): DateTime | null {
  try {
    return JsonHelper.getDateTime(object, member);
  } catch {
    return null;
  }
}
