import { Icon } from '@/client/model/Icon';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { listenForEnter } from '@/client/widgets/core/listenForEnter';
import { InstantChangeEvent, listen, type Registration } from '@/client/widgets/core/WidgetEvent';
import { Field, SilentChangeEvent } from '@/client/widgets/fields/Field';
import { TypedField } from '@/client/widgets/fields/TypedField';

const INSTANT_CHANGE_DELAY = 50;

/** A single line of text. */
export class TextField extends TypedField<HTMLInputElement> {
  /** The text after the last input event or the last `setText`. */
  protected lastText = '';
  private readonly validMark = glyph(Icon.TICK, 'inputTextfieldValid');
  private readonly scanButton = element('button', 'inputTextfieldQr');
  private readonly actionButton = element('button', 'inputTextfieldAction');
  private followsInput = false;
  private instantChangeDelay: number | null = null;
  private instantChange = 0;

  constructor(label: string | null = null) {
    super(element('input', 'inputTextfield'), 'inputTextfield-readOnly', label);
    this.input.type = 'text';
    this.input.setAttribute('autocapitalize', 'off');
    for (const extra of [this.validMark, this.scanButton, this.actionButton]) {
      extra.hidden = true;
      this.element.append(extra);
    }
  }

  override getValue(): string {
    return this.getText();
  }

  getText(): string {
    return this.input.value;
  }

  /** Runs no change handler. */
  override setText(text: string | null): void {
    super.setText(text);
    this.lastText = this.input.value;
  }

  /** A blank text leaves the placeholder as it is. */
  setPlaceholder(text: string | null): void {
    ScriptBridge.setPlaceholder(text, this.input);
    this.setUnseenLabel(this.input.placeholder);
  }

  setInputType(type: 'email' | 'password' | 'tel' | 'text' | 'url'): void {
    this.input.type = type;
  }

  /** Sets what the phone can fill in automatically, such as "username" or "one-time-code". */
  setAutoComplete(kind: AutoFill): void {
    this.input.autocomplete = kind;
  }

  disableAutoCorrection(): void {
    this.input.setAttribute('autocapitalize', 'off');
    this.input.setAttribute('autocorrect', 'off');
    this.input.autocomplete = 'off';
    this.input.spellcheck = false;
  }

  focus(): void {
    this.input.focus();
  }

  /** The handler runs when the user has finished editing the text, not at each typed character. */
  override addChangeHandler(handler: () => void): Registration {
    return listen(this.input, 'change', handler);
  }

  addEnterHandler(command: () => void): void {
    listenForEnter(this.input, command);
  }

  /** Like `addEnterHandler`, for a key that says "Search". */
  addSearchHandler(command: () => void): void {
    this.input.enterKeyHint = 'search';
    this.addEnterHandler(command);
  }

  /** The handler runs when the user has stopped typing for a moment. */
  addInstantChangeHandler(handler: () => void): Registration {
    this.instantChangeDelay ??= INSTANT_CHANGE_DELAY;
    this.followInput();
    return InstantChangeEvent.addHandler(this, handler);
  }

  setInstantChangeDelay(milliseconds: number): void {
    this.instantChangeDelay = milliseconds;
  }

  setValidMarkVisible(isVisible: boolean): void {
    this.validMark.hidden = !isVisible;
    this.makeRoom();
  }

  /** Shows or hides a button that fills in the text by scanning a code. */
  setScanEnabled(isEnabled: boolean, afterScan?: () => void): void {
    this.scanButton.hidden = !isEnabled;
    this.makeRoom();
    this.showButton(this.scanButton, Icon.SCAN_QR, message('UI.scan'), () =>
      DeviceHelper.scanQrCode((text) => {
        this.setText(this.acceptScanned(text));
        SilentChangeEvent.fire(this);
        afterScan?.();
      }),
    );
  }

  /** @param label what a screen reader says for the picture */
  setAction(icon: Icon, label: string, command: () => void): void {
    this.actionButton.hidden = false;
    this.makeRoom();
    this.showButton(this.actionButton, icon, label, command);
  }

  /** Makes the field react to each typed character, as `rewriteInput` and the handlers of instant changes need it. */
  protected followInput(): void {
    if (this.followsInput) return;
    this.followsInput = true;
    this.input.addEventListener('input', (event) => this.processInput(event));
  }

  /** Subclasses can replace the typed text here. */
  protected rewriteInput(_event: Event): void {}

  /** Converts a scanned text into the format of the field. */
  protected acceptScanned(text: string): string {
    return text;
  }

  protected processInput(event: Event): void {
    if (this.input.value === this.lastText) return;
    this.rewriteInput(event);
    if (this.input.value === this.lastText) return;
    this.lastText = this.input.value;
    this.reportInput();
  }

  protected reportInput(): void {
    if (this.instantChangeDelay !== null) {
      clearTimeout(this.instantChange);
      this.instantChange = window.setTimeout(() => InstantChangeEvent.fire(this), this.instantChangeDelay);
    }
    Field.fireChangeEvent(this);
  }

  /** Keeps the text clear of the mark and the buttons in the box. */
  private makeRoom(): void {
    const isFree = [this.validMark, this.scanButton, this.actionButton].every((extra) => extra.hidden);
    setDependentStyle(this.input, 'rightPadding', !isFree);
  }

  private showButton(button: HTMLButtonElement, icon: Icon, label: string, command: () => void): void {
    button.replaceChildren(glyph(icon));
    button.setAttribute('aria-label', label);
    button.onclick = command;
  }
}
