import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { CustomField, DynamicValue } from '@/rest/model/common/CustomField';
import { type CustomFieldControlEnum, CustomFieldTypeEnum, LinkedEntityTypeEnum } from '@/rest/model/enums';
import { constantOf } from '@/rest/model/enums/serverEnum';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';

/**
 * The controls that the selection types support. Any other type has one control, whatever the field's `control` is.
 */
const SELECTION_CONTROLS: Partial<Record<CustomFieldTypeEnum, readonly Maybe<CustomFieldControlEnum>[]>> = {
  singleSelection: ['radio', 'singleSelection'],
  dynamicSelection: ['radio', 'singleSelection'],
  multiSelection: ['checkbox', 'multiSelection'],
  dynamicMultiSelection: ['checkbox', 'multiSelection'],
};

/** Whether the application can show and edit the field: newer servers may send unknown types. */
export function isSupported({ type, control, linkedEntityType }: CustomField): boolean {
  if (!type || !constantOf(CustomFieldTypeEnum, type)) return false;
  if (type === 'linkedEntity') {
    return constantOf(LinkedEntityTypeEnum, linkedEntityType) !== null;
  }
  return SELECTION_CONTROLS[type]?.includes(control) ?? true;
}

/** Whether a field accepts only values from a fixed list, although its type isn't a selection. */
export function hasFixedValues({ type, hasValuesList }: CustomField): boolean {
  return Boolean(hasValuesList && type && !SELECTION_CONTROLS[type]);
}

/**
 * The type of the input for a field: a selection if the field has fixed values.
 * @param multiple true in searches, where the user can choose several values
 */
export function getEditType(field: CustomField, multiple = false): CustomFieldTypeEnum | null {
  if (!hasFixedValues(field)) return field.type ?? null;
  return multiple ? 'multiSelection' : 'singleSelection';
}

/** Whether a dynamic field offers values. Without any, it is searched by a free text. */
export function hasDynamicValues({ type, dynamicValues }: CustomField): boolean {
  return (type === 'dynamicSelection' || type === 'dynamicMultiSelection') && Boolean(dynamicValues?.length);
}

export function getFieldKeys(fields: Maybe<readonly CustomField[]>): string[] {
  return (fields ?? []).flatMap((field) => EntityHelper.getInternalNameOrId(field) ?? []);
}

/** Whether two definitions describe the same field. */
export function areEqual(one: Maybe<CustomField>, other: Maybe<CustomField>): boolean {
  if (!one || !other) return !one && !other;
  return isBlank(one.id) || isBlank(other.id) ? one.internalName === other.internalName : one.id === other.id;
}

export function areEquals(one: Maybe<DynamicValue>, other: Maybe<DynamicValue>): boolean {
  return one && other ? one.value === other.value : !one && !other;
}
