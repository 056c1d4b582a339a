/*
 * Creates the controls with which users search by custom fields. The type of the definition
 * selects a factory from a table, and the factory wraps a widget in a `read` that gives the
 * criterion and a `write` that restores it. Dates and numbers are searched by range, and
 * selections by several options at once. Unlike value controls, filters have no defaults to apply
 * and can't be made read-only through the control.
 */
import { getEditType, hasDynamicValues } from '@/client/utils/customFields/fieldKinds';
import { LINKED_ENTITIES, toEntityReference } from '@/client/utils/customFields/linkedEntities';
import { getDecimalDigits } from '@/client/utils/format/getDecimalDigits';
import { message } from '@/client/utils/text/TranslationHelper';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { DatePeriodField } from '@/client/widgets/fields/dates/DatePeriodField';
import { DecimalRangeField } from '@/client/widgets/fields/numbers/DecimalRangeField';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { MaskedField } from '@/client/widgets/fields/text/MaskedField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { CustomFieldTypeEnum } from '@/rest/model/enums';
import { firstPresent, isBlank } from '@/utils/MobileUtils';
import { type Choices, dynamicChoices, enumeratedChoices, readChoice, toChoiceOptions } from './Choices';
import { type Control, UnsupportedFieldError } from './Control';
import { createEntityField } from './createEntityField';

/** There are no filters for files and images. */
const FILTERS: Partial<Record<CustomFieldTypeEnum, (definition: CustomField) => Control>> = {
  boolean: createBooleanFilter,
  date: createPeriodFilter,
  // Whole numbers use the decimal range with no decimal digits. The arrow function is needed
  // because `createRangeFilter` takes a number of digits, not a definition.
  integer: () => createRangeFilter(0),
  decimal: (definition) => createRangeFilter(getDecimalDigits(definition)),
  string: createTextFilter,
  text: createTextFilter,
  url: createTextFilter,
  richText: createTextFilter,
  singleSelection: createEnumeratedFilter,
  multiSelection: createEnumeratedFilter,
  dynamicSelection: createDynamicFilter,
  dynamicMultiSelection: createDynamicFilter,
  linkedEntity: createEntityFilter,
};

/** Creates the filter for a custom field. Throws if its type has none. */
export function createFilterControl(definition: CustomField): Control {
  const type = getEditType(definition, true);
  // The table is partial, so a type without an entry gives undefined and ends in the same error as
  // a missing type.
  const create = type && FILTERS[type];
  if (!create) throw new UnsupportedFieldError(definition);
  return create(definition);
}

function createBooleanFilter({ internalName = '' }: CustomField): Control {
  const field = new RadioButtonGroupField<boolean | null>(internalName, {
    resolver: optionResolver((option) => message(option === null ? 'UI.all' : option ? 'UI.yes' : 'UI.no')),
    options: [null, true, false],
  });
  // Starts with "all", so that an untouched filter reads as null.
  field.setValue(null);
  return {
    field,
    read() {
      const booleanValue = field.getValue();
      // Compares with null because false is a criterion too: "no" gives `{ booleanValue: false }`,
      // and only "all" gives null.
      return booleanValue === null ? null : { booleanValue };
    },
    write: (value) => field.setValue(value?.booleanValue ?? null),
  };
}

function createPeriodFilter(): Control {
  const field = new DatePeriodField();
  return {
    field,
    read() {
      const datePeriod = field.getValue();
      return datePeriod && { datePeriod };
    },
    write: (value) => field.setValue(value?.datePeriod ?? null),
  };
}

function createRangeFilter(digits: number): Control {
  const field = new DecimalRangeField(digits);
  return {
    field,
    read() {
      const numberRange = field.getValue();
      // An empty range is null in the widget and is passed on as null, not as an object without a
      // range.
      return numberRange && { numberRange };
    },
    write: (value) => field.setValue(value?.numberRange ?? null),
  };
}

function createTextFilter({ type, pattern = '' }: CustomField): Control {
  // A pattern takes precedence over the type here, so even a `url` field with a pattern gets the
  // mask.
  const field = isBlank(pattern) ? new TextField() : new MaskedField(pattern);
  // Not a `UrlField`, which would add a scheme: users also search for a part of an address.
  if (type === 'url' && isBlank(pattern)) field.setInputType('url');
  return { ...filterByText(field), setPlaceholder: (text) => field.setPlaceholder(text) };
}

/**
 * Shared by text fields and by dynamic fields without values to choose from. Since the control is
 * silent, `typed` is what tells a listener about input. Blank text means no criterion, while other
 * text isn't trimmed here.
 */
function filterByText(field: TextField): Control {
  return {
    field,
    isSilent: true,
    typed: field,
    read: () => (isBlank(field.getText()) ? null : { stringValue: field.getText() }),
    write: (value) => field.setText(value?.stringValue ?? null),
  };
}

function createEnumeratedFilter(definition: CustomField): Control {
  return filterByChoice(definition, enumeratedChoices(definition));
}

function createDynamicFilter(definition: CustomField): Control {
  // Passes true even for a field that holds a single value, as a search may accept several of
  // them. Without dynamic values the user types free text, and the criterion is a `stringValue`
  // instead of options.
  return hasDynamicValues(definition)
    ? filterByChoice(definition, dynamicChoices(definition, true))
    : filterByText(new TextField());
}

function filterByChoice<O>(definition: CustomField, choices: Choices<O>): Control {
  const field = new MultiSelectionField(toChoiceOptions(definition, choices, true));
  return {
    field,
    read: () => readChoice(choices, field.getValue()),
    write(value) {
      // A missing value and one that contains no option both give an empty list, which clears the
      // filter.
      const chosen = value ? choices.getChosen(value) : [];
      // A single option is selected at first, and the field is read-only. Once the filter is cleared, the user must be
      // able to select the option again.
      if (choices.options.length === 1 && chosen.length === 0) {
        field.setClearable(true);
        field.setOptions(choices.options);
      }
      // Comes after the options were renewed. For the single option A, `write(null)` makes the
      // field clearable, sets A as an option again and then selects nothing. With two or more
      // options, only this call runs.
      field.setValue(chosen);
    },
  };
}

function createEntityFilter(definition: CustomField): Control {
  const [field, kind] = createEntityField(definition);
  return {
    field,
    read() {
      const entity = field.getValue();
      // The server's format is a list, so the one selected entity is wrapped in an array.
      return entity && { linkedEntityValues: [toEntityReference(entity)] };
    },
    write(value) {
      // Only the first reference can be shown. A missing value or an empty list gives undefined,
      // which clears the field below.
      const [first] = value?.linkedEntityValues ?? [];
      // A filter that was restored from a query has an id, but no name.
      field.setValue(
        first ? LINKED_ENTITIES[kind].fromReference(first.id, firstPresent(first.name, first.id)) : null,
      );
    },
  };
}
