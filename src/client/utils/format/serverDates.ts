import { DateTime } from '@/rest/model/json/DateTime';
import { formatter } from './MobileFormatter';

/** A date as the server sent it, without its time. */
export const formatDay = (date: string | null | undefined): string =>
  formatter().formatDate(DateTime.read(date));

/** A date as the server sent it, with its time. */
export const formatMoment = (date: string | null | undefined): string =>
  formatter().formatDateTime(DateTime.read(date));
