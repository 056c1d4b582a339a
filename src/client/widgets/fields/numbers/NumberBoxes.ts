import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';

const SEPARATORS = ['.', ','];

/**
 * The two inputs of a number: one for the whole part, one for the decimals. So the phone's numeric keyboard works with
 * any decimal separator that the server uses.
 */
export class NumberBoxes {
  readonly element = element('div', 'amountWrapper');
  readonly integerBox = element('div', 'amountInteger rightPlaceholder rightValue');
  readonly integer = createInput();
  readonly decimal = createInput();
  private readonly separator = element('span', 'amountDecimalSeparator rightValue');
  private readonly decimalBox = element('div', 'amountDecimal rightPlaceholder');
  private readonly prefix = element('span', 'amountUnit');
  private readonly suffix = element('span', 'amountUnit');
  private name = '';
  private digits = 0;
  private previousInteger = '';
  /** The value that the application has set. Unlike a typed one, it may have a sign. */
  private writtenInteger = '';
  private lastKey = '';
  /**
   * Whether the user got to the decimals by the sign that groups the digits of the whole part. A keypad may have only
   * that one, so it counts as the decimal separator until too many digits follow.
   */
  private mayGroup = false;

  constructor() {
    // On screen the prefix is before the input. In the document it's behind it, so that a style can hide it while the
    // input shows its placeholder.
    this.integerBox.append(this.integer, this.prefix);
    this.decimalBox.append(this.decimal);
    this.element.append(this.integerBox);
    this.integer.addEventListener('keydown', ({ key }) => {
      this.lastKey = key;
    });
    this.integer.addEventListener('beforeinput', (event) => this.jumpFromFullBox(event));
    this.integer.addEventListener('input', (event) => this.jumpAtSeparator(event));
    this.integer.addEventListener('blur', () => this.removeTypedSign());
    for (const box of [this.integer, this.decimal]) {
      box.addEventListener('beforeinput', (event) => this.spreadPasted(event));
    }
    this.prefix.addEventListener('click', () => this.integer.focus());
    this.suffix.addEventListener('click', () => (this.digits > 0 ? this.decimal : this.integer).focus());
    for (const type of ['input', 'blur']) this.decimal.addEventListener(type, () => this.limitDecimals());
    this.decimal.addEventListener('blur', () => {
      this.mayGroup = false;
    });
  }

  /** Sets the number format, clears the inputs, and removes the unit. */
  configure(digits: number, separator: string, maxLength: number | null): void {
    this.digits = digits;
    this.write('', '');
    if (maxLength === null) this.integer.removeAttribute('maxlength');
    else this.integer.maxLength = maxLength;
    this.integer.inputMode = digits > 0 ? 'decimal' : 'tel';
    this.separator.textContent = separator;
    this.decimal.max = '9'.repeat(digits);
    this.decimal.placeholder = '0'.repeat(digits);
    this.decimalBox.style.setProperty('--digits', String(digits));
    setDependentStyle(this.integerBox, 'full', digits === 0);
    for (const part of [this.separator, this.decimalBox]) {
      if (digits > 0) this.element.append(part);
      else part.remove();
    }
    this.setUnit('', '');
    this.nameDecimals(this.name);
  }

  /** @param name of the whole number */
  nameDecimals(name: string): void {
    this.name = name;
    // Like "Amount in Euro .00"
    const form = `${this.separator.textContent}${this.decimal.placeholder}`;
    this.decimal.setAttribute('aria-label', `${name} ${form}`.trim());
  }

  /** Sets what is shown before and after the number, such as the sign of a currency. */
  setUnit(prefix: string, suffix: string): void {
    this.prefix.textContent = prefix;
    this.suffix.textContent = suffix;
    this.element.append(this.suffix);
  }

  write(integer: string, decimal: string): void {
    this.integer.value = integer;
    this.decimal.value = decimal;
    this.previousInteger = integer;
    this.writtenInteger = integer;
  }

  setError(isWrong: boolean): void {
    for (const part of [this.element, this.decimal]) setDependentStyle(part, 'error', isWrong);
  }

  /** Handles a separator that is typed into a full input, which ignores it and fires no input event. */
  private jumpFromFullBox(event: InputEvent): void {
    const { data } = event;
    const isAtEnd = this.integer.selectionStart === this.integer.maxLength;
    if (this.digits === 0 || !isAtEnd || data === null || !SEPARATORS.includes(data)) return;
    event.preventDefault();
    this.enterDecimals(data);
  }

  /** A complete number, pasted or suggested by the keyboard, is split into both inputs. */
  private spreadPasted(event: InputEvent): void {
    const { integer, decimal, digits } = this;
    if (digits === 0) return;
    const pattern = new RegExp(`^(\\d*)\\${this.separator.textContent}(\\d{1,${digits}})0*$`);
    const parts = pattern.exec(event.data?.trim() ?? '');
    if (!parts) return;
    event.preventDefault();
    [, integer.value = '', decimal.value = ''] = parts;
    this.previousInteger = integer.value;
    decimal.dispatchEvent(new Event('input', { bubbles: true }));
  }

  private jumpAtSeparator({ data }: Event & { readonly data?: string | null }): void {
    const { integer, previousInteger: previous } = this;
    const typed = SEPARATORS.find((separator) => integer.value === previous + separator);
    // With some keyboards, the separator fires an input event without changing the text. So does a digit that replaces
    // the same digit, and on iPhones any key in a full input: then the user is still typing the whole part.
    const isUnchanged = previous !== '' && integer.value === previous;
    const isFull = previous.length === integer.maxLength;
    const isSwallowed = isUnchanged && (isFull ? SEPARATORS.includes(this.lastKey) : !/\d/.test(data ?? ''));
    if (this.digits > 0 && (typed || isSwallowed)) {
      integer.value = previous;
      this.enterDecimals(typed ?? this.lastKey);
    }
    this.previousInteger = integer.value;
  }

  /** Selects the decimals, so that typing replaces them. */
  private enterDecimals(separator: string): void {
    this.mayGroup = SEPARATORS.includes(separator) && separator !== this.separator.textContent;
    this.decimal.focus();
    this.decimal.select();
  }

  private removeTypedSign(): void {
    const { integer } = this;
    if (integer.value === this.writtenInteger || !integer.value.includes('-')) return;
    integer.value = integer.value.replaceAll('-', '');
    this.previousInteger = integer.value;
  }

  private limitDecimals(): void {
    const { decimal, digits } = this;
    if (decimal.value.length <= digits || this.moveGroup()) return;
    decimal.value = decimal.value.slice(0, digits);
  }

  /** Moves "234" of "1.234" from the decimals to the whole part, where the user goes on typing. */
  private moveGroup(): boolean {
    const { integer, decimal, separator } = this;
    const [, group = '', end = ''] = /^(\d+)(\D?)$/.exec(decimal.value) ?? [];
    const isLonger = integer.maxLength >= 0 && integer.value.length + group.length > integer.maxLength;
    if (!this.mayGroup || group === '' || isLonger || (end !== '' && end !== separator.textContent))
      return false;
    integer.value += group;
    decimal.value = '';
    this.previousInteger = integer.value;
    if (end === '') integer.focus();
    this.mayGroup = false;
    return true;
  }
}

function createInput(): HTMLInputElement {
  const input = element('input', 'inputTextfield');
  input.min = '0';
  input.autocomplete = 'off';
  input.type = 'tel';
  return input;
}
