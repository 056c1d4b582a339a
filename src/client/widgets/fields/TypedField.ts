/*
 * Keeps a text in an input element and swaps that input for a label while the field is read-only.
 * The input remains the only store of the value even while it is off the page, so reading and
 * setting work alike in both states.
 */
import { trimToEmpty } from '@/utils/MobileUtils';
import { InputField } from './InputField';
import { LabelField } from './text/LabelField';

type Input = HTMLInputElement | HTMLTextAreaElement;

/** A field into which the user types. While it is read-only, a label shows its text in place of the input. */
export abstract class TypedField<I extends Input> extends InputField<string, I> {
  private readonly readOnlyLabel = new LabelField();
  private isReadOnly = false;

  constructor(input: I, readOnlyStyle: string, label: string | null) {
    super(input);
    this.readOnlyLabel.addStyleName(readOnlyStyle);
    if (label) this.setLabel(label);
  }

  override getValue(): string {
    return this.input.value;
  }

  override setValue(text: string | null): void {
    this.setText(text);
  }

  setText(text: string | null): void {
    this.input.value = text ?? '';
    // The label holds a copy, which would go stale if the text changed while it is shown.
    if (this.isReadOnly) this.showReadOnlyText();
  }

  setReadOnly(isReadOnly: boolean): void {
    if (isReadOnly === this.isReadOnly) return;
    this.isReadOnly = isReadOnly;
    this.input.readOnly = isReadOnly;
    this.element.classList.toggle('readOnly', isReadOnly);
    if (isReadOnly) {
      this.showReadOnlyText();
      this.input.replaceWith(this.readOnlyLabel.element);
    } else {
      this.readOnlyLabel.element.replaceWith(this.input);
    }
  }

  private showReadOnlyText(): void {
    // Only the label gets the result of `trimToEmpty`; the input's own text stays as it was.
    this.readOnlyLabel.setText(trimToEmpty(this.getValue()));
  }
}
