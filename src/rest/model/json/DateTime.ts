import { compareNullsLast, pad, parseInteger, split, splitAndTrim, trimToEmpty } from '@/utils/MobileUtils';

export interface DateTimeFields {
  readonly year: number;
  /** 0 for January. */
  readonly month: number;
  readonly day: number;
  readonly hour: number;
  readonly minute: number;
  readonly second: number;
  readonly millis: number;
  /** The time zone exactly as the server sent it. It is sent back, but never used for a conversion. */
  readonly timeZone: string | null;
}

/** A calendar date with a time of day, field by field as the server sends it. */
export class DateTime implements DateTimeFields {
  readonly year: number = 0;
  readonly month: number = 0;
  readonly day: number = 0;
  readonly hour: number = 0;
  readonly minute: number = 0;
  readonly second: number = 0;
  readonly millis: number = 0;
  readonly timeZone: string | null = null;

  constructor(year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, millis = 0) {
    this.set({ year, month, day, hour, minute, second, millis });
  }

  /** Reads "2024-03-05" or "2024-03-05T07:08:09.010-03:00". A blank text gives null, any other text throws an error. */
  static parse(text: string | null | undefined): DateTime | null {
    const trimmed = trimToEmpty(text);
    if (trimmed === '') return null;
    const [datePart, timePart, ...others] = splitAndTrim(trimmed, 'T');
    const date = splitAndTrim(datePart, '-');
    if (date.length !== 3) throw new Error(`Invalid date/time: ${trimmed}`);

    const read = (part: string | undefined, min: number, max: number): number => {
      const value = parseInteger(part);
      if (value === null || value < min || value > max) throw new Error(trimmed);
      return value;
    };
    const year = read(date[0], 1, 9999);
    const month = read(date[1], 1, 12) - 1;
    const day = read(date[2], 0, daysInMonth(month, year));
    const result = new DateTime(year, month, day);
    if (timePart === undefined || others.length > 0) return result;

    const zoneAt = ['-', '+', 'Z'].map((sign) => timePart.indexOf(sign)).find((index) => index >= 0);
    const time = split(timePart.slice(0, zoneAt).replace(/\./g, ':'), ':');
    return result.set({
      hour: read(time[0] ?? '0', 0, 23),
      minute: read(time[1] ?? '0', 0, 59),
      second: read(time[2] ?? '0', 0, 59),
      millis: read(time[3] ?? '0', 0, 999),
      timeZone: zoneAt === undefined ? null : timePart.slice(zoneAt),
    });
  }

  /** Reads a date from the server or the stored settings. An invalid one becomes null, so that the page still opens. */
  static read(value: unknown): DateTime | null {
    try {
      return value == null ? null : DateTime.parse(String(value));
    } catch {
      return null;
    }
  }

  /** Changes some fields in place; each is limited to its range, the day to the length of the month. */
  set(fields: Partial<DateTimeFields>): this {
    const wanted = { ...this, ...fields };
    const year = limit(wanted.year, 9999);
    const month = limit(wanted.month, 11);
    return Object.assign(this, {
      year,
      month,
      day: limit(wanted.day, daysInMonth(month, year)),
      hour: limit(wanted.hour, 23),
      minute: limit(wanted.minute, 59),
      second: limit(wanted.second, 59),
      millis: limit(wanted.millis, 999),
      timeZone: wanted.timeZone,
    });
  }

  copy(): DateTime {
    return new DateTime().set(this);
  }

  /** Adds to this object itself and returns it. */
  addMillis(amount: number): this {
    const date = new Date(0);
    date.setUTCFullYear(this.year, this.month, this.day);
    date.setUTCHours(this.hour, this.minute, this.second, this.millis + amount);
    return this.set({
      year: date.getUTCFullYear(),
      month: date.getUTCMonth(),
      day: date.getUTCDate(),
      hour: date.getUTCHours(),
      minute: date.getUTCMinutes(),
      second: date.getUTCSeconds(),
      millis: date.getUTCMilliseconds(),
    });
  }

  /** Orders by the fields, then by the text of the zone; a missing date or zone comes last. */
  compareTo(other: DateTime | null): -1 | 0 | 1 {
    if (!other) return -1;
    return (
      compareNullsLast(this.toLocalText(), other.toLocalText()) ||
      compareNullsLast(this.timeZone, other.timeZone)
    );
  }

  equals(other: DateTime | null): boolean {
    return this.compareTo(other) === 0;
  }

  /** The form that is sent: "2024-03-05T07:08:09.010-03:00". */
  toString(): string {
    return this.toLocalText() + (this.timeZone ?? '');
  }

  toJSON(): string {
    return this.toString();
  }

  private toLocalText(): string {
    const date = `${pad(this.year, 4)}-${pad(this.month + 1)}-${pad(this.day)}`;
    return `${date}T${pad(this.hour)}:${pad(this.minute)}:${pad(this.second)}.${pad(this.millis, 3)}`;
  }
}

/** The number of days of a month; 0 is January. */
export function daysInMonth(month: number, year: number): number {
  if (month === 1) return year % 4 === 0 && (year % 100 !== 0 || year % 400 === 0) ? 29 : 28;
  return [3, 5, 8, 10].includes(month) ? 30 : 31;
}

function limit(value: number, max: number): number {
  return Math.min(Math.max(value, 0), max);
}
