/*
 * Lets the user limit the questions to one kind of advertisement. The choice is written to the
 * kind of the shared query.
 */
import { fieldFilter } from '@/client/ui/filters/Filter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { isOlderThan } from '@/rest/isOlderThan';
import { AdKind } from '@/rest/model/enums';
import type { AdQuestionQuery } from './AdQuestionDataList';

export class AdQuestionSearchFiltersPanel extends FilterListPanel<AdQuestionQuery> {
  constructor(query: AdQuestionQuery) {
    const kinds = [AdKind.SIMPLE, AdKind.WEBSHOP];
    // The null option stands for all kinds. If isOlderThan(17, 0) holds, it's left out and the
    // first option is SIMPLE; otherwise the options are null, SIMPLE and WEBSHOP, and the first is
    // null.
    const options = isOlderThan(17, 0) ? kinds : [null, ...kinds];
    const first = options[0] ?? null;
    const field = new RadioButtonGroupField<AdKind | null>('kind', {
      resolver: optionResolver((kind) => formatter().formatAdKind(kind) || message('UI.all')),
      options,
    });
    const filter = fieldFilter(field, {
      label: 'MARKETPLACE.type',
      read: () => first,
      write: (kind) => {
        query.kind = kind;
      },
      describe: (kind) => formatter().formatAdKind(kind),
    });
    // Replaces the filter's own clear, so that clearing selects the first option again. That
    // matters when there is no null option: the field then returns to SIMPLE.
    super(query, [{ ...filter, clear: () => field.setValue(first) }]);
  }
}
