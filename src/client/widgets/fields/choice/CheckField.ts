import { stop } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { uniqueName } from '@/client/widgets/core/uniqueName';
import type { Registration } from '@/client/widgets/core/WidgetEvent';
import { Field } from '@/client/widgets/fields/Field';

/** Base of the check box and the radio button: a tap anywhere on the field ticks the input. */
export abstract class CheckField extends Field<boolean> {
  protected readonly input = element('input');

  constructor(type: 'checkbox' | 'radio', styleName: string, label: HTMLElement | null) {
    super();
    this.input.type = type;
    const box = element('span', 'box', element('span', 'tick'));
    const panel = createBlock(styleName, this.input, box);
    if (label) {
      panel.append(label);
      this.setLabelledBy(label);
    }
    panel.addEventListener('click', (event) => this.onClick(event));
    this.initWidget(panel);
  }

  override getValue(): boolean {
    return this.input.checked;
  }

  override setValue(isTicked: boolean | null): void {
    this.input.checked = isTicked === true;
  }

  setEnabled(isEnabled: boolean): void {
    this.input.disabled = !isEnabled;
    this.setDependentStyle('disabled', !isEnabled);
  }

  /** The handler runs on every tap, after the input has changed. */
  addClickHandler(handler: () => void): Registration {
    return this.addChangeHandler(handler);
  }

  /** Does the same as a tap, for a label that is outside the field. */
  click(): void {
    this.element.click();
  }

  /** Tells screen readers which text names the input. */
  setLabelledBy(label: HTMLElement): void {
    label.id ||= uniqueName('checkLabel');
    this.input.setAttribute('aria-labelledby', label.id);
  }

  override setError(isWrong: boolean): void {
    this.setDependentStyle('error', isWrong);
    this.input.setAttribute('aria-invalid', String(isWrong));
  }

  private onClick(event: Event): void {
    if (this.input.disabled) {
      stop(event);
      return;
    }
    // The row around the field would handle the same tap a second time.
    event.stopPropagation();
    if (event.target !== this.input) this.setValue(this.input.type === 'radio' || !this.input.checked);
    Field.fireChangeEvent(this);
  }
}
