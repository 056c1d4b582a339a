import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { toDecimal } from '@/client/utils/store/values';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { CustomFieldTypeEnum } from '@/rest/model/enums';
import { DateTime } from '@/rest/model/json/DateTime';
import type { Maybe } from '@/utils/Maybe';
import { isBlank, split } from '@/utils/MobileUtils';
import { findDynamicValue } from './dynamicValues';
import { hasDynamicValues, hasFixedValues } from './fieldKinds';
import { SEPARATOR, splitAtFirst } from './separator';
import { findFixedValues } from './valueOptions';
import { findPossibleValues, toCustomFieldValue } from './valueTexts';

const join = <T>(entries: Maybe<readonly T[]>, toText: (entry: T) => Maybe<string>) =>
  entries?.map(toText).join(SEPARATOR);

const joinRange = (from: unknown, to: unknown) => `${from ?? ''}${to == null ? '' : SEPARATOR + to}`;

/** Each function reads a different property of a filter as text. The first text that isn't blank is used. */
const FILTER_TEXTS: readonly ((value: CustomFieldValue) => Maybe<string>)[] = [
  ({ booleanValue }) => booleanValue?.toString(),
  ({ datePeriod }) => datePeriod && joinRange(datePeriod.begin, datePeriod.end),
  ({ dynamicValues }) => join(dynamicValues, ({ value }) => value),
  ({ enumeratedValues }) => join(enumeratedValues, EntityHelper.getIdentifier),
  ({ numberRange }) => numberRange && joinRange(numberRange.min, numberRange.max),
  ({ linkedEntityValues }) => join(linkedEntityValues, EntityHelper.getIdentifier),
  ({ stringValue }) => stringValue,
];

/**
 * One text for each filter that is set: the field's key, ":" and the values to search for. Null without any filter.
 */
export function toSearchParams(values: Maybe<readonly CustomFieldValue[]>): string[] | null {
  const texts = (values ?? []).flatMap((value) => {
    const text = FILTER_TEXTS.map((read) => read(value)).find((candidate) => !isBlank(candidate));
    return text ? [`${EntityHelper.getInternalNameOrId(value.field)}:${text}`] : [];
  });
  return texts.length > 0 ? texts : null;
}

type FilterReader = (text: string, field: CustomField) => CustomFieldValue;

/** Both ends of a range; an end that can't be parsed is open. */
function readRange(
  text: string,
  read: (end: string) => Maybe<string>,
): [from: Maybe<string>, to: Maybe<string>] {
  const [from, to] = splitAtFirst(text, SEPARATOR);
  return [read(from), read(to ?? '')];
}

const readNumberRange: FilterReader = (text) => {
  const [min, max] = readRange(text, (number) => toDecimal(number)?.toPlainString() ?? null);
  return { numberRange: { min, max } };
};

const readDynamicValues: FilterReader = (text, field) =>
  hasDynamicValues(field)
    ? { dynamicValues: split(text, SEPARATOR).map((value) => findDynamicValue(field, value) ?? { value }) }
    : { stringValue: text };

/** The field types whose filters have another form than their values. A date, for example, is searched by a period. */
const FILTER_READERS: Partial<Record<CustomFieldTypeEnum, FilterReader>> = {
  date: (text) => {
    const [begin, end] = readRange(text, (date) => DateTime.read(date)?.toString());
    return { datePeriod: { begin, end } };
  },
  decimal: readNumberRange,
  integer: readNumberRange,
  linkedEntity: (text) => ({ linkedEntityValues: split(text, SEPARATOR).map((id) => ({ id })) }),
  singleSelection: (text, field) => ({ enumeratedValues: findPossibleValues(field, split(text, SEPARATOR)) }),
  dynamicSelection: readDynamicValues,
  dynamicMultiSelection: readDynamicValues,
};

function readFilter(text: string, field: CustomField): CustomFieldValue | null {
  // A field with fixed values is searched by a selection, whatever its type.
  if (hasFixedValues(field))
    return { enumeratedValues: findFixedValues(field, split(text, SEPARATOR)), field };
  const read = field.type && FILTER_READERS[field.type];
  return read ? { ...read(text, field), field } : toCustomFieldValue(text, field);
}

/**
 * Converts texts from `toSearchParams` back to filters. Ignores texts for fields that aren't in `fields`. If a field
 * has several texts, the last one counts.
 */
export function fromSearchParams(
  texts: Maybe<readonly string[]>,
  fields: Maybe<readonly CustomField[]>,
): CustomFieldValue[] {
  const byKey = new Map((texts ?? []).map((text) => splitAtFirst(text, ':')).filter(([, value]) => value));
  return [...byKey].flatMap(([key, text]) => {
    const field = EntityHelper.findByKey(fields, key);
    return (field && text && readFilter(text, field)) || [];
  });
}
