/*
 * Shows a native range input with a label and its formatted value. The input element holds the
 * only copy of the value: `setValue` writes to it, the browser fits it to the range and step, and
 * `getNumber` reads the result back. `showValue` has to run after every change to keep the text
 * and the filled part in line.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { Decimal } from '@/utils/Decimal';
import { isBlank } from '@/utils/MobileUtils';

export interface SliderOptions {
  readonly start: Decimal | number;
  readonly minimum: Decimal | number;
  readonly maximum: Decimal | number;
  /**
   * Steps count from the minimum: with a minimum of 1 and a step of 5, the slider stops at 1, 6
   * and 11.
   */
  readonly step: number;
  readonly digits?: number;
  /** Shown after the value, such as "%". */
  readonly suffix?: string;
}

/** A number that is set with a slider. */
export class SliderField extends AbstractWidget {
  private readonly label = new LabelField();
  private readonly slider = element('input', 'slider');
  private readonly shownValue = element('span', 'sliderValue');

  constructor(private readonly options: SliderOptions) {
    super();
    const { slider } = this;
    slider.type = 'range';
    // The limits must be set before the start value. With the browser's default maximum of 100, a
    // start of 1000 would be cut to 100.
    slider.min = toText(options.minimum);
    slider.max = toText(options.maximum);
    slider.step = toText(options.step);
    slider.addEventListener('input', () => this.showValue());
    this.label.addStyleName('fieldLabel');
    const container = createBlock('sliderContainer', slider);
    const valueContainer = createBlock(
      'sliderValueContainer',
      element('span', 'sliderLabel', message('UI.value')),
      this.shownValue,
    );
    this.initWidget(createBlock('inputWrapper', this.label, container, valueContainer));
    this.setLabel(null);
    this.setValue(options.start);
  }

  setLabel(text: string | null): void {
    this.label.setText(text);
    this.label.setVisible(!isBlank(text));
    // An empty text also falls back to the general name, so the slider is never left without one.
    this.slider.setAttribute('aria-label', text || message('UI.value'));
  }

  /** Sets the slider to the nearest step within the range. */
  setValue(value: Decimal | number): void {
    this.slider.value = toText(value);
    // A value set by script fires no `input` event.
    this.showValue();
  }

  getNumber(): Decimal {
    return Decimal.parse(this.slider.value).setScale(this.options.digits ?? 0);
  }

  /** The formatted value with its suffix. */
  getText(): string {
    const { digits = 0, suffix = '' } = this.options;
    return formatter().formatNumber(this.getNumber(), digits) + suffix;
  }

  private showValue(): void {
    const { min, max, value, style } = this.slider;
    const text = this.getText();
    this.shownValue.textContent = text;
    this.slider.setAttribute('aria-valuetext', text);
    // A share from 0 to 1: 1000 between 1 and 2000 gives 999 / 1999, about 0.5. If both limits are
    // equal, 0 / 0 is NaN and becomes 0.
    style.setProperty('--filled', String((Number(value) - Number(min)) / (Number(max) - Number(min)) || 0));
  }
}

function toText(value: Decimal | number): string {
  return Decimal.of(value).toPlainString();
}
