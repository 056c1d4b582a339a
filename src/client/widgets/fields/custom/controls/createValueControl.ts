/*
 * Chooses and creates the control for editing a custom value. A table maps each type to a factory:
 * those for yes/no values, dates, linked entities and uploads are defined here, and the others
 * come from the neighbouring modules. Each factory wraps one widget and translates between its
 * content and the property of `CustomFieldValue` that belongs to the type. The widget itself holds
 * the state, so `read` reflects what it contains at that moment.
 */
import { getEditType } from '@/client/utils/customFields/fieldKinds';
import {
  getLinkedEntity,
  setLinkedEntityValue,
  toEntityReference,
} from '@/client/utils/customFields/linkedEntities';
import { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { DateField } from '@/client/widgets/fields/dates/DateField';
import { CustomValueFileUploadField } from '@/client/widgets/upload/CustomValueFileUploadField';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { CustomFieldTypeEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { isBlank, isTrue } from '@/utils/MobileUtils';
import { UnsupportedFieldError, type ValueControl } from './Control';
import { createDynamicControl, createEnumeratedControl } from './choiceControls';
import { createEntityField } from './createEntityField';
import { createDecimalControl, createIntegerControl } from './numberControls';
import { createTextControl } from './textControls';

/**
 * A factory may declare fewer parameters. The scan command is passed to each of them, but only
 * `createTextControl` accepts it.
 */
type ControlFactory = (definition: CustomField, scanCommand?: (() => void) | null) => ValueControl;

const CONTROLS: Readonly<Record<CustomFieldTypeEnum, ControlFactory>> = {
  boolean: createBooleanControl,
  date: createDateControl,
  integer: createIntegerControl,
  decimal: createDecimalControl,
  string: createTextControl,
  text: createTextControl,
  url: createTextControl,
  richText: createTextControl,
  singleSelection: createEnumeratedControl,
  multiSelection: createEnumeratedControl,
  dynamicSelection: createDynamicControl,
  dynamicMultiSelection: createDynamicControl,
  linkedEntity: createEntityControl,
  file: createUploadControl,
  image: createUploadControl,
};

/** Creates the control that edits the values of a custom field. Throws if no control supports the definition. */
export function createValueControl(definition: CustomField, scanCommand?: (() => void) | null): ValueControl {
  const type = getEditType(definition);
  const create = type && CONTROLS[type];
  // Covers only a type without a factory. A factory can still throw the same error itself if it
  // can't show the definition's `control`.
  if (!create) throw new UnsupportedFieldError(definition);
  return create(definition, scanCommand);
}

function createBooleanControl({ control, defaultValue }: CustomField): ValueControl {
  const collapsable = control === 'singleSelection';
  const field = new BooleanField({ checkBoxFirst: false, collapsable });
  return {
    field,
    // An unticked box is a value too, so this returns an object where the boolean filter could
    // return null.
    read: () => ({ booleanValue: field.getValue() }),
    write: (value) => field.setValue(value?.booleanValue ?? false),
    applyDefault() {
      // Only a true default has an effect. Any other leaves the field as it is instead of
      // unticking it.
      if (isTrue(defaultValue)) field.setValue(true);
    },
    setReadOnly: () => field.setReadOnly(true),
  };
}

function createDateControl(definition: CustomField): ValueControl {
  const field = new DateField();
  return {
    field,
    read() {
      const date = field.getValue();
      // The date is sent as text with the time at midnight: 31 March 2024 becomes
      // `2024-03-31T00:00:00.000`.
      return date && { dateValue: date.toString() };
    },
    write: (value) => field.setValue(JsonHelper.getDateTime(value, 'dateValue')),
    applyDefault() {
      const date = JsonHelper.getDateTime(definition, 'defaultValue');
      // A definition without a default must not clear a date that is already set.
      if (date) field.setValue(date);
    },
    setPlaceholder: (text) => field.setPlaceholder(text),
    setReadOnly: () => field.setReadOnly(),
  };
}

function createEntityControl(definition: CustomField): ValueControl {
  const [field, kind] = createEntityField(definition);
  const { defaultValue = '' } = definition;
  return {
    field,
    read() {
      const entity = field.getValue();
      if (!entity) return null;
      const { id, name } = toEntityReference(entity);
      const value: CustomFieldValue = {};
      // Fills the empty object, with the kind deciding how the reference is stored.
      setLinkedEntityValue(id, name, value, kind);
      return value;
    },
    // The definition is added because the value alone needn't say which kind of entity it links
    // to. The spread makes a copy, so the caller's value gets no `field`, and null becomes an
    // object with nothing but the definition.
    write: (value) => field.setValue(getLinkedEntity({ ...value, field: definition })),
    applyDefault() {
      // The search runs asynchronously and nobody waits for it, so `read` may still return null
      // right afterwards.
      if (!isBlank(defaultValue)) void field.searchAndSelect(defaultValue);
    },
    setReadOnly: () => field.setReadOnly(),
  };
}

function createUploadControl(definition: CustomField): ValueControl {
  const field = new CustomValueFileUploadField(definition);
  const areImages = definition.type === 'image';
  return {
    field,
    read() {
      const files = [...(field.getValue() ?? [])];
      // Images are returned even if there are none, as `{ imageValues: [] }`, while an empty list
      // of files gives null.
      if (areImages) return { imageValues: files };
      return files.length > 0 ? { fileValues: files } : null;
    },
    // Copies the list, so that the widget doesn't share an array with the caller's value.
    write: (value) => field.setValue([...(value?.[areImages ? 'imageValues' : 'fileValues'] ?? [])]),
    setReadOnly: () => field.setReadOnly(),
  };
}
