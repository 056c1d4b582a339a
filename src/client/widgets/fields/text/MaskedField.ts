import { MaskUtils } from '@/utils/MaskUtils';
import { isBlank } from '@/utils/MobileUtils';
import { TextField } from './TextField';

/** Formats the typed text by a mask, such as "(##) ####-####". */
export class MaskedField extends TextField {
  constructor(
    private readonly mask: string | null,
    label: string | null = null,
  ) {
    super(label);
    if (!mask || isBlank(mask)) return;
    if (MaskUtils.isNumeric(mask)) this.setInputType('tel');
    this.followInput();
  }

  protected override rewriteInput(): void {
    if (isBlank(this.mask)) return;
    const { input } = this;
    const text = MaskUtils.acceptInput(
      this.mask ?? '',
      this.lastText,
      input.value,
      input.selectionEnd ?? input.value.length,
    );
    input.value = text;
    // Some keyboards move the caret again after the input event.
    setTimeout(() => {
      if (input.value === text) input.setSelectionRange(text.length, text.length);
    });
  }

  protected override acceptScanned(text: string): string {
    return isBlank(this.mask) ? text : MaskUtils.apply(this.mask ?? '', text);
  }
}
