/*
 * Builds the filters for direction, level and the last 30 days. Each filter writes its choice
 * straight into the `query` object that it was created with. The search page gives the same object
 * to the list, so it must be changed in place and not replaced. Clearing a filter sets its
 * property to undefined.
 */
import { tickFilter } from '@/client/ui/filters/choiceFilters';
import { type Filter, fieldFilter, settingFilter } from '@/client/ui/filters/Filter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { DateHelper } from '@/client/utils/format/DateHelper';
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

/**
 * In milliseconds: 30 × 86,400,000 = 2,592,000,000.
 */
const THIRTY_DAYS = 30 * 86_400_000;

/** The filters for references and for payment feedbacks. */
export class ReferenceFiltersPanel extends FilterListPanel<ReferenceQuery> {
  constructor(query: ReferenceQuery, data: ReferencesDataForSearch) {
    // The direction can only be chosen if there are at least two to choose from. Otherwise the
    // entry is `false` instead of a filter.
    super(query, [
      CompatibilityHelper.getReferenceDirections(data).length > 1 && directionFilter(query),
      levelFilter(query),
      recentFilter(query),
    ]);
  }
}

/** Chooses given or received ratings. The filter summary omits this choice, as the score above the list names it. */
function directionFilter(query: ReferenceQuery): Filter {
  const field = new RadioButtonGroupField<ReferenceDirectionEnum>('direction', {
    resolver: optionResolver((direction) =>
      ReferenceDirectionEnumTranslationHandler.translate('TYPE', direction),
    ),
    options: [ReferenceDirectionEnum.GIVEN, ReferenceDirectionEnum.RECEIVED],
  });
  return settingFilter(field, {
    label: 'REFERENCES.type',
    read: () => query.direction ?? null,
    write: (direction) => {
      query.direction = direction ?? undefined;
    },
  });
}

function levelFilter(query: ReferenceQuery): Filter {
  return fieldFilter(createLevelFilter(), {
    label: 'REFERENCES.level',
    read: () => query.levels?.[0] ?? null,
    // The query takes a list of levels, but the field offers a single choice. No choice removes
    // the list instead of leaving an empty one.
    write: (level) => {
      query.levels = level ? [level] : undefined;
    },
    describe: (level) => ReferenceLevelEnumTranslationHandler.translate(level),
  });
}

function recentFilter(query: ReferenceQuery): Filter {
  return tickFilter(
    'REFERENCES.last30Days',
    () => false,
    (isTicked) => {
      // Only year, month and day are taken over, so the period doesn't depend on the time of day.
      // If the box is ticked on 31 May at 15:00, the period starts on 1 May and not at 15:00 of
      // that day.
      const { year, month, day } = DateHelper.getCurrentDateTime();
      query.period = isTicked ? [new DateTime(year, month, day).addMillis(-THIRTY_DAYS)] : undefined;
    },
  );
}
