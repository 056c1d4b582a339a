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

  protected override processInput(event: Event): void {
    const isDictated = this.input.value.length > this.lastText.length + 1;
    // Changing a text that an input method still composes would double it.
    if (!isDictated || !(event as InputEvent).isComposing) super.processInput(event);
  }

  protected override rewriteInput(): void {
    if (isBlank(this.mask)) return;
    const { input } = this;
    const typed = toPlainText(input.value);
    const [text, caret] = MaskUtils.acceptInput(
      this.mask ?? '',
      this.lastText,
      typed,
      input.selectionEnd ?? typed.length,
    );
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
}
