/*
 * Holds its text only in the element that shows it. A null text becomes an empty one, so the value
 * reads back as '' and never as null.
 */
import { element } from '@/client/widgets/core/element';
import { Field } from '@/client/widgets/fields/Field';

/** A plain text. */
export class LabelField extends Field<string> {
  constructor(text: string | null = '', tag: 'div' | 'span' | 'label' = 'div') {
    super();
    this.initWidget(element(tag, '', text ?? ''));
  }

  setText(text: string | null): void {
    this.element.textContent = text ?? '';
  }

  override getValue(): string {
    return this.element.textContent ?? '';
  }

  override setValue(text: string | null): void {
    this.setText(text);
  }
}
