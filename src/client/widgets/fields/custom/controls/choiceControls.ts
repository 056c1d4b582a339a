/*
 * Builds the editing controls for values that are picked from options. Both exported functions
 * first make a `Choices` object, which holds the options and converts between them and a server
 * value. They then pass it to the builder of the widget that the definition's `control` asks for.
 * Reading goes from the selected options through `readChoice`, and writing goes through
 * `getChosen` to the widget. The builders therefore don't depend on where the options come from.
 */
import { hasFixedValues } from '@/client/utils/customFields/fieldKinds';
import { isProfileField } from '@/client/utils/customFields/profileFields';
import {
  findFixedValues,
  getValueOptions,
  setValueFromOption,
} from '@/client/utils/customFields/valueOptions';
import { CountryPanel } from '@/client/widgets/display/CountryPanel';
import { CheckBoxGroupField } from '@/client/widgets/fields/choice/CheckBoxGroupField';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { MultiSelectionField } from '@/client/widgets/fields/selection/MultiSelectionField';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { CustomField, CustomFieldValue, PossibleValue } from '@/rest/model/common/CustomField';
import { AddressFieldEnum } from '@/rest/model/enums';
import { containsIgnoreCase, isBlank } from '@/utils/MobileUtils';
import { type Choices, dynamicChoices, enumeratedChoices, readChoice, toChoiceOptions } from './Choices';
import { UnsupportedFieldError, type ValueControl } from './Control';

export function createEnumeratedControl(definition: CustomField): ValueControl {
  const choices = hasFixedValues(definition) ? fixedChoices(definition) : enumeratedChoices(definition);
  switch (definition.control) {
    case 'radio':
      // With false, the first button isn't selected by default, unlike the buttons for dynamic
      // values.
      return createRadioButtons(definition, choices, false);
    case 'checkbox':
      return createCheckBoxes(definition, choices);
    case 'multiSelection':
      return createMultiList(definition, choices);
    case 'singleSelection':
      // Only a single selection gets the list with flags. A country field shown as radio buttons
      // has plain options.
      return definition.internalName === AddressFieldEnum.COUNTRY
        ? createCountryList(definition, choices)
        : createSingleList(definition, choices);
    default:
      throw new UnsupportedFieldError(definition);
  }
}

export function createDynamicControl(definition: CustomField): ValueControl {
  const { type, control } = definition;
  const isMultiple = type === 'dynamicMultiSelection';
  // The same flag decides how the choices are made and which widgets are allowed. A mixed
  // definition, such as `dynamicSelection` with `checkbox`, matches none of the four conditions
  // and ends in the error.
  const choices = dynamicChoices(definition, isMultiple);
  if (isMultiple && control === 'checkbox') return createCheckBoxes(definition, choices);
  if (isMultiple && control === 'multiSelection') return createMultiList(definition, choices);
  if (!isMultiple && control === 'radio') return createRadioButtons(definition, choices, true);
  if (!isMultiple && control === 'singleSelection') return createSingleList(definition, choices);
  throw new UnsupportedFieldError(definition);
}

/** For a field that accepts only listed values, such as certain dates. The chosen value is sent as if it were typed. */
function fixedChoices(field: CustomField): Choices<PossibleValue> {
  // The spread has to come first, so that the two functions below replace those for ordinary
  // enumerated values. The options and their comparison stay the same.
  return {
    ...enumeratedChoices(field),
    // This also stores the derived `enumeratedValues` in the passed object, so a caller of `write`
    // finds them in its value afterwards. If no options can be derived, the list is empty rather
    // than missing.
    getChosen(value) {
      const enumeratedValues = getValueOptions(field, value) ?? [];
      Object.assign(value, { enumeratedValues });
      // The stored text may have more zeros: 2.50 is the option 2.5.
      return findFixedValues(
        field,
        enumeratedValues.map(({ id = '' }) => id),
      );
    },
    // The value starts with `field` because `setValueFromOption` gets the definition in no other
    // way. Only the first option counts.
    toValue([option]) {
      const value: CustomFieldValue = { field };
      setValueFromOption(value, option);
      return value;
    },
  };
}

