import { DateTime } from '@/rest/model/json/DateTime';
import { pad } from '@/utils/MobileUtils';

/** Formats a date as the server does: in the server's time zone, which is that of this machine. */
export function iso(date: Date): string {
  const offset = -date.getTimezoneOffset();
  const fields = new Date(date.getTime() + offset * 60_000).toISOString().slice(0, -1);
  const minutes = Math.abs(offset);
  return `${fields}${offset < 0 ? '-' : '+'}${pad(Math.floor(minutes / 60))}:${pad(minutes % 60)}`;
}

/** The date that many days ago, at the current time of day or at the given one. */
export function daysAgo(days: number, hour?: number, minute = 0): Date {
  const date = new Date();
  date.setDate(date.getDate() - days);
  if (hour !== undefined) date.setHours(hour, minute, 0, 0);
  return date;
}

export function inDays(days: number, hour?: number, minute = 0): Date {
  return daysAgo(-days, hour, minute);
}

/** Parses a date that the application sent. A date without a time zone is read in the time zone of this machine. */
export function toDate(sent: DateTime | string): Date {
  return new Date(String(typeof sent === 'string' ? DateTime.parse(sent) : sent));
}

/**
 * Returns a function that tests whether a date lies in the period. An end without a time of day includes its whole day.
 */
export function inPeriod([begin, end]: readonly (DateTime | null)[]): (date: Date) => boolean {
  const first = begin ? toDate(begin) : null;
  const last = end ? toDate(end) : null;
  if (end && end.hour + end.minute + end.second === 0) last?.setTime(last.getTime() + 86_399_999);
  return (date) => (!first || date >= first) && (!last || date <= last);
}

export function daysAfter(date: Date, days: number): Date {
  return new Date(date.getTime() + days * 86_400_000);
}

export function newestFirst(one: { readonly date: Date }, other: { readonly date: Date }): number {
  return other.date.getTime() - one.date.getTime();
}
