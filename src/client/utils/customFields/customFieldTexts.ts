import { getDecimalDigits } from '@/client/utils/format/getDecimalDigits';
import type { MobileFormatter } from '@/client/utils/format/MobileFormatter';
import { toPlainText } from '@/client/utils/text/cleaner';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { CustomFieldTypeEnum, LinkedEntityTypeEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { withoutMissing } from '@/utils/Maybe';
import { withScheme } from '@/utils/webAddress';
import { getDynamicValues } from './dynamicValues';

type Text = string | null | undefined;

const enumeratedText = ({ enumeratedValues }: CustomFieldValue, formatter: MobileFormatter) =>
  withoutMissing(enumeratedValues)
    .map((entry) => formatter.formatPossibleValue(entry))
    .join(', ');

const dynamicText = (value: CustomFieldValue, formatter: MobileFormatter) =>
  withoutMissing(getDynamicValues(value))
    .map((entry) => formatter.formatDynamicValue(entry))
    // If the field offers no values to select, users search it by a typed text, which is stored in `stringValue`.
    .join(', ') || value.stringValue;

const TYPE_TEXTS: Readonly<
  Record<CustomFieldTypeEnum, (value: CustomFieldValue, formatter: MobileFormatter) => Text>
> = {
  string: ({ stringValue }) => stringValue,
  text: ({ stringValue }) => stringValue,
  richText: ({ stringValue }) => toPlainText(stringValue),
  url: ({ stringValue }) => withScheme(stringValue ?? ''),
  boolean: ({ booleanValue }, formatter) => formatter.formatBoolean(booleanValue),
  date: (value, formatter) =>
    formatter.formatDate(JsonHelper.getDateTime(value, 'dateValue')) ||
    formatter.formatDatePeriod(value.datePeriod),
  decimal: (value, formatter) => {
    const decimals = getDecimalDigits(value.field);
    return (
      formatter.formatNumber(JsonHelper.getBigDecimal(value, 'decimalValue'), decimals) ||
      formatter.formatNumberRange(value.numberRange, decimals)
    );
  },
  integer: (value, formatter) =>
    formatter.formatInteger(JsonHelper.getInteger(value, 'integerValue')) ||
    formatter.formatNumberRange(value.numberRange, 0) ||
    // Phone fields have this type, too, but their values are texts: an integer would lose the leading zeros.
    value.stringValue,
  singleSelection: enumeratedText,
  multiSelection: enumeratedText,
  dynamicSelection: dynamicText,
  dynamicMultiSelection: dynamicText,
  linkedEntity: (value, formatter) => {
    if (value.linkedEntityValue) return value.linkedEntityValue.name;
    if (value.linkedEntityValues?.length) return formatter.formatNames(value.linkedEntityValues);
    const type = value.field?.linkedEntityType;
    return type && LINKED_ENTITY_TEXTS[type]?.(value);
  },
  file: ({ fileValues }, formatter) => formatter.formatNames(withoutMissing(fileValues)),
  image: ({ imageValues }, formatter) => formatter.formatNames(withoutMissing(imageValues)),
};

const LINKED_ENTITY_TEXTS: Readonly<Record<LinkedEntityTypeEnum, (value: CustomFieldValue) => Text>> = {
  advertisement: ({ adValue }) => adValue?.name,
  record: ({ recordValue }) => recordValue?.display,
  transaction: ({ transactionValue }) => transactionValue?.display,
  transfer: ({ transferValue }) => transferValue?.display,
  user: ({ userValue }) => userValue?.display,
};

/** The value of a custom field as the user reads it: plain text, no markup. */
export function getCustomFieldText(value: CustomFieldValue, formatter: MobileFormatter): string {
  const text = value.field?.type && TYPE_TEXTS[value.field.type]?.(value, formatter);
  // If a field has a list of fixed values, a search filter on it stores the chosen ones in `enumeratedValues`.
  return text || enumeratedText(value, formatter);
}
