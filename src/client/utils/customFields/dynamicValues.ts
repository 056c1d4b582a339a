import { isOlderThan } from '@/rest/isOlderThan';
import type { CustomField, CustomFieldValue, DynamicValue } from '@/rest/model/common/CustomField';
import type { Maybe } from '@/utils/Maybe';

/** Servers before 4.15 hold a single value outside the list. */
export function getDynamicValues(value: Maybe<CustomFieldValue>): readonly DynamicValue[] {
  return value?.dynamicValues ?? (value?.dynamicValue ? [value.dynamicValue] : []);
}

/** Changes the given value, in the form that the server reads. */
export function setDynamicValue(value: CustomFieldValue, chosen: Maybe<DynamicValue>): void {
  const list = chosen ? [chosen] : undefined;
  Object.assign(value, isOlderThan(15, 0) ? { dynamicValue: chosen ?? undefined } : { dynamicValues: list });
}

/** The field's own value of a text knows how it reads. */
export function findDynamicValue(field: CustomField, text: string): DynamicValue | undefined {
  return field.dynamicValues?.find(({ value }) => value === text);
}
