import { DateTime } from '@/rest/model/json/DateTime';
import { formatter } from './MobileFormatter';

/** Formats a date of the server without its time. */
export const formatDay = (date: string | null | undefined): string =>
  formatter().formatDate(DateTime.read(date));

/** Formats a date of the server with its time. */
export const formatMoment = (date: string | null | undefined): string =>
  formatter().formatDateTime(DateTime.read(date));
