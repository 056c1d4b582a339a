/*
 * Lays out a set of options as one tickable widget per option, and reads the group's value back
 * from those widgets. The map from widget to option is the shared state: setting options rebuilds
 * it, selecting ticks its entries, and the ticked options are filtered out of it. Subclasses
 * supply the widget and can override how one is ticked, which is how the same selection loops
 * serve both single and multiple choice.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import { LabelledField } from '@/client/widgets/fields/LabelledField';
import { areEqual, type Comparator } from '@/client/widgets/fields/selection/Comparator';
import type { OptionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import type { CheckField } from './CheckField';

/** A list of options that are all shown on the page, each with a box or button to tick. */
export abstract class AbstractGroupField<O, V> extends LabelledField<V> {
  protected readonly optionsPanel = element('div', 'checkBoxGroup');
  /**
   * Keyed by widget, so equal options keep separate entries. Insertion order is the order on the
   * page.
   */
  protected readonly widgets = new Map<CheckField, O>();
  private readonly noOptions = element('div', 'checkBoxGroup customCheckLabel-readOnly');
  private resolver: OptionResolver<O> | null = null;
  private comparator: Comparator<O> | null = null;

  constructor(role: 'group' | 'radiogroup') {
    super();
    this.optionsPanel.setAttribute('role', role);
    this.optionsPanel.setAttribute('aria-labelledby', this.label.element.id);
    this.element.append(this.optionsPanel);
  }

  protected abstract createOptionWidget(text: string, option: O): CheckField;

  /**
   * Set this before the options: their texts are read once, when the widgets are created.
   */
  setOptionResolver(resolver: OptionResolver<O>): void {
    this.resolver = resolver;
  }

  setComparator(comparator: Comparator<O>): void {
    this.comparator = comparator;
  }

  /**
   * Discards the old widgets, and their ticks with them. Null counts as an empty list, which swaps
   * the panel for a read-only message.
   */
  setOptions(options: readonly O[] | null): void {
    this.widgets.clear();
    for (const option of options ?? []) {
      const widget = this.createOptionWidget(this.getText(option), option);
      widget.addClickHandler(() => Field.fireChangeEvent(this));
      this.widgets.set(widget, option);
    }
    this.optionsPanel.replaceChildren(...[...this.widgets.keys()].map((widget) => widget.element));
    const isEmpty = this.widgets.size === 0;
    this.optionsPanel.hidden = isEmpty;
    this.element.classList.toggle('readOnly', isEmpty);
    this.noOptions.textContent = message('UI.noAvailableOptions');
    if (isEmpty) this.element.append(this.noOptions);
    else this.noOptions.remove();
  }

  /** Ticks the options that equal one of the values, and leaves the other options as they are. */
  selectValues(values: readonly (O | null)[]): void {
    for (const [widget, option] of this.widgets) {
      if (values.some((value) => areEqual(this.comparator, value, option))) this.tick(widget);
    }
  }

  /** @returns whether any option is a default */
  selectDefaults(fire: boolean): boolean {
    // Without a resolver no option is a default, and the present ticks stay.
    if (!this.resolver) return false;
    for (const [widget, option] of this.widgets) {
      if (this.resolver.isSelected(option)) this.tick(widget);
      else widget.setValue(false);
    }
    // Counted only after the loop, because ticking a widget may untick an earlier one: of two
    // default radio buttons, the last stays ticked.
    const isAnyTicked = this.getTicked().length > 0;
    if (isAnyTicked && fire) Field.fireChangeEvent(this);
    return isAnyTicked;
  }

  selectFirst(fire: boolean): void {
    const [first] = this.widgets.keys();
    if (first) this.tick(first);
    if (fire) Field.fireChangeEvent(this);
  }

  override setError(isWrong: boolean): void {
    for (const widget of this.widgets.keys()) widget.setError(isWrong);
  }

  protected tick(widget: CheckField): void {
    widget.setValue(true);
  }

  /**
   * Returns options in page order, whatever the order of the taps.
   */
  protected getTicked(): O[] {
    return [...this.widgets].filter(([widget]) => widget.getValue()).map(([, option]) => option);
  }

  protected getText(option: O): string {
    return this.resolver ? this.resolver.getText(option) : String(option ?? '');
  }
}
