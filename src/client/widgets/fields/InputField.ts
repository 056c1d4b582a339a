import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { isBlank } from '@/utils/MobileUtils';
import { Field } from './Field';
import { LabelField } from './text/LabelField';

let inputs = 0;

/** A field in its usual layout: the required mark, the label and the input that they belong to. */
export abstract class InputField<T, I extends HTMLElement = HTMLInputElement> extends Field<T> {
  protected readonly label = new LabelField('', 'label');

  /** @param kind "hasTextField", or "selection" for inputs that open a choice */
  constructor(
    protected readonly input: I,
    kind: 'hasTextField' | 'selection' = 'hasTextField',
  ) {
    super();
    inputs += 1;
    input.id = `input${inputs}`;
    this.label.element.setAttribute('for', input.id);
    this.label.addStyleName('fieldLabel');
    this.label.setVisible(false);
    const wrapper = element('div', `inputWrapper ${kind}`);
    wrapper.append(this.getRightContainer(), this.label.element, input);
    this.initWidget(wrapper);
  }

  setLabel(text: string | null): void {
    const isShown = !isBlank(text);
    this.label.setText(text);
    this.label.setVisible(isShown);
    this.element.classList.toggle('hasTitle', isShown);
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
