import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { CustomField, CustomFieldValue, PossibleValue } from '@/rest/model/common/CustomField';
import { CustomFieldTypeEnum } from '@/rest/model/enums';
import { Decimal } from '@/utils/Decimal';
import type { Maybe } from '@/utils/Maybe';
import { isBlank, split } from '@/utils/MobileUtils';
import { getDynamicValues } from './dynamicValues';
import { getLinkedEntity, LINKED_ENTITIES } from './linkedEntities';
import { SEPARATOR } from './separator';
import { toCustomFieldValue, toStringValue } from './valueTexts';

/** Where a field holds its fixed values, and a value the one of them. */
type ListMembers = readonly [list: keyof CustomField, member: keyof CustomFieldValue];

const TEXTS: ListMembers = ['stringValues', 'stringValue'];

const LISTS: Partial<Record<CustomFieldTypeEnum, ListMembers>> = {
  [CustomFieldTypeEnum.STRING]: TEXTS,
  [CustomFieldTypeEnum.TEXT]: TEXTS,
  [CustomFieldTypeEnum.RICH_TEXT]: TEXTS,
  [CustomFieldTypeEnum.URL]: TEXTS,
  [CustomFieldTypeEnum.DATE]: ['dateValues', 'dateValue'],
  [CustomFieldTypeEnum.INTEGER]: ['integerValues', 'integerValue'],
  [CustomFieldTypeEnum.DECIMAL]: ['decimalValues', 'decimalValue'],
};

function getListMembers({ type, linkedEntityType }: CustomField): ListMembers | undefined {
  const linked = type === CustomFieldTypeEnum.LINKED_ENTITY && linkedEntityType;
  if (!linked) return type && LISTS[type];
  const kind = LINKED_ENTITIES[linked];
  return kind && [kind.list, kind.member];
}

/** The fixed values of a field as options, or the one that the given value holds. Null for other fields. */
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
    case CustomFieldTypeEnum.DATE:
    case CustomFieldTypeEnum.INTEGER:
    case CustomFieldTypeEnum.DECIMAL:
      return formatter().formatCustomFieldValue(value, true);
    case CustomFieldTypeEnum.LINKED_ENTITY:
      return formatter().formatDisplayName(getLinkedEntity(value)) || id;
    default:
      return id;
  }
}

export function getValuesListOptions(field: CustomField): PossibleValue[] | null {
  return field.hasValuesList ? getValueOptions(field) : null;
}

/** Puts what the user chose among the fixed values into the given value. */
export function setValueFromOption(value: CustomFieldValue, option: Maybe<PossibleValue>): void {
  if (option && value.field) Object.assign(value, toCustomFieldValue(option.id, value.field));
}

export function isDefaultValue(field: CustomField, option: Maybe<PossibleValue>): boolean {
  const defaults = split(field.defaultValue, SEPARATOR);
  if (!option || isBlank(field.defaultValue)) return false;
  // The defaults of selections may carry the name of the field in front.
  return defaults.some((text) =>
    getListMembers(field) ? isFixedValue(field, text, option) : EntityHelper.matches(text, option, true),
  );
}

/** Whether a text stands for the option, in whatever form the server wrote the number or the date. */
function isFixedValue(field: CustomField, text: string, { id = '' }: PossibleValue): boolean {
  const value = toStringValue(toCustomFieldValue(text, field));
  if (field.type !== CustomFieldTypeEnum.DECIMAL || !value || !id) return value === id;
  return Decimal.parse(value).compareTo(Decimal.parse(id)) === 0;
}

/** The options that the parts of a text name, in the order of the parts. */
export function findFixedValues(field: CustomField, parts: readonly string[]): PossibleValue[] {
  const options = getValueOptions(field) ?? [];
  return parts.flatMap((part) => options.find((option) => isFixedValue(field, part, option)) ?? []);
}

/** The definition of the value's field, offering nothing but the value: shows what is stored. */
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
