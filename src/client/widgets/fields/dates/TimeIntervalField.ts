import { TimeFieldHelper } from '@/client/utils/text/enumTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import { CompositeField } from '@/client/widgets/fields/CompositeField';
import { IntegerField } from '@/client/widgets/fields/numbers/IntegerField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { TimeFieldEnum } from '@/rest/model/enums';
import type { TimeInterval } from '@/rest/model/json/ranges';

export const TimeIntervalFieldMode = { ONLY_DAY: 'ONLY_DAY', ONLY_HOURS: 'ONLY_HOURS', ALL: 'ALL' } as const;
export type TimeIntervalFieldMode = (typeof TimeIntervalFieldMode)[keyof typeof TimeIntervalFieldMode];

const { MILLIS, SECONDS, MINUTES, HOURS, DAYS, WEEKS, MONTHS, YEARS } = TimeFieldEnum;

const UNITS: Readonly<Record<TimeIntervalFieldMode, readonly TimeFieldEnum[]>> = {
  ONLY_DAY: [DAYS, WEEKS, MONTHS, YEARS],
  ONLY_HOURS: [MILLIS, SECONDS, MINUTES, HOURS],
  ALL: [MILLIS, SECONDS, MINUTES, HOURS, DAYS, WEEKS, MONTHS, YEARS],
};

/** A length of time: a number and its unit. */
export class TimeIntervalField extends CompositeField<TimeInterval> {
  private readonly amount = this.addPart(new IntegerField(), 'amountTime');
  private readonly unit = this.addPart(new SingleSelectionField<TimeFieldEnum>(), 'timeField');

  constructor(mode: TimeIntervalFieldMode = TimeIntervalFieldMode.ONLY_DAY) {
    super();
    this.unit.setOptionResolver(optionResolver((unit) => message(TimeFieldHelper.getPluralKey(unit))));
    this.unit.setOptions(UNITS[mode]);
    this.unit.selectFirst();
  }

  /** Null unless both the amount and the unit are set. */
  override getValue(): TimeInterval | null {
    const [amount, field] = [this.amount.getValue(), this.unit.getValue()];
    return amount === null || field === null ? null : { amount, field };
  }

  override setValue(interval: TimeInterval | null): void {
    this.amount.setValue(interval?.amount ?? null);
    this.unit.setValue(interval?.field ?? null);
  }
}
