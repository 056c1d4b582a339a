import { SearchFiltersPanel } from '@/client/ui/panels/SearchFiltersPanel';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { DateHelper } from '@/client/utils/format/DateHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import type { ReferencesDataForSearch } from '@/rest/model/common/dataForSearch';
import { ReferenceDirectionEnum } from '@/rest/model/enums';
import { DateTime } from '@/rest/model/json/DateTime';
import type { ReferenceQuery } from '@/rest/model/messaging/Reference';
import { createLevelFilter } from './levelFields';
import {
  ReferenceDirectionEnumTranslationHandler,
  ReferenceLevelEnumTranslationHandler,
} from './referenceTexts';

const THIRTY_DAYS = 30 * 86_400_000;

/** Of references and payment feedbacks. The direction is no filter: it isn't cleared, and the score names it. */
export class ReferenceFiltersPanel extends SearchFiltersPanel<ReferenceQuery, ReferencesDataForSearch> {
  private readonly direction = new RadioButtonGroupField<ReferenceDirectionEnum>('direction', {
    label: message('REFERENCES.type'),
    resolver: optionResolver((direction) =>
      ReferenceDirectionEnumTranslationHandler.translate('TYPE', direction),
    ),
    options: [ReferenceDirectionEnum.GIVEN, ReferenceDirectionEnum.RECEIVED],
  });
  private readonly level = createLevelFilter();
  private readonly isRecent = new BooleanField({ label: message('REFERENCES.last30Days') });

  constructor(query: ReferenceQuery, data: ReferencesDataForSearch) {
    super(query, data);
    this.initFilters();
  }

  protected override createFields(): void {
    if (CompatibilityHelper.getReferenceDirections(this.searchData).length > 1)
      this.fieldsForm.add(this.direction);
    for (const field of [this.level, this.isRecent]) {
      this.fieldsForm.add(field);
      field.addChangeHandler(() => this.updateClearButton());
    }
  }

  protected override clearFields(): void {
    this.level.setValue(null);
    this.isRecent.setValue(false);
  }

  protected override getFilterSummary(): ReadonlyMap<string, string> {
    return new Map([
      [
        message('REFERENCES.level'),
        ReferenceLevelEnumTranslationHandler.translate(this.level.getValue()) ?? '',
      ],
      [message('REFERENCES.last30Days'), this.isRecent.getValue() ? formatter().formatBoolean(true) : ''],
    ]);
  }

  protected override hasFilters(): boolean {
    return this.level.getValue() !== null || this.isRecent.getValue();
  }

  protected override readQuery(): void {
    this.direction.setValue(this.query.direction ?? null);
    this.level.setValue(this.query.levels?.[0] ?? null);
  }

  protected override writeQuery(): void {
    const { query } = this;
    const level = this.level.getValue();
    const { year, month, day } = DateHelper.getCurrentDateTime();
    query.direction = this.direction.getValue() ?? undefined;
    query.levels = level ? [level] : undefined;
    query.period = this.isRecent.getValue()
      ? [new DateTime(year, month, day).addMillis(-THIRTY_DAYS)]
      : undefined;
  }
}
