import type { Period } from '@/client/model/Period';
import { Configuration } from '@/client/utils/store/Configuration';
import { DateTime, daysInMonth } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { DatePeriod } from '@/rest/model/json/ranges';
import type { Maybe } from '@/utils/Maybe';

const DAY = 86_400_000;

/** The server's time, and the periods to which searches are limited. */
export const DateHelper = {
  createDatePeriod(begin: Maybe<DateTime>, end: Maybe<DateTime>): DatePeriod {
    return { begin: begin?.toString() ?? null, end: end?.toString() ?? null };
  },

  /** @param dates the begin and the end of the period */
  toDatePeriod(dates: Maybe<readonly Maybe<DateTime>[]>): DatePeriod | null {
    return dates?.length ? DateHelper.createDatePeriod(dates[0], dates[1]) : null;
  },

  fromDatePeriod(period: Maybe<DatePeriod>): [begin: DateTime | null, end: DateTime | null] | null {
    return period ? [JsonHelper.getDateTime(period, 'begin'), JsonHelper.getDateTime(period, 'end')] : null;
  },

  /** The server's time when it sent the current data. */
  getServerTime(): DateTime | null {
    return JsonHelper.getDateTime(Configuration.getData(), 'currentClientTime');
  },

  /** The current time by the server's clock, whatever the phone's own clock is set to. */
  getCurrentDateTime(): DateTime {
    return DateHelper.getServerTime()?.addMillis(Configuration.getServerTimeAge()) ?? getPhoneTime();
  },

  /** The current day, week or month. Weeks begin on Sunday. */
  getPresetPeriod(period: Period): DatePeriod {
    const now = DateHelper.getCurrentDateTime();
    const begin = new DateTime(now.year, now.month, now.day);
    const end = begin.copy();
    if (period === 'WEEK') {
      const weekday = new Date(Date.UTC(now.year, now.month, now.day)).getUTCDay();
      begin.addMillis(-weekday * DAY);
      end.addMillis((6 - weekday) * DAY);
    } else if (period === 'MONTH') {
      begin.set({ day: 1 });
      end.set({ day: daysInMonth(now.month, now.year) });
    }
    return DateHelper.createDatePeriod(begin, DateHelper.setEndOfDay(end));
  },

  /** Sets the time of the given date to the last second of the day, without making a copy. */
  setEndOfDay<T extends Maybe<DateTime>>(date: T): T {
    date?.set({ hour: 23, minute: 59, second: 59 });
    return date;
  },
};

function getPhoneTime(): DateTime {
  const now = new Date();
  return new DateTime(
    now.getFullYear(),
    now.getMonth(),
    now.getDate(),
    now.getHours(),
    now.getMinutes(),
    now.getSeconds(),
  );
}
