import type { TimeFieldEnum } from '@/rest/model/enums';

/** A period between two dates. Either may be missing. */
export interface DatePeriod {
  readonly begin?: string | null;
  readonly end?: string | null;
}

/** A range between two decimal numbers. Either may be missing. */
export interface NumberRange {
  readonly min?: string | number | null;
  readonly max?: string | number | null;
}

/** A length of time, such as 3 days. */
export interface TimeInterval {
  readonly amount?: number;
  readonly field?: TimeFieldEnum;
}

/** A period that the server offers for a search. For the one without dates, the user chooses the dates. */
export interface PreselectedPeriod extends DatePeriod {
  readonly name?: string;
  readonly defaultOption?: boolean;
}
