import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import { AbstractSelectionField, type SelectionOptions } from './AbstractSelectionField';
import { OptionMode } from './SelectionOptionList';

/** One option out of a list. */
export class SingleSelectionField<O> extends AbstractSelectionField<O, O> {
  private noSelectionText = message('UI.noOptionSelected');
  private showsOptionWidget = false;

  constructor(options: SelectionOptions<O> = {}) {
    super(OptionMode.SINGLE, options.optionList);
    this.configure(options);
  }

  override getValue(): O | null {
    return this.selectedValues[0] ?? null;
  }

  setNoSelectionText(text: string): void {
    this.noSelectionText = text;
    this.showValue();
  }

  /** Whether the field shows the selected option as its row in the popup does, and not as plain text. */
  setShowsOptionWidget(showsWidget: boolean): void {
    this.showsOptionWidget = showsWidget;
    this.showValue();
  }

  /** Runs the change handlers. */
  selectFirst(): void {
    this.selectFirstOption(true);
  }

  /** Runs no change handler. */
  selectDefault(): void {
    const defaults = this.getDefaults();
    if (defaults) this.setValue(defaults[0] ?? null);
  }

  protected override selectValue(value: O | null): void {
    const list = this.optionList;
    list.unselectAll();
    list.selectIndex(list.getOptions().findIndex((option) => list.areEqual(option, value)));
  }

  protected override selectFirstOption(fire: boolean): void {
    this.setValue(this.optionList.getOptions()[0] ?? null);
    if (fire) Field.fireChangeEvent(this);
  }

  protected override createValueWidget(isReadOnly: boolean): Content {
    const [value] = this.selectedValues;
    if (value === undefined) return element('span', '', this.noSelectionText);
    const widget = isReadOnly || this.showsOptionWidget ? this.optionList.createOptionWidget(value) : null;
    return widget ?? element('span', '', this.describe(value));
  }

  /** Before the popup opens again, unselects an option that the user had ticked in it but not confirmed. */
  protected override openOptions(): void {
    this.selectValue(this.getValue());
    super.openOptions();
  }
}
