/*
 * Gives selection widgets one view of two kinds of options: those listed in the definition and
 * those that a script returned. A control passes its choices to `toChoiceOptions` to set up the
 * widget, and later to `readChoice` to turn the selection into a value. In both, null stands for
 * the entry "all", which is no option of the field.
 */
import { getDynamicValues, setDynamicValue } from '@/client/utils/customFields/dynamicValues';
import { areEquals, hasFixedValues } from '@/client/utils/customFields/fieldKinds';
import { getValueOptions, isDefaultValue } from '@/client/utils/customFields/valueOptions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import type { ChoiceOptions } from '@/client/widgets/fields/selection/configureChoice';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import type {
  CustomField,
  CustomFieldValue,
  DynamicValue,
  PossibleValue,
} from '@/rest/model/common/CustomField';
import { firstPresent, isBlank } from '@/utils/MobileUtils';

/** The options of a field, and how a value stores the selected ones. */
export interface Choices<O> {
  readonly options: readonly O[];
  getText(option: O): string;
  getCategory(option: O): string | null;
  isDefault(option: O): boolean;
  areEqual(one: O, other: O): boolean;
  /**
   * May return options that the list no longer has, as it reads the value alone.
   */
  getChosen(value: CustomFieldValue): readonly O[];
  /** Called only with at least one option. */
  toValue(chosen: readonly O[]): CustomFieldValue;
}

/** The possible values of a selection, or the only values that a field of another type accepts. */
export function enumeratedChoices(field: CustomField): Choices<PossibleValue> {
  // A field with fixed values, such as a decimal with a list, has no possible values of its own,
  // so its options are derived.
  return {
    options: (hasFixedValues(field) ? getValueOptions(field) : field.possibleValues) ?? [],
    getText: ({ value }) => value ?? '',
    getCategory: ({ category }) => category?.name ?? null,
    isDefault: (option) => isDefaultValue(field, option),
    areEqual: EntityHelper.areEquals,
    getChosen: ({ enumeratedValues }) => enumeratedValues ?? [],
    toValue: (enumeratedValues) => ({ enumeratedValues }),
  };
}

/** The values that a script on the server has returned. */
export function dynamicChoices(field: CustomField, isMultiple: boolean): Choices<DynamicValue> {
  return {
    options: field.dynamicValues ?? [],
    getText: (option) => formatter().formatDynamicValue(option),
    getCategory: () => null,
    isDefault: ({ defaultValue }) => defaultValue === true,
    areEqual: areEquals,
    getChosen: getDynamicValues,
    toValue(chosen) {
      // Several values are always stored as a list. For a single one, `setDynamicValue` decides
      // where it goes, as that depends on the server's version.
      if (isMultiple) return { dynamicValues: chosen };
      const value: CustomFieldValue = {};
      setDynamicValue(value, chosen[0]);
      return value;
    },
  };
}

/** @param hasGroups whether the list has headings for the categories; otherwise each option names its category */
export function toChoiceOptions<O>(
  field: CustomField,
  choices: Choices<O>,
  hasGroups: boolean,
): ChoiceOptions<O | null> {
  const getText = (option: O | null) => {
    if (option === null) return firstPresent(field.allSelectedLabel, message('UI.all'));
    // With headings, the category would appear twice, so it is left out of the text. Without them,
    // "Pears" in the category "Fruit" reads "Fruit - Pears".
    const category = hasGroups ? null : choices.getCategory(option);
    return isBlank(category) ? choices.getText(option) : `${category} - ${choices.getText(option)}`;
  };
  return {
    options: choices.options,
    comparator: choices.areEqual,
    resolver: optionResolver(getText, {
      // The entry "all" is never a default and belongs to no group.
      isSelected: (option) => option !== null && choices.isDefault(option),
      getGroup: (option) => (hasGroups && option !== null ? choices.getCategory(option) : null),
    }),
  };
}

/**
 * Returns null if nothing or only "all" is selected, which keeps the promise that `toValue` gets
 * at least one option.
 */
export function readChoice<O>(choices: Choices<O>, selected: readonly (O | null)[]): CustomFieldValue | null {
  const chosen = selected.filter((option) => option !== null);
  return chosen.length > 0 ? choices.toValue(chosen) : null;
}
