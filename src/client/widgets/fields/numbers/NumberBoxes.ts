import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { toPlainText } from '@/utils/toPlainText';
import { isAmbiguous, readNumber, splitNumber } from './typedNumber';

/** A blank or an apostrophe that groups the digits of a copied number. */
const BETWEEN_GROUPS = /(\d)[\s'’٬](?=\d{3}(?!\d))/g;

/**
 * The two inputs of a number: one for the whole part, one for the decimals. So the phone's numeric keyboard works with
 * any decimal separator that the server uses. Both keep what was typed, also while it can't be read.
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
  private maxLength = Infinity;
  private keepsText = false;
  /** What the application has set. Unlike what is typed, it may have a sign, and more digits. */
  private written: readonly [whole: string, decimals: string] = ['', ''];
  /** The sign that led the user to the decimals, until they leave them. Empty if a tap or the Tab key did. */
  private mark = '';

  constructor() {
    // On screen the prefix is before the input. In the document it's behind it, so that a style can hide it while the
    // input shows its placeholder.
    this.integerBox.append(this.integer, this.prefix);
    this.decimalBox.append(this.decimal);
    this.element.append(this.integerBox);
    for (const box of [this.integer, this.decimal]) {
      box.addEventListener('input', (event) => {
        const { data, isComposing } = event as InputEvent;
        // Some keyboards only report a decimal mark. Without it, "12.50" would become 1250.
        const isUnwritten = !isComposing && /^[.,٫]$/.test(data ?? '') && !/[.,٫]/.test(box.value);
        if (isUnwritten && box === this.integer && !this.keepsText) box.value += data;
        this.arrange(box, data, isComposing);
      });
      box.addEventListener('compositionend', ({ data }) => this.arrange(box, data));
    }
    this.integer.addEventListener('beforeinput', (event) => this.dropSurplusDigit(event));
    this.integer.addEventListener('blur', () => this.tidy());
    this.decimal.addEventListener('blur', () => {
      this.mark = '';
    });
    // The keyboards of some phones don't name their keys.
    for (const type of ['keydown', 'beforeinput'] as const) {
      this.decimal.addEventListener(type, (event) => this.goBack(event));
    }
    this.prefix.addEventListener('click', () => this.integer.focus());
    for (const end of [this.decimal, this.suffix]) end.addEventListener('click', () => this.enterAtEnd());
  }

  /** Sets the number format, clears the inputs, and removes the unit. */
  configure(digits: number, separator: string, maxLength: number | null, keepsText: boolean): void {
    this.digits = digits;
    this.maxLength = maxLength ?? Infinity;
    this.keepsText = keepsText;
    for (const box of [this.integer, this.decimal]) box.inputMode = digits > 0 ? 'decimal' : 'tel';
    this.separator.textContent = separator;
    this.decimal.max = '9'.repeat(digits);
    this.decimal.placeholder = '0'.repeat(digits);
    this.write('', '');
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
    this.show(integer, decimal);
    this.written = [integer, decimal];
  }

  /** The number with a point before its decimals, or null if it isn't certain which number is meant. */
  read(): string | null {
    const [whole, decimals] = [this.integer.value.trim(), this.decimal.value.trim()];
    const isWritten = whole === this.written[0];
    if (isWritten && decimals === this.written[1]) return `${whole}.${decimals}`;
    const number = readNumber(whole, decimals && this.getMark() + decimals, this.digits);
    if (number === null) return null;
    if (isWritten) return whole.startsWith('-') ? `-${number}` : number;
    return number.replace(/\..*/, '').length > this.maxLength ? null : number;
  }

  setError(isWrong: boolean): void {
    for (const part of [this.element, this.decimal]) setDependentStyle(part, 'error', isWrong);
  }

  /** The sign between the inputs: the typed one, or that of the server's number format, which is on screen. */
  private getMark(): string {
    return this.mark || (this.separator.textContent ?? '');
  }

  private show(integer: string, decimal: string): void {
    this.integer.value = integer;
    this.decimal.value = decimal;
    this.makeRoom();
  }

  /** Surplus decimals stay in sight, so the box grows with them. */
  private makeRoom(): void {
    const length = Math.max(this.digits, this.decimal.value.length);
    this.decimalBox.style.setProperty('--digits', String(length));
  }

  /** @param data what was entered last */
  private arrange(box: HTMLInputElement, data: string | null | undefined, isComposing = false): void {
    const entered = toPlainText(data ?? '').trim();
    // Changing a text that an input method still composes would double it.
    if (!isComposing) writePlain(box);
    if (!this.keepsText && /[.,]$/.test(entered)) this.goOnBehind(box);
    else if (!this.keepsText && !isComposing && entered.length > 1 && /\D/.test(entered)) {
      // What begins with a decimal mark, such as ",50", belongs behind the whole part.
      const isRest = /^[.,]/.test(entered);
      this.take(isRest ? this.integer.value + (box === this.decimal ? entered : '') : entered);
    }
    this.makeRoom();
  }

  /** Divides the number where the user has typed a decimal mark. */
  private goOnBehind(box: HTMLInputElement): void {
    const { integer, decimal, digits } = this;
    const isInWhole = box === integer;
    if (digits === 0 || !/[.,]/.test(box.value)) return;
    // A mark within the whole part can't take the place of the one that the decimals have already.
    if (isInWhole && decimal.value !== '' && !/[.,]$/.test(integer.value)) return;
    const text = toPlainText(integer.value + (isInWhole ? '' : this.getMark()) + decimal.value)
      // Keyboards add a blank after a suggestion.
      .replace(/\s+(?=[.,])/, '');
    const parts = splitNumber(text);
    if (parts?.mark) {
      this.show(parts.whole, parts.decimals);
      decimal.focus();
      decimal.select();
      this.mark = parts.mark;
    } else if (/^[1-9]\d{0,2}([.,])\d{3}\1$/.test(text)) {
      // The sign was there before, so it groups the whole part, and another group follows.
      this.show(text, '');
      integer.focus();
    }
  }

  /** A complete number, pasted or dictated, replaces what was there. */
  private take(entered: string): void {
    const text = [this.prefix, this.suffix]
      .reduce((rest, { textContent }) => rest.replace(textContent ?? '', ''), entered)
      .trim()
      .replace(BETWEEN_GROUPS, '$1');
    const parts = this.digits > 0 && !isAmbiguous(text) ? splitNumber(text) : null;
    this.show(parts?.whole ?? text, parts?.decimals ?? '');
  }

  private dropSurplusDigit(event: InputEvent): void {
    const { value, selectionStart, selectionEnd } = this.integer;
    const kept = value.slice(0, selectionStart ?? 0) + value.slice(selectionEnd ?? 0);
    const isDigit = /^\d$/.test(toPlainText(event.data ?? ''));
    if (isDigit && kept.replace(/\D/g, '').length >= this.maxLength) event.preventDefault();
  }

  /** Shows how the whole part is read: without a sign and without separators. */
  private tidy(): void {
    const { integer, decimal } = this;
    if (integer.value === this.written[0]) return;
    const parts = splitNumber(integer.value.trim());
    if (this.keepsText) integer.value = integer.value.replaceAll('-', '');
    else if (parts && !parts.mark) integer.value = parts.whole;
    else if (parts && this.digits > 0 && decimal.value === '' && !isAmbiguous(integer.value.trim())) {
      // Left of a pasted "1.234" that was corrected.
      this.show(parts.whole, parts.decimals);
    }
  }

  /** Deleting in the empty decimals takes back the decimal mark. */
  private goBack(event: KeyboardEvent | InputEvent): void {
    const { integer, decimal } = this;
    const isKey = 'key' in event;
    const deletes = isKey ? event.key === 'Backspace' : event.inputType === 'deleteContentBackward';
    if (!deletes || decimal.value !== '') return;
    // Otherwise a digit of the whole part is deleted, too.
    event.preventDefault();
    if (isKey && event.repeat) return;
    integer.focus();
    integer.setSelectionRange(integer.value.length, integer.value.length);
  }

  /** An empty number begins with its whole part, wherever it is tapped. */
  private enterAtEnd(): void {
    const { integer, decimal } = this;
    const isEmpty = integer.value + this.mark + decimal.value === '';
    (isEmpty || this.digits === 0 ? integer : decimal).focus();
  }
}

function writePlain(box: HTMLInputElement): void {
  const plain = toPlainText(box.value);
  if (plain === box.value) return;
  const { selectionStart, selectionEnd } = box;
  box.value = plain;
  box.setSelectionRange(selectionStart, selectionEnd);
}

function createInput(): HTMLInputElement {
  const input = element('input', 'inputTextfield');
  input.min = '0';
  input.autocomplete = 'off';
  input.type = 'tel';
  return input;
}
