/*
 * Fits the height of a text area to its text, so that the text needs no scrolling of its own. The
 * height is measured when the field is shown, after typing or setText, and when the window's width
 * changes, since that can wrap lines differently.
 */
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { setDependentStyle } from '@/client/widgets/core/dependentStyle';
import { element } from '@/client/widgets/core/element';
import { listen } from '@/client/widgets/core/WidgetEvent';
import { isShown, whileShown } from '@/client/widgets/core/whileShown';
import { TypedField } from '@/client/widgets/fields/TypedField';

/** A text of several lines. The field grows with the text. */
export class TextAreaField extends TypedField<HTMLTextAreaElement> {
  constructor(label: string | null = null) {
    super(element('textarea', 'inputTextfield'), 'inputTextAreafield-readOnly', label);
    setDependentStyle(this.input, 'textArea', true);
    this.setRows(1);
    this.input.addEventListener('input', () => this.adjustHeight());
    whileShown(this.element, () => {
      this.adjustHeight();
      let width = innerWidth;
      return listen(window, 'resize', () => {
        // A keyboard takes only height, and changes no line.
        if (innerWidth === width) return;
        width = innerWidth;
        this.adjustHeight();
      });
    });
  }

  override setText(text: string | null): void {
    super.setText(text);
    // A hidden field has no height to measure; whileShown catches up once it is shown.
    if (isShown(this.element)) this.adjustHeight();
  }

  setPlaceholder(text: string): void {
    this.input.placeholder = text;
    this.setUnseenLabel(text);
  }

  setRows(rows: number): void {
    this.input.rows = rows;
  }

  override setReadOnly(isReadOnly: boolean): void {
    super.setReadOnly(isReadOnly);
    this.getRightContainer().hidden = isReadOnly || !this.isRequired();
  }

  adjustHeight(): void {
    const { style } = this.input;
    // Without this reset the field could grow but never shrink, because scrollHeight is at least
    // the current inner height.
    style.height = 'auto';
    const { scrollHeight, offsetHeight, clientHeight } = this.input;
    // Adds the borders, which scrollHeight leaves out: 60 + 42 - 40 gives 62px.
    if (scrollHeight > 0) style.height = `${scrollHeight + offsetHeight - clientHeight}px`;
    ScriptBridge.refreshScroll(false);
  }
}
