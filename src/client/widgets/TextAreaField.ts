/*
 * Grows a textarea to fit its text and swaps it for a label while read-only. The textarea keeps
 * the value in both modes, even when it is out of the document, and the label is a trimmed copy.
 * Setting a text or switching to read-only therefore has to refresh that copy.
 */
import { host } from '@/host/HostLibrary';
import { trimToEmpty } from '@/utils/MobileUtils';
import { setDependentStyle } from './dependentStyle';
import { element } from './element';
import { InputField } from './InputField';
import { LabelField } from './LabelField';

/** Until a text that was set has its lines. */
const LAYOUT_DELAY = 250;

/** Some lines of text. The field grows with them. */
export class TextAreaField extends InputField<string, HTMLTextAreaElement> {
  private readonly readOnlyLabel = new LabelField();
  private isReadOnly = false;

  constructor(label: string | null = null) {
    super(element('textarea', 'inputTextfield'));
    setDependentStyle(this.input, 'textArea', true);
    this.setRows(1);
    this.input.addEventListener('input', () => this.adjustHeight());
    this.readOnlyLabel.addStyleName('inputTextAreafield-readOnly');
    if (label) this.setLabel(label);
  }

  override getValue(): string {
    return this.input.value;
  }

  override setValue(text: string | null): void {
    this.setText(text);
  }

  setText(text: string | null): void {
    this.input.value = text ?? '';
    if (this.isReadOnly) this.showReadOnlyText();
    setTimeout(() => this.adjustHeight(), LAYOUT_DELAY);
  }

  setPlaceholder(text: string): void {
    this.input.placeholder = text;
  }

  setRows(rows: number): void {
    this.input.rows = rows;
  }

  setReadOnly(isReadOnly: boolean): void {
    // Repeating the current mode does nothing, so the swap below runs only when the element to be
    // replaced is the one in place.
    if (isReadOnly === this.isReadOnly) return;
    this.isReadOnly = isReadOnly;
    this.input.readOnly = isReadOnly;
    this.element.classList.toggle('readOnly', isReadOnly);
    this.getRightContainer().hidden = isReadOnly || !this.isRequired();
    if (isReadOnly) {
      this.showReadOnlyText();
      this.input.replaceWith(this.readOnlyLabel.element);
    } else {
      this.readOnlyLabel.element.replaceWith(this.input);
    }
  }

  adjustHeight(): void {
    const { style } = this.input;
    // The old height must go first, since scrollHeight is never less than the visible height and
    // the field could not shrink.
    style.height = 'auto';
    const { scrollHeight, offsetHeight, clientHeight } = this.input;
    // The difference adds the borders, which scrollHeight lacks: 60 + 42 - 40 gives 62px. A field
    // without layout measures 0 and stays at auto.
    if (scrollHeight > 0) style.height = `${scrollHeight + offsetHeight - clientHeight}px`;
    host.refresh(false);
  }

  private showReadOnlyText(): void {
    this.readOnlyLabel.setText(trimToEmpty(this.getValue()));
  }
}
