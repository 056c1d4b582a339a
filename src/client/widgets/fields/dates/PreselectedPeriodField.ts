import { DateHelper } from '@/client/utils/format/DateHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { CompositeField } from '@/client/widgets/fields/CompositeField';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { DatePeriod, PreselectedPeriod } from '@/rest/model/json/ranges';
import { isBlank } from '@/utils/MobileUtils';
import { DatePeriodField } from './DatePeriodField';

/** One of the periods that the server offers, or two dates of the user's choice. */
export class PreselectedPeriodField extends CompositeField<DatePeriod> {
  private presets: readonly PreselectedPeriod[] = [];
  private readonly choice = this.addPart(new SingleSelectionField<PreselectedPeriod>(), '', () =>
    this.updateCustomPeriod(),
  );
  /** If the user picks dates while no period is selected, select the custom period, or the dates would be ignored. */
  readonly customPeriod = this.addPart(new DatePeriodField(), '', () => this.selectCustomPreset());

  constructor() {
    super();
    this.choice.element.querySelector('button')?.setAttribute('aria-labelledby', this.label.element.id);
    this.customPeriod.setVisible(false);
  }

  static isCustomPeriodSelected({ begin, end }: PreselectedPeriod): boolean {
    return isBlank(begin) && isBlank(end);
  }

  setOptions(presets: readonly PreselectedPeriod[]): void {
    this.presets = presets;
    this.choice.setOptions(presets);
    this.choice.setValue(presets.find(({ defaultOption }) => defaultOption) ?? presets[0] ?? null);
    this.updateCustomPeriod();
  }

  override getValue(): DatePeriod | null {
    const preset = this.choice.getValue();
    if (!preset) return null;
    return PreselectedPeriodField.isCustomPeriodSelected(preset)
      ? this.customPeriod.getValue()
      : toPeriod(preset);
  }

  /** Selects the period with these dates. If there is none, shows them as the custom period. */
  override setValue(period: DatePeriod | null): void {
    if (this.presets.length === 0) return;
    const preset = period && this.presets.find((candidate) => haveSameDates(candidate, period));
    if (period && !preset) this.selectCustomPreset();
    else this.choice.setValue(preset ?? null);
    this.updateCustomPeriod();
    this.customPeriod.setValue(preset ? null : period);
  }

  private selectCustomPreset(): void {
    const custom = this.presets.find(PreselectedPeriodField.isCustomPeriodSelected);
    if (custom) this.choice.setValue(custom);
  }

  private updateCustomPeriod(): void {
    const preset = this.choice.getValue();
    const isShown = !preset || PreselectedPeriodField.isCustomPeriodSelected(preset);
    if (isShown === this.customPeriod.isVisible()) return;
    this.customPeriod.setVisible(isShown);
    this.customPeriod.setValue(null);
    ScriptBridge.refreshScroll(true);
  }
}

/** Only the dates of the period, in the format in which they are sent. */
function toPeriod(period: DatePeriod): DatePeriod {
  return DateHelper.createDatePeriod(
    JsonHelper.getDateTime(period, 'begin'),
    JsonHelper.getDateTime(period, 'end'),
  );
}

function haveSameDates(one: DatePeriod, other: DatePeriod): boolean {
  const [first, second] = [toPeriod(one), toPeriod(other)];
  return first.begin === second.begin && first.end === second.end;
}