/** `write` leaves the buttons as they are if the value contains no option. */
function createRadioButtons<O>(
  definition: CustomField,
  choices: Choices<O>,
  selectsFirst: boolean,
): ValueControl {
  const options = toChoiceOptions(definition, choices, false);
  const field = new RadioButtonGroupField(definition.internalName ?? '', options);
  field.setSelectFirstByDefault(selectsFirst);
  return {
    field,
    read: () => readChoice(choices, [field.getValue()]),
    // At most one option is passed on, even if the value contains several.
    write: (value) => field.selectValues(value ? choices.getChosen(value).slice(0, 1) : []),
    applyDefault: () => field.selectDefault(true),
    setReadOnly: () => field.setReadOnly(true),
  };
}

/** `write` leaves the boxes as they are only without a value: one that contains no option unticks them all. */
function createCheckBoxes<O>(definition: CustomField, choices: Choices<O>): ValueControl {
  const field = new CheckBoxGroupField(toChoiceOptions(definition, choices, false));
  return {
    field,
    read: () => readChoice(choices, field.getValue()),
    write(value) {
      if (!value) return;
      // Create new boxes, as `setValue` doesn't untick any.
      field.setOptions(choices.options);
      // This must follow `setOptions`. If A and B are ticked and the value contains only B, the
      // boxes are replaced first and then B is ticked. Without new boxes, A would stay ticked.
      field.setValue(choices.getChosen(value));
    },
    applyDefault: () => field.selectDefaults(true),
    setReadOnly: () => field.setReadOnly(),
  };
}

/**
 * The return type is inferred and only checked with `satisfies`, so that `createCountryList` can
 * use the methods of `SingleSelectionField`, which `InnerField` doesn't declare.
 */
function createSingleList<O>(definition: CustomField, choices: Choices<O>) {
  const field = new SingleSelectionField({
    ...toChoiceOptions(definition, choices, true),
    isClearable: true,
  });
  return {
    field,
    read: () => readChoice(choices, [field.getValue()]),
    // Without a chosen option, `[0]` is undefined and becomes null. So a value that contains no
    // option clears the list, while radio buttons would stay as they are.
    write: (value) => field.setValue((value && choices.getChosen(value)[0]) ?? null),
    applyDefault: () => field.selectDefault(),
    setReadOnly: () => field.setReadOnly(),
  } satisfies ValueControl;
}

function createMultiList<O>(definition: CustomField, choices: Choices<O>): ValueControl {
  const field = new MultiSelectionField({ ...toChoiceOptions(definition, choices, true), isClearable: true });
  return {
    field,
    read: () => readChoice(choices, field.getValue()),
    write: (value) => field.setValue(value && choices.getChosen(value)),
    applyDefault: () => field.selectDefaults(),
    setReadOnly: () => field.setReadOnly(),
  };
}

/** Shows the countries with their flags, and lets the user search by any part of a name. */
function createCountryList(definition: CustomField, choices: Choices<PossibleValue>): ValueControl {
  const control = createSingleList(definition, choices);
  const { field } = control;
  const list = field.getOptionList();
  field.setRowResolver(
    (country) => country && new CountryPanel(country.internalName ?? '', country.value ?? ''),
  );
  // The constructor got these options before the row resolver was known, so they are set again
  // now.
  field.setOptions(choices.options);
  field.setShowsOptionWidget(true);
  // The options are taken from the list at each search, so a country that `write` has added can be
  // found too.
  list.setSearchFilter((text) =>
    list.getOptions().filter((country) => containsIgnoreCase(country?.value, text)),
  );
  const write = (value: CustomFieldValue | null) => {
    const country = value?.enumeratedValues?.[0];
    // The list may lack the country of an address, or may have failed to load.
    if (country && !choices.options.some((option) => choices.areEqual(option, country))) {
      const { id: code } = country;
      // Starts from the loaded options, not from the current ones, so an earlier addition is
      // dropped. With DE and FR loaded, writing BR and then JP leaves DE, FR and JP. The country's
      // own properties come last: its code serves as a name only where it has none.
      field.setOptions([...choices.options, { internalName: code, value: code, ...country }]);
    }
    // Runs last, as the list must offer the country before it is selected.
    control.write(value);
  };
  return {
    ...control,
    write,
    // The default of an address is a bare country code, so it is wrapped as an option that has
    // only an id. It goes through the `write` above, so a code that isn't in the list is added and
    // shown as its own name. Other fields, and addresses with a blank default, use the default of
    // the list.
    applyDefault() {
      const { defaultValue: code } = definition;
      const isOfAddress = isProfileField('address', definition);
      if (isOfAddress && !isBlank(code)) write({ enumeratedValues: [{ id: code }] });
      else control.applyDefault();
    },
  };
}
