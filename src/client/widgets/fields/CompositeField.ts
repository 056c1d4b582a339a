import { element } from '@/client/widgets/core/element';
import { Field } from './Field';
import { LabelledField } from './LabelledField';

/** Several fields side by side below one label, which give one value together and are marked together. */
export abstract class CompositeField<T> extends LabelledField<T> {
  private readonly row = element('div', 'fieldParts');
  private readonly parts: Field<unknown>[] = [];

  constructor(kind: 'hasTextField' | 'selection' = 'hasTextField') {
    super(kind);
    this.row.setAttribute('role', 'group');
    this.row.setAttribute('aria-labelledby', this.label.element.id);
    this.element.append(this.row);
  }

  override setError(isWrong: boolean): void {
    for (const part of this.parts) part.setError(isWrong);
  }

  /** @param onChange runs when the part changes, before the change handlers of this field */
  protected addPart<F extends Field<unknown>>(part: F, styleName: string, onChange?: () => void): F {
    part.removeStyleName('inputWrapper', 'hasTextField', 'selection');
    // `styleName` comes first, because `setDependentStyle` forms the style names of states from the first class.
    part.element.className = `${styleName} ${part.element.className}`.trim();
    part.addChangeHandler(() => {
      onChange?.();
      Field.fireChangeEvent(this);
    });
    this.parts.push(part);
    this.row.append(part.element);
    return part;
  }
}
