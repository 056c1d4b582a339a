/*
 * Holds a selection of several options as an array. A value set from code only ticks matching
 * options in the list; the base class then reads the ticks back into `selectedValues`, which
 * supplies both the value and the box's text. Options must therefore be set before the value.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import { AbstractSelectionField, type SelectionOptions } from './AbstractSelectionField';
import { OptionMode } from './SelectionOptionList';

/** Any number of options out of a list. */
export class MultiSelectionField<O> extends AbstractSelectionField<O, readonly O[]> {
  constructor(options: SelectionOptions<O> = {}) {
    super(OptionMode.MULTI, options.optionList);
    this.configure(options);
  }

  /** The selected options, in the order of the list. */
  override getValue(): O[] {
    return [...this.selectedValues];
  }

  /** Runs the change handlers if there is any default option. */
  selectDefaults(): void {
    const defaults = this.getDefaults();
    // Null means that there is no resolver, and the selection stays. An empty array clears it
    // without an event.
    if (!defaults) return;
    this.setValue(defaults);
    if (defaults.length > 0) Field.fireChangeEvent(this);
  }

  protected override selectValue(values: readonly O[] | null): void {
    const list = this.optionList;
    list.unselectAll();
    list.getOptions().forEach((option, index) => {
      // Values that the list doesn't offer are dropped: with options A and B, the value [C, B]
      // selects only index 1.
      if (values?.some((value) => list.areEqual(option, value))) list.selectIndex(index);
    });
  }

  protected override selectFirstOption(fire: boolean): void {
    const [first] = this.optionList.getOptions();
    if (first != null) this.setValue([first]);
    if (fire) Field.fireChangeEvent(this);
  }

  protected override createValueWidget(): Content {
    const values = this.selectedValues;
    if (values.length === 0) return element('span', '', message('UI.noOptionsSelected'));
    // A null option is named only when it is the sole selection: [null, A] shows just A.
    const named = values.length > 1 ? values.filter((value) => value !== null) : values;
    return element('span', '', named.map((value) => this.describe(value)).join(', '));
  }
}
