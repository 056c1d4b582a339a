/*
 * Lets the user tick several options, whose value is the list of ticked ones in page order.
 */
import { element } from '@/client/widgets/core/element';
import { type ChoiceOptions, configureChoice } from '@/client/widgets/fields/selection/configureChoice';
import { AbstractGroupField } from './AbstractGroupField';
import { CheckBoxField } from './CheckBoxField';

/** Any number of options, each with a check box. */
export class CheckBoxGroupField<O> extends AbstractGroupField<O, readonly O[]> {
  constructor(options: ChoiceOptions<O> = {}) {
    super('group');
    configureChoice(this, options);
  }

  override getValue(): O[] {
    return this.getTicked();
  }

  /** Ticks the given values, and unticks nothing. */
  override setValue(values: readonly O[] | null): void {
    this.selectValues(values ?? []);
  }

  /**
   * Replaces the boxes on the page with the ticked texts, joined by commas. The widgets stay in
   * the map with their ticks, so `getValue` returns the same options afterwards.
   */
  setReadOnly(): void {
    const texts = this.getTicked().map((option) => this.getText(option));
    this.optionsPanel.replaceChildren(element('span', 'customCheckLabel-readOnly', texts.join(', ')));
    this.optionsPanel.classList.add('readOnly');
  }

  /**
   * The change handler is added by `setOptions`, so none is needed here.
   */
  protected override createOptionWidget(text: string): CheckBoxField {
    const box = new CheckBoxField(text);
    box.addStyleName('checkBoxGroupButton');
    return box;
  }
}
