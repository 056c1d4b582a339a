import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import type { Html } from '@/utils/Html';
import { uniqueName } from '../core/uniqueName';
import { LabelledField } from './LabelledField';

/** A field in the usual layout: the required mark, the label and the input. */
export abstract class InputField<T, I extends HTMLElement = HTMLInputElement> extends LabelledField<T> {
  private unseenLabel = '';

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

  /**
   * Names the input for screen readers while the field has no visible label. A placeholder does so by itself, because it
   * is gone once something is typed.
   */
  setUnseenLabel(text: string | null): void {
    this.unseenLabel = text ?? '';
    this.nameInputs();
  }

  override setLabel(text: string | Html | null): void {
    super.setLabel(text);
    this.nameInputs();
  }

  /** @returns the name, whether visible or not */
  protected nameInputs(): string {
    const { unseenLabel } = this;
    const isLabelled = this.label.isVisible();
    if (unseenLabel && !isLabelled) this.input.setAttribute('aria-label', unseenLabel);
    else this.input.removeAttribute('aria-label');
    return isLabelled ? (this.label.element.textContent ?? '') : unseenLabel;
  }

  override setRequired(required: boolean): void {
    super.setRequired(required);
    this.input.setAttribute('aria-required', String(required));
  }

  override setError(isWrong: boolean): void {
    setDependentStyle(this.input, 'error', isWrong);
    this.input.setAttribute('aria-invalid', String(isWrong));
  }
}
