import { host } from '@/host/HostLibrary';
import { EncodingNotSupportedPrintException } from '@/rest/model/errors/exceptions';
import { isBlank, trimToEmpty } from '@/utils/MobileUtils';
import { encode, isEncodingSupported, spellFor } from './encode';
import { EscPosCommand, FontSize, FontStyle, TextAlignType } from './escPos';
import { getCharactersPerLine, getLanguageSettings } from './printerOptions';
import { wrapLine } from './wrapLine';

type Text = string | null | undefined;

/** How a label and its value are printed. */
export interface LabelLook {
  readonly suffix: Text;
  readonly labelStyle: FontStyle;
  readonly valueStyle: FontStyle;
}

const USUAL: LabelLook = { suffix: ': ', labelStyle: FontStyle.EMPHASIZED, valueStyle: FontStyle.NORMAL };

/** The character for a horizontal line in character table 0. */
const RULE = 0xc4;

/** Collects the commands and texts of one print as bytes, line by line. */
export class LineBuilder {
  private readonly parts: (readonly number[])[] = [];
  private readonly language = getLanguageSettings();
  private charactersPerLine = getCharactersPerLine();

  constructor() {
    this.addCommand(EscPosCommand.ESC_At).setCodePage(this.language.codePage);
  }

  getBytes(): Uint8Array<ArrayBuffer> {
    const bytes = Uint8Array.from(this.parts.flat());
    host.debug(`bytes to printer -> ${new Int8Array(bytes).join(',')}`);
    return bytes;
  }

  addBytes(bytes: Iterable<number>): this {
    this.parts.push([...bytes]);
    return this;
  }

  addCommand(command: EscPosCommand, ...values: readonly number[]): this {
    return this.addBytes([...command, ...values]);
  }

  /** Without a code page, the printer is switched to double-byte characters. */
  setCodePage(codePage: number | null | undefined): this {
    if (codePage == null) return this.addCommand(EscPosCommand.FS_Ampersand);
    return this.addCommand(EscPosCommand.ESC_t, codePage).addCommand(EscPosCommand.FS_Dot);
  }

  setAlign(align: TextAlignType): this {
    return this.addCommand(EscPosCommand.ESC_a, align);
  }

  setStyle(style: FontStyle): this {
    return this.addCommand(EscPosCommand.ESC_ExclamationMark, style);
  }

  setSize(size: FontSize): this {
    const isWide = size >= FontSize.DOUBLE_WIDTH_NORMAL_HEIGHT;
    this.charactersPerLine = Math.floor(getCharactersPerLine() / (isWide ? 2 : 1));
    return this.addCommand(EscPosCommand.GS_ExclamationMark, size);
  }

  addText(text: Text, newLine: boolean): this {
    if (!isBlank(text) || (text && !newLine)) {
      const { encoding } = this.language;
      if (!isEncodingSupported(encoding)) throw new EncodingNotSupportedPrintException(encoding);
      this.addBytes(encode(this.toPrintable(text), encoding));
    }
    return newLine ? this.addCommand(EscPosCommand.LF) : this;
  }

  addEmptyLines(count: number): this {
    for (let line = 0; line < count; line++) this.addCommand(EscPosCommand.LF);
    return this;
  }

  /** If the label already ends with the suffix's sign, such as a colon, only the blanks of the suffix are added. */
  addLabel(label: string, suffix: Text): this {
    this.addText(label, false);
    if (!suffix || isBlank(suffix) || label.endsWith(suffix)) return this;
    const hasSign = label.trimEnd().endsWith(suffix.trim());
    return this.addText(hasSign ? suffix.slice(suffix.trimEnd().length) : suffix, false);
  }

  /** Adds nothing if the label or the value is blank. */
  addLabelValue(label: Text, value: Text, isValueBelow: boolean, look = USUAL): this {
    if (isBlank(label) || isBlank(value)) return this;
    this.setAlign(TextAlignType.LEFT).setStyle(look.labelStyle);
    this.addLabel(trimToEmpty(label), look.suffix).setStyle(FontStyle.NORMAL);
    if (isValueBelow) this.addEmptyLines(1);
    return this.setStyle(look.valueStyle).addText(value, true);
  }

  /** Prints the value at the right edge, or below the label if the line is too short. */
  addLabelValueFitted(label: Text, value: Text, look = USUAL): this {
    const room = this.getRoom(label, look.suffix, value);
    if (room < 0) return this.addLabelValueBelow(label, value, look);
    return this.addLabelValue(label, ' '.repeat(room) + this.toPrintable(value), false, look);
  }

  addLabelValueBelow(label: Text, value: Text, look = USUAL): this {
    return this.addLabelValue(label, this.wrapText(value), true, look);
  }

  addLeftRight(left: string, right: string): this {
    return this.addText(left + ' '.repeat(Math.max(this.getRoom(left, right), 0)) + right, true);
  }

  addSeparator(): this {
    this.setCodePage(0).addBytes(new Uint8Array(this.charactersPerLine).fill(RULE));
    return this.addEmptyLines(1).setCodePage(this.language.codePage);
  }

  wrapText(text: Text): string {
    return this.toPrintable(text)
      .split('\n')
      .map((line) => wrapLine(line, this.charactersPerLine))
      .join('\n');
  }

  private getRoom(...texts: readonly Text[]): number {
    return this.charactersPerLine - texts.map((text) => this.toPrintable(text)).join('').length;
  }

  /**
   * Removes control characters, since they begin printer commands: a payer's description could open the cash drawer.
   * Removes invisible ones, too, which printers show as "?". The script of a custom operation may write a number in
   * place of a text.
   */
  private toPrintable(text: Text): string {
    return spellFor(this.language.encoding, String(text ?? '').replace(/(?!\n)[\p{Cc}\p{Cf}]/gu, ''));
  }
}
