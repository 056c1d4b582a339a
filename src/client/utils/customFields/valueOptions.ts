import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { CustomField, CustomFieldValue, PossibleValue } from '@/rest/model/common/CustomField';
import type { CustomFieldTypeEnum } from '@/rest/model/enums';
import { Decimal } from '@/utils/Decimal';
import type { Maybe } from '@/utils/Maybe';
import { isBlank, split } from '@/utils/MobileUtils';
import { getDynamicValues } from './dynamicValues';
import { getLinkedEntity, LINKED_ENTITIES } from './linkedEntities';
import { SEPARATOR } from './separator';
import { toCustomFieldValue, toStringValue } from './valueTexts';

/** The property of a field that lists its fixed values, and the property of a value that holds the chosen one. */
type ListMembers = readonly [list: keyof CustomField, member: keyof CustomFieldValue];

const TEXTS: ListMembers = ['stringValues', 'stringValue'];

const LISTS: Partial<Record<CustomFieldTypeEnum, ListMembers>> = {
  string: TEXTS,
  text: TEXTS,
  richText: TEXTS,
  url: TEXTS,
  date: ['dateValues', 'dateValue'],
  integer: ['integerValues', 'integerValue'],
  decimal: ['decimalValues', 'decimalValue'],
};

function getListMembers({ type, linkedEntityType }: CustomField): ListMembers | undefined {
  const linked = type === 'linkedEntity' && linkedEntityType;
  if (!linked) return type && LISTS[type];
  const kind = LINKED_ENTITIES[linked];
  return kind && [kind.list, kind.member];
}

/** The fixed values of a field as options, or only `value` if given. Null if the field can't have fixed values. */
export function getValueOptions(field: CustomField, value?: Maybe<CustomFieldValue>): PossibleValue[] | null {
  const members = getListMembers(field);
  if (!members) return null;
  const [list, member] = members;
  const entries = (field[list] ?? []) as readonly unknown[];
  const values = value ? [{ ...value, field }] : entries.map((entry) => ({ field, [member]: entry }));
  return values.flatMap((entry) => {
    const id = toStringValue(entry);
    return id ? [{ id, value: getOptionText(entry, id) }] : [];
  });
}

function getOptionText(value: CustomFieldValue, id: string): string {
  switch (value.field?.type) {
    case 'date':
    case 'integer':
    case 'decimal':
      return formatter().formatCustomFieldValue(value, true);
    case 'linkedEntity':
      return formatter().formatDisplayName(getLinkedEntity(value)) || id;
    default:
      return id;
  }
}

export function getValuesListOptions(field: CustomField): PossibleValue[] | null {
  return field.hasValuesList ? getValueOptions(field) : null;
}

/** Writes the option that the user chose into the given value. */
export function setValueFromOption(value: CustomFieldValue, option: Maybe<PossibleValue>): void {
  if (option && value.field) Object.assign(value, toCustomFieldValue(option.id, value.field));
}

export function isDefaultValue(field: CustomField, option: Maybe<PossibleValue>): boolean {
  const defaults = split(field.defaultValue, SEPARATOR);
  if (!option || isBlank(field.defaultValue)) return false;
  // The default of a selection may have the name of a field in front, as in `color.red`.
  return defaults.some((text) =>
    getListMembers(field) ? isFixedValue(field, text, option) : EntityHelper.matches(text, option, true),
  );
}

/** Whether a text means the option, even if the server wrote the number or the date differently. */
function isFixedValue(field: CustomField, text: string, { id = '' }: PossibleValue): boolean {
  const value = toStringValue(toCustomFieldValue(text, field));
  if (field.type !== 'decimal' || !value || !id) return value === id;
  return Decimal.parse(value).compareTo(Decimal.parse(id)) === 0;
}

/** Finds the option for each part of a text. Parts without an option are skipped. */
export function findFixedValues(field: CustomField, parts: readonly string[]): PossibleValue[] {
  const options = getValueOptions(field) ?? [];
  return parts.flatMap((part) => options.find((option) => isFixedValue(field, part, option)) ?? []);
}

/** The definition of the value's field with the value as its only option, for showing what is stored. */
export function restrictFieldToValue(value: CustomFieldValue): CustomField {
  const field = value.field ?? {};
  const [list, member] = getListMembers(field) ?? [];
  const entry = getLinkedEntity(value) ?? (member && value[member]);
  return {
    ...field,
    possibleValues: value.enumeratedValues,
    possibleValueCategories: value.enumeratedValues?.flatMap(({ category }) => category ?? []),
    dynamicValues: getDynamicValues(value),
    ...(list && { [list]: entry == null ? undefined : [entry] }),
  };
}
