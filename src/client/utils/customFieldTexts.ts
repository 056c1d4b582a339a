/*
 * Turns the value of a custom field into the text that a user reads. A caller picks the function
 * in CUSTOM_FIELD_TEXTS by the type of the field and passes the value with a formatter; linked
 * entities may be handed on to a second table, keyed by the kind of entity. Both tables are
 * Records over an enum, so a new member of either enum doesn't compile until it has an entry. The
 * result may be null, undefined or empty when there is nothing to show.
 */
import type { CustomFieldValue } from '@/rest/model/CustomField';
import type { CustomFieldTypeEnum, LinkedEntityTypeEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/JsonHelper';
import { toPlainText } from './cleaner';
import type { MobileFormatter } from './MobileFormatter';
import { readDate } from './readDate';

const DEFAULT_DECIMALS = 2;

type Text = string | null | undefined;

/**
 * Shared by single and multiple selection; missing entries are skipped, and an empty list gives an
 * empty text.
 */
const enumeratedText = ({ enumeratedValues }: CustomFieldValue, formatter: MobileFormatter) =>
  present(enumeratedValues)
    .map((entry) => formatter.formatPossibleValue(entry))
    .join(', ');

/** What the value of a custom field reads as, for each type of field. Nothing here is markup. */
export const CUSTOM_FIELD_TEXTS: Readonly<
  Record<CustomFieldTypeEnum, (value: CustomFieldValue, formatter: MobileFormatter) => Text>
> = {
  string: ({ stringValue }) => stringValue,
  text: ({ stringValue }) => stringValue,
  richText: ({ stringValue }) => toPlainText(stringValue),
  url: ({ stringValue }) => withScheme(stringValue ?? ''),
  boolean: ({ booleanValue }, formatter) => formatter.formatBoolean(booleanValue),
  // A value holds a single date, whereas a search filter holds a period; the period is used when
  // the date formats to nothing.
  date: (value, formatter) =>
    formatter.formatDate(readDate(value, 'dateValue')) || formatter.formatDatePeriod(value.datePeriod),
  decimal: (value, formatter) => {
    // The ?? keeps a configured 0, which || would replace by the default of 2.
    const decimals = JsonHelper.getInteger(value.field, 'decimalDigits') ?? DEFAULT_DECIMALS;
    return (
      formatter.formatNumber(JsonHelper.getBigDecimal(value, 'decimalValue'), decimals) ||
      formatter.formatNumberRange(value.numberRange, decimals)
    );
  },
  integer: (value, formatter) =>
    formatter.formatInteger(JsonHelper.getInteger(value, 'integerValue')) ||
    formatter.formatNumberRange(value.numberRange, 0) ||
    // Phone numbers are texts: they begin with zeros and have more digits than an integer holds.
    value.stringValue,
  singleSelection: enumeratedText,
  multiSelection: enumeratedText,
  // The first entry of the list wins over the single member, which serves values that have no
  // list.
  dynamicSelection: ({ dynamicValues, dynamicValue }, formatter) =>
    formatter.formatDynamicValue(dynamicValues?.[0] ?? dynamicValue),
  dynamicMultiSelection: ({ dynamicValues }, formatter) =>
    present(dynamicValues)
      .map((entry) => formatter.formatDynamicValue(entry))
      .join(', '),
  linkedEntity: (value, formatter) => {
    // The general members are tried before those of each kind, so a value that lacks its kind
    // still shows a name.
    if (value.linkedEntityValue) return value.linkedEntityValue.name;
    if (value.linkedEntityValues?.length) return formatter.formatNames(value.linkedEntityValues);
    const type = value.field?.linkedEntityType;
    // The optional call covers a kind that the table doesn't know at run time.
    return type && LINKED_ENTITY_TEXTS[type]?.(value);
  },
  file: ({ fileValues }, formatter) => formatter.formatNames(present(fileValues)),
  image: ({ imageValues }, formatter) => formatter.formatNames(present(imageValues)),
};

/**
 * Declared after the table that uses it, which works because it is read only when a function of
 * that table runs.
 */
const LINKED_ENTITY_TEXTS: Readonly<Record<LinkedEntityTypeEnum, (value: CustomFieldValue) => Text>> = {
  advertisement: ({ adValue }) => adValue?.name,
  record: ({ recordValue }) => recordValue?.display,
  transaction: ({ transactionValue }) => transactionValue?.display,
  transfer: ({ transferValue }) => transferValue?.display,
  user: ({ userValue }) => userValue?.display,
};

/** Members write addresses without the scheme. */
function withScheme(address: string): string {
  return /^\s*$|:\/\/|^(?:mailto|tel):/i.test(address) ? address : `http://${address}`;
}

/**
 * The loose comparison drops null and undefined but keeps other falsy entries, such as an empty
 * text.
 */
function present<T>(list: readonly (T | null)[] | null | undefined): T[] {
  return (list ?? []).filter((entry) => entry != null);
}
