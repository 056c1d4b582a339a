/*
 * Keeps its text nowhere but in the element, so setText, setValue and getValue work on the same
 * state. Null becomes an empty string.
 */
import { element } from './element';
import { Field } from './Field';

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
