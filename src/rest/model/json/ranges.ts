import type { TimeFieldEnum } from '@/rest/model/enums';

/** From one date to another, as texts; either may be open. */
export interface DatePeriod {
  readonly begin?: string | null;
  readonly end?: string | null;
}

/** From one decimal number to another; either may be open. */
export interface NumberRange {
  readonly min?: string | number | null;
  readonly max?: string | number | null;
}

/** A length of time, such as 3 days. */
export interface TimeInterval {
  readonly amount?: number;
  readonly field?: TimeFieldEnum;
}

/** A period that the server offers for a search. The one without dates stands for dates of the user's choice. */
export interface PreselectedPeriod extends DatePeriod {
  readonly name?: string;
  readonly defaultOption?: boolean;
}
