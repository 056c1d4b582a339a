import { MaskUtils } from '@/utils/MaskUtils';
import { isBlank } from '@/utils/MobileUtils';
import { toPlainText } from '@/utils/toPlainText';
import { PlainTextField } from './PlainTextField';

/** Formats the typed text by a mask, such as "(##) ####-####". */
export class MaskedField extends PlainTextField {
  constructor(
    private readonly mask: string | null,
    label: string | null = null,
  ) {
    super(label);
    if (!mask || isBlank(mask)) return;
    if (MaskUtils.isNumeric(mask)) this.setInputType('tel');
    this.followInput();
    this.input.addEventListener('compositionend', (event) => this.processInput(event));
  }

  /** Also formats what a keyboard still composes. */
  override getText(): string {
    return isBlank(this.mask) || this.input.value === this.lastText ? super.getText() : this.accept(true)[0];
  }

  protected override processInput(event: Event): void {
    // Android's keyboards compose every word. Changing it meanwhile would lose or double letters.
    if (!isBlank(this.mask) && (event as InputEvent).isComposing) this.reportInput();
    else super.processInput(event);
  }

  protected override rewriteInput({ type }: Event): void {
    if (isBlank(this.mask)) return;
    const { input } = this;
    const [text, caret] = this.accept(type === 'compositionend');
    input.value = text;
    input.setSelectionRange(caret, caret);
    // Some keyboards move the caret again after the input event.
    setTimeout(() => {
      if (input.value === text) input.setSelectionRange(caret, caret);
    });
  }

  protected override acceptScanned(text: string): string {
    return isBlank(this.mask) ? text : MaskUtils.apply(this.mask ?? '', text);
  }

  private accept(isComposed: boolean): [text: string, caret: number] {
    const typed = toPlainText(this.input.value);
    const caret = this.input.selectionEnd ?? typed.length;
    const accept = isComposed ? MaskUtils.acceptComposed : MaskUtils.acceptInput;
    return accept(this.mask ?? '', this.lastText, typed, caret);
  }
}
