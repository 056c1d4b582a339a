import { formatter } from '@/client/utils/format/MobileFormatter';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { listenForEnter } from '@/client/widgets/core/listenForEnter';
import { createBlock } from '@/client/widgets/core/parts';
import { InstantChangeEvent, type Registration } from '@/client/widgets/core/WidgetEvent';
import { Field } from '@/client/widgets/fields/Field';
import { InputField } from '@/client/widgets/fields/InputField';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import {
  InvalidAmountException,
  InvalidNumberException,
  NumberMustBePositiveException,
  UnclearAmountException,
} from '@/rest/model/errors/exceptions';
import { Decimal } from '@/utils/Decimal';
import { isBlank } from '@/utils/MobileUtils';
import { NumberBoxes } from './NumberBoxes';

const CHANGE_DELAY = 250;

export interface NumberFieldOptions {
  /** The decimal separator; by default that of the server's number format. */
  readonly separator?: string;
  /** Whether an invalid text is reported as an invalid amount instead of an invalid number. */
  readonly isAmount?: boolean;
  /** The maximum length of the whole part. */
  readonly maxLength?: number | null;
}

/** Base of the fields for a typed number. */
export abstract class NumberField<T extends Decimal | number> extends InputField<T> {
  protected readonly boxes: NumberBoxes;
  private readonly readOnlyLabel = new LabelField();
  private digits = 0;
  private separator = '';
  private keepsText = false;
  private mustBePositive = false;
  /** Whether the read-only field shows its own value instead of one that was passed to `setReadOnly`. */
  private showsOwnValue = false;
  private enterCommand: (() => void) | null = null;
  private lastText = '';
  private changeTimer = 0;

  constructor(
    digits: number,
    private readonly options: NumberFieldOptions = {},
  ) {
    const boxes = new NumberBoxes();
    super(boxes.integer);
    this.boxes = boxes;
    this.input.placeholder = '0';
    this.readOnlyLabel.addStyleName('inputTextfield-readOnly');
    boxes.integerBox.prepend(this.input);
    const table = createBlock('amountTable', this.readOnlyLabel, boxes.element);
    this.element.append(table);
    for (const input of [boxes.integer, boxes.decimal]) {
      input.addEventListener('input', () => this.onInput());
      listenForEnter(input, () => this.onEnter());
    }
    const separator = options.separator ?? Configuration.getDecimalSeparator();
    this.reset(digits, separator, false, options.maxLength ?? null);
  }

  protected abstract parseValue(text: string): T;

  /** Throws for a text that isn't a number. Returning null would erase the stored value. */
  override getValue(): T | null {
    if (this.isEmpty()) return null;
    const number = this.readNumber() ?? this.refuseText();
    if (this.mustBePositive && number.signum() <= 0) {
      throw new NumberMustBePositiveException(this.getPropertyNames()[0] ?? null);
    }
    return this.parseValue(number.toPlainString());
  }

  /** Runs no change handler. */
  override setValue(value: Decimal | number | null): void {
    if (value === null) {
      this.write('', '');
      return;
    }
    const number = Decimal.of(value);
    const [whole = '', fraction = '0'.repeat(this.digits)] = number.toPlainString().split('.');
    // Servers may send more trailing zeros than the field has decimals.
    const decimals = fraction.slice(0, this.digits) + fraction.slice(this.digits).replace(/0+$/, '');
    this.write(whole, this.digits > 0 ? decimals : '');
  }

  /** The typed text, with a point as the decimal separator. */
  getText(): string {
    const { integer, decimal } = this.boxes;
    return this.digits > 0 ? `${integer.value}.${decimal.value}` : integer.value;
  }

  setText(text: string | null): void {
    this.write(text ?? '', this.boxes.decimal.value);
  }

  setPlaceholder(text: string | null): void {
    this.input.placeholder = text ?? '';
    this.boxes.integerBox.classList.remove('rightPlaceholder');
    this.setUnseenLabel(text);
  }

