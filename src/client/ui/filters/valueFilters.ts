/*
 * Builds filters that tie one input field to one member of a search query. Each passes fieldFilter
 * a way to read the member into the field, to write the field's value back, and to describe it as
 * text. Reading has to accept ranges whose ends are still texts, while writing replaces the member
 * with converted values. Amounts and periods share the generic range builders, and text and user
 * filters extend the common filter with behaviour of their own.
 */
import { IntegerRange } from '@/client/model/IntegerRange';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { DateHelper } from '@/client/utils/format/DateHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import { DatePeriodField } from '@/client/widgets/fields/dates/DatePeriodField';
import { PreselectedPeriodField } from '@/client/widgets/fields/dates/PreselectedPeriodField';
import { IntegerRangeField } from '@/client/widgets/fields/numbers/IntegerRangeField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { AccountHistoryData } from '@/rest/model/banking/SearchData';
import { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Decimal } from '@/utils/Decimal';
import { isBlank } from '@/utils/MobileUtils';
import { type Filter, fieldFilter, type Having } from './Filter';

// Filters whose value is typed or picked.

/** The lower and the upper end of a range. In the default query that the server sends, they are texts. */
type Range<End> = readonly (End | string | null)[];

/**
 * NoInfer makes the compiler take Member from the second argument alone, and then check that the
 * query has a member of that name and type.
 */
export function textFilter<Member extends string>(
  query: Having<NoInfer<Member>, string>,
  member: Member,
  label: PlainKey,
  field = new TextField(),
): Filter {
  const filter = fieldFilter(field, {
    label,
    read: () => query[member] ?? null,
    write: (text) => {
      query[member] = text;
    },
    describe: (text) => text,
  });
  return {
    ...filter,
    // Runs the common addTo first, then registers onChange for instant changes of the text field
    // as well.
    addTo(form, onChange) {
      filter.addTo(form, onChange);
      field.addInstantChangeHandler(onChange);
    },
  };
}

export function amountFilter(
  query: Having<'amountRange', Range<Decimal>>,
  label: PlainKey = 'PAYMENTS.amount',
): Filter {
  return rangeFilter(query, 'amountRange', label);
}

export function rangeFilter<Member extends string>(
  query: Having<NoInfer<Member>, Range<Decimal>>,
  member: Member,
  label: PlainKey,
): Filter {
  // The helper reads a named member, so the end is wrapped in an object. For ['5', null], index 0
  // passes on the text 5 and index 1 null; a missing range passes undefined.
  const readEnd = (index: number) => JsonHelper.getBigDecimal({ end: query[member]?.[index] }, 'end');
  return fieldFilter(new IntegerRangeField(), {
    label,
    read: () => IntegerRange.fromDecimals(readEnd(0), readEnd(1)),
    write: (range) => {
      // Without a range, the empty value itself is stored, not a list with two empty ends.
      query[member] = range && IntegerRange.toDecimalList(range);
    },
    describe: (range) => range && formatter().formatIntegerRange(range),
  });
}

export function userFilter(query: Having<'user', string>): Filter {
  return lookUpFilter(query, 'user', 'PAYMENTS.user');
}

export function lookUpFilter<Member extends string>(
  query: Having<NoInfer<Member>, string>,
  member: Member,
  label: PlainKey,
): Filter {
  const field = new UserAutoCompleteField();
  const filter = fieldFilter(field, {
    label,
    // The query holds just the user's key, which can't fill the field directly. The read in the
    // returned object replaces this one.
    read: () => null,
    write: (user) => {
      query[member] = EntityHelper.getUserKey(user);
    },
    describe: (user) => formatter().formatDisplayName(user),
  });
  return {
    ...filter,
    // Lets the field find the user by the stored key. A blank key returns undefined without a
    // lookup.
    read: () => (isBlank(query[member]) ? undefined : field.selectUserByIdentifier(query[member])),
  };
}

export function periodFilter<Member extends string>(
  query: Having<NoInfer<Member>, Range<DateTime>>,
  member: Member,
  label: PlainKey,
  field: DatePeriodField | PreselectedPeriodField = new DatePeriodField(),
): Filter {
  return fieldFilter(field, {
    label,
    // Converts each end first, because the default query may hold texts. Without a range,
    // undefined is passed on.
    read: () => DateHelper.toDatePeriod(query[member]?.map((end) => DateTime.read(end))),
    write: (period) => {
      query[member] = DateHelper.fromDatePeriod(period);
    },
    describe: (period) => formatter().formatDatePeriod(period),
  });
}

/** Null when the server offers no periods. */
export function presetPeriodFilter(
  query: Having<'datePeriod', Range<DateTime>>,
  { preselectedPeriods }: AccountHistoryData,
): Filter | null {
  // A missing list and an empty one both end here, so the field below gets at least one period to
  // offer.
  if (!preselectedPeriods?.length) return null;
  const field = new PreselectedPeriodField();
  field.setOptions(preselectedPeriods);
  field.customPeriod.checksPeriod = true;
  return periodFilter(query, 'datePeriod', 'ACCOUNTS.period', field);
}
