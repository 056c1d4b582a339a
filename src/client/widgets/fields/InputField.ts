import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { uniqueName } from '../core/uniqueName';
import { LabelledField } from './LabelledField';

/** A field in the usual layout: the required mark, the label and the input. */
export abstract class InputField<T, I extends HTMLElement = HTMLInputElement> extends LabelledField<T> {
  /** @param kind the style name: "hasTextField", or "selection" for inputs that open a list of options */
  constructor(
    protected readonly input: I,
    kind: 'hasTextField' | 'selection' = 'hasTextField',
  ) {
    super(kind);
    input.id = uniqueName('input');
    this.label.element.setAttribute('for', input.id);
    this.element.append(input);
  }

  /** For a field without a visible label: the text that a screen reader reads. */
  setUnseenLabel(text: string): void {
    this.input.setAttribute('aria-label', text);
  }

  override setRequired(required: boolean): void {
    super.setRequired(required);
    this.input.setAttribute('aria-required', String(required));
  }

  override markAsError(): void {
    this.setError(true);
  }

  override clearValidationError(): void {
    this.setError(false);
  }

  private setError(isWrong: boolean): void {
    setDependentStyle(this.input, 'error', isWrong);
    this.input.setAttribute('aria-invalid', String(isWrong));
  }
}