  setEnterCommand(command: (() => void) | null): void {
    this.enterCommand = command;
  }

  setMustBePositive(mustBePositive: boolean): void {
    this.mustBePositive = mustBePositive;
  }

  focus(): void {
    this.input.focus();
  }

  /** The handler runs on every keystroke. Change handlers run once the user pauses. */
  addInstantChangeHandler(handler: () => void): Registration {
    return InstantChangeEvent.addHandler(this, handler);
  }

  /**
   * Makes the field accept any number of digits, with leading zeros, as in a phone number. Read them with `getText`.
   */
  enableTextValue(): void {
    this.buildInputs(this.digits, this.separator, true, null);
  }

  /** Aligns the digits like a text. Call this for a code, which isn't a quantity. */
  alignLeft(): void {
    this.boxes.integerBox.classList.remove('rightValue');
  }

  hasTextValue(): boolean {
    return this.keepsText;
  }

  /** Sets the number format, clears the field, and makes it editable again. */
  buildInputs(digits: number, separator: string, keepsText: boolean, maxLength: number | null): void {
    this.reset(digits, separator, keepsText, maxLength);
  }

  /** @param shown what to show: a text is shown unchanged, and null shows the field's own value */
  setReadOnly(shown: Decimal | number | string | null = null): void {
    this.showsOwnValue = shown === null;
    this.showAsText(shown);
    this.showBoxes(false);
    this.getRightContainer().hidden = true;
  }

  override setError(isWrong: boolean): void {
    super.setError(isWrong);
    this.boxes.setError(isWrong);
  }

  protected override nameInputs(): string {
    const name = super.nameInputs();
    this.boxes.nameDecimals(name);
    return name;
  }

  protected onInput(): void {
    const text = this.getText();
    if (text === this.lastText) return;
    this.lastText = text;
    clearTimeout(this.changeTimer);
    this.changeTimer = window.setTimeout(() => Field.fireChangeEvent(this), CHANGE_DELAY);
    InstantChangeEvent.fire(this);
  }

  protected onEnter(): void {
    if (!this.enterCommand) return;
    ScriptBridge.hideKeyboard();
    this.enterCommand();
  }

  private reset(digits: number, separator: string, keepsText: boolean, maxLength: number | null): void {
    this.digits = digits;
    this.separator = separator;
    this.keepsText = keepsText;
    this.showsOwnValue = false;
    this.lastText = digits > 0 ? '.' : '';
    this.boxes.configure(digits, separator, maxLength, keepsText);
    this.clearValidationError();
    this.showBoxes(true);
  }

  private write(integer: string, decimal: string): void {
    this.boxes.write(integer, decimal);
    this.lastText = this.getText();
    this.clearValidationError();
    if (this.showsOwnValue) this.showAsText(null);
  }

  private showBoxes(areShown: boolean): void {
    this.boxes.element.hidden = !areShown;
    this.readOnlyLabel.setVisible(!areShown);
    this.element.classList.toggle('readOnly', !areShown);
  }

  private showAsText(shown: Decimal | number | string | null): void {
    const value = shown ?? (this.keepsText ? this.getText() : (this.readNumber() ?? 0));
    const isText = typeof value === 'string';
    this.readOnlyLabel.setText(isText ? value : formatter().formatNumber(Decimal.of(value), this.digits));
  }

  private isEmpty(): boolean {
    return isBlank(this.boxes.integer.value) && isBlank(this.boxes.decimal.value);
  }

  private readNumber(): Decimal | null {
    const text = this.isEmpty() ? null : this.boxes.read();
    return text === null ? null : Decimal.parse(text);
  }

  private refuseText(): never {
    this.markAsError();
    const { integer, decimal } = this.boxes;
    if (decimal.value.length > this.digits || /[.,]/.test(integer.value + decimal.value)) {
      throw new UnclearAmountException(message('GENERAL.error.maxDecimals', this.digits));
    }
    throw this.digits > 0 || this.options.isAmount
      ? new InvalidAmountException()
      : new InvalidNumberException();
  }
}
