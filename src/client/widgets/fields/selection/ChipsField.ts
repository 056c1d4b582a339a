import { ScriptBridge } from '@/client/utils/ScriptBridge';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';
import { LabelledField } from '@/client/widgets/fields/LabelledField';
import { ItemValue } from '@/client/widgets/forms/ItemValue';

/** Base of the fields that show each entered value as a chip, which the user can remove. */
export abstract class ChipsField<T, F extends Field<unknown>> extends LabelledField<readonly T[]> {
  protected readonly chips = new Map<T, ItemValue<T>>();
  private readonly chipsPanel = element('div', 'chips');

  constructor(
    label: string | null,
    protected readonly inner: F,
  ) {
    super('selection');
    this.element.append(inner.element, this.chipsPanel);
    this.setLabel(label);
    inner.element.querySelector('input, button')?.setAttribute('aria-labelledby', this.label.element.id);
  }

  /** Adds the item as a chip, unless it has one already. */
  abstract updateValue(item: T | null): void;

  /** Whether the user can add more items. The inner field is shown only then. */
  protected abstract takesMore(): boolean;

  /** The items in the order in which they were added. */
  override getValue(): T[] {
    return [...this.chips.keys()];
  }

  override setValue(items: readonly T[] | null): void {
    this.inner.setValue(null);
    this.chips.clear();
    this.chipsPanel.replaceChildren();
    for (const item of items ?? []) this.updateValue(item);
    this.showInner();
  }

  override setError(isWrong: boolean): void {
    this.inner.setError(isWrong);
  }

  /** Called with the item that the user has entered. */
  protected enter(item: T | null): void {
    const before = this.chips.size;
    this.updateValue(item);
    if (this.chips.size !== before) Field.fireChangeEvent(this);
  }

  protected addChip(item: T, content: Content): void {
    const chip = new ItemValue(item, () => content);
    chip.setRemoveHandler(() => {
      chip.element.remove();
      this.chips.delete(item);
      this.showInner();
      Field.fireChangeEvent(this);
    });
    this.chips.set(item, chip);
    this.chipsPanel.append(chip.element);
    this.showInner();
  }

  protected showInner(): void {
    this.inner.setVisible(this.takesMore());
    ScriptBridge.refreshScroll(false);
  }
}
