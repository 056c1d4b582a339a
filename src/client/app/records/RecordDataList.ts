/*
 * Lists the records found by a query and passes a tapped one to the callback. A row consists of
 * labelled lines: `describeOrigin` supplies those about dates and people, `describeValues` those
 * with custom values, and `createLines` turns both into elements. Until then, a line is just a
 * pair of label and value, and pairs with a blank value are dropped at that last step.
 */
import { toCustomFieldValue } from '@/client/utils/customFields/valueTexts';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { RecordsApi } from '@/rest/api/customization/RecordsApi';
import type { RecordResult, RecordsDataForSearch } from '@/rest/model/operations/CustomRecord';
import { type Html, setContent } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';
import { describeCreation, describeLastChange } from './describeAudit';
import type { RecordQuery } from './RecordSearchFiltersPanel';

export class RecordDataList extends QueryDataList<RecordQuery, RecordResult> {
  constructor(
    query: RecordQuery,
    data: RecordsDataForSearch,
    isTiled: boolean,
    onTap: (record: RecordResult) => void,
  ) {
    super({
      search: RecordsApi.searchOwnerRecords,
      query,
      createRow: (record) => new RecordRow(record, data, isTiled),
      onTap,
    });
    this.setDependentStyle('noSpace', true);
  }
}

/**
 * The label has no colon, as `createLines` appends it.
 */
type Line = readonly [label: string, value: string | Html];

/** Shows when the record was created, and then one line for each value that the record type lists. */
class RecordRow extends AbstractWidget {
  constructor(record: RecordResult, data: RecordsDataForSearch, isTiled: boolean) {
    super();
    const shown = [
      ...createLines('rowInfo rowInfo-origin', describeOrigin(record, data, isTiled)),
      ...createLines('rowInfo', describeValues(record, data)),
    ];
    this.initWidget(createBlock('rowContent recordRow', createBlock('rowInfoContainer', ...shown)));
  }
}

/**
 * Tiles show date and person of the creation, and those of the last change if somebody is known to
 * have made one. Other rows show just the creation date, which `hideDateOnList` can suppress; that
 * option has no effect on tiles.
 */
function describeOrigin(record: RecordResult, data: RecordsDataForSearch, isTiled: boolean): Line[] {
  if (isTiled)
    return [...describeCreation(record), ...(record.lastModifiedBy ? describeLastChange(record) : [])];
  return data.hideDateOnList ? [] : [[message('RECORDS.date'), formatMoment(record.creationDate)]];
}

/**
 * The order is that of `fieldsInList`. A key without a known field or with a blank value yields no
 * line: for the keys "a" and "b" with a value only for "a", the result is one line.
 */
function describeValues({ customValues }: RecordResult, data: RecordsDataForSearch): Line[] {
  return (data.fieldsInList ?? []).flatMap((key): Line[] => {
    const field = EntityHelper.findByKey(data.customFields, key);
    const text = customValues?.[key];
    if (!field || isBlank(text)) return [];
    return [[field.name ?? '', formatter().formatCustomFieldValue(toCustomFieldValue(text, field), false)]];
  });
}

/**
 * The value may be text or `Html`, so it's converted to a string for the blank check, while
 * `setContent` receives the original.
 */
function createLines(styleName: string, lines: readonly Line[]): HTMLElement[] {
  return lines
    .filter(([, value]) => !isBlank(String(value)))
    .map(([label, value]) => {
      const text = element('span', 'recordValue');
      setContent(text, value);
      return createBlock(styleName, element('span', 'emphasis', `${label}: `), text);
    });
}
