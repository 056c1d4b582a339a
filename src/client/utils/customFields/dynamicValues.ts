import { isOlderThan } from '@/rest/isOlderThan';
import type { CustomField, CustomFieldValue, DynamicValue } from '@/rest/model/common/CustomField';
import type { Maybe } from '@/utils/Maybe';

/** Servers before 4.15 may send a single `dynamicValue` instead of the list `dynamicValues`. */
export function getDynamicValues(value: Maybe<CustomFieldValue>): readonly DynamicValue[] {
  return value?.dynamicValues ?? (value?.dynamicValue ? [value.dynamicValue] : []);
}

/** Writes the chosen option into the given value, in the form that the server's version expects. */
export function setDynamicValue(value: CustomFieldValue, chosen: Maybe<DynamicValue>): void {
  const list = chosen ? [chosen] : undefined;
  Object.assign(value, isOlderThan(15, 0) ? { dynamicValue: chosen ?? undefined } : { dynamicValues: list });
}

/** The field's option for the text of a value: unlike the text, it has a label. */
export function findDynamicValue(field: CustomField, text: string): DynamicValue | undefined {
  return field.dynamicValues?.find(({ value }) => value === text);
}
