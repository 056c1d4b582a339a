/*
 * Lets the user enter a number and pick its time unit, and combines the two into one interval. The
 * mode passed to the constructor decides which units are offered, and the first of them is
 * selected at the start. Reading and writing go straight to the two inputs, so the field holds no
 * copy of the interval.
 */
import { TimeFieldHelper } from '@/client/utils/text/enumTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { CompositeField } from '@/client/widgets/fields/CompositeField';
import { IntegerField } from '@/client/widgets/fields/numbers/IntegerField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { TimeFieldEnum } from '@/rest/model/enums';
import type { TimeInterval } from '@/rest/model/json/ranges';

export type TimeIntervalFieldMode = 'ONLY_DAY' | 'ONLY_HOURS' | 'ALL';

/**
 * The order matters: the constructor selects the first entry, so `ONLY_DAY` starts with days, the
 * other two modes with milliseconds.
 */
const UNITS: Readonly<Record<TimeIntervalFieldMode, readonly TimeFieldEnum[]>> = {
  ONLY_DAY: ['days', 'weeks', 'months', 'years'],
  ONLY_HOURS: ['millis', 'seconds', 'minutes', 'hours'],
  ALL: ['millis', 'seconds', 'minutes', 'hours', 'days', 'weeks', 'months', 'years'],
};

/** A length of time: a number and its unit. */
export class TimeIntervalField extends CompositeField<TimeInterval> {
  private readonly amount = this.addPart(new IntegerField(), 'amountTime');
  private readonly unit = this.addPart(new SingleSelectionField<TimeFieldEnum>(), 'timeField');

  constructor(mode: TimeIntervalFieldMode = 'ONLY_DAY') {
    super();
    this.unit.setOptionResolver(optionResolver((unit) => message(TimeFieldHelper.getPluralKey(unit))));
    this.unit.setOptions(UNITS[mode]);
    this.unit.selectFirst();
  }

  /** Null unless both the amount and the unit are set. */
  override getValue(): TimeInterval | null {
    const [amount, field] = [this.amount.getValue(), this.unit.getValue()];
    // Compared with null because 0 is a valid amount: 0 and `days` give an interval, not null.
    return amount === null || field === null ? null : { amount, field };
  }

  override setValue(interval: TimeInterval | null): void {
    this.amount.setValue(interval?.amount ?? null);
    this.unit.setValue(interval?.field ?? null);
  }
}
